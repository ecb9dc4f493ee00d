/*
 * Copies a style's button colours to the assigned KUIButton, or else to the one on its own object.
 * Without a style or button, or when the button's active mask rules out background styling,
 * neither background nor label colours change.
 */
namespace KorvoStudios.KorvoUI.Styles;

/// <summary>Gives the colours of a style to a button, if its mask lets it.</summary>
public sealed class ButtonStyler : Component, IKUIStylable
{
    [Authored] public KUIButton? m_Button;
    [Authored] public bool m_IsBackgroundStyled = true;
    [Authored] public bool m_IsForegroundStyled = true;

    public KUIStyleResource? Style { set => SetStyle(value); }

    public void SetStyle(KUIStyleResource? style)
    {
        var button = m_Button ?? Get<KUIButton>();
        if (style is null || button is null || !KUIStyleResource.ShouldStyleBackground(button.ActiveStyleMask))
            return;
        if (m_IsBackgroundStyled)
            button.BackgroundColors = style.ButtonColors;
        if (m_IsForegroundStyled)
            button.ForegroundColors = style.ButtonTextColors;
    }
}
