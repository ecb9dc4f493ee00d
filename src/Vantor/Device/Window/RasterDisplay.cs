using System.Diagnostics.CodeAnalysis;
using SkiaSharp;

namespace Vantor;

/// <summary>A display without a window: frames are drawn in memory. For tests and for pictures on demand.</summary>
internal sealed class RasterDisplay : IDisplay
{
    public RasterDisplay(int pixelWidth = ScreenFit.WIDTH, int pixelHeight = ScreenFit.HEIGHT) => Resize(pixelWidth, pixelHeight);

    public int PixelWidth { get; private set; }
    public int PixelHeight { get; private set; }
    public ScreenFit Fit { get; private set; }
    public SKSurface Surface { get; private set; }

    /// <summary>As when the player pulls at a window's edge.</summary>
    [MemberNotNull(nameof(Surface))]
    public void Resize(int pixelWidth, int pixelHeight)
    {
        var surface = SKSurface.Create(new SKImageInfo(pixelWidth, pixelHeight))
            ?? throw new ArgumentException($"No picture of {pixelWidth} × {pixelHeight} pixels can be made.");
        Surface?.Dispose();
        Surface = surface;
        PixelWidth = pixelWidth;
        PixelHeight = pixelHeight;
        Fit = ScreenFit.For(pixelWidth, pixelHeight);
    }

    public void PumpEvents()
    {
    }

    public void Present()
    {
    }

    public void Dispose() => Surface.Dispose();
}
