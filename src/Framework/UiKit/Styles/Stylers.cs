/*
 * Copies colours from a style to a graphic, or to the background and text of a field. The style
 * arrives through the Style property, which forwards to SetStyle; a null style or a missing target
 * is passed over. Colours are copied at that moment, so after a change in the style it has to be
 * set again.
 */
namespace KorvoStudios.KorvoUI.Styles;

/// <summary>Gives one colour of the style to any graphic.</summary>
public sealed class GraphicColorStyler : Component, IKUIStylable
{
    [Authored] public Graphic? m_Target;
    [Authored] public eColorType m_ColorType;

    public enum eColorType
    {
        DEFAULT,
        NEUTRAL,
        NEUTRAL_INVERTED,
        PRIMARY,
        PRIMARY_INVERTED,
        TEXT,
        TEXT_INVERTED,
    }

    public KUIStyleResource? Style { set => SetStyle(value); }

    /// <summary>
    /// DEFAULT and TEXT have no arm of their own and end in the last one, as does an undefined
    /// value, so they give the text colour.
    /// </summary>
    public static Color GetColor(KUIStyleResource style, eColorType type) => type switch
    {
        eColorType.NEUTRAL => style.NeutralColor,
        eColorType.NEUTRAL_INVERTED => Inverted(style.NeutralColor),
        eColorType.PRIMARY => style.PrimaryColor,
        eColorType.PRIMARY_INVERTED => Inverted(style.PrimaryColor),
        eColorType.TEXT_INVERTED => Inverted(style.TextColor),
        _ => style.TextColor,
    };

    public void SetStyle(KUIStyleResource? style)
    {
        if (style is not null && m_Target.Exists())
            m_Target.Color = GetColor(style, m_ColorType);
    }

    /// <summary>
    /// Only the colour channels are inverted, so the graphic stays as opaque as the style's colour.
    /// </summary>
    private static Color Inverted(Color color) => KorvoUI.Extensions.ColorExtensions.Invert(color, includeAlpha: false);
}

/// <summary>Colours a field of text like paper with ink on it.</summary>
public sealed class TextFieldStyler : Component, IKUIStylable
{
    [Authored] public KUIImage? m_Background;
    [Authored] public KUIText? m_Text;

    public KUIStyleResource? Style { set => SetStyle(value); }

    public void SetStyle(KUIStyleResource? style)
    {
        if (style is null)
            return;
        // The two targets are checked separately, so a field that has only one of them still gets
        // its colour.
        if (m_Background.Exists())
            m_Background.Color = style.NeutralColor;
        if (m_Text.Exists())
            m_Text.Color = style.TextColor;
    }
}
