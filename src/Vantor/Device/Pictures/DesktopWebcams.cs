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
    public const string TAG = "Webcam";

    private const int SECONDS_OF_A_LONG_SEARCH = 2;

    private readonly HashSet<SDL_CameraID> m_Removed = [];
    private readonly List<OpenWebcam> m_Open = [];

    // whoever asks SDL about a camera that it is just opening waits until it has done so
    private readonly Dictionary<SDL_CameraID, (string Name, bool IsFront)> m_Known = [];

    private List<SDL_CameraID> m_Ids = [];
    private bool m_IsSearching;
    private bool m_IsStarted;
    private bool m_HasLostOne;
    private uint m_FoundAmong;
    private long m_LostOnesWaitUntil;

    public DesktopWebcams()
    {
        if (!Engine.Current.Options.Window)
            return;
        Engine.Current.Quitting += CloseAll;
        Search();
    }

    public IReadOnlyList<Webcam> All { get; private set; } = [];

    public IOpenWebcam? Open(Webcam camera)
    {
        int index = All.ToList().FindIndex(known => known.Name == camera.Name);
        if (index < 0)
            return null;
        ForgetClosed();
        var id = m_Ids[index];
        if (m_Open.Find(open => open.Id == id && open.TryKeep()) is { } kept)
            return kept;
        var open = new OpenWebcam(id, [.. m_Open]);
        m_Open.Add(open);
        return open;
    }

    /// <summary>One has come or gone.</summary>
    public void Notice(in SDL_CameraDeviceEvent e)
    {
        if (e.type == SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED)
        {
            // it would go on with black pictures, and stay in the list
            m_Removed.Add(e.which);

            // on Windows SDL says this also of one that another program holds, and never takes it back
            m_HasLostOne |= !OperatingSystem.IsLinux();
            m_Open.FindAll(open => m_Removed.Contains(open.Id)).ForEach(open => open.Dispose());
        }
        List();
    }

    /// <summary>
    /// Searches anew where that may find more: on Linux SDL hears of a camera that comes later. Elsewhere it looks for them only when it starts, and
    /// finds none that the privacy settings still keep from the game.
    /// </summary>
    public void LookAgain()
    {
        ForgetClosed();
        bool hasOne = Webcams.Usable.Count > 0;
        bool hasNeverHadOne = All.Count + m_Removed.Count == 0;
        bool isUpToDate = hasOne ? CaptureDevices.Measure() == m_FoundAmong : hasNeverHadOne && OperatingSystem.IsLinux();
        bool looksForLostOnes = m_HasLostOne && (!hasOne || Environment.TickCount64 >= m_LostOnesWaitUntil);
        if ((isUpToDate && !looksForLostOnes) || m_IsSearching || m_Open.Count > 0)
            return;
        if (m_IsStarted && !Subsystems.TryStop(SDL_InitFlags.SDL_INIT_CAMERA))
            return;
        (All, m_Ids) = ([], []);
        Search();
    }

    // asked, not told: while another window is in front the game stands still, but cameras close
    private void ForgetClosed()
    {
        foreach (var closed in m_Open.FindAll(open => open.Life.IsCompleted))
        {
            m_Open.Remove(closed);

            // SDL forgets a camera that it can't open, such as a busy one
            m_HasLostOne |= !closed.Life.Result;
        }
    }

    private void Search()
    {
        (m_IsSearching, m_HasLostOne, m_FoundAmong) = (true, false, CaptureDevices.Measure());
        m_Removed.Clear();
        long begun = Environment.TickCount64;
        MainThread.Current.Await(Subsystems.StartCameras(), answer =>
        {
            (m_IsSearching, m_IsStarted) = (false, answer.Problem is null);
            if (!m_IsStarted)
                Log.Info(TAG, $"There are no cameras: {answer.Problem}");

            // a search also takes away the camera that she has, so a long one is seldom worth it
            m_LostOnesWaitUntil = answer.Took.TotalSeconds < SECONDS_OF_A_LONG_SEARCH ? 0 : begun + 10 * (long)answer.Took.TotalMilliseconds;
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

        // an infrared one waits until it is known that there is no better one
        var ids = new ReadOnlySpan<SDL_CameraID>(listed, count).ToArray().Except(m_Removed).Where(id => !m_IsSearching || !IsInfrared(id))
            .OrderBy(IsInfrared).ThenBy(id => id).ToList();
        SDL_free(listed);
        if (ids.SequenceEqual(m_Ids))
            return;

        // few desktops know where a camera looks; the first is usually the one above the monitor
        int front = Math.Max(0, ids.FindIndex(id => Describe(id).IsFront));
        m_Ids = ids;
        All = [.. ids.Select((id, index) => new Webcam($"{Describe(id).Name} ({(uint)id})", index == front))];
    }

    private bool IsInfrared(SDL_CameraID id) => Infrared.IsMatch(Describe(id).Name);

    private (string Name, bool IsFront) Describe(SDL_CameraID id)
    {
        if (!m_Known.TryGetValue(id, out var known))
            m_Known[id] = known = (SDL_GetCameraName(id) ?? "", SDL_GetCameraPosition(id) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING);
        return known;
    }

    // SDL's own part ends with the program: whoever stops it may wait for a sound server, for a search or for a camera that never closes
    private void CloseAll()
    {
        m_Open.ForEach(open => open.Dispose());
        (All, m_Ids) = ([], []);
    }
}
