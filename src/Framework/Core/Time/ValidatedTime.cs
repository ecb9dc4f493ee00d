namespace Framework;

/// <summary>The time for whatever counts days or waits for hours.</summary>
public static class ValidatedTime
{
    public static DateTime UtcTime => Time.UtcNow;

    public static DateTime LocalTime => UtcTime.ToLocalTime();
}
