using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>A system window and what its frames are drawn with: the graphics card, or memory.</summary>
internal abstract unsafe class WindowSurface(SDL_Window* window) : IDisposable
{
    // hidden until it is ready: no flash of an empty window
    protected const SDL_WindowFlags FLAGS = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    public SDL_Window* Window { get; } = window;

    public int Width { get; private set; }
    public int Height { get; private set; }
    public SKSurface Surface { get; private set; } = null!;

    /// <summary>Presenting surely waits for the screen; otherwise the frame loop waits by itself.</summary>
    public bool IsPaced { get; protected init; }

    /// <summary>Takes the window's present size in pixels.</summary>
    public void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(Window, &width, &height);
        (Width, Height) = (width, height);
        Surface?.Dispose();
        Surface = MakeSurface();
        SharedMemory.KeepPrivate();
    }

    public abstract void Present();

    public virtual void Dispose() => SDL_DestroyWindow(Window);

    protected abstract SKSurface MakeSurface();
}
