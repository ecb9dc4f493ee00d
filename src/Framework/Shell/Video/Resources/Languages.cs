namespace KorvoStudios.Videos.Utilities;

public static class LocalizationUtility
{
    /// <summary>The player's locale and those that stand in for it, nearest first.</summary>
    internal static List<Locale> Fallbacks => CoreServices.Get<ILocalizationService>() is { Locale: { } locale } service ? service.GetFallbacks(locale) : [];

    /// <summary>The codes by which a sound track is picked, such as "GER" and "ENG".</summary>
    public static List<string> GetFallbackLanguageIdentifiers() => [.. Fallbacks.Select(locale => locale.Language.Alpha3B.EnumToString())];
}

/// <summary>The tracks' codes by a table, for a game without the localization service: it asks for English.</summary>
public static partial class Languages
{
    private static readonly Dictionary<string, string> m_LanguageCodeMap = new(StringComparer.OrdinalIgnoreCase)
    {
        [ISO6391.AR] = ISO6392.ARA, [ISO6391.DE] = ISO6392.GER, [ISO6391.EN] = ISO6392.ENG, [ISO6391.ES] = ISO6392.SPA, [ISO6391.FR] = ISO6392.FRE,
        [ISO6391.ID] = ISO6392.IND, [ISO6391.IT] = ISO6392.ITA, [ISO6391.JA] = ISO6392.JPN, [ISO6391.KO] = ISO6392.KOR, [ISO6391.MS] = ISO6392.MAY,
        [ISO6391.NL] = ISO6392.DUT, [ISO6391.PT] = ISO6392.POR, [ISO6391.RU] = ISO6392.RUS, [ISO6391.SV] = ISO6392.SWE, [ISO6391.TH] = ISO6392.THA,
        [ISO6391.TR] = ISO6392.TUR, [ISO6391.ZH] = ISO6392.CHI,
    };

    public static string GetLocalizationManagerLanguageCode() => "";

    /// <summary>Three letters for two; empty for a language that the table lacks.</summary>
    public static string GetAudioTrackLanguageCode(string languageCode) => m_LanguageCodeMap.GetValueOrDefault(languageCode, "");

    public static string GetFallbackLanguageCode() => GetLocalizationManagerLanguageCode().Split('_')[0];

    public static string GetActiveLanguageCode()
        => GetAudioTrackLanguageCode(GetLocalizationManagerLanguageCode()) is { Length: > 0 } code ? code : GetAudioTrackLanguageCode(GetFallbackLanguageCode());

    public static List<string> GetLangaugeFallbackIdentifiers() => GetActiveLanguageCode() is { Length: > 0 } code ? [code, ISO6392.ENG] : [ISO6392.ENG];
}
