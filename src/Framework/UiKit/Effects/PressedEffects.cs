/*
 * Two effects that change an image on press and put it back on release or deselection.
 * PressedButtonEffect recolours an image only if it is black and remembers that in
 * m_PreviousColor. PressedImageButtonEffect swaps between two sprites that it takes in OnCreate.
 */
using KorvoStudios.KorvoUI.Extensions;

namespace KorvoStudios.KorvoUI;

/// <summary>Black pictures light up a little under the finger, since no tint can darken them.</summary>
public sealed class PressedButtonEffect : KUIButtonEffect
{
    [Authored] public KUIImage? m_KUIImage;
    [Authored] public Color m_HighlightedColor = Color.FromBytes(53, 53, 53, 255);

    /// <summary>
    /// Doubles as a flag: black means a highlight is waiting to be undone, white means there is
    /// nothing to restore.
    /// </summary>
    private Color m_PreviousColor = Color.White;

    protected override void OnButtonPressed(IKUIButton button)
    {
        base.OnButtonPressed(button);
        if (!m_KUIImage.Exists() || !IsBlack(m_KUIImage.Color))
            return;
        m_PreviousColor = Color.Black;
        m_KUIImage.Color = m_HighlightedColor;
    }

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        Restore();
    }

    protected override void OnButtonDeselected(IKUIButton button)
    {
        base.OnButtonDeselected(button);
        Restore();
    }

    /// <summary>
    /// Compares the squared distance over all four channels, so colours less than 0.00001 apart
    /// count as equal. Alpha counts too: a black whose alpha differs from that of Color.Black is
    /// left alone.
    /// </summary>
    private static bool IsBlack(Color color)
    {
        var difference = color - Color.Black;
        return difference.R * difference.R + difference.G * difference.G + difference.B * difference.B + difference.A * difference.A < 1e-10f;
    }

    private void Restore()
    {
        // A release may be followed by a deselection; the second call stops here because the first
        // has set m_PreviousColor to white.
        if (!m_KUIImage.Exists() || !IsBlack(m_PreviousColor))
            return;
        m_KUIImage.Color = m_PreviousColor;

        // it may have another colour when it is pressed again
        m_PreviousColor = Color.White;
    }
}

/// <summary>Shows another picture under the finger.</summary>
public sealed class PressedImageButtonEffect : KUIButtonEffect
{
    [Authored] public KUIImage? m_Image;
    [Authored] public Texture? m_PressedImage;

    private Sprite? m_PressedSprite;
    private Sprite? m_OriginalSprite;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Taken once, at creation: a sprite given to the image later is replaced by this one on
        // the next release or deselection.
        m_OriginalSprite = m_Image?.Sprite;
        m_PressedSprite = m_PressedImage.ToSprite();
    }

    protected override void OnButtonPressed(IKUIButton button)
    {
        base.OnButtonPressed(button);
        Show(m_PressedSprite);
    }

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        Show(m_OriginalSprite);
    }

    protected override void OnButtonDeselected(IKUIButton button)
    {
        base.OnButtonDeselected(button);
        Show(m_OriginalSprite);
    }

    private void Show(Sprite? sprite)
    {
        if (m_Image.Exists())
            m_Image.Sprite = sprite;
    }
}
