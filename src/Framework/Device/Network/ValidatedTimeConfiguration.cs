using System.Collections;

namespace Framework;

public sealed class ValidatedTimeSettings : ModuleSettings
{
    /// <summary>The time server: "host" or "host:port". Empty: nobody is asked.</summary>
    public string Server { get; init; } = "";
}

/// <summary>How long the word of a time server holds.</summary>
public sealed class ValidatedTimeConfiguration : SwrveDynamicConfiguration
{
    private const int DEFAULT_REFRESH_INTERVAL = 300;

    private static readonly TimeSpan s_DefaultErrorMargin = TimeSpan.FromHours(6);

    public override string Key => "ValidatedTime";

    public TimeSpan ErrorMargin { get; private set; } = s_DefaultErrorMargin;

    /// <summary>Seconds from one check to the next; 0 checks in every frame.</summary>
    public int RefreshInterval { get; private set; } = DEFAULT_REFRESH_INTERVAL;

    public static TimeSpan ToTimeSpan(Hashtable? hashtable, TimeSpan defaultValue) => hashtable == null
        ? defaultValue
        : new TimeSpan(hashtable.GetValue("Days", 0), hashtable.GetValue("Hours", 0), hashtable.GetValue("Minutes", 0), hashtable.GetValue("Seconds", 0));

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        ErrorMargin = ToTimeSpan(jsonFile.Values.GetValue<Hashtable>("ErrorMargin"), s_DefaultErrorMargin);
        RefreshInterval = jsonFile.Values.GetValue("RefreshInterval", DEFAULT_REFRESH_INTERVAL);
    }
}
