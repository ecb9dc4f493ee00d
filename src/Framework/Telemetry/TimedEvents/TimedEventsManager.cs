using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace KorvoStudios.Telemetry.TimedEvents;

/// <summary>
/// Measures how long named activities take. Timers are kept in the save store, so what was running when the game ended is
/// reported by the next manager of that key. The update runner holds it until it is disposed.
/// </summary>
public sealed class TimedEventsManager : IDisposable
{
    public const string DEBUG_TAG = nameof(TimedEventsManager);
    public const string EVENT_ID_PARAMETER_KEY = TelemetryTimer.SERIALIZED_ID_KEY;
    public const string DEFAULT_SAVE_MANAGER_KEY = "TimedTelemetryEvents";
    public const float DEFAULT_AUTO_SAVE_INTERVAL = 5f;

    private readonly DateTime m_InitializationTime = Time.LocalNow;
    private readonly Dictionary<string, TelemetryTimer> m_EventTimers = [];
    private readonly List<string> m_ThresholdedTimers = [];

    // whoever hears of an end may start that event again, be it several times: none of those has anything to report yet
    private readonly HashSet<string> m_BeingReported = [];
    private readonly string m_SaveManagerKey;
    private readonly string m_SessionId;
    private bool m_IsInitialized;
    private float m_AutoFlushTimer;
    private float m_AutoSaveTimer;
    private int m_EventCount;

    /// <summary>Reports what an earlier run has left at once: who wants to hear of that hands his handlers in.</summary>
    public TimedEventsManager(string saveManagerKey = DEFAULT_SAVE_MANAGER_KEY, Action<TelemetryTimer>? onEventEnded = null, Action? onLoadValidationFailed = null)
    {
        m_SaveManagerKey = saveManagerKey;
        Logger = new TimedEventsLogger(saveManagerKey);
        OnEventEnded = Logger.LogEvent + onEventEnded;
        OnLoadValidationFailed = onLoadValidationFailed;
        m_SessionId = GetSessionId();
        m_IsInitialized = true;
        FlushSavedTimers();
        UpdateRunner.UpdateCallback += Update;
    }

    /// <summary>A timer is flushed. One that is still running then starts again from 0.</summary>
    public Action<TelemetryTimer>? OnEventEnded { get; set; }

    /// <summary>The saved timers have been edited, and are dropped.</summary>
    public Action? OnLoadValidationFailed { get; set; }

    public TimedEventsLogger Logger { get; }

    public bool IsDebugEnabled { get; set; }

    public bool IsLoggingEnabled
    {
        get => Logger.IsEnabled;
        set => Logger.IsEnabled = value;
    }

    /// <summary>All timers stand still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>Seconds between flushes of all timers; 0 for never.</summary>
    public float AutoFlushInterval { get; set; }

    public float AutoSaveInterval { get; set; } = DEFAULT_AUTO_SAVE_INTERVAL;

    /// <summary>A running timer is flushed whenever it passes so many seconds; one that ends earlier waits for its next start.</summary>
    public float FlushThreshold { get; set; }

    public string TimerValidationHashKey => m_SaveManagerKey + "Validation";

    public string TimerValidationHashSalt => DeviceInfo.Package;

    public void SetLoggingEnabled(bool isEnabled) => IsLoggingEnabled = isEnabled;

    /// <summary>The timer's id is put into the parameters.</summary>
    public void StartTimedEvent(string? eventName, Dictionary<string, string>? parameters)
    {
        if (!CanTime(eventName))
            return;
        EndTimedEvent(eventName, parameters);
        if (m_EventTimers.TryGetValue(eventName, out var timer) && !m_BeingReported.Contains(eventName))
        {
            timer.Start(reset: false);
            DebugLog("Resumed timed event \"{0}\" ({1:N6})...", eventName, timer.AccumulatedTime);
            return;
        }
        parameters ??= [];
        string id = parameters[EVENT_ID_PARAMETER_KEY] = GetEventId(m_SessionId);
        timer = m_EventTimers[eventName] = new TelemetryTimer(eventName, parameters.toJson()) { EventId = id };
        timer.Start(reset: true);
        DebugLog("Started timed event \"{0}\" ({1})", eventName, GetParametersString(parameters));
    }

    /// <param name="parameters">Not used: those of the start count.</param>
    public void EndTimedEvent(string? eventName, Dictionary<string, string>? parameters)
    {
        if (!CanTime(eventName) || !m_EventTimers.TryGetValue(eventName, out var timer))
            return;
        timer.Stop();
        if (m_BeingReported.Contains(eventName))
            return;
        int cutoff = KorvoTelemetry.Configuration.TimerCutoff;
        if (timer.AccumulatedTime > cutoff)
        {
            RemoveTimedEvent(eventName);
            Dekorvo.LogError(DEBUG_TAG, $"Removed timed event {eventName} (over cutoff: {timer.AccumulatedTime} / {cutoff}).");
        }
        else if (timer.AccumulatedTime < FlushThreshold)
        {
            DebugLog("Ended timed event \"{0}\" without flush (below threshold: {1:N6} / {2:N6}).", eventName, timer.AccumulatedTime, FlushThreshold);
        }
        else
        {
            FlushTimedEvent(eventName);
            DebugLog("Ended timed event \"{0}\" ({1:N6}).", eventName, timer.AccumulatedTime);
        }
    }

    public void FlushTimedEvent(string? eventName)
    {
        if (!CanTime(eventName) || !m_EventTimers.TryGetValue(eventName, out var timer) || !m_BeingReported.Add(eventName))
            return;
        try
        {
            OnEventEnded?.Invoke(timer);
        }
        finally
        {
            m_BeingReported.Remove(eventName);
        }
        DebugLog("Flushed timed event \"{0}\" ({1:N6}).", eventName, timer.AccumulatedTime);

        // whoever was told may have started the next one of that name
        if (timer.IsStarted)
            timer.Start(reset: true);
        else if (m_EventTimers.GetValueOrDefault(eventName) == timer)
            m_EventTimers.Remove(eventName);

        // at once, or the next run would find these seconds and report them again
        SaveTimers();
    }

    /// <summary>It is never reported.</summary>
    public void RemoveTimedEvent(string? eventName)
    {
        if (CanTime(eventName) && m_EventTimers.Remove(eventName))
            SaveTimers();
    }

    public void ClearTimers()
    {
        m_EventTimers.Clear();
        SaveTimers();
    }

    /// <summary>Flushes every timer, those in the save store too.</summary>
    public void FlushSavedTimers()
    {
        foreach (var (name, timer) in LoadTimers())
            m_EventTimers.TryAdd(name, timer);
        if (m_EventTimers.Count > 0)
            DebugLog("Flushing {0} timed events...", m_EventTimers.Count);
        foreach (string name in m_EventTimers.Keys.ToArray())
            FlushTimedEvent(name);
        SaveTimers();
    }

    public string GetEventId(string sessionId) => $"{sessionId}_{m_EventCount++}";

    public string GetSessionId() => GetMD5HashString($"{DeviceInfo.Identifier}{m_InitializationTime.Ticks}");

    public static string GetParametersString(Dictionary<string, string>? parameters)
        => string.Join(", ", (parameters ?? []).Select(parameter => $"{parameter.Key}: {parameter.Value}"));

    public static string GetMD5HashString(string input) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(input)));

    public void DebugLog(string format, params object?[] arguments)
    {
        if (IsDebugEnabled)
            Dekorvo.Log(DEBUG_TAG, $"[{m_SaveManagerKey}] {string.Format(format, arguments)}");
    }

    /// <summary>Timers that still run are left to the next manager of this key.</summary>
    public void Dispose()
    {
        if (!m_IsInitialized)
            return;
        SaveTimers();
        m_IsInitialized = false;
        UpdateRunner.UpdateCallback -= Update;
        OnEventEnded -= Logger.LogEvent;
    }

    private void Update()
    {
        if (IsDue(ref m_AutoSaveTimer, AutoSaveInterval))
            SaveTimers();
        if (!m_IsInitialized || IsPaused || (IsHandlingPauseManager && PauseManager.Instance.IsPaused))
            return;
        if (System.Math.Abs(AutoFlushInterval) > 1e-6f && IsDue(ref m_AutoFlushTimer, AutoFlushInterval))
            FlushSavedTimers();

        m_ThresholdedTimers.Clear();
        foreach (var (name, timer) in m_EventTimers)
        {
            timer.Update();
            if (FlushThreshold > 0f && timer.AccumulatedTime > FlushThreshold)
                m_ThresholdedTimers.Add(name);
        }
        foreach (string name in m_ThresholdedTimers)
            FlushTimedEvent(name);
    }

    private static bool IsDue(ref float seconds, float interval)
    {
        seconds += Time.Delta;
        if (seconds < interval)
            return false;
        seconds = 0f;
        return true;
    }

    private bool CanTime([NotNullWhen(true)] string? eventName)
    {
        if (!m_IsInitialized)
            Dekorvo.LogWarningFormat(DEBUG_TAG, "A TimedEventsManager is uninitialized for event {0}.", eventName);
        return m_IsInitialized && !string.IsNullOrEmpty(eventName);
    }

    private void SaveTimers()
    {
        string text = new Hashtable(m_EventTimers.ToDictionary(entry => entry.Key, entry => entry.Value.ToHashtable())).toJson() ?? "";
        if (text.Length > 0)
            SaveManager.Instance.Save(m_SaveManagerKey, text);
        SaveManager.Instance.Save(TimerValidationHashKey, GetMD5HashString(TimerValidationHashSalt + text));
        DebugLogAll("Saved", m_EventTimers);
    }

    private Dictionary<string, TelemetryTimer> LoadTimers()
    {
        var store = SaveManager.Instance;
        store.Load();
        string text = store.Load(m_SaveManagerKey, "") ?? "";
        if (text.Length > 0 && !GetMD5HashString(TimerValidationHashSalt + text).Equals(store.Load(TimerValidationHashKey, ""), StringComparison.OrdinalIgnoreCase))
        {
            DebugLog("Failed to load timed events.");
            KorvoTelemetry.LogDebug("Failed to load timed events. Invalid hash.", null);
            OnLoadValidationFailed?.Invoke();
            return [];
        }

        var timers = new Dictionary<string, TelemetryTimer>();
        foreach (var (name, saved) in TelemetryTimer.HashtableToDictionary<string, object>(text.hashtableFromJson()))
            (timers[name] = new TelemetryTimer(name, null)).FromHashtable(saved as Hashtable);
        DebugLogAll("Loaded", timers);
        return timers;
    }

    private void DebugLogAll(string deed, Dictionary<string, TelemetryTimer> timers)
    {
        foreach (var (name, timer) in timers)
            DebugLog("{0} timed event \"{1}\" ({2:N6}).", deed, name, timer.AccumulatedTime);
        if (timers.Count > 0)
            DebugLog("{0} {1} timed events.", deed, timers.Count);
    }
}
