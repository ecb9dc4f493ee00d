namespace Game;

/// <summary>A tab above the sticker menu.</summary>
public sealed class StickerTab : UIButton
{
    private const float RAISE = 12f;

    /// <summary>What the menu shows under it.</summary>
    [Authored] public ScrollData? m_ScrollData;
    [Authored] public string m_PlainSpriteName = "";
    [Authored] public string m_ChosenSpriteName = "";

    /// <summary>The chosen one has another colour, and stands higher.</summary>
    public void ShowChosen(bool isChosen)
    {
        m_ButtonUpSpriteName = m_ButtonDownSpriteName = isChosen ? m_ChosenSpriteName : m_PlainSpriteName;
        SwitchSprite(m_ButtonUpSpriteName);
        m_Sprite?.Transform.LocalPosition = new(0f, isChosen ? RAISE : 0f, 0f);
    }
}
