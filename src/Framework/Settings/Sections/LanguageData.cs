namespace KorvoStudios.Settings.Languages;

/// <summary>What languages call themselves.</summary>
public static class LanguageData
{
    private const string PLAIN_CODES = "af ar be bg ca cs da de el en es et eu fi fo fr he hi hr hu id is it ja ko lt lv ms nb nl pl pt ro ru sk sl sv th tr uk vi";

    /// <summary>Keys of the string tables.</summary>
    public static readonly IReadOnlyDictionary<string, string> LOCALE_ID_TO_ENDONYM
        = new Dictionary<string, string>(PLAIN_CODES.Split(' ').ToDictionary(code => code, code => "LANGUAGE_NAME_" + code.ToUpperInvariant()))
        {
            ["en-US"] = "LANGUAGE_EN_US",
            ["en-GB"] = "LANGUAGE_EN_GB",
            ["es-419"] = "LANGUAGE_ES_LA",
            ["fr-FR"] = "LANGUAGE_FR_EU",
            ["fr-CA"] = "LANGUAGE_FR_CA",
            ["pt-BR"] = "LANGUAGE_NAME_PT",
            ["zh"] = "LANGUAGE_NAME_ZH",
            ["zh-Hans"] = "LANGUAGE_NAME_ZH",
            ["zh-Hant"] = "LANGUAGE_NAME_ZH_HANT",
        };

    /// <param name="isQualified">With its region or script: there is another locale of the same language.</param>
    public static string? GetEndonym(Locale? locale, bool isQualified)
        => (isQualified ? locale?.ID : locale?.Language.GetTag()) is { } id && LOCALE_ID_TO_ENDONYM.TryGetValue(id, out string? key)
            ? LocalizedTextUtility.GetLocalizedText(key, null)
            : null;
}
