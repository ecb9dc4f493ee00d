using SkiaSharp;

namespace Vantor;

/// <summary>Works on the picture once its object's camera has drawn; what earlier cameras drew is in it too.</summary>
public abstract class AfterEffect : Component
{
    protected internal abstract void OnPicture(in CameraPicture picture);
}

/// <summary>What stands in a camera's viewport, on the screen or in a texture. Good only during the call that hands it over.</summary>
public readonly struct CameraPicture
{
    private readonly ColorFilters m_Filters;

    internal CameraPicture(SKCanvas canvas, SKRect area, ColorFilters filters) => (Canvas, Area, m_Filters) = (canvas, area, filters);

    /// <summary>It counts in pixels of the screen, y up.</summary>
    internal SKCanvas Canvas { get; }

    internal SKRect Area { get; }

    /// <summary>Changes its colours as the material would.</summary>
    public void PassThrough(Material material)
    {
        using var picture = Snapshot();
        using var paint = new SKPaint { ColorFilter = m_Filters.For(material.Color, material), BlendMode = SKBlendMode.Src };
        Cover(picture, paint);
    }

    /// <summary>Stretched to the texture's size.</summary>
    public void CopyTo(Texture texture)
    {
        using var picture = Snapshot();
        using var pixels = picture.ToRasterImage();
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        var canvas = texture.BeginDrawing();
        canvas.ResetMatrix();
        canvas.DrawImage(pixels, SKRect.Create(texture.Width, texture.Height), Texture.Smooth, paint);
    }

    /// <summary>Shows the texture in its place, stretched to fill it.</summary>
    public void Replace(Texture texture) => Cover(texture.Image, null);

    private SKImage Snapshot() => Canvas.Surface!.Snapshot(Canvas.DeviceClipBounds);

    private void Cover(SKImage picture, SKPaint? paint)
    {
        Canvas.Save();
        Canvas.ResetMatrix();
        Canvas.DrawImage(picture, Canvas.DeviceClipBounds, Texture.Smooth, paint);
        Canvas.Restore();
    }
}
