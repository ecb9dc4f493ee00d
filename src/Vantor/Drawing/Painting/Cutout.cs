using SkiaSharp;

namespace Vantor;

/// <summary>Parts of pictures, cut by a mask, with an outline on top. Each is made once.</summary>
internal sealed class Cutout
{
    private const int MOST = 32;

    private readonly Dictionary<(SKImage Picture, SKRect Part, SKImage? Mask, SKImage? Outline), SKImage> m_Made = [];

    /// <param name="part">Mask and outline are stretched over it. Afterwards: its place in the result.</param>
    public SKImage Of(SKImage picture, ref SKRect part, SKImage? mask, SKImage? outline)
    {
        if (mask is null && outline is null)
            return picture;
        var wanted = (picture, part, mask, outline);
        if (!m_Made.TryGetValue(wanted, out var result))
        {
            if (m_Made.Count == MOST)
                Clear();
            m_Made.Add(wanted, result = Make(picture, part, mask, outline));
        }
        part = SKRect.Create(part.Width, part.Height);
        return result;
    }

    private void Clear()
    {
        foreach (var old in m_Made.Values)
            old.Dispose();
        m_Made.Clear();
    }

    private static SKImage Make(SKImage picture, in SKRect part, SKImage? mask, SKImage? outline)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(part.Width), (int)MathF.Ceiling(part.Height)));
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        var whole = SKRect.Create(part.Width, part.Height);
        surface.Canvas.DrawImage(picture, part, whole, Texture.Smooth);
        if (mask is not null)
            surface.Canvas.DrawImage(mask, whole, Texture.Smooth, cut);
        if (outline is not null)
            surface.Canvas.DrawImage(outline, whole, Texture.Smooth);
        return surface.Snapshot();
    }
}
