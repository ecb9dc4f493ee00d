/*
 * Counts the seconds a named activity takes and turns that state into a table and back. Start,
 * Stop and Reset only switch the flag and the sum; time is added by Update, which
 * TimedEventsManager calls once a frame for the timers it holds. The manager saves the result of
 * ToHashtable as JSON and fills a new timer from it with FromHashtable. Whether the timer was
 * running isn't in the table, so a restored one stands still until Start.
 */
using System.Collections;
using System.Globalization;

namespace KorvoStudios.Telemetry.TimedEvents;

/// <summary>One measurement of how long something takes, in unscaled seconds.</summary>
public sealed class TelemetryTimer(string? eventName, string? parametersJson)
{
    /// <summary>
    /// These names end up in the save store. After a rename, FromHashtable finds nothing under the
    /// new name in an older save and keeps what the timer had before.
    /// </summary>
    public const string SERIALIZED_ID_KEY = "EVENT_ID";
    public const string SERIALIZED_NAME_KEY = "EVENT_NAME";
    public const string SERIALIZED_TIME_KEY = "ACCUMULATED_TIME";
    public const string SERIALIZED_PARAMETERS_KEY = "PARAMETERS_JSON";
    public const string PARAMETERS_STRING_DELIMITER = "; ";

    /// <summary>
    /// The limit itself still counts: a frame of 1 s is added in full, one of 1.2 s adds nothing
    /// and is logged instead.
    /// </summary>
    private const float LONGEST_FRAME_SECONDS = 1f;

    /// <summary>It stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsStarted { get; private set; }

    public float AccumulatedTime { get; set; }

    public string? EventId { get; set; }

    public string? EventName { get; set; } = eventName;

    /// <summary>A JSON object of texts.</summary>
    public string? ParametersJSON { get; set; } = parametersJson;

    /// <summary>
    /// Parsed anew at each read, so a change to the returned dictionary doesn't reach
    /// ParametersJSON.
    /// </summary>
    public Dictionary<string, string> ParametersDictionary
        => HashtableToDictionary<string, object>(ParametersJSON.hashtableFromJson()).ToDictionary(entry => entry.Key, entry => entry.Value.ToInvariantText());

    public string ParametersString => JsonToParametersString(ParametersJSON);

    public void Reset()
    {
        AccumulatedTime = 0f;
        IsStarted = false;
    }

    public void Start(bool reset)
    {
        if (reset)
            Reset();
        IsStarted = true;
    }

    public void Stop() => IsStarted = false;

    /// <summary>Once a frame.</summary>
    public void Update() => Update(Time.UnscaledDelta);

    public Hashtable ToHashtable() => new()
    {
        [SERIALIZED_NAME_KEY] = EventName,
        [SERIALIZED_TIME_KEY] = AccumulatedTime,
        [SERIALIZED_PARAMETERS_KEY] = ParametersJSON,
        [SERIALIZED_ID_KEY] = EventId,
    };

    /// <summary>What the table doesn't name stays as it is.</summary>
    public void FromHashtable(Hashtable? table)
    {
        // The manager passes null when a saved entry isn't a table; the timer then keeps its name
        // and 0 seconds.
        if (table == null)
            return;
        EventName = TextOf(SERIALIZED_NAME_KEY, EventName);
        ParametersJSON = TextOf(SERIALIZED_PARAMETERS_KEY, ParametersJSON);
        EventId = TextOf(SERIALIZED_ID_KEY, EventId);
        AccumulatedTime = table.GetValue(SERIALIZED_TIME_KEY, CultureInfo.InvariantCulture, AccumulatedTime);

        // Only a missing key keeps the old value. A key that is there with null, or with something
        // other than text, gives null.
        string? TextOf(string key, string? before) => table.ContainsKey(key) ? table[key] as string : before;
    }

    /// <summary>Entries without a value are left out.</summary>
    public static Dictionary<K, V> HashtableToDictionary<K, V>(Hashtable table) where K : notnull
        => table.Cast<DictionaryEntry>().Where(entry => entry.Value != null).ToDictionary(entry => (K)entry.Key, entry => (V)entry.Value!);

    /// <summary>"a: 1; b: 2", without the id.</summary>
    public static string JsonToParametersString(string? json)
    {
        var table = json.hashtableFromJson();
        // A Hashtable has no fixed order; sorting gives the same parameters the same text each
        // time.
        var keys = table.Keys.Cast<string>().Where(key => key != SERIALIZED_ID_KEY).Order(StringComparer.InvariantCulture);
        return string.Join(PARAMETERS_STRING_DELIMITER, keys.Select(key => $"{key}: {table[key] as string}"));
    }

    internal void Update(float seconds)
    {
        if (!IsStarted || (IsHandlingPauseManager && PauseManager.Instance.IsPaused))
            return;
        if (seconds <= LONGEST_FRAME_SECONDS)
        {
            AccumulatedTime += seconds;
            return;
        }

        // nobody has played during such a frame
        KorvoTelemetry.LogEvent("DEBUG.Timer.DeltaTime", new()
        {
            [nameof(AccumulatedTime)] = $"{AccumulatedTime}",
            ["UnscaledDeltaTime"] = $"{seconds}",
            [nameof(EventName)] = EventName ?? "",
        });
    }
}
