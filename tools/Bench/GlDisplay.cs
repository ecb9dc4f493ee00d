using SkiaSharp;

namespace Bench;

/// <summary>A window drawn by OpenGL, be it a computed one: here it is to be measured, not chosen.</summary>
internal sealed class GlDisplay(GlWindowSurface surface) : IDisplay
{
    public int PixelWidth => surface.Width;
    public int PixelHeight => surface.Height;
    public SKSurface Surface => surface.Surface;
    public ScreenFit Fit => ScreenFit.For(PixelWidth, PixelHeight);

    public static GlDisplay? TryOpen(int width, int height)
        => SDL.SDL3.SDL_InitSubSystem(SDL.SDL_InitFlags.SDL_INIT_VIDEO) && GlWindowSurface.TryOpen("Bench", width, height, takeComputed: true) is { } surface
            ? new(surface)
            : null;

    public void PumpEvents()
    {
    }

    public void Present() => surface.Present();

    public void Dispose()
    {
        surface.Dispose();
        SDL.SDL3.SDL_QuitSubSystem(SDL.SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
