using System.Text.Json.Serialization;

namespace Korvo.Localization.Locales;

/// <summary>The published lists of languages, regions and scripts. They complete what is known by a single code.</summary>
public sealed class ReferenceData
{
    private const string FOLDER = "Configs/Localization/";

    private List<Language>? m_Languages;
    private List<Region>? m_Regions;
    private List<Script>? m_Scripts;

    public bool IsLoaded => m_Languages is [_, ..] && m_Regions is [_, ..] && m_Scripts is [_, ..];

    public void Load()
    {
        m_Languages = Read<LanguageCollection, Language>("ISO-639");
        m_Regions = Read<RegionCollection, Region>("ISO-3166");
        m_Scripts = Read<ScriptCollection, Script>("ISO-15924");

        // countries are in both lists: the first one has all their codes
        foreach (var area in Read<UNRegionCollection, Region>("UN-M49") ?? [])
            if (m_Regions?.Exists(known => known == area) == false)
                m_Regions.Add(area);
    }

    public Language GetLanguage(Language language) => FindLast(m_Languages, language);

    public Region GetRegion(Region region) => FindLast(m_Regions, region);

    public Script GetScript(Script script) => FindLast(m_Scripts, script);

    private static T FindLast<T>(List<T>? entries, T wanted) where T : struct, IEquatable<T>
    {
        ArgumentNullException.ThrowIfNull(entries);
        int index = entries.FindLastIndex(wanted.Equals);
        return index < 0 ? wanted : entries[index];
    }

    private static List<TItem>? Read<TCollection, TItem>(string file) where TCollection : IDataCollection<TItem>
        => Resources.Load<TextAsset>(FOLDER + file) is { } text ? JsonConvert.Deserialize<TCollection>(text.Text)?.Items : null;

    internal interface IDataCollection<T>
    {
        List<T>? Items { get; }
    }

    internal sealed record LanguageCollection([property: JsonPropertyName("ISO-639")] List<Language>? Items) : IDataCollection<Language>;

    internal sealed record RegionCollection([property: JsonPropertyName("ISO-3166")] List<Region>? Items) : IDataCollection<Region>;

    internal sealed record UNRegionCollection([property: JsonPropertyName("UN-M.49")] List<Region>? Items) : IDataCollection<Region>;

    internal sealed record ScriptCollection([property: JsonPropertyName("ISO-15924")] List<Script>? Items) : IDataCollection<Script>;
}
