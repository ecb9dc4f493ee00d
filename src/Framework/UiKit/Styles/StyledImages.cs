/*
 * Applies a style to pictures: by material for grey images, by colour for plain backgrounds. Both
 * classes take it through a write-only Style property that forwards to SetStyle, where null
 * changes nothing. KUIBackground also remembers the last style, applies its authored one on
 * creation and passes its own enabled state on to the image.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>A picture drawn in greys that takes the colours of the style.</summary>
public sealed class KUIGrayscaleImage : KUIImage, IKUIStylable
{
    public KUIStyleResource? Style { set => SetStyle(value); }

    public void SetStyle(KUIStyleResource? style)
    {
        // A style without a grey material leaves the image with the one it has.
        if (style?.GrayscaleMaterial is { } material)
            Material = material;
    }
}

/// <summary>Gives the style's background colour to the image on its object.</summary>
public sealed class KUIBackground : Component, IKUIElement, IKUIStylable
{
    [Authored] public KUIStyleResource? m_Style;

    private KUIImage? m_Image;

    public KUIStyleResource? Style { set => SetStyle(value); }

    protected override void OnCreate() => SetStyle(m_Style);

    protected override void OnEnable() => SetImageEnabled();

    protected override void OnDisable() => SetImageEnabled();

    public void SetStyle(KUIStyleResource? style)
    {
        if (style is null)
            return;
        m_Style = style;
        if (FindImage() is { } image)
            image.Color = style.BackgroundColor;
    }

    /// <summary>
    /// Found on first use and then kept. While there is none, each call looks again, so an image
    /// added later is still found.
    /// </summary>
    private KUIImage? FindImage() => m_Image ??= Get<KUIImage>();

    private void SetImageEnabled()
    {
        if (FindImage() is { } image)
            image.Enabled = Enabled;
    }
}
