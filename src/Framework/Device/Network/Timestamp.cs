namespace Framework;

/// <summary>Seconds since 1970 by the device's clock, and days by the one that can't be turned back.</summary>
public static class Timestamp
{
    /// <summary>Whole seconds.</summary>
    public static double GetUnixTimestamp() => Math.Truncate(GetUnixTimestampUnTruncated());

    public static double GetUnixTimestampUnTruncated() => (Time.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime GetDateTime() => ValidatedTime.UtcTime.Date;

    public static DateTime GetUTCDateTime() => ValidatedTime.UtcTime;
}

/// <summary>Measures how long something takes, in whole seconds or with their fractions.</summary>
public sealed class DurationTracker
{
    private double m_StartTime;

    public void Begin(bool unTruncated) => m_StartTime = Now(unTruncated);

    /// <summary>The seconds since the beginning, which is then forgotten.</summary>
    public double End(bool unTruncated)
    {
        double elapsed = CurrentTimeElapsed(unTruncated);
        m_StartTime = 0;
        return elapsed;
    }

    public double CurrentTimeElapsed(bool unTruncated) => Now(unTruncated) - m_StartTime;

    private static double Now(bool unTruncated) => unTruncated ? Timestamp.GetUnixTimestampUnTruncated() : Timestamp.GetUnixTimestamp();
}
