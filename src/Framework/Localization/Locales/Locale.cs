using RegionAlpha2 = Korvo.Localization.Locales.RegionCodes.ISO31662.Alpha2;
using RegionAlpha3 = Korvo.Localization.Locales.RegionCodes.ISO31662.Alpha3;
using RegionNumber = Korvo.Localization.Locales.RegionCodes.UNM49.Numeric;

namespace Korvo.Localization.Locales;

/// <summary>A language, perhaps with its script and region, as in "pt-BR". Two of them are the same when their <see cref="ID"/> is.</summary>
public sealed class Locale
{
    /// <summary>Stands before a code of digits, which no member of an enumeration can begin with.</summary>
    public const string NUMERIC_PREFIX = "_";

    private static readonly EngineLocal<ReferenceData> s_ReferenceData = new(() => new ReferenceData());

    public Locale(Language language, Region region = default, Script script = default)
    {
        var data = s_ReferenceData.Value;
        if (!data.IsLoaded)
            data.Load();
        Language = data.GetLanguage(language);
        Region = data.GetRegion(region);
        Script = data.GetScript(script);
        ID = FormatLanguageTag(Language, Region, Script);
    }

    public Locale(Locale locale) : this((locale ?? throw new ArgumentNullException(nameof(locale))).Language, locale.Region, locale.Script)
    {
    }

    public string ID { get; }
    public Language Language { get; }
    public Region Region { get; }
    public Script Script { get; }

    public static string FormatLanguageTag(Language language, Region region, Script script)
    {
        string tag = language.GetTag() ?? "";
        if (script.GetTag() is { } scriptTag)
            tag += "-" + scriptTag;
        if (region.GetTag() is { } regionTag)
            tag += "-" + regionTag;
        return tag;
    }

    /// <summary>Letter case and the order of script and region are free; what names nothing is passed over. None for an unknown language.</summary>
    public static Locale? Parse(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        string[] subtags = value.Split('-');
        if (!TryFind(subtags[0], out LanguageCodes.ISO6391.Alpha2 language))
            return null;

        var script = ScriptCodes.ISO15924.Alpha4.None;
        var country = RegionAlpha2.None;
        var area = RegionNumber.None;
        foreach (string subtag in subtags.Skip(1))
        {
            string code = subtag.Length > 0 && char.IsAsciiDigit(subtag[0]) ? NUMERIC_PREFIX + subtag : subtag;
            if (script == 0 && TryFind(code, out script))
                continue;
            if (country == 0 && area == 0 && !TryFind(code, out country))
                TryFind(code, out area);
        }
        return new Locale(new Language(language), new Region(country, RegionAlpha3.None, area), new Script(script));
    }

    public override string ToString() => $"{nameof(Locale)} (ID=\"{ID}\", Language={Language}, Region={Region}, Script={Script})";

    // "None" is no code, though it is a member
    private static bool TryFind<T>(string code, out T member) where T : struct, Enum
        => EnumHelper<T>.TryParse(code, ignoreCase: true, parseNumeric: false, out member) && !member.Equals(default(T));
}
