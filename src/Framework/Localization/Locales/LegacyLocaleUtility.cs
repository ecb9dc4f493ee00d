/*
 * Turns old underscore identifiers into hyphenated language tags, and tells whether a text begins
 * with a known two-letter code.
 */
namespace Korvo.Localization.Locales.Utilities;

/// <summary>Reads the identifiers of earlier versions of the game, such as "PT_BR" or "ES_LA".</summary>
public static class LegacyLocaleUtility
{
    public static string? GetProperLanguageString(string? oldLanguageId)
    {
        if (string.IsNullOrWhiteSpace(oldLanguageId))
            return null;

        string id = oldLanguageId.ToLowerInvariant();
        // Must come before the split below, which would make "es-LA" of "ES_LA" instead of the tag
        // for the Latin American area.
        if (id.Contains("es") && id.Contains("la"))
            return "es-419";
        if (id.Contains("zh"))
            return id.Contains("hans") ? "zh-Hans" : id.Contains("hant") ? "zh-Hant" : "zh";

        string[] parts = id.Split('_');
        // "PT_BR" becomes "pt-BR"; parts after the second are dropped.
        return parts.Length == 1 ? id : $"{parts[0]}-{parts[1].ToUpperInvariant()}";
    }

    /// <summary>
    /// Only what precedes the first underscore is tested, and its letter case must match the
    /// enumeration member's.
    /// </summary>
    public static bool IsLegacyLanguageCode(string language)
        => EnumHelper<LanguageCodes.ISO6391.Alpha2>.TryParse(language.Split('_')[0], ignoreCase: false, parseNumeric: false, out var code)
            && code != LanguageCodes.ISO6391.Alpha2.None;
}
