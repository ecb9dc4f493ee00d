namespace Framework;

/// <summary>A screen's events, logged together when it closes.</summary>
public sealed class TelemetryContext(string contextName, bool trackTelemetry)
{
    private readonly List<TelemetryEvent> m_ContextEvents = [];

    public string ContextName => contextName;

    public bool TrackTelemetry => trackTelemetry;

    public void AddEvent(TelemetryEvent telemetryEvent)
    {
        if (telemetryEvent.IsUniqueEvent)
            m_ContextEvents.Clear();
        m_ContextEvents.Add(telemetryEvent);
    }

    public void ClearEvents() => m_ContextEvents.Clear();

    public void LogEvents() => m_ContextEvents.ForEach(KorvoTelemetry.LogEvent);
}
