/*
 * Reads JSON lists from the game's resources and uses them to complete partly known values. Load
 * has to run before the Get methods, which throw while their list is null; Locale sees to this by
 * checking IsLoaded in its constructor. Read decodes a file and hands the table to a collection
 * class, whose Items turns the entries into values through ReadEntries and Code.
 */
using System.Collections;

namespace Korvo.Localization.Locales;

/// <summary>The published lists of languages, regions and scripts. They complete what is known by a single code.</summary>
public sealed class ReferenceData
{
    private const string FOLDER = "Configs/Localization/";

    private List<Language>? m_Languages;
    private List<Region>? m_Regions;
    private List<Script>? m_Scripts;

    /// <summary>One file's list; none when the file lacks it.</summary>
    private interface IDataCollection<T>
    {
        List<T>? Items { get; }
    }

    /// <summary>
    /// An empty list counts as not loaded, so the next Locale would load again. The UN list isn't
    /// checked here because its entries end up among the regions.
    /// </summary>
    public bool IsLoaded => m_Languages is [_, ..] && m_Regions is [_, ..] && m_Scripts is [_, ..];

    public void Load()
    {
        m_Languages = Read<Language>("ISO-639", table => new LanguageCollection(table));
        // Has to be filled before the loop below, which compares each area with the regions
        // already known.
        m_Regions = Read<Region>("ISO-3166", table => new RegionCollection(table));
        m_Scripts = Read<Script>("ISO-15924", table => new ScriptCollection(table));

        // countries are in both lists: the first one has all their codes
        foreach (var area in Read<Region>("UN-M49", table => new UNRegionCollection(table)) ?? [])
            if (m_Regions?.Exists(known => known == area) == false)
                m_Regions.Add(area);
    }

    public Language GetLanguage(Language language) => FindLast(m_Languages, language);

    public Region GetRegion(Region region) => FindLast(m_Regions, region);

    public Script GetScript(Script script) => FindLast(m_Scripts, script);

    private static T FindLast<T>(List<T>? entries, T wanted) where T : struct, IEquatable<T>
    {
        ArgumentNullException.ThrowIfNull(entries);
        // The search runs from the end, so of several entries that share a code with the wanted
        // value the last one wins. A language known only as "pt" comes back with its other codes
        // and name; one that isn't listed comes back unchanged.
        int index = entries.FindLastIndex(wanted.Equals);
        return index < 0 ? wanted : entries[index];
    }

    private static List<T>? Read<T>(string file, Func<Hashtable, IDataCollection<T>> collect)
    {
        // A missing file gives null: IsLoaded then stays false, except for the UN list, without
        // which no areas are added.
        if (Resources.Load<TextAsset>(FOLDER + file) is not { } text)
            return null;
        var table = text.Text.hashtableFromJson();
        // The decoder reports on its latest decode, so ask before anything else is decoded.
        if (!KorvoJson.lastDecodeSuccessful())
            throw new FormatException($"{FOLDER}{file} is no JSON from '{KorvoJson.getLastErrorSnippet()}' on.");
        return collect(table).Items;
    }

    /// <summary>
    /// Each entry is copied into a table that ignores letter case, so "alpha2" serves for "Alpha2".
    /// Elements that are no tables are skipped, and a member that is no array gives null.
    /// </summary>
    private static List<T>? ReadEntries<T>(object? member, Func<Hashtable, T> read)
        => member is ArrayList entries ? [.. entries.OfType<Hashtable>().Select(entry => read(new Hashtable(entry, StringComparer.OrdinalIgnoreCase)))] : null;

    private static Region ReadRegion(Hashtable entry)
        => new(Code<RegionCodes.ISO31662.Alpha2>(entry, "Alpha2"), Code<RegionCodes.ISO31662.Alpha3>(entry, "Alpha3"),
            Code<RegionCodes.UNM49.Numeric>(entry, "Numeric"), entry["Name"] as string);

    /// <summary>
    /// A text must be a member's exact name, or Enum.Parse throws. A number is cut to a whole one
    /// and taken as the member's value, so 840.0 gives the member numbered 840. A missing field
    /// gives the zero member.
    /// </summary>
    private static T Code<T>(Hashtable entry, string field) where T : struct, Enum => entry[field] switch
    {
        string name => Enum.Parse<T>(name),
        double number => (T)Enum.ToObject(typeof(T), (int)number),
        _ => default,
    };

    private sealed class LanguageCollection(Hashtable table) : IDataCollection<Language>
    {
        /// <summary>
        /// An entry without any code makes Language's constructor throw, which ends the whole load.
        /// </summary>
        public List<Language>? Items => ReadEntries(table["ISO-639"], entry => new Language(Code<LanguageCodes.ISO6391.Alpha2>(entry, "Alpha2"),
            Code<LanguageCodes.ISO6392.Alpha3B>(entry, "Alpha3B"), Code<LanguageCodes.ISO6392.Alpha3T>(entry, "Alpha3T"), entry["Name"] as string));
    }

    private sealed class RegionCollection(Hashtable table) : IDataCollection<Region>
    {
        public List<Region>? Items => ReadEntries(table["ISO-3166"], ReadRegion);
    }

    private sealed class UNRegionCollection(Hashtable table) : IDataCollection<Region>
    {
        /// <summary>
        /// This member is spelled with a dot, unlike the file name that Load passes.
        /// </summary>
        public List<Region>? Items => ReadEntries(table["UN-M.49"], ReadRegion);
    }

    private sealed class ScriptCollection(Hashtable table) : IDataCollection<Script>
    {
        public List<Script>? Items
            => ReadEntries(table["ISO-15924"], entry => new Script(Code<ScriptCodes.ISO15924.Alpha4>(entry, "Alpha4"), entry["Name"] as string));
    }
}
