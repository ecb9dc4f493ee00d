using System.Collections;

namespace KorvoStudios.Configurations.Filtering;

/// <summary>For a span of time, in UTC. A missing end, or one that can't be read, leaves it open.</summary>
public sealed class DateTimeFilter : ConfigurationFilter
{
    protected override bool AreRequirementsMet(Hashtable entry)
    {
        entry.Expect<DateTime>("StartTime", "EndTime");
        var now = Time.UtcNow;
        return (DocumentReading.ParseTime(entry["StartTime"]) ?? now) <= now && now <= (DocumentReading.ParseTime(entry["EndTime"]) ?? now);
    }
}
