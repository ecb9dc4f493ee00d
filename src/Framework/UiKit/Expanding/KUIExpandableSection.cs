/*
 * Links a toggle button to an expandable element: while the section is enabled, each change of the
 * toggle steps the indicator and opens or closes the element. The expandable, toggle and indicator
 * may each be left unset. The overlay class works apart from this and colours its images from a
 * style.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>A toggle button that opens and closes what lies below it.</summary>
public class KUIExpandableSection : Component, IKUIElement
{
    [Authored] public KUIExpandableLayoutElement? m_Expandable;
    [Authored] public KUIToggleButton? m_Toggle;
    [Authored] public SpriteSwapper? m_StateIndicator;

    protected override void OnEnable()
    {
        if (m_Toggle is not null)
            m_Toggle.Changed += OnToggleValueChanged;
    }

    protected override void OnDisable()
    {
        if (m_Toggle is not null)
            m_Toggle.Changed -= OnToggleValueChanged;
    }

    public void OnToggleValueChanged(bool isOn)
    {
        // Next is not told the state, so the indicator stays in step only if it has two sprites
        // and starts on the one for the toggle's first value.
        m_StateIndicator?.Next();
        if (isOn)
            m_Expandable?.Open();
        else
            m_Expandable?.Close();
    }
}

/// <summary>Images that take the background colour of the style.</summary>
public sealed class KUIExpandableSectionOverlay : Component, IKUIStylable
{
    [Authored] public List<KUIImage> m_Images = [];
    [Authored] public KUIStyleResource? m_Style;
    [Authored] private Color m_Color;

    public KUIStyleResource? Style { set => SetStyle(value); }

    public Color Color
    {
        get => m_Color;
        set => SetColor(value);
    }

    public void SetStyle(KUIStyleResource? style)
    {
        // Without a style the colour and the stored style stay as they are.
        if (style is null)
            return;
        m_Style = style;
        SetColor(style.BackgroundColor);
    }

    public void SetColor(Color color)
    {
        m_Color = color;
        foreach (var image in m_Images)
        {
            if (image.Exists())
                image.Color = color;
        }
    }
}
