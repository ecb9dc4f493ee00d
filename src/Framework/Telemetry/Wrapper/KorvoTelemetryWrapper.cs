/*
 * Passes calls on to the static KorvoTelemetry and keeps no state of its own, so a call made here
 * and one made there work on the same contexts, timed events and user properties. Results come
 * back unchanged.
 */
using System.Collections;

namespace KorvoStudios.Telemetry;

/// <summary><see cref="KorvoTelemetry"/> for those who want a component. Nobody gets past the white list, whatever he asks for.</summary>
public sealed class KorvoTelemetryWrapper : SingletonComponent<KorvoTelemetryWrapper>
{
    /// <summary>
    /// Static, unlike the overload below, so it needs no instance of the component. ignoreWhitelist
    /// is accepted but not handed on: true and false lead to the same call.
    /// </summary>
    public static void LogEvent(string eventName, Dictionary<string, string>? parameters, bool ignoreWhitelist = false)
        => KorvoTelemetry.LogEvent(eventName, parameters);

    public void LogEvent(TelemetryEvent telemetryEvent, bool ignoreWhitelist = false) => KorvoTelemetry.LogEvent(telemetryEvent);

    public void LogDebug(string typeName, Dictionary<string, string>? parameters, bool ignoreWhitelist = false)
        => KorvoTelemetry.LogDebug(typeName, parameters);

    /// <summary>
    /// Start and end are matched by eventName, so both calls have to use the same one.
    /// </summary>
    public void StartTimedEvent(string eventName, Dictionary<string, string>? parameters, bool ignoreWhitelist = false)
        => KorvoTelemetry.StartTimedEvent(eventName, parameters);

    public void EndTimedEvent(string eventName, Dictionary<string, string>? parameters, bool ignoreWhitelist = false)
        => KorvoTelemetry.EndTimedEvent(eventName, parameters);

    public void StartContext(TelemetryContext context) => KorvoTelemetry.StartContext(context);
    public void EndContext() => KorvoTelemetry.EndContext();
    public void ClearContext() => KorvoTelemetry.ClearContext();
    /// <summary>
    /// Null is passed through as it comes, so callers have to check for it.
    /// </summary>
    public TelemetryContext? GetCurrentContext() => KorvoTelemetry.GetCurrentContext();
    public string GetFullContext() => KorvoTelemetry.GetFullContext();

    public string GetTelemetryEventsFilePath() => KorvoTelemetry.GetTelemetryEventsFilePath();
    public int GetTotalEventCounts() => KorvoTelemetry.GetTotalEventCounts();
    public int GetTotalEventCurrentSession() => KorvoTelemetry.GetTotalEventCurrentSession();

    /// <summary>
    /// The function itself is handed on, not its result; nothing here calls it.
    /// </summary>
    public void SetUserProperty(string key, Func<string> value) => KorvoTelemetry.SetUserProperty(key, value);
    public void SetUserProperty(string key, string value) => KorvoTelemetry.SetUserProperty(key, value);
    public void SetUserProperties(IDictionary properties) => KorvoTelemetry.SetUserProperties(properties);
    public void UpdateUserProperties() => KorvoTelemetry.UpdateUserProperties();
}
