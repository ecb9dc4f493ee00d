using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>The game's window.</summary>
internal sealed unsafe class WindowDisplay : IDisplay
{
    private const ulong FRAME_NANOSECONDS = 1_000_000_000 / 60;
    private const ulong HIDDEN_FRAME_NANOSECONDS = 1_000_000_000 / 10;

    // title bar and the gap that most desktops leave around a new window
    private const int DESKTOP_MARGIN = 60;

    private readonly WindowSurface m_Surface;
    private readonly WindowEvents m_Events;
    private readonly List<PosixSignalRegistration> m_Signals = [];
    private ulong m_NextFrame;

    /// <param name="size">In the desktop's units; none: as large as the desktop allows.</param>
    /// <param name="iconFile">A PNG; ignored when there is none.</param>
    public WindowDisplay(string title, (int Width, int Height)? size = null, string? iconFile = null)
    {
        // the runtime's own signal handling is used, see below
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);

        // a child's first tap counts, also when another window was in front
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);

        // without this folder there is no Wayland, and its library would complain on the console
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");

        try
        {
            var (width, height) = size ?? FittingSize();
            m_Surface = (WindowSurface?)GlWindowSurface.TryOpen(title, width, height) ?? RasterWindowSurface.Open(title, width, height);
        }
        catch
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw;
        }

        SDL_SetWindowMinimumSize(m_Surface.Window, ScreenFit.WIDTH / 4, ScreenFit.HEIGHT / 4);
        SetIcon(iconFile);
        Fit = ScreenFit.For(PixelWidth, PixelHeight);
        m_Events = new(m_Surface.Window);
        SDL_ShowWindow(m_Surface.Window);

        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM })
            m_Signals.Add(PosixSignalRegistration.Create(signal, OnSignal));
    }

    public int PixelWidth => m_Surface.Width;
    public int PixelHeight => m_Surface.Height;
    public SKSurface Surface => m_Surface.Surface;
    public ScreenFit Fit { get; private set; }

    public void PumpEvents()
    {
        if (m_Events.Pump(Fit))
        {
            m_Surface.Resize();
            Fit = ScreenFit.For(PixelWidth, PixelHeight);
        }
    }

    public void Present()
    {
        if (!m_Events.IsHidden)
            m_Surface.Present();

        ulong now = SDL_GetTicksNS();
        if (m_Events.IsHidden)
            SDL_DelayNS(HIDDEN_FRAME_NANOSECONDS);
        else if (!m_Surface.IsPaced && m_NextFrame > now)
            SDL_DelayPrecise(m_NextFrame - now);
        m_NextFrame = Math.Max(m_NextFrame, now) + FRAME_NANOSECONDS;
    }

    public void Dispose()
    {
        foreach (var signal in m_Signals)
            signal.Dispose();
        m_Surface.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    // on a thread of its own: the frame loop ends the game in good order
    private void OnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        m_Events.RequestQuit();
    }

    private static (int Width, int Height) FittingSize()
    {
        SDL_Rect desktop;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &desktop))
            return (ScreenFit.WIDTH, ScreenFit.HEIGHT);

        int height = Math.Min(desktop.h - DESKTOP_MARGIN, desktop.w * ScreenFit.HEIGHT / ScreenFit.WIDTH);
        return (height * ScreenFit.WIDTH / ScreenFit.HEIGHT, height);
    }

    private void SetIcon(string? file)
    {
        using var picture = File.Exists(file) ? SKBitmap.Decode(file, new SKImageInfo(128, 128, SKColorType.Bgra8888, SKAlphaType.Unpremul)) : null;
        if (picture is null)
            return;
        var icon = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(m_Surface.Window, icon);
        SDL_DestroySurface(icon);
    }
}
