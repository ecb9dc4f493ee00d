using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Languages;

namespace KorvoStudios.Settings.Views.Sections;

/// <summary>Offers every language of the game by its own name. A tap changes the language at once, and for the next starts.</summary>
public sealed class LanguageSection : SettingsSection
{
    public const string LANGUAGE_GROUP_NAME = "Language";

    [Authored] public KUIToggleGroup? m_ToggleGroup;

    /// <summary>Of a <see cref="LanguageToggleButton"/>.</summary>
    [Authored] public Template? m_TogglePrefab;

    private readonly List<LanguageToggleButton> m_Buttons = [];
    private ILocalizationService? m_Localization;

    public static void SetLocale(Locale locale)
    {
        if (CoreServices.Get<ILocalizationService>() is not { } service || service.Locale?.ID == locale.ID)
            return;
        service.Locale = locale;
        service.PreferredLocale = locale;
    }

    protected override void OnCreate() => m_Localization = CoreServices.Get<ILocalizationService>();

    protected override void OnEnable()
    {
        // the first ones come with the configuration
        if (m_Configuration is not null)
            CreateButtons();
        base.OnEnable();
    }

    protected override void Initialize(SettingsConfiguration configuration) => CreateButtons();

    protected override void RegisterDelegates()
    {
        m_ToggleGroup?.ActiveToggleChanged += OnActiveToggleChanged;
        m_Localization?.LocaleUpdated += MarkLocale;
    }

    protected override void UnregisterDelegates()
    {
        m_ToggleGroup?.ActiveToggleChanged -= OnActiveToggleChanged;
        m_Localization?.LocaleUpdated -= MarkLocale;
    }

    private void CreateButtons()
    {
        if (m_ToggleGroup is null || m_TogglePrefab is null)
            return;
        foreach (var old in m_Buttons)
        {
            m_ToggleGroup.RemoveToggle(old);
            old.Owner.DestroyNow();
        }
        m_Buttons.Clear();

        var locales = m_Localization?.SupportedLocales?.OfType<Locale>().ToList() ?? [];
        var style = GetInParents<KUIView>()?.m_Style;
        foreach (var locale in locales)
        {
            var button = m_TogglePrefab.Instantiate<LanguageToggleButton>(m_ToggleGroup.Owner);
            button.Name = $"{LANGUAGE_GROUP_NAME} {locale.ID}";
            button.Text = LanguageData.GetEndonym(locale, isQualified: locales.Count(other => other.Language == locale.Language) > 1) ?? "";
            (button.Locale, button.Style, button.Group) = (locale, style, m_ToggleGroup);
            m_ToggleGroup.AddToggle(button);
            m_Buttons.Add(button);
        }
        MarkLocale(m_Localization?.Locale);
    }

    private void MarkLocale(Locale? locale) => m_Buttons.Find(button => button.Locale?.ID == locale?.ID)?.IsOn = true;

    private void OnActiveToggleChanged(Toggle? toggle)
    {
        if (toggle is LanguageToggleButton { Locale: { } locale })
            SetLocale(locale);
    }
}
