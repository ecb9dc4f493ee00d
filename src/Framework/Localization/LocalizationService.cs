/*
 * Chooses the game's locale and answers for its texts and fonts. When the configuration is updated
 * or the cloud saves are read, Refresh picks a candidate, and SetLocale merges its tables and
 * overrides into one dictionary, runs the processors over it, swaps it in and raises
 * LocaleUpdated. GetText for the current locale only looks into this dictionary, while GetFont
 * walks the fallbacks on each call. Until a first supported locale is set, Locale is null and the
 * dictionary is empty.
 */
using System.Diagnostics.CodeAnalysis;
using Korvo.Localization.Configurations;

namespace Korvo.Localization.Services;

public sealed class LocalizationService : ILocalizationService
{
    public const string DEBUG_TAG = "Localization";

    private readonly IInterop m_Platform = CreatePlatformInterop();
    private readonly List<ITextProcessor> m_Processors = [new SegmentationProcessor()];
    private readonly List<IContentProvider> m_ContentProviders = [new XmlContentProvider(), new JsonContentProvider()];
    private readonly UserPreferences m_UserPreferences = new();
    private readonly LocalizationConfiguration m_Configuration;
    private readonly Localized<LocalizedFont> m_Fonts;

    private Locale? m_Locale;
    /// <summary>
    /// Belongs to m_Locale: SetLocale replaces both, and the dictionary isn't changed once it is
    /// here.
    /// </summary>
    private Dictionary<string, string?> m_Content = [];

    public LocalizationService(IEnumerable<LocalizedFont>? fonts)
    {
        m_Fonts = LoadFonts(fonts ?? []);
        m_Configuration = DynamicConfiguration.Create<LocalizationConfiguration>();
        // raised inside Load already when the game brings the document with it
        m_Configuration.Updated += OnConfigurationUpdated;
        // An update raised inside Load runs Refresh before the constructor ends. Nobody can listen
        // to LocaleUpdated by then, so a listener must read Locale for the first value.
        m_Configuration.Load();
        CloudSaving.ReadComplete += Refresh;
    }

    public event Action<Locale>? LocaleUpdated;

    public Locale? Locale
    {
        get => m_Locale;
        set => SetLocale(value!);
    }

    /// <summary>
    /// Stores the choice without switching the language: that takes SetLocale or the next Refresh.
    /// </summary>
    public Locale? PreferredLocale
    {
        set => m_UserPreferences.PreferredLocale = value;
    }

    public Locale? DefaultLocale => m_Configuration.DefaultLocale;

    public IReadOnlyList<Locale?>? SupportedLocales => m_Configuration.SupportedLocales;

    public Locale? SystemLocale => m_Platform.CurrentLocale;

    public string? FormatCurrency(Locale locale, decimal value) => m_Platform.FormatCurrency(locale, value);

    public List<Locale> GetFallbacks(Locale locale) => m_Configuration.GetFallbacks(locale);

    /// <summary>
    /// The first fallback whose font may replace the given one wins. An entry whose ReplacedFonts
    /// is null or empty replaces any font; otherwise the given font must be listed. Null means that
    /// nothing fits.
    /// </summary>
    public LocalizedFont? GetFont(Locale locale, Font? font)
        => GetFallbacks(locale).Select(fallback => m_Fonts[fallback])
            .FirstOrDefault(entry => entry != null && (entry.ReplacedFonts is not [_, ..] || entry.ReplacedFonts.Contains(font)));

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public string? GetText(string key, string? defaultValue)
    {
        if (m_Content.GetValueOrDefault(key) is { } text)
            return text;

        // a document may bring a key of its own; whoever has another text ready may well ask for one that isn't there
        if ((string.IsNullOrEmpty(defaultValue) || defaultValue == key) && m_Content.Count > 0 && key.Length > 0)
            Dekorvo.LogWarningOnce(DEBUG_TAG, $"There is no text for the key \"{key}\". \"LocalizationOverrides\" can bring one.");
        return defaultValue;
    }

    public string? GetText(string key, Locale locale, string? defaultValue)
    {
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(locale);
        if (locale == m_Locale)
            return GetText(key, defaultValue);
        // Merges and processes all tables of that locale on each call, as only the current
        // locale's texts are kept.
        return LoadContent(locale).TryGetValue(key, out string? text) ? text : defaultValue;
    }

    public void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        if (GetSupportedLocale(locale) is not { } supported)
        {
            Dekorvo.LogError(DEBUG_TAG, $"Locale unsupported: \"{locale.ID}\". Fallback cannot be determined.");
            return;
        }
        if (supported != locale)
            Dekorvo.LogWarning(DEBUG_TAG, $"Locale unsupported: \"{locale.ID}\". Using fallback: \"{supported.ID}\".");

        // a table that cannot be read leaves the old language whole
        m_Content = LoadContent(supported);
        m_Locale = new Locale(supported);
        Dekorvo.Log(DEBUG_TAG, $"Locale set: \"{m_Locale.ID}\".");
        // Comes after both fields are set, so that listeners already read the new texts. It is
        // raised even when the locale is the same as before.
        LocaleUpdated?.Invoke(m_Locale);
    }

    /// <summary>
    /// Takes the first of these that the game is offered in: what the player chose, the device's language, the
    /// default. The first start's finding counts as a choice, so that a game keeps its language.
    /// </summary>
    public void Refresh()
    {
        var preferred = m_UserPreferences.PreferredLocale;
        foreach (var candidate in new[] { preferred, SystemLocale, DefaultLocale })
        {
            if (candidate == null || GetSupportedLocale(candidate) is not { } supported)
                continue;
            // A stored choice that the game isn't offered in is passed over but kept: only an
            // empty preference is filled.
            if (preferred == null)
                m_UserPreferences.PreferredLocale = supported;
            SetLocale(supported);
            return;
        }
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration) => Refresh();

    private Locale? GetSupportedLocale(Locale locale)
        => m_Configuration.IsSupported(locale) ? locale : GetFallbacks(locale).Find(m_Configuration.IsSupported);

    /// <summary>All texts of a locale, those of its fallbacks beneath them, ready to be shown.</summary>
    private Dictionary<string, string?> LoadContent(Locale locale)
    {
        var content = new Dictionary<string, string?>();
        // Later writes win, so the last fallback comes first. Within one locale JSON beats XML and
        // overrides beat both, but an earlier fallback's XML still beats a later one's JSON. A
        // locale's own tables are read only if GetFallbacks lists it.
        foreach (var fallback in Enumerable.Reverse(GetFallbacks(locale)))
        {
            foreach (var provider in m_ContentProviders)
            {
                Merge(provider.GetStrings(fallback, null));
                // Read once more so that this table wins over the others in the folder.
                Merge(provider.GetStrings(fallback, "strings"));
            }
            foreach (var (key, text) in m_Configuration.GetOverrides(fallback) ?? [])
                content[key] = text;
        }
        // Processors go by the requested locale, even for texts that came from a fallback. The
        // loop only writes to keys that exist; adding one would break the enumeration.
        foreach (var processor in m_Processors)
            if (processor.IsSupported(locale))
                foreach (var (key, text) in content)
                    content[key] = processor.Process(text);
        return content;

        void Merge(Dictionary<string, string?> texts)
        {
            foreach (var (key, text) in texts)
                content[key] = text;
        }
    }

    private static IInterop CreatePlatformInterop() => DeviceInfo.Platform switch
    {
        DevicePlatform.Android => new AndroidInterop(new DesktopLocale()),
        DevicePlatform.IOS or DevicePlatform.TvOS => new IOSInterop(),
        _ => new EditorInterop(),
    };

    private static Localized<LocalizedFont> LoadFonts(IEnumerable<LocalizedFont> fonts)
    {
        var content = new Localized<LocalizedFont>();
        foreach (var font in fonts)
            foreach (var locale in font.Locales)
                content[locale] = font;
        return content;
    }
}
