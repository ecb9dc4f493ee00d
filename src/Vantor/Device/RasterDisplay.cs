using SkiaSharp;

namespace Vantor;

/// <summary>A display without a window: frames are drawn in memory. For tests and for pictures on demand.</summary>
internal sealed class RasterDisplay : IDisplay
{
    public RasterDisplay(int pixelWidth = ScreenFit.WIDTH, int pixelHeight = ScreenFit.HEIGHT)
    {
        PixelWidth = pixelWidth;
        PixelHeight = pixelHeight;
        Fit = ScreenFit.For(pixelWidth, pixelHeight);
        Surface = SKSurface.Create(new SKImageInfo(pixelWidth, pixelHeight))
            ?? throw new ArgumentException($"No picture of {pixelWidth} × {pixelHeight} pixels can be made.");
    }

    public int PixelWidth { get; }
    public int PixelHeight { get; }
    public ScreenFit Fit { get; }
    public SKSurface Surface { get; }

    public void PumpEvents()
    {
    }

    public void Present()
    {
    }

    public void Dispose() => Surface.Dispose();
}
