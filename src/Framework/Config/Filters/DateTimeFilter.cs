using System.Collections;
using System.Globalization;

namespace KorvoStudios.Configurations.Filtering;

/// <summary>For a span of time, in UTC. A missing end, or one that can't be read, leaves it open.</summary>
public sealed class DateTimeFilter : ConfigurationFilter
{
    private const string FORMAT = "MM/dd/yyyy HH:mm:ss";

    protected override bool AreRequirementsMet(Hashtable entry)
    {
        var now = Time.UtcNow;
        var (start, end) = (Read(entry, "StartTime", now), Read(entry, "EndTime", now));
        return start <= now && now <= end;
    }

    private static DateTime Read(Hashtable entry, string key, DateTime now)
    {
        if (!entry.ContainsKey(key))
            return now;
        if (DateTime.TryParseExact(entry[key] as string, FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time))
            return time;
        DocumentReading.NoteWrongKind(entry, key, typeof(DateTime));
        return now;
    }
}
