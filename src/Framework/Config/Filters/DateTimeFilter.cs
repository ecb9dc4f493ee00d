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
        return Read(entry, "StartTime", now) <= now && now <= Read(entry, "EndTime", now);
    }

    private static DateTime Read(Hashtable entry, string key, DateTime now)
    {
        if (!entry.ContainsKey(key))
            return now;
        if (DateTime.TryParseExact(entry[key] as string, FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time))
            return time;
        Dekorvo.LogWarning(nameof(DateTimeFilter), $"Unable to parse a date time to the format '{FORMAT}'. "
            + $"The parse was attempted on '{entry[key]}'. Returning UTC Time instead of config filter value.");
        return now;
    }
}
