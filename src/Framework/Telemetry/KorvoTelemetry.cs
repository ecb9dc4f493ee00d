using Korvo.Telemetry.GooglePlay;
using KorvoStudios.Telemetry.Services;

namespace KorvoStudios.Telemetry;

/// <summary>
/// The one door through which the game reports what is used. It hands everything on to the services of
/// <see cref="TelemetryServiceManager"/>; what is reported before the first of them is there waits for it.
/// </summary>
public static partial class KorvoTelemetry
{
    public const string DEBUG_KEY = "DEBUG";
    public const string TYPE_KEY = "TYPE";
    public const string UNKNOWN = "UNKNOWN";

    /// <summary>The first events tell how a start went; later ones are dropped when no service comes.</summary>
    public const int MAX_QUEUED_EVENTS = 100;

    private static readonly EngineLocal<State> s_State = new(() => new State());

    private readonly record struct sQueuedEvent(string EventName, Dictionary<string, string>? Parameters);

    public static KorvoTelemetryWrapperConfiguration Configuration
    {
        get
        {
            if (s_State.Value.Configuration is not { } configuration)
            {
                // it stands before it loads: loading reports its source, and that comes back here
                s_State.Value.Configuration = configuration = DynamicConfiguration.Create<KorvoTelemetryWrapperConfiguration>();
                configuration.Load();
            }
            return configuration;
        }
    }

    /// <summary>Wires the door up; once.</summary>
    public static void Initialize()
    {
        var state = s_State.Value;
        if (state.IsInitialized)
            return;
        state.IsInitialized = true;
        TelemetryLocationInfo.Initialize();

        // it says which services are active, so it loads before the first one comes
        _ = Configuration;
        if (CoreServices.Get<ILocalizationService>() is { } localization)
            localization.LocaleUpdated += _ => TelemetryServiceManager.UpdateUserProperties();
        foreach (var service in TelemetryServiceManager.RegisteredServices)
            OnServiceAdded(service);
        TelemetryServiceManager.ServiceAdded += OnServiceAdded;
        LoadEventNames();
        state.GooglePlay.LogInstallReferrerDetails();
    }

    /// <summary>Does nothing: each service is started by its own module.</summary>
    public static void InitializeServices()
    {
    }

    /// <summary>Every event may also bring something to show at a place named like it, so names and moments matter.</summary>
    public static void LogEvent(string eventName, Dictionary<string, string>? parameters)
    {
        SaveEventName(eventName);
        eventName = Repair(eventName);
        foreach (var service in TelemetryServiceManager.ListOfServices)
        {
            if (!service.IsEnabled || (service.CanQueueEvents && KorvoInternetReachability.Instance.IsInternetReachable))
                service.QueueEvent(eventName, parameters);
            else if (service.CanLogEvent(eventName))
                service.LogEvent(eventName, parameters);
        }

        // callers fill their map anew for the next event
        if (s_State.Value.QueuedEvents is { Count: < MAX_QUEUED_EVENTS } queue)
            queue.Add(new(eventName, parameters == null ? null : new(parameters)));
        AdvertisementHelper.ShowTelemetryInterstitial(eventName, nameof(LogEvent));
    }

    public static void LogEvent(TelemetryEvent telemetryEvent) => LogEvent(telemetryEvent.EventName, telemetryEvent.GetParameters);

    public static void LogDebug(string typeName, Dictionary<string, string>? parameters)
    {
        parameters ??= [];
        parameters.TryAdd(TYPE_KEY, typeName);
        LogEvent(DEBUG_KEY, parameters);
    }

    public static void StartTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
        SaveEventName(eventName);
        TelemetryServiceManager.StartTimedEvent(eventName, parameters);
        AdvertisementHelper.ShowTelemetryInterstitial(eventName, nameof(StartTimedEvent));
    }

    public static void EndTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
        SaveEventName(eventName);
        TelemetryServiceManager.EndTimedEvent(eventName, parameters);
        AdvertisementHelper.ShowTelemetryInterstitial(eventName, nameof(EndTimedEvent));
    }

    public static void StartContext(TelemetryContext context) => s_State.Value.Contexts.Push(context);

    /// <summary>Logs what the innermost context has collected, and closes it.</summary>
    public static void EndContext()
    {
        if (!s_State.Value.Contexts.TryPeek(out var context))
            return;
        context.LogEvents();
        s_State.Value.Contexts.Pop();
    }

    /// <summary>Closes all contexts; what they have collected is lost.</summary>
    public static void ClearContext() => s_State.Value.Contexts.Clear();

    public static TelemetryContext? GetCurrentContext()
    {
        if (s_State.Value.Contexts.TryPeek(out var context))
            return context;
        Dekorvo.LogError("There is no context on the stack");
        return null;
    }

    /// <summary>All contexts from the outermost on, each with a point behind it.</summary>
    public static string GetFullContext() => string.Concat(s_State.Value.Contexts.Reverse().Select(context => context.ContextName + "."));

    /// <summary>The function is asked whenever the properties are sent.</summary>
    public static void SetUserProperty(string key, Func<string> value) => TelemetryServiceManager.SetUserProperty(key, value);

    public static void SetUserProperty(string key, string value) => TelemetryServiceManager.SetUserProperty(key, value);

    public static void SetUserProperties(System.Collections.IDictionary properties) => TelemetryServiceManager.SetUserProperties(properties);

    public static void AddUserProperty(string key, Dictionary<string, string> parameters) => TelemetryServiceManager.AddUserProperty(key, parameters);

    public static void AppendUserProperty(string key, Dictionary<string, string> parameters) => TelemetryServiceManager.AppendUserProperty(key, parameters);

    public static void UpdateUserProperties() => TelemetryServiceManager.UpdateUserProperties();

    /// <summary>Does nothing; for callers of an older interface.</summary>
    public static void LogUserProperty(string name, string value)
    {
    }

    /// <inheritdoc cref="LogUserProperty(string, string)"/>
    public static void LogUserProperty(string name, Dictionary<string, string>? parameters)
    {
    }

    private static void OnServiceAdded(TelemetryService service)
    {
        var state = s_State.Value;
        if (!state.UninitializedServices.Remove(service.Name) || state.QueuedEvents is not { } queue)
            return;
        if (state.UninitializedServices.Count == 0)
            state.QueuedEvents = null;
        if (!TelemetryServiceManager.ListOfServices.Contains(service))
            return;
        foreach (var (name, parameters) in queue)
        {
            if (!service.IsEnabled)
                service.QueueEvent(name, parameters);
            else if (service.CanLogEvent(name))
                service.LogEvent(name, parameters);
        }
    }

    private static string Repair(string name) => name.Contains("..", StringComparison.Ordinal)
        ? string.Join('.', name.Split('.').Select(part => part.Length == 0 ? UNKNOWN : part))
        : name;

    private sealed class State
    {
        public readonly Stack<TelemetryContext> Contexts = [];

        /// <summary>Whom the queue waits for.</summary>
        public readonly List<string> UninitializedServices = ["Amplitude"];

        /// <summary>None once all have come.</summary>
        public List<sQueuedEvent>? QueuedEvents = [];
        public KorvoTelemetryWrapperConfiguration? Configuration;
        public bool IsInitialized;

        public GooglePlayTelemetry GooglePlay => field ??= new();
    }
}
