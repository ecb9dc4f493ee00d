using SkiaSharp;

namespace Vantor;

/// <summary>Our values as the drawing library wants them, and back.</summary>
internal static class SkiaValues
{
    public static SKColor ToSkia(this Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public static Color ToColor(this SKColor color) => Color.FromBytes(color.Red, color.Green, color.Blue, color.Alpha);

    public static SKMatrix ToSkia(this in Matrix3x2 matrix)
        => new(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0f, 0f, 1f);

    /// <summary>What is left of a placement in space when one looks along z.</summary>
    public static Matrix3x2 Flat(this in Matrix4x4 matrix)
        => new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42);

    private static byte Byte(float channel) => (byte)(Math.Clamp(channel, 0f, 1f) * 255f + 0.5f);
}
