/*
 * Stores a colour in bytes; widening to Color is implicit, while the way back must be asked for
 * because it clamps and loses fractions.
 */
namespace Vantor;

/// <summary>A colour in four bytes.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A)
{
    public static implicit operator Color(Color32 color) => Color.FromBytes(color.R, color.G, color.B, color.A);

    /// <summary>Fractions are cut off.</summary>
    public static explicit operator Color32(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    /// <summary>
    /// Clamping first keeps the cast within a byte; 0.5 gives 127.5 and becomes 127.
    /// </summary>
    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0f, 1f) * 255f);
}
