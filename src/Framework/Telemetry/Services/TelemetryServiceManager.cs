using System.Collections;
using KorvoStudios.Telemetry.Services.Properties;

namespace KorvoStudios.Telemetry.Services;

/// <summary>
/// The telemetry services and what all of them are told about the player's device. Events go to the active services,
/// timed events and properties to every one.
/// </summary>
public static class TelemetryServiceManager
{
    public const string TELEMETRY_SERVICE_SUFFIX = "TelemetryService";
    public const string OBJECT_NAME = "KorvoTelemetryWrapper";

    private static readonly EngineLocal<State> s_State = new(() => new State());
    private static readonly EngineEvent<Action<TelemetryService>> s_ServiceAdded = new();

    public static event Action<TelemetryService> ServiceAdded
    {
        add => s_ServiceAdded.Add(value);
        remove => s_ServiceAdded.Remove(value);
    }

    /// <summary>The active ones.</summary>
    public static IReadOnlyList<TelemetryService> ListOfServices => s_State.Value.ActiveServices;

    public static IReadOnlyCollection<TelemetryService> RegisteredServices => s_State.Value.Services.Values;

    /// <summary>As they are now.</summary>
    public static Dictionary<string, string> UserProperties => s_State.Value.UserProperties.GetUserProperties();

    /// <summary>The one service of that class, made on the first call.</summary>
    public static T CreateService<T>() where T : TelemetryService, new()
    {
        if (GetService<T>() is { } known)
            return known;
        var state = s_State.Value;
        string key = typeof(T).FullName!;
        var service = new T();
        service.Initialize(OBJECT_NAME);
        state.Services.Add(key, service);
        if (state.UseAllServices || state.ActiveServiceNames.Exists(name => IsCalled(service, name)))
            state.ActiveServices.Add(service);
        SetServiceUserProperties(service, state.UserProperties);
        s_ServiceAdded.Handlers?.Invoke(service);
        return service;
    }

    public static T? GetService<T>() where T : TelemetryService => (T?)s_State.Value.Services.GetValueOrDefault(typeof(T).FullName!);

    /// <summary>Forgets the service; if it is active it stays so until the next <see cref="UpdateActiveServices"/>.</summary>
    public static void DestroyService<T>() where T : TelemetryService => s_State.Value.Services.Remove(typeof(T).FullName!);

    /// <summary>Names are those of the classes, with or without "TelemetryService" at their end.</summary>
    public static void UpdateActiveServices(IEnumerable<string> names, bool useAllServices)
    {
        var state = s_State.Value;
        state.UseAllServices = useAllServices;
        state.ActiveServices.Clear();
        state.ActiveServiceNames.Clear();
        if (useAllServices)
        {
            state.ActiveServices.AddRange(state.Services.Values);
            return;
        }
        foreach (string name in names)
        {
            state.ActiveServiceNames.Add(name);
            foreach (var service in state.Services.Values)
                if (IsCalled(service, name) && !state.ActiveServices.Contains(service))
                    state.ActiveServices.Add(service);
        }
    }

    /// <inheritdoc cref="UpdateActiveServices"/>
    public static bool IsCalled(TelemetryService service, string name)
    {
        string ending = name.EndsWith(TELEMETRY_SERVICE_SUFFIX, StringComparison.Ordinal) ? name : name + TELEMETRY_SERVICE_SUFFIX;
        return service.GetType().FullName!.EndsWith(ending, StringComparison.Ordinal);
    }

    public static void StartTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
        foreach (var service in s_State.Value.Services.Values)
            service.StartTimedEvent(eventName, parameters);
    }

    public static void EndTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
        foreach (var service in s_State.Value.Services.Values)
            service.EndTimedEvent(eventName, parameters);
    }

    /// <summary>Keys are kept in capitals, whatever their case here.</summary>
    public static string? GetUserProperty(string key) => s_State.Value.UserProperties.Get(key.ToUpperInvariant());

    public static void SetUserProperty(string key, Func<string> value)
    {
        s_State.Value.UserProperties.Set(key.ToUpperInvariant(), value);
        UpdateUserProperties();
    }

    public static void SetUserProperty(string key, string value)
    {
        s_State.Value.UserProperties.Set(key.ToUpperInvariant(), value);
        UpdateUserProperties();
    }

    /// <summary>Entries without a value are left out.</summary>
    public static void SetUserProperties(IDictionary properties)
    {
        foreach (DictionaryEntry entry in properties)
            if (entry is { Key: string key, Value: { } value })
                s_State.Value.UserProperties.Set(key.ToUpperInvariant(), value.ToString());
        UpdateUserProperties();
    }

    public static void RemoveUserProperty(string key)
    {
        key = key.ToUpperInvariant();
        s_State.Value.UserProperties.Remove(key);
        foreach (var service in s_State.Value.Services.Values)
            service.RemoveUserProperty(key);
    }

    public static void AddUserProperty(string key, Dictionary<string, string> parameters)
        => s_State.Value.ActiveServices.ForEach(service => service.AddUserProperty(key, parameters));

    public static void AppendUserProperty(string key, Dictionary<string, string> parameters)
        => s_State.Value.ActiveServices.ForEach(service => service.AppendUserProperty(key, parameters));

    /// <summary>Sends all properties as they are now.</summary>
    public static void UpdateUserProperties()
    {
        // Reading a property may wake a module that sets one. That module is only half up then, so the second push waits for the first.
        var state = s_State.Value;
        state.IsPushDue = true;
        if (state.IsPushing)
            return;
        state.IsPushing = true;
        try
        {
            for (int round = 0; round < 2 && state.IsPushDue; round++)
            {
                state.IsPushDue = false;
                foreach (var service in state.Services.Values.ToArray())
                {
                    SetServiceUserProperties(service, state.UserProperties);
                    service.UpdateUserProperties();
                }
            }
        }
        finally
        {
            state.IsPushing = false;
        }
    }

    public static void SetServiceUserProperties(TelemetryService service, UserProperties properties)
    {
        foreach (var (key, value) in properties.GetUserProperties())
            service.SetUserProperty(key, value);
    }

    private sealed class State
    {
        public readonly Dictionary<string, TelemetryService> Services = [];
        public readonly List<TelemetryService> ActiveServices = [];
        public readonly List<string> ActiveServiceNames = [];
        public readonly UserProperties UserProperties = new();
        public bool UseAllServices = true;
        public bool IsPushing;
        public bool IsPushDue;

        public State()
        {
            UserProperties.LoadDefaults();
            TelemetryLocationInfo.InfoChanged += UpdateUserProperties;
        }
    }
}
