namespace Framework;

public static class MathExtensions
{
    public const double PERCENTAGE = 100.0;

    public static double Truncate(this double value) => Math.Truncate(value);

    /// <summary>Rounds; halves go away from zero.</summary>
    public static float TruncateToTwoDecimals(this float value) => (float)Math.Round((double)value, 2, MidpointRounding.AwayFromZero);

    public static float TruncateTwoDecimalsNoRounding(this float value) => (float)(Math.Truncate(PERCENTAGE * value) / PERCENTAGE);
}
