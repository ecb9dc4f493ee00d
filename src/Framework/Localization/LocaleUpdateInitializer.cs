namespace Framework;

/// <summary>Takes over the language that a player chose in an earlier version.</summary>
public static class LocaleUpdateInitializer
{
    private const string LEGACY_KEY = "LOCALIZATION_LANGUAGE";
    private const int NONE = -1;

    // the place of a code is the number that was saved
    private static readonly string[] LegacyLanguageCodes =
    [
        "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is", "id", "it",
        "ja", "ko", "lv", "lt", "nn", "pl", "pt", "ro", "ru", "hr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant", "xx",
    ];

    /// <summary>True when there was one.</summary>
    public static bool SetLocaleUponVersionUpdate()
    {
        if (SaveManager.Current is not { } store || !store.ContainsKey(LEGACY_KEY))
            return false;
        if (Locale.Parse(CodeOf(store.Load(LEGACY_KEY, NONE)) ?? "") is not { } locale || CoreServices.Get<ILocalizationService>() is not { } service)
            return false;
        service.Locale = locale;
        service.PreferredLocale = locale;

        // emptied first, so that a copy elsewhere doesn't bring it back
        store.Save(LEGACY_KEY, NONE);
        store.Remove(LEGACY_KEY);
        return true;
    }

    private static string? CodeOf(int number) => number switch
    {
        61 => "ms",
        62 => "hi",
        _ => LegacyLanguageCodes.ElementAtOrDefault(number),
    };
}
