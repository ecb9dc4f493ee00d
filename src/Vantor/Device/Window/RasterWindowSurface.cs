using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>Draws in memory and copies each frame into the window.</summary>
internal sealed unsafe class RasterWindowSurface : WindowSurface
{
    private readonly SDL_Renderer* m_Renderer;
    private SDL_Texture* m_Texture;
    private void* m_Pixels;
    private int m_RowBytes;

    private RasterWindowSurface(SDL_Window* window, SDL_Renderer* renderer)
        : base(window)
    {
        m_Renderer = renderer;
        Resize();
    }

    public static WindowSurface Open(string title, int width, int height)
    {
        // else the copy would go through OpenGL, which is slow or missing when we come here
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);

        // without high density: four times the pixels would be too many for the processor
        var window = SDL_CreateWindow(title, width, height, FLAGS);
        if (window != null && OperatingSystem.IsLinux() && DirectWindowSurface.TryTake(window) is { } direct)
            return direct;

        SDL_Renderer* renderer = null;
        if (window != null && OperatingSystem.IsLinux())
            renderer = SDL_CreateRenderer(window, "software"u8);
        if (window != null && renderer == null)
            renderer = SDL_CreateRenderer(window, (byte*)null);
        if (renderer != null)
            return new RasterWindowSurface(window, renderer);

        string reason = SDL_GetError() ?? "";
        if (window != null)
            SDL_DestroyWindow(window);
        throw new NoDisplayException(reason);
    }

    public override void Present()
    {
        SDL_UpdateTexture(m_Texture, null, (nint)m_Pixels, m_RowBytes);
        SDL_RenderTexture(m_Renderer, m_Texture, null, null);
        SDL_RenderPresent(m_Renderer);
    }

    public override void Dispose()
    {
        Surface.Dispose();
        FreePicture();
        SDL_DestroyRenderer(m_Renderer);
        base.Dispose();
    }

    protected override SKSurface MakeSurface()
    {
        FreePicture();
        m_Texture = SDL_CreateTexture(m_Renderer, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888,
            SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING, Width, Height);

        // else the renderer takes the window's memory only with the first picture, too late to be kept private
        SDL_RenderClear(m_Renderer);
        SDL_FlushRenderer(m_Renderer);

        var info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        m_RowBytes = info.RowBytes;
        m_Pixels = NativeMemory.AllocZeroed((nuint)info.BytesSize64);
        return SKSurface.Create(info, (nint)m_Pixels, m_RowBytes);
    }

    private void FreePicture()
    {
        NativeMemory.Free(m_Pixels);
        if (m_Texture != null)
            SDL_DestroyTexture(m_Texture);
    }
}
