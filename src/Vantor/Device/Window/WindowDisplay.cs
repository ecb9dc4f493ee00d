using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantor;

/// <summary>The game's window.</summary>
internal sealed unsafe class WindowDisplay : IDisplay
{
    // A little less than the 60th of a second that most screens take: where showing a frame waits for the screen
    // without telling, waiting longer than it does would miss every other picture.
    private const ulong FRAME_NANOSECONDS = 1_000_000_000 / 63;
    private const ulong HIDDEN_FRAME_NANOSECONDS = 1_000_000_000 / 10;

    private const ulong KNOCK_NANOSECONDS = 1_000_000_000 / 4;

    private readonly WindowSurface m_Surface;
    private readonly WindowEvents m_Events;
    private readonly List<PosixSignalRegistration> m_Signals = [];
    private readonly Knock m_Knock;
    private ulong m_NextFrame;
    private ulong m_NextListening;
    private bool m_IsCalled;

    public WindowDisplay(EngineOptions options)
    {
        m_Knock = new(options);
        _ = m_Knock.AnswerUntilAsked();
        LoadLibraries();

        // by this name taskbars and mixers know the program
        SDL_SetAppMetadata(options.Title, options.Version, options.Package);

        // the runtime's own signal handling is used, see below
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);

        // a child's first tap counts, also when another window was in front
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);

        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);

        // words that an input method is still at come to the text, not into a small window beside it
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);

        Prepare();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw ExplainFailure(SDL_GetError() ?? "");

        try
        {
            var (width, height) = options.WindowSize ?? WindowRoom.On(SDL_GetPrimaryDisplay());
            m_Surface = GlWindowSurface.TryOpen(options.Title, width, height, takeComputed: options.InsistsOnOpenGl)
                ?? (options.InsistsOnOpenGl ? throw new NoDisplayException("there is no OpenGL") : RasterWindowSurface.Open(options.Title, width, height));
        }
        catch
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw;
        }

        SDL_SetWindowMinimumSize(m_Surface.Window, ScreenFit.WIDTH / 4, ScreenFit.HEIGHT / 4);
        Fit = ScreenFit.For(PixelWidth, PixelHeight);
        m_Events = new(m_Surface.Window);
        SDL_ShowWindow(m_Surface.Window);

        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP })
            m_Signals.Add(PosixSignalRegistration.Create(signal, OnSignal));
    }

    public int PixelWidth => m_Surface.Width;
    public int PixelHeight => m_Surface.Height;
    public SKSurface Surface => m_Surface.Surface;
    public ScreenFit Fit { get; private set; }

    /// <summary>Is fetched after the first frame, so that nobody waits for it.</summary>
    public Func<Texture?>? Icon { private get; set; }

    /// <summary>Before any window opens.</summary>
    public static void Prepare()
    {
        // a program that is no .app bundle would open behind the Terminal that started it
        SDL_SetHint(SDL_HINT_MAC_BACKGROUND_APP, "0"u8);

        // without this folder there is no Wayland, and its library would complain on the console
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
    }

    public void FillScreen() => SDL_SetWindowFullscreen(m_Surface.Window, true);

    public static void AllowScreenSaver(bool isAllowed) => _ = isAllowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();

    public void PumpEvents()
    {
        if (m_Events.Pump(Fit))
        {
            m_Surface.Resize();
            Fit = ScreenFit.For(PixelWidth, PixelHeight);
        }
        if (!Engine.Current.IsQuitting)
            Listen();
    }

    public void Present()
    {
        if (!m_Events.IsHidden)
            m_Surface.Present();
        if (Icon?.Invoke() is { } icon)
            ShowIcon(icon);
        Icon = null;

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

    private void Listen()
    {
        if (SDL_GetTicksNS() >= m_NextListening)
        {
            m_NextListening = SDL_GetTicksNS() + KNOCK_NANOSECONDS;
            m_IsCalled |= m_Knock.Answer();
        }

        // a window that has just opened is in front by itself
        if (!m_IsCalled || (m_Events.IsOpening && !m_Events.IsHidden))
            return;
        m_IsCalled = false;
        m_Events.ComeForward();
    }

    // a half copy, or a virus scanner, may have left some behind
    private static void LoadLibraries()
    {
        string library = "SDL3";
        try
        {
            _ = SDL_GetVersion();
            NativeLibrary.Load(library = "libSkiaSharp", typeof(SKImage).Assembly, null);
            NativeLibrary.Load(library = "libHarfBuzzSharp", typeof(HarfBuzzSharp.Font).Assembly, null);
        }
        catch (DllNotFoundException e)
        {
            throw new StartException(e.Message.Contains("GLIBC_", StringComparison.Ordinal)
                ? "The game needs a newer system: Debian 12, Ubuntu 22.04, or another with glibc 2.34."
                : $"The game's library {library} cannot be loaded from {AppContext.BaseDirectory}: copy or unpack the whole game once more.");
        }
    }

    /// <summary>SDL says the same of a missing library and of a missing screen.</summary>
    private static StartException ExplainFailure(string reason)
    {
        bool hasScreen = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is not null;
        return hasScreen && !NativeLibrary.TryLoad("libXext.so.6", out _)
            ? new StartException("The game's window needs the library libXext: install libxext6, or what this system calls it.")
            : new NoDisplayException(reason);
    }

    // on a thread of its own: the frame loop ends the game in good order
    private void OnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        m_Events.RequestQuit();
    }

    private void ShowIcon(Texture picture)
    {
        const int SIZE = 128;
        using var pixels = new SKBitmap(new SKImageInfo(SIZE, SIZE, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using var target = pixels.PeekPixels();
        picture.Image.ScalePixels(target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        var icon = SDL_CreateSurfaceFrom(SIZE, SIZE, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(m_Surface.Window, icon);
        SDL_DestroySurface(icon);
    }
}
