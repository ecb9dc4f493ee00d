namespace Korvo.Advertisements.Utilities;

/// <summary>The clocks that the rules read, in whole seconds since 1970. The validated one can't be put forward by the player.</summary>
public static class AdUtils
{
    public static double GetUnixTimestamp() => Timestamp.GetUnixTimestamp();

    /// <summary>As it is saved: exact to two minutes.</summary>
    public static float GetValidatedUnixTimestamp() => (float)GetValidatedSecondsSinceDisplayed(0);

    public static DateTime FromUnixTimeStamp(double timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);

    public static double GetSecondsSinceDisplayed(double timestamp) => SecondsUntil(Time.UtcNow, timestamp);

    public static double GetSecondsSinceInitialization(double timestamp) => SecondsUntil(Time.UtcNow, timestamp);

    public static double GetValidatedSecondsSinceDisplayed(double timestamp) => SecondsUntil(ValidatedTime.UtcTime, timestamp);

    private static double SecondsUntil(DateTime now, double timestamp) => ((now - DateTime.UnixEpoch).TotalSeconds - timestamp).TruncateDouble();
}
