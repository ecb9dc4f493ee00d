namespace Korvo.Advertisements.Services;

/// <summary>A registered service, with the record of what it is doing.</summary>
public sealed class AdService(string serviceName, AdWrapper advertisement, AdStatusListener listener, int priority = 0)
{
    public string ServiceName => serviceName;

    public int Priority => priority;

    public AdWrapper Advertisement => advertisement;

    public AdStatusListener Listener => listener;

    /// <summary>What a service has shown.</summary>
    /// <param name="ServiceName">Whose record it is.</param>
    /// <param name="LocationsServed">The places, the latest first.</param>
    /// <param name="LastShownLocation">Empty before the first.</param>
    /// <param name="LastShownTime">In seconds since 1970.</param>
    public readonly record struct Info(string ServiceName, LinkedList<string> LocationsServed, string LastShownLocation = "", double LastShownTime = 0)
    {
        public static Info Empty => new("", new LinkedList<string>(["DEFAULT"]));
    }
}
