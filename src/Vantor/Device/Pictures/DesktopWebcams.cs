using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// The cameras that SDL finds. It is first asked when somebody wants one, and they join the list when they are found. A game without a
/// window has none.
/// </summary>
internal sealed unsafe partial class DesktopWebcams : IWebcams
{
    private const string TAG = "Webcam";
    private const int MOST_WIDTH = 1920;
    private const int MOST_HEIGHT = 1080;

    // many cameras give their largest pictures only a few times a second
    private const float FLUENT_RATE = 24f;

    private readonly HashSet<SDL_CameraID> m_Removed = [];
    private readonly List<OpenWebcam> m_Open = [];
    private List<SDL_CameraID> m_Ids = [];
    private bool m_IsSearching;
    private bool m_IsStarted;
    private uint m_FoundAmong;

    public DesktopWebcams()
    {
        if (!Engine.Current.Options.Window)
            return;
        Engine.Current.Quitting += Stop;
        Search();
    }

    public IReadOnlyList<Webcam> All { get; private set; } = [];

    public IOpenWebcam? Open(Webcam camera)
    {
        int index = All.ToList().FindIndex(known => known.Name == camera.Name);
        if (index < 0)
            return null;
        var id = m_Ids[index];
        var wanted = ChooseFormat(id);
        var device = SDL_OpenCamera(id, &wanted);
        if (device is null)
        {
            Log.Info(TAG, $"The camera cannot be opened: {SDL_GetError()}");
            return null;
        }
        m_Open.Add(new OpenWebcam(this, id, device));
        return m_Open[^1];
    }

    /// <summary>One has come or gone.</summary>
    public void Notice(in SDL_CameraDeviceEvent e)
    {
        if (e.type == SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED)
        {
            // it would go on with black pictures, and stay in the list
            m_Removed.Add(e.which);
            m_Open.FindAll(open => m_Removed.Contains(open.Id)).ForEach(open => open.Dispose());
        }
        List();
    }

    /// <summary>
    /// On Linux SDL hears of a camera that comes later, but forgets one that was busy. Elsewhere it looks for them only when it starts, and finds
    /// none that the privacy settings still keep from the game.
    /// </summary>
    public void LookAgain()
    {
        bool hasOne = Webcams.Usable.Count > 0;
        bool hasNeverHadOne = All.Count + m_Removed.Count == 0;
        bool isUpToDate = hasOne ? CaptureDevices.Measure() == m_FoundAmong : hasNeverHadOne && OperatingSystem.IsLinux();
        if (isUpToDate || m_IsSearching || m_Open.Count > 0)
            return;
        Stop();
        Search();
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

    private void Search()
    {
        (m_IsSearching, m_FoundAmong) = (true, CaptureDevices.Measure());
        m_Removed.Clear();
        MainThread.Current.Await(Subsystems.StartCameras(), problem =>
        {
            (m_IsSearching, m_IsStarted) = (false, problem is null);
            if (!m_IsStarted)
                Log.Info(TAG, $"There are no cameras: {problem}");
            List();
        });
    }

    // some laptops have a second camera that recognises their owner's face, and shows her dark grey
    [GeneratedRegex("(?<![A-Za-z])(IR|[Ii]nfrared)(?![A-Za-z])")]
    private static partial Regex Infrared { get; }

    private void List()
    {
        int count = 0;
        var listed = SDL_GetCameras(&count);
        var ids = new ReadOnlySpan<SDL_CameraID>(listed, count).ToArray().Except(m_Removed)
            .OrderBy(id => Infrared.IsMatch(SDL_GetCameraName(id) ?? "")).ThenBy(id => id).ToList();
        SDL_free(listed);
        if (ids.SequenceEqual(m_Ids))
            return;

        // few desktops know where a camera looks; the first is usually the one above the monitor
        int front = Math.Max(0, ids.FindIndex(id => SDL_GetCameraPosition(id) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING));
        m_Ids = ids;
        All = [.. ids.Select((id, index) => new Webcam($"{SDL_GetCameraName(id)} ({(uint)id})", index == front))];
    }

    private void Stop()
    {
        m_Open.ToList().ForEach(open => open.Dispose());
        (All, m_Ids) = ([], []);

        // a search that still goes on ends with the program
        if (m_IsStarted)
            Subsystems.Stop(SDL_InitFlags.SDL_INIT_CAMERA);
        m_IsStarted = false;
    }

    private sealed class OpenWebcam(DesktopWebcams owner, SDL_CameraID id, SDL_Camera* device) : IOpenWebcam
    {
        private SDL_Camera* m_Device = device;
        private MotionJpeg? m_Jpegs;

        public SDL_CameraID Id => id;

        public WebcamState State => m_Device is null ? WebcamState.Gone : (int)SDL_GetCameraPermissionState(m_Device) switch
        {
            < 0 => WebcamState.Refused,
            0 => WebcamState.Waiting,
            _ => WebcamState.Running,
        };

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
                SDL_PumpEvents();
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
            if (m_Device is not null)
                SDL_CloseCamera(m_Device);
            m_Jpegs?.Dispose();
            m_Jpegs = null;
            m_Device = null;
            owner.m_Open.Remove(this);
        }
    }
}
