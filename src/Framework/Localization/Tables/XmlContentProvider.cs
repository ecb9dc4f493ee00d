/*
 * Reads string tables from XML. GetStrings turns the locale into a folder name, and
 * ContentFiles.Merge runs Read on the files it finds there.
 */
using System.Xml.Linq;

namespace Korvo.Localization.IO;

/// <summary>Tables of the older XML format. Its folders have the locale names of that time.</summary>
public sealed class XmlContentProvider : IContentProvider
{
    public const string DEBUG_TAG = "Localization";

    private const string FOLDER = "XML/LocalizedStrings/{0}";

    public Dictionary<string, string?> GetStrings(Locale locale, string? fileName)
        => ContentFiles.Merge(string.Format(null, FOLDER, GetKorvoLocaleID(locale)), fileName, Read);

    public static Dictionary<string, string?> Read(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        var strings = new Dictionary<string, string?>();
        // Entries count at any depth. One with no key, an empty key or no value is skipped, while
        // an empty value is kept as empty text; of two equal keys the later wins. A backslash
        // followed by n becomes a line break.
        foreach (var entry in XDocument.Parse(content, LoadOptions.PreserveWhitespace).Descendants(Tags.LOCALIZED_STRING))
            if (entry.Element(Tags.KEY) is { Value.Length: > 0 } key && entry.Element(Tags.VALUE) is { } value)
                strings[key.Value] = value.Value.Replace(@"\n", "\n");
        return strings;
    }

    /// <summary>
    /// Two folder names don't follow from the ID: zh with Hans is ZH, and es with region 419 is
    /// ES_LA. The rest are derived, so zh-Hant gives ZH_HANT.
    /// </summary>
    public static string GetKorvoLocaleID(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale switch
        {
            { Language.Alpha2: LanguageCodes.ISO6391.Alpha2.ZH, Script.Alpha4: ScriptCodes.ISO15924.Alpha4.HANS } => "ZH",
            { Language.Alpha2: LanguageCodes.ISO6391.Alpha2.ES, Region.Numeric: RegionCodes.UNM49.Numeric._419 } => "ES_LA",
            _ => locale.ID.ToUpperInvariant().Replace('-', '_'),
        };
    }

    public static class Tags
    {
        public const string LOCALIZED_STRING = "LocalizedString";
        public const string KEY = "Key";
        public const string VALUE = "Value";
    }
}
