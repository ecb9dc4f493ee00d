/*
 * Appends finished timers to a CSV file in the persistent data folder. TimedEventsManager puts
 * LogEvent first among its OnEventEnded handlers, so an exception from the disk ends that report
 * before later handlers hear of it.
 */
using System.Globalization;

namespace KorvoStudios.Telemetry.TimedEvents;

/// <summary>Writes a line of CSV for each finished measurement. It stays on the device.</summary>
public sealed class TimedEventsLogger(string fileName)
{
    public const string LOG_FILE_EXTENSION = ".csv";
    /// <summary>
    /// The number is written in the current culture, where 1.5 may become 1,5; the quotes keep that
    /// a single field.
    /// </summary>
    public const string LOG_LINE_FORMAT = "\"{0:yyyy/MM/dd}\",\"{0:hh:mm:ss}\",\"{1}\",\"{2}\",\"{3}\",\"{4}\"";

    private readonly string m_LogFileName = Path.ChangeExtension(fileName, LOG_FILE_EXTENSION);

    public bool IsEnabled { get; set; } = true;

    public string LogFilePath => Path.Combine(Utils.PersistentDataPath(), m_LogFileName);

    /// <summary>The oldest lines make room; 0 keeps all.</summary>
    internal int MaxLogLineCount { get; set; }

    public void DeleteLogFile()
    {
        if (File.Exists(LogFilePath))
            File.Delete(LogFilePath);
    }

    public void LogEvent(TelemetryTimer timer)
    {
        if (IsEnabled && m_LogFileName.Length > 0)
            AppendToLogFile(LogFilePath, timer);
    }

    /// <summary>Throws what the disk reports.</summary>
    public void AppendToLogFile(string path, TelemetryTimer? timer)
    {
        if (timer == null || path.Length == 0)
            return;
        // One line fewer than the limit is kept, to leave room for the new one: with a limit of 3
        // and 3 lines, 2 stay and the third is appended below.
        if (MaxLogLineCount > 0 && File.Exists(path) && File.ReadAllLines(path) is var lines && lines.Length >= MaxLogLineCount)
            File.WriteAllLines(path, lines.TakeLast(MaxLogLineCount - 1));
        string line = string.Format(CultureInfo.CurrentCulture, LOG_LINE_FORMAT,
            Time.LocalNow, Escape(timer.EventName), timer.AccumulatedTime, Escape(timer.EventId), Escape(timer.ParametersString));
        File.AppendAllLines(path, [line]);
    }

    /// <summary>
    /// A quote inside a quoted CSV field has to be doubled, or it would end the field: a"b becomes
    /// a""b.
    /// </summary>
    private static string? Escape(string? text) => text?.Replace("\"", "\"\"");
}
