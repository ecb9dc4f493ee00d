namespace Vantor;

/// <summary>Degrees about the three axes and back. The turn about z comes first, then x, then y.</summary>
internal static class Angles
{
    public static Quaternion ToRotation(Vector3 degrees)
        => Quaternion.CreateFromYawPitchRoll(ToRadians(degrees.Y), ToRadians(degrees.X), ToRadians(degrees.Z));

    public static Vector3 FromRotation(Quaternion q)
    {
        float sinX = 2f * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // looking straight up or down, y and z turn about the same axis: all of it goes to y
            float y = 2f * MathF.Atan2(q.Y, q.W);
            return new(sinX > 0f ? 90f : 270f, Degrees(y), 0f);
        }
        return new(
            Degrees(MathF.Asin(sinX)),
            Degrees(MathF.Atan2(2f * (q.X * q.Z + q.W * q.Y), 1f - 2f * (q.X * q.X + q.Y * q.Y))),
            Degrees(MathF.Atan2(2f * (q.X * q.Y + q.W * q.Z), 1f - 2f * (q.X * q.X + q.Z * q.Z))));
    }

    private static float Degrees(float radians)
    {
        float degrees = float.RadiansToDegrees(radians);
        return degrees < -0.00001f ? degrees + 360f : MathF.Max(degrees, 0f);
    }

    // without its whole turns: the largest numbers would overflow, and the rotation would be no number
    private static float ToRadians(float degrees) => float.DegreesToRadians(degrees % 360f);
}
