namespace KorvoStudios.RateThisApp.Configurations;

/// <summary>When a parent is asked for a rating, and where the game's store page is. Without a document nobody is asked.</summary>
public sealed class RateThisAppConfiguration : SwrveDynamicConfiguration
{
    private PlatformSpecificUrl m_Url = new();

    public override string Key => "RateThisApp";

    /// <summary>The product page without its query; empty until a document names one.</summary>
    public string Url => CutAt('{', CutAt('?', m_Url.Url));

    public bool UseAgeGate { get; private set; }
    public bool ShowToPaid { get; private set; }
    public int MinLoopsSession { get; private set; }
    public int MinLoopsLifetime { get; private set; }
    public int MaxPerSession { get; private set; }

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (jsonFile.Values.FindAddresses(nameof(Url)) is { } urls)
            m_Url = new(urls);
        UseAgeGate = jsonFile.GetBoolValue(nameof(UseAgeGate), false);
        ShowToPaid = jsonFile.GetBoolValue(nameof(ShowToPaid), true);
        MinLoopsSession = jsonFile.GetIntValue(nameof(MinLoopsSession), 2);
        MinLoopsLifetime = jsonFile.GetIntValue(nameof(MinLoopsLifetime), 6);
        MaxPerSession = jsonFile.GetIntValue(nameof(MaxPerSession), 1);
    }

    private static string CutAt(char sign, string text) => text.IndexOf(sign) is > 0 and var place ? text[..place] : text;
}
