namespace Game;

/// <summary>A screen's events, logged together when it closes.</summary>
public sealed class TelemetryContext(string contextName, bool trackTelemetry)
{
    public string ContextName => contextName;

    public bool TrackTelemetry => trackTelemetry;
}
