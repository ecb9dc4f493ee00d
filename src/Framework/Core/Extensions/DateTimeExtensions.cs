namespace Korvo.Core.Extensions;

public static class DateTimeExtensions
{
    public static readonly DateTime EPOCH = DateTime.UnixEpoch;

    public static DateTime FromUnixTime(this long seconds) => EPOCH.AddSeconds(seconds);

    public static DateTime FromUnixTimeMilli(this long milliseconds) => EPOCH.AddMilliseconds(milliseconds);

    /// <summary>Whole seconds. The clock reading counts as it stands: convert a local time to UTC first.</summary>
    public static long ToUnixTime(this DateTime time) => (time - EPOCH).Ticks / TimeSpan.TicksPerSecond;
}
