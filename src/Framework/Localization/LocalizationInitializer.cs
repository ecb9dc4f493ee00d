/*
 * Starts localization: takes the fonts from the settings, adds one for Hindi if none of them
 * covers it, and registers the LocalizationService built with them. The registered service is
 * itself the sign that the module is initialized, so no flag is kept here.
 */
namespace Framework;

public sealed class LocalizationInitializer : ModuleInitializer<LocalizationSettings>
{
    // the path of a font that the game once had for Hindi alone
    private const string HINDI_FONT = "Fonts/hi/Kruti Dev 010 Regular (Shift-0xD000)";

    private static readonly Language s_Hindi = new(LanguageCodes.ISO6391.Alpha2.HI);

    protected override void InitializeModule()
    {
        CoreServices.Set<ILocalizationService>(new LocalizationService(Instantiate(m_Settings.Fonts)));
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.Get<ILocalizationService>() != null;

    private static List<LocalizedFont> Instantiate(IReadOnlyList<LocalizedFont> fonts)
    {
        // A copy, so that the settings' own list doesn't grow by the Hindi font.
        List<LocalizedFont> all = [.. fonts];
        if (ContainsFontForLanguage(all, s_Hindi))
            return all;
        // A missing font is no failure: the list goes on without it.
        if (Resources.Load<Font>(HINDI_FONT) is { } hindi)
            all.Add(new LocalizedFont(hindi, [new Locale(s_Hindi)]));
        else
            Dekorvo.LogWarning(LocalizationService.DEBUG_TAG, $"No font '{HINDI_FONT}': Hindi is shown in the game's own font.");
        return all;
    }

    private static bool ContainsFontForLanguage(List<LocalizedFont> fonts, Language language)
        => fonts.Exists(font => font.Locales.Any(locale => locale.Language == language));
}
