using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>Draws through OpenGL.</summary>
internal sealed unsafe class GlWindowSurface : WindowSurface
{
    private const uint GL_RENDERER = 0x1F01;
    private const uint GL_RGBA8 = 0x8058;

    private readonly SDL_GLContextState* m_Context;
    private GRContext m_Skia;
    private GRBackendRenderTarget? m_Target;
    private TimeSpan m_Slept = SleepUntilNow;

    private GlWindowSurface(SDL_Window* window, SDL_GLContextState* context, GRContext skia)
        : base(window)
    {
        m_Context = context;
        m_Skia = skia;

        // on macOS SDL itself would wait, and without a limit, for a clock that stops when the display goes to sleep
        IsPaced = !OperatingSystem.IsMacOS() && SDL_GL_SetSwapInterval(1);
        Resize();
    }

    /// <summary>None without OpenGL, and none where it is only computed: plain memory is quicker then.</summary>
    public static GlWindowSurface? TryOpen(string title, int width, int height, bool takeComputed = false)
    {
        // to find that out by trying takes a third of the whole start
        if (!takeComputed && HasNoGraphicsCard())
            return null;

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        if (OperatingSystem.IsMacOS())
        {
            // what one gets there without asking is too old
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        }

        var window = SDL_CreateWindow(title, width, height,
            FLAGS | SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null)
            return null;

        var context = SDL_GL_CreateContext(window);
        if (context != null && (takeComputed || !IsComputed()) && Connect() is { } skia)
            return new(window, context, skia);

        if (context != null)
            SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        return null;
    }

    // the clock on the wall goes on while the machine sleeps, the other one doesn't
    private static TimeSpan SleepUntilNow => TimeSpan.FromTicks(DateTime.UtcNow.Ticks) - Stopwatch.GetElapsedTime(0);

    public override void Present()
    {
        m_Skia.Flush();
        SDL_GL_SwapWindow(Window);

        var slept = SleepUntilNow;
        bool hasSlept = (slept - m_Slept).Duration() > TimeSpan.FromSeconds(1);
        m_Slept = slept;
        if (hasSlept && OperatingSystem.IsLinux())
            Reconnect();
    }

    public override void Dispose()
    {
        Surface.Dispose();
        m_Target?.Dispose();
        m_Skia.Dispose();

        // a context that outlives its window can hang the process at its end
        SDL_GL_DestroyContext(m_Context);
        base.Dispose();
    }

    protected override SKSurface MakeSurface()
    {
        m_Target?.Dispose();
        m_Target = new(Width, Height, 0, 8, new GRGlFramebufferInfo(0, GL_RGBA8));
        return SKSurface.Create(m_Skia, m_Target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    private static GRContext? Connect()
    {
        using var api = GRGlInterface.Create(FindFunction);
        return api is null ? null : GRContext.CreateGl(api);
    }

    // NVIDIA's driver for Linux loses in a sleep what Skia has handed to the card: pictures, letters and shapes
    private void Reconnect()
    {
        if (Connect() is not { } fresh)
            return;
        Surface.Dispose();
        m_Skia.AbandonContext(releaseResources: true);
        m_Skia.Dispose();
        m_Skia = fresh;
        Resize();
    }

    // Skia asks for EGL's functions too, and GLX answers with a dummy that must not be called.
    private static nint FindFunction(string name)
        => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);

    // every Linux driver talks to its card through one of these
    private static bool HasNoGraphicsCard()
        => OperatingSystem.IsLinux() && !Array.Exists(["/dev/dri", "/dev/nvidiactl", "/dev/dxg", "/dev/mali0"], Path.Exists);

    private static bool IsComputed()
    {
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        string renderer = getString == null ? "" : Marshal.PtrToStringUTF8(getString(GL_RENDERER)) ?? "";
        return renderer.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase)
            || renderer.Contains("softpipe", StringComparison.OrdinalIgnoreCase)
            || renderer.Contains("swrast", StringComparison.OrdinalIgnoreCase);
    }
}
