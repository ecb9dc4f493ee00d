using System.Diagnostics.Tracing;

namespace Game;

/// <summary>Counts the requests, connections and name lookups that the runtime reports for one game, whichever thread makes them.</summary>
internal sealed class NetworkWatcher(Engine game) : EventListener
{
    private int m_Count;

    public int Count => m_Count;

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name is "System.Net.Http" or "System.Net.Sockets" or "System.Net.NameResolution")
            EnableEvents(source, EventLevel.Informational);
    }

    protected override void OnEventWritten(EventWrittenEventArgs happening)
    {
        if (Engine.Running == game)
            Interlocked.Increment(ref m_Count);
    }
}
