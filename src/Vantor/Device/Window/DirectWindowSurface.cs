using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>Draws straight into the window's own memory. That spares two copies of every frame, 66 MB on a large screen.</summary>
internal sealed unsafe class DirectWindowSurface : WindowSurface
{
    private DirectWindowSurface(SDL_Window* window)
        : base(window) => Resize();

    /// <summary>None where a window has no such memory, or keeps its colours in another order.</summary>
    public static DirectWindowSurface? TryTake(SDL_Window* window)
    {
        var pixels = SDL_GetWindowSurface(window);
        if (pixels != null && pixels->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888)
            return new(window);
        SDL_DestroyWindowSurface(window);
        return null;
    }

    // fails once the window has another size; the next frame hears of that
    public override void Present() => SDL_UpdateWindowSurface(Window);

    public override void Dispose()
    {
        Surface.Dispose();
        base.Dispose();
    }

    protected override SKSurface MakeSurface()
    {
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels == null)
            throw new NoDisplayException(SDL_GetError() ?? "");
        return SKSurface.Create(new SKImageInfo(pixels->w, pixels->h, SKColorType.Bgra8888, SKAlphaType.Premul), pixels->pixels, pixels->pitch);
    }
}
