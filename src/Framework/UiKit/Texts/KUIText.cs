using System.Diagnostics.CodeAnalysis;

namespace KorvoStudios.KorvoUI;

/// <summary>
/// A text that follows the player's language: its words, its font, and where its lines may break. All of it works before
/// the object was ever active.
/// </summary>
public sealed class KUIText : Label, IKUIElement
{
    public const char ZERO_WIDTH_SPACE = '\u200B';
    public const char SPACE = ' ';

    public static readonly IReadOnlyList<string> CJK_LANGUAGE_CODES = ["zh", "ja", "ko"];
    public static readonly IReadOnlyList<string> LanguagesThatDontUseSpaces = LocalizedTextUtility.LanguagesThatDontUseSpaces;

    [Authored] private string m_LocalizationKey = "";

    // as the scene made it; its language may have changed all of them since
    [Authored] private bool m_IsRemembered;
    [Authored] private FontStyle m_FontStyle;
    [Authored] private string m_DefaultValue = "";
    [Authored] private Font? m_PreviousFont;

    private bool _requiresReformating;

    /// <summary>What is shown. A zero-width space in it is a place where a line may end.</summary>
    public string Value
    {
        get => Text;
        set => SetValue(value);
    }

    /// <summary>Empty: the text stays as it is in every language.</summary>
    public string LocalizationKey
    {
        get => m_LocalizationKey;
        set => SetLocalizationKey(value);
    }

    /// <summary>Its words are in a language of their own, so its font doesn't follow the player's.</summary>
    [Authored] public bool HasOwnFont { get; set; }

    public bool IsLocalized => m_LocalizationKey.Length > 0;

    /// <summary>Holds in all languages but Chinese, Japanese and Korean, which are always plain.</summary>
    public FontStyle FontStyle
    {
        get => FontData.FontStyle;
        set => SetStyle(value);
    }

    private static ILocalizationService? Service => CoreServices.Get<ILocalizationService>();

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetLocalizedText(string key, string? defaultValue) => LocalizedTextUtility.GetLocalizedText(key, defaultValue);

    protected override void OnCreate() => Remember();

    protected override void OnEnable()
    {
        Subscribe();
        UpdateLocalization();
    }

    protected override void OnLateUpdate()
    {
        if (!_requiresReformating)
            return;
        _requiresReformating = false;
        TextLineBreakFormatter.FormatText(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Unsubscribe();
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    public string GetValue() => Text;

    public void SetValue(string? value)
    {
        Remember();
        value ??= "";
        if (value.Length > 0)
        {
            _requiresReformating = Service?.Locale is { } locale && LanguagesThatDontUseSpaces.Contains(locale.ID);
            value = _requiresReformating ? value.Replace($"{ZERO_WIDTH_SPACE}", "") : value.Replace(ZERO_WIDTH_SPACE, SPACE);
        }
        Text = value;
    }

    public void SetLocalizationKey(string? key)
    {
        Remember();
        Unsubscribe();
        m_LocalizationKey = key ?? "";
        if (IsAttached && IsRunning)
            Subscribe();
        UpdateLocalization();
    }

    public FontStyle GetStyle() => FontStyle;

    public void SetStyle(FontStyle style)
    {
        Remember();
        if (style == FontStyle)
            return;
        m_FontStyle = style;
        FontData = FontData with { FontStyle = style };
    }

    // a document may have taken the text back while it is read: then it stays
    public void OnLocaleUpdated(Locale locale) => UpdateLocalization(Text);

    private void UpdateLocalization(string? otherwise = null)
    {
        if (IsLocalized && GetLocalizedText(m_LocalizationKey, otherwise) is { Length: > 0 } text)
            SetValue(text == m_LocalizationKey ? m_DefaultValue : text);
        if (HasOwnFont || Service is not { } service)
            return;

        var locale = service.Locale;
        bool isPlain = locale?.Language.GetTag() is { } tag && CJK_LANGUAGE_CODES.Contains(tag);
        FontData = FontData with { FontStyle = isPlain ? FontStyle.Normal : m_FontStyle };
        if (m_PreviousFont is not null && m_PreviousFont != Font)
            Font = m_PreviousFont;
        if (locale is null || service.GetFont(locale, Font)?.Font is not { } font || font == Font)
            return;
        m_PreviousFont = Font;
        Font = font;
    }

    private void Remember()
    {
        if (m_IsRemembered)
            return;
        m_IsRemembered = true;
        (m_FontStyle, m_DefaultValue) = (FontStyle, Text);
    }

    private void Subscribe()
    {
        if (IsLocalized && Service is { } service)
            service.LocaleUpdated += OnLocaleUpdated;
    }

    private void Unsubscribe()
    {
        if (Service is { } service)
            service.LocaleUpdated -= OnLocaleUpdated;
    }
}
