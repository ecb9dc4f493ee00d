using SkiaSharp;

namespace Vantor;

/// <summary>Parts of pictures, cut by a mask, with an outline on top. Each is made once, and kept as long as what it was made of.</summary>
internal sealed class Cutout : IDisposable
{
    private const int MOST = 32;

    private readonly Dictionary<Source, (SKImage Image, PixelMemory Memory)> m_Made = [];

    private readonly record struct Source(SKImage Picture, SKRect Part, SKImage? Mask, SKImage? Outline)
    {
        public bool IsGone => IsDisposed(Picture) || IsDisposed(Mask) || IsDisposed(Outline);

        private static bool IsDisposed(SKImage? image) => image is { Handle: 0 };
    }

    /// <param name="part">Mask and outline are stretched over it. Afterwards: its place in the result.</param>
    public SKImage Of(SKImage picture, ref SKRect part, SKImage? mask, SKImage? outline)
    {
        if (mask is null && outline is null)
            return picture;
        var wanted = new Source(picture, part, mask, outline);
        if (!m_Made.TryGetValue(wanted, out var made))
        {
            MakeRoom();
            var image = Make(picture, part, mask, outline);
            m_Made.Add(wanted, made = (image, new(image.Width, image.Height)));
        }
        part = SKRect.Create(part.Width, part.Height);
        return made.Image;
    }

    public void Dispose()
    {
        foreach (var source in m_Made.Keys)
            Forget(source);
    }

    private void MakeRoom()
    {
        foreach (var source in m_Made.Keys)
        {
            if (source.IsGone)
                Forget(source);
        }
        // all of them: which ones are still seen shows in the next frame
        if (m_Made.Count == MOST)
            Dispose();
    }

    private void Forget(in Source source)
    {
        m_Made.Remove(source, out var made);
        made.Image.Dispose();
        made.Memory.Dispose();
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
