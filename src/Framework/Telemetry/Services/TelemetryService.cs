using KorvoStudios.SaveManagerModule.Telemetry;

namespace KorvoStudios.Telemetry.Services;

/// <summary>
/// The way to one place that collects events. Until that place is ready the first events wait here; its owner then calls
/// <see cref="LogInitEvents"/>.
/// </summary>
public abstract class TelemetryService
{
    public const string DEBUG_TAG = "TELEMETRY_SERVICE";
    public const string DATE_FORMAT = "dd/MM/yyyy";

    /// <summary>One more than this may wait.</summary>
    public const int QUEUE_LENGTH = 20;

    private Queue<sQueuedEvent>? m_QueuedEvents = [];
    private bool m_IsEnabled = true;

    private readonly record struct sQueuedEvent(string EventName, Dictionary<string, string>? Parameters);

    protected bool m_IsInitialized => m_SaveManagerKey != null;

    protected string? m_SaveManagerKey { get; private set; }

    /// <summary>A short name, such as the configuration lists.</summary>
    public abstract string Name { get; }

    /// <summary>A service that is switched off logs nothing itself.</summary>
    public bool IsEnabled
    {
        get => m_IsEnabled;
        set => SetEnabled(value);
    }

    public bool CanQueueEvents => m_QueuedEvents != null;

    public virtual void Initialize(string ownerKey)
    {
        m_SaveManagerKey ??= ownerKey + Name;
        SetEnabled(IsEnabled);
    }

    public virtual void SetEnabled(bool isEnabled) => m_IsEnabled = isEnabled;

    /// <summary>Keeps the event, and what its parameters are now, while there is room.</summary>
    public virtual void QueueEvent(string eventName, Dictionary<string, string>? parameters)
    {
        if (m_QueuedEvents is { Count: <= QUEUE_LENGTH } queue)
            queue.Enqueue(new(eventName, parameters == null ? null : new(parameters)));
    }

    public virtual void LogInitEvents()
    {
        LogPendingEventAndFlush();
        SaveManagerTelemetry.SendFirstLaunchEvent();
        SaveManagerTelemetry.LogNewInstall();
    }

    /// <summary>Ends the waiting for good.</summary>
    public void LogPendingEventAndFlush()
    {
        // the configuration may have struck the service off its list while the events waited
        bool isActive = TelemetryServiceManager.ListOfServices.Contains(this);
        while (m_QueuedEvents?.TryDequeue(out var waiting) == true)
            if (isActive && IsEnabled && CanLogEvent(waiting.EventName))
                LogEvent(waiting.EventName, waiting.Parameters);
        m_QueuedEvents = null;
    }

    public abstract bool CanLogEvent(string eventName);

    public abstract void LogEvent(string eventName, Dictionary<string, string>? parameters);

    public abstract void StartTimedEvent(string eventName, Dictionary<string, string>? parameters);

    public abstract void EndTimedEvent(string eventName, Dictionary<string, string>? parameters);

    public abstract void SetUserProperty(string key, string value);

    public abstract void AddUserProperty(string key, Dictionary<string, string> parameters);

    public abstract void AppendUserProperty(string key, Dictionary<string, string> parameters);

    public abstract void RemoveUserProperty(string key);

    /// <summary>Sends the properties that were set.</summary>
    public abstract void UpdateUserProperties();
}
