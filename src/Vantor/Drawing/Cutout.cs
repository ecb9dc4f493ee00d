/*
 * Cuts a picture by a mask's alpha, lays an outline over it and remembers the latest result. Of
 * redraws only when one of its three images is another object than last time. The made image
 * belongs to this object, which disposes it at the next redraw; with neither mask nor outline the
 * caller gets its own picture back.
 */
using SkiaSharp;

namespace Vantor;

/// <summary>A picture cut by a mask, with an outline on top. Made once for each set of pictures.</summary>
internal sealed class Cutout
{
    private SKImage? m_Picture;
    private SKImage? m_Mask;
    private SKImage? m_Outline;
    private SKImage? m_Result;

    public SKImage Of(SKImage picture, SKImage? mask, SKImage? outline)
    {
        if (mask is null && outline is null)
            return picture;
        if (m_Result is not null && m_Picture == picture && m_Mask == mask && m_Outline == outline)
            return m_Result;

        (m_Picture, m_Mask, m_Outline) = (picture, mask, outline);
        m_Result?.Dispose();
        using var surface = SKSurface.Create(new SKImageInfo(picture.Width, picture.Height));
        // DstIn keeps what is already drawn only as far as the mask is opaque, so the picture must
        // come before the mask, and the outline after it to stay uncut.
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        var whole = SKRect.Create(picture.Width, picture.Height);
        surface.Canvas.DrawImage(picture, whole, Texture.Smooth);
        if (mask is not null)
            surface.Canvas.DrawImage(mask, whole, Texture.Smooth, cut);
        if (outline is not null)
            surface.Canvas.DrawImage(outline, whole, Texture.Smooth);
        return m_Result = surface.Snapshot();
    }
}
