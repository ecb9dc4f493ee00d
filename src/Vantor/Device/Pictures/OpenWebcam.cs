using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// A camera in use. To open it takes seconds on Windows, and so may closing it; one that gives no pictures never closes there. So it has a
/// thread of its own for both, and nobody waits for that.
/// </summary>
internal sealed unsafe class OpenWebcam : IOpenWebcam
{
    private const int MOST_WIDTH = 1920;
    private const int MOST_HEIGHT = 1080;

    // many cameras give their largest pictures only a few times a second
    private const float FLUENT_RATE = 24f;

    private const int MILLISECONDS_TO_CLOSE = 5000;
    private const int MILLISECONDS_BETWEEN_LOOKS = 20;

    private readonly ManualResetEventSlim m_IsLeft = new();
    private long m_LeftAt;
    private volatile bool m_IsClosing;
    private volatile SDL_Camera* m_Device;
    private MotionJpeg? m_Jpegs;

    /// <param name="others">Those that are still open.</param>
    public OpenWebcam(SDL_CameraID id, List<OpenWebcam> others)
    {
        Id = id;
        Life = Task.Factory.StartNew(() => Live(others), TaskCreationOptions.LongRunning);
    }

    public SDL_CameraID Id { get; }

    /// <summary>Is over when the camera is closed. False: it could not be opened.</summary>
    public Task<bool> Life { get; }

    public WebcamState State
    {
        get
        {
            // its thread may close it at any moment now
            if (m_IsLeft.IsSet || m_IsClosing)
                return WebcamState.Gone;
            if (m_Device is null)
                return WebcamState.Opening;
            return (int)SDL_GetCameraPermissionState(m_Device) switch
            {
                < 0 => WebcamState.Refused,
                0 => WebcamState.Asking,
                _ => WebcamState.Running,
            };
        }
    }

    private bool IsBeingClosed => m_IsLeft.IsSet && !Life.IsCompleted && Environment.TickCount64 - Volatile.Read(ref m_LeftAt) < MILLISECONDS_TO_CLOSE;

    /// <summary>She may leave while it opens, and come back. False: it is closing already.</summary>
    public bool TryKeep()
    {
        lock (m_IsLeft)
        {
            if (!m_IsClosing)
                m_IsLeft.Reset();
            return !m_IsClosing;
        }
    }

    public void Read(FrameReader reader)
    {
        if (State != WebcamState.Running || m_Jpegs is { IsBusy: true })
            return;
        m_Jpegs?.Read(reader);

        // pictures queue up behind a slow frame, and the mirror would lag
        SDL_Surface* newest = null;
        for (SDL_Surface* next; (next = SDL_AcquireCameraFrame(m_Device, null)) is not null; newest = next)
        {
            if (newest is not null)
                SDL_ReleaseCameraFrame(m_Device, newest);
        }
        if (newest is null)
            return;
        try
        {
            // a plug that was pulled within this frame has made it a black one
            Subsystems.PumpEvents();
            if (SDL_HasEvent(SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED))
                return;
            if (newest->format == SDL_PixelFormat.SDL_PIXELFORMAT_MJPG)
                (m_Jpegs ??= new(newest->w, newest->h)).Begin(new((void*)newest->pixels, newest->pitch));
            else
                reader(new((void*)newest->pixels, newest->pitch / sizeof(uint) * newest->h), newest->w, newest->h, newest->pitch / sizeof(uint));
        }
        finally
        {
            SDL_ReleaseCameraFrame(m_Device, newest);
        }
    }

    public void Dispose()
    {
        Volatile.Write(ref m_LeftAt, Environment.TickCount64);
        m_IsLeft.Set();
        m_Jpegs?.Dispose();
        m_Jpegs = null;
    }

    private bool Live(List<OpenWebcam> others)
    {
        // two cameras may share a lens or a cable, so one is closed before the next is opened; but one that hangs is not waited for
        while (others.Exists(open => open.IsBeingClosed))
            Thread.Sleep(MILLISECONDS_BETWEEN_LOOKS);

        // she may have gone back to the other, which is then kept
        if (EndIfLeft())
            return true;

        // SDL can't open what it is still closing
        bool hangs = others.Exists(open => open.Id == Id && !open.Life.IsCompleted);
        if (!hangs)
        {
            var wanted = ChooseFormat(Id);
            m_Device = SDL_OpenCamera(Id, &wanted);
        }
        if (m_Device is null)
        {
            Log.Info(DesktopWebcams.TAG, $"The camera cannot be opened: {(hangs ? "it hangs since the last time" : SDL_GetError())}");
            m_IsClosing = true;
            return false;
        }
        do
            m_IsLeft.Wait();
        while (!EndIfLeft());
        SDL_CloseCamera(m_Device);
        return true;
    }

    private bool EndIfLeft()
    {
        lock (m_IsLeft)
        {
            Volatile.Write(ref m_LeftAt, Environment.TickCount64);
            return m_IsClosing = m_IsLeft.IsSet;
        }
    }

    // SDL stretches to the size that it is asked for, so that must be one of the camera's own
    private static SDL_CameraSpec ChooseFormat(SDL_CameraID id)
    {
        int count = 0;
        var listed = SDL_GetCameraSupportedFormats(id, &count);
        var formats = new List<SDL_CameraSpec>();
        for (int i = 0; i < count; i++)
            formats.Add(*listed[i]);
        SDL_free(listed);

        var best = formats.Where(format => format is { width: <= MOST_WIDTH, height: <= MOST_HEIGHT })
            .OrderByDescending(format => (Math.Min(Rate(format), FLUENT_RATE), format.height, format.width, -Rate(format)))
            .Concat(formats.OrderBy(format => format.height))
            .FirstOrDefault(new SDL_CameraSpec { width = 640, height = 480, framerate_numerator = 30, framerate_denominator = 1 });

        // of the formats in one size, SDL takes the first
        bool isJpeg = formats.Find(format => format.width == best.width && format.height == best.height).format == SDL_PixelFormat.SDL_PIXELFORMAT_MJPG;
        return best with
        {
            format = isJpeg ? SDL_PixelFormat.SDL_PIXELFORMAT_MJPG : SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888,
            colorspace = SDL_Colorspace.SDL_COLORSPACE_SRGB,
        };

        static float Rate(SDL_CameraSpec format) => (float)format.framerate_numerator / Math.Max(1, format.framerate_denominator);
    }
}
