namespace Framework;

/// <summary>A button that others may show as pressed.</summary>
public class HighlightableButton : UIButton
{
    public void SetHighlight(bool isHighlighted) => SwitchSprite(isHighlighted ? m_ButtonDownSpriteName : m_ButtonUpSpriteName);
}
