/*
 * Keeps a table of event names in memory and mirrors it in a JSON file. Initialize loads the table
 * through LoadEventNames, and the logging methods pass each name to SaveEventName, which records
 * it only while collection is enabled.
 */
using System.Collections;

namespace KorvoStudios.Telemetry;

// a list of all events that the game has ever reported, for developers
public static partial class KorvoTelemetry
{
    public const string ALL_EVENTS_FILE_NAME = "TelemetryEvents.json";

    private static readonly EngineLocal<Hashtable> s_TelemetryEventNames = new(() => []);

    public static string GetTelemetryEventsFilePath() => Path.Combine(Utils.PersistentDataPath(), ALL_EVENTS_FILE_NAME);

    /// <summary>
    /// Counts distinct names, including those loaded from the file, not how often they were
    /// reported.
    /// </summary>
    public static int GetTotalEventCounts() => s_TelemetryEventNames.Value.Count;

    /// <summary>Always 0: the names of one run are not counted apart.</summary>
    public static int GetTotalEventCurrentSession() => 0;

    private static void LoadEventNames()
    {
        var document = new JSONFile();
        if (File.Exists(GetTelemetryEventsFilePath()))
            document.Initialize(GetTelemetryEventsFilePath());
        s_TelemetryEventNames.Value = document.Values;
    }

    private static void SaveEventName(string eventName)
    {
        if (!Configuration.IsEventNameCollectionEnabled)
            return;
        // The name is the key, so repeats add nothing, yet the whole file is written again each
        // time.
        s_TelemetryEventNames.Value[eventName] = true;
        Utils.CreateLocalFile(Utils.PersistentDataPath(), ALL_EVENTS_FILE_NAME, KorvoJson.jsonEncode(s_TelemetryEventNames.Value, humanReadable: true) ?? "");
    }
}
