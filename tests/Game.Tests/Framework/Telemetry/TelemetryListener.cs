/*
 * Stands in for a real telemetry service and keeps what it is told in memory: events as lines of
 * text in the order of their arrival, user properties by key with the latest value.
 */
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>Writes down what is reported.</summary>
internal class TelemetryListener : TelemetryService
{
    // as in the game, the save store is up before any service: the first property would wake it, and what it reports would be heard
    public TelemetryListener() => SaveManager.PrewarmInstance();

    public List<string> Heard { get; } = [];

    public Dictionary<string, string> Properties { get; } = [];

    /// <summary>
    /// SleepyTelemetryService inherits this name, yet "Sleepy" selects it alone in the tests, so
    /// active services are not matched by Name.
    /// </summary>
    public override string Name => "Amplitude";

    /// <summary>
    /// One refused name lets a test see that a service's own filter also holds for queued events.
    /// </summary>
    public override bool CanLogEvent(string eventName) => eventName != "Secret";

    /// <summary>
    /// The text is made at once, so a later change to the dictionary does not alter what was heard.
    /// </summary>
    public override void LogEvent(string eventName, Dictionary<string, string>? parameters) => Heard.Add(Describe(eventName, parameters));

    public override void StartTimedEvent(string eventName, Dictionary<string, string>? parameters) => Heard.Add("start " + eventName);

    public override void EndTimedEvent(string eventName, Dictionary<string, string>? parameters) => Heard.Add("end " + eventName);

    public override void SetUserProperty(string key, string value) => Properties[key] = value;

    public override void AddUserProperty(string key, Dictionary<string, string> parameters) => Heard.Add("add " + key);

    public override void AppendUserProperty(string key, Dictionary<string, string> parameters) => Heard.Add("append " + key);

    public override void RemoveUserProperty(string key) => Properties.Remove(key);

    public override void UpdateUserProperties() => Heard.Add("properties");

    /// <summary>
    /// Sorting makes the text independent of the order of insertion. Null parameters give the bare
    /// name, an empty dictionary gives "name()".
    /// </summary>
    private static string Describe(string name, Dictionary<string, string>? parameters)
        => parameters == null ? name : $"{name}({string.Join(", ", parameters.OrderBy(p => p.Key, StringComparer.Ordinal).Select(p => $"{p.Key}={p.Value}"))})";
}
