namespace Framework;

/// <summary>
/// Sets its text mesh in the font that the player's language needs, in that font's size and place, and renews the
/// object's texts whenever the language changes.
/// </summary>
public sealed class LocalizedFontText : Component
{
    /// <summary>Local scale after every change of font.</summary>
    [Authored] public Vector3 m_DefaultObjectScale = Vector3.One;

    // What the author gave. A copy is made from what is shown now and must know what that came from.
    [Authored] private bool m_IsInitialized;
    [Authored] private Font? m_InitialFont;
    [Authored] private Vector3 m_OriginalPosition;
    [Authored] private float m_OriginalCharacterSize;
    [Authored] private float m_OriginalCharacterSizeMin;

    private ILocalizationService? m_Service;

    protected override void OnCreate()
    {
        m_Service = CoreServices.Get<ILocalizationService>();
        if (m_Service is not null)
            m_Service.LocaleUpdated += OnLocaleUpdated;
        UpdateFont();
    }

    protected override void OnDestroy()
    {
        if (m_Service is not null)
            m_Service.LocaleUpdated -= OnLocaleUpdated;
    }

    /// <summary>Chooses the font again and looks the object's text up again.</summary>
    public void ForceRefresh()
    {
        UpdateFont();
        Refresh();
    }

    public void Refresh()
    {
        if (Get<TextMesh>() is not null)
            Get<LocalizedText>()?.RefreshText();
    }

    /// <summary>In the measure of the author's font; another font is scaled from there. A text in a box no longer shrinks below it.</summary>
    public void SetCharacterSize(float characterSize)
    {
        Initialize();
        m_OriginalCharacterSize = m_OriginalCharacterSizeMin = characterSize;
        UpdateFont();
    }

    /// <summary>Lays the text out anew, even if it is the one that is shown.</summary>
    public static void UpdateBoundedText(BoundedText boundedText, string text)
    {
        boundedText.UpdateText("");
        boundedText.UpdateText(text);
    }

    private void OnLocaleUpdated(Locale locale) => ForceRefresh();

    private void Initialize()
    {
        if (m_IsInitialized || Get<TextMesh>() is not { } mesh)
            return;
        m_IsInitialized = true;
        m_InitialFont = mesh.Font;
        m_OriginalPosition = Transform.LocalPosition;
        m_OriginalCharacterSize = mesh.CharacterSize;
        if (Get<BoundedText>() is { } bounded)
        {
            m_OriginalCharacterSize = bounded.DefaultCharacterSize;
            m_OriginalCharacterSizeMin = bounded.m_CharacterSizeMin;
        }
    }

    // always from the author's values, so that going back and forth between languages leaves no trace
    private void UpdateFont()
    {
        Initialize();
        if (Get<TextMesh>() is not { } mesh)
            return;

        var service = CoreServices.Get<ILocalizationService>();
        var chosen = service?.Locale is { } locale ? service.GetFont(locale, m_InitialFont) : null;
        if (!(chosen?.Font).Exists())
            chosen = null;
        float scale = chosen?.Scale ?? 1f;

        mesh.Font = chosen?.Font ?? m_InitialFont;
        Transform.LocalPosition = m_OriginalPosition + (mesh.Font == m_InitialFont ? Vector3.Zero : chosen!.Offset);
        Transform.LocalScale = m_DefaultObjectScale;
        if (Get<BoundedText>() is { } bounded)
        {
            bounded.DefaultCharacterSize = m_OriginalCharacterSize * scale;
            bounded.m_CharacterSizeMin = m_OriginalCharacterSizeMin * scale;
            UpdateBoundedText(bounded, mesh.Text);
        }
        else
            mesh.CharacterSize = m_OriginalCharacterSize * scale;
    }
}
