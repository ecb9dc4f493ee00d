namespace Vantor;

/// <summary>
/// Plays a film with its sound: Matroska with Motion JPEG and Vorbis by itself, all else (.mp4, .mov, .webm) where ffmpeg is on the path.
/// Commands return at once; what comes of them is told by the events, on the main thread and in a later frame. It waits while it is
/// switched off, and while the game stands still.
/// </summary>
public sealed partial class FilmPlayer : Component
{
    private const float FASTEST = 10f;
    private const double STUCK_SECONDS = 2;

    private FilmDecoder? m_Decoder;
    private WebRequest? m_Download;
    private FilmFile? m_Film;
    private string? m_Failure;
    private int? m_AskedFrame;

    /// <summary>Grows with every stop and seek: a listener may have done either.</summary>
    private int m_Run;

    /// <summary>Seconds; they count on through the rounds of a loop.</summary>
    private double m_Time;
    private long m_Round;
    private long m_NextFrame;
    private double m_SecondsWithoutFrame;
    private bool m_IsWaitingForFrame;
    private bool m_IsSeeking;
    private bool m_HasStarted;
    private bool m_HasEnded;

    // a film may have been prepared on an object that was never active, whose hooks don't run
    public FilmPlayer() => Ending += static player => ((FilmPlayer)player).Stop();

    public event Action? Prepared;

    /// <summary>Not again after a pause.</summary>
    public event Action? Started;

    /// <summary>With the frame's number; only while <see cref="SendsFrameEvents"/> is on.</summary>
    public event Action<long>? FrameReady;

    /// <summary>Frames have gone by without being seen.</summary>
    public event Action? FrameDropped;

    /// <summary>The end, or that of one round.</summary>
    public event Action? LoopPointReached;

    public event Action? SeekCompleted;

    /// <summary>The sound had drifted from the picture and was put back to this time.</summary>
    public event Action<double>? ClockResynced;

    /// <summary>With a sentence that says why. The player has stopped.</summary>
    public event Action<string>? ErrorReceived;

    /// <summary>Another film stops the one that plays, here as with clip and address.</summary>
    [Authored] public FilmSource Source { get; set => ChangeFilm(ref field, value); }

    [Authored] public FilmClip? Clip { get; set => ChangeFilm(ref field, value); }

    /// <summary>A local path, or a file or http(s) address.</summary>
    [Authored] public string Url { get; set => ChangeFilm(ref field, value); } = "";

    [Authored] public bool IsLooping { get; set; }

    /// <summary>0 to 10; the sound's pitch goes with it.</summary>
    [Authored] public float Speed { get; set => field = value > 0f ? Math.Min(value, FASTEST) : 0f; } = 1f;

    [Authored] public FilmClock Clock { get; set; }

    [Authored] public bool SendsFrameEvents { get; set; }

    /// <summary>A decoder that is late leaves frames out. Else the film waits for it.</summary>
    [Authored] public bool SkipsOnDrop { get; set; }

    /// <summary>Time and sound begin only when the first picture is there.</summary>
    [Authored] public bool WaitsForFirstFrame { get; set; } = true;

    // every film is a file by the time that it plays, and all its frames stand alone
    public bool CanSetSpeed => true;
    public bool CanSetSkipsOnDrop => true;
    public bool CanSetPosition => true;
    public bool CanSetClock => true;

    /// <summary>From <see cref="Play"/> on, also while it still prepares.</summary>
    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; private set; }

    public bool IsPrepared => m_Film is not null;

    /// <summary>The number of the one that is seen; -1 before the first.</summary>
    public long Frame { get; private set; } = -1;

    /// <summary>The film's length; 0 while it isn't known.</summary>
    public double Seconds => m_Film?.Seconds ?? (Source == FilmSource.Clip ? Clip?.Seconds : null) ?? 0;

    /// <summary>Seconds from the beginning. Set before it is prepared, it says where to start.</summary>
    public double Position
    {
        get => m_Time - m_Round * Seconds;
        set
        {
            (m_Time, m_Round) = (value > 0 ? value : 0, 0);
            if (m_Film is null)
                return;
            BeginRun();
            m_IsSeeking = true;
            m_AskedFrame ??= Time.FrameCount;
        }
    }

    internal Thread? DecoderThread => m_Decoder?.Thread;

    // with a clock that is moved by hand, no time passes while the decoder works
    private static bool WaitsForDecoder => Engine.Current.Clock is ManualClock;

    protected internal override void OnEnable() => SteerSound();

    protected internal override void OnUpdate()
    {
        if (m_AskedFrame == Time.FrameCount)
            return;
        m_AskedFrame = null;
        if (WaitsForDecoder)
            m_Decoder?.Wait();
        if ((m_Failure ?? m_Decoder?.Error) is { } failure)
            Fail(failure);
        else if (m_Film is null)
            TakeOpenedFilm();
        else if (!m_HasEnded)
            Step(m_Film);
    }

    protected internal override void OnLateUpdate() => SteerPicture();

    protected internal override void OnDisable() => SteerSound();

    // no frame steps come then, but the sound device runs on
    protected internal override void OnFocus(bool hasFocus) => SteerSound();

    protected internal override void OnPause(bool isPaused) => SteerSound();

    /// <summary>Opens the film and shows its first picture.</summary>
    public void Prepare()
    {
        if (m_Decoder is not null || m_Download is not null || m_Failure is not null)
            return;
        m_AskedFrame = Time.FrameCount;
        if (Source == FilmSource.Clip)
        {
            if (Clip.Exists())
                m_Decoder = new(Clip.Open, SoundFile);
            else
                m_Failure = "There is no clip.";
            return;
        }
        var address = Uri.TryCreate(Url, UriKind.Absolute, out var uri) ? uri : null;
        if (address is { Scheme: "http" or "https" })
            Download();
        else
        {
            string file = address is not null && Url.StartsWith("file:", StringComparison.Ordinal) ? address.LocalPath : Url;
            m_Decoder = new(() => File.OpenRead(file), SoundFile);
        }
    }

    /// <summary>Prepares if need be; goes on after a pause; begins again after the end.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        Prepare();
        if (m_HasEnded)
        {
            m_Time = m_Round = 0;
            BeginRun();
        }
        (IsPlaying, IsPaused) = (true, false);
        m_AskedFrame = Time.FrameCount;
        SteerSound();
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        (IsPlaying, IsPaused) = (false, true);
        SteerSound();
    }

    /// <summary>Lets go of the film: picture, sound, thread and memory. Nothing more is told of it.</summary>
    public void Stop()
    {
        m_Run++;
        StopSound();
        RemovePicture();
        m_Decoder?.Dispose();
        var download = m_Download;
        (m_Decoder, m_Download, m_Film, m_Failure) = (null, null, null, null);
        download?.Abort();
        IsPlaying = IsPaused = m_HasStarted = m_HasEnded = m_IsSeeking = false;
        m_Time = m_Round = 0;
        Frame = -1;
    }

    private void ChangeFilm<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;
        setting = value;
        if (IsAttached)
            Stop();
    }

    private void Download()
    {
        var request = m_Download = WebRequest.Get(Url);
        var cache = FilmCache.Current;
        request.MostBytes = cache.Limit;
        request.Completed += () =>
        {
            if (m_Download != request)
                return;
            (m_Download, m_Failure) = (null, request.Error);
            if (m_Failure is null)
                m_Decoder = new(() => File.OpenRead(cache.Keep(new MemoryStream(request.Body))), SoundFile);
        };
        request.Send();
    }

    private void Fail(string reason)
    {
        string name = Source == FilmSource.Clip ? Clip?.Name ?? "" : Url.Split('?')[0];
        Stop();
        ErrorReceived.Tell($"The film '{name}' cannot be played. {reason}");
    }

    private void TakeOpenedFilm()
    {
        m_Film = m_Decoder?.Film;
        if (m_Film is null)
            return;
        BeginRun();
        Prepared.Tell();
    }

    /// <summary>Sets the decoder to the present time.</summary>
    private void BeginRun()
    {
        m_Run++;
        m_Time = Math.Min(m_Time, (m_Round + 1) * m_Film!.Seconds);
        m_NextFrame = DueFrame(m_Film);
        (m_IsWaitingForFrame, m_HasEnded, m_SecondsWithoutFrame) = (true, false, 0);
        StartSound(m_Decoder!.Start(m_Time, m_NextFrame, HeardTrack));
    }

    private long DueFrame(FilmFile film) => IsLooping ? film.FrameAt(m_Time) : Math.Min(film.FrameAt(m_Time), (m_Round + 1) * film.FrameCount - 1);

    private void Step(FilmFile film)
    {
        int run = m_Run;
        float delta = !IsPlaying || IsHeldBySource ? 0f : Clock == FilmClock.Game ? Time.Delta : Time.UnscaledDelta;
        double before = m_Time;
        bool isResynced = IsMoving && Advance(film, delta * Speed);
        if (isResynced)
            ClockResynced.Tell(Position);
        if (run == m_Run)
            ShowDueFrames(film);
        if (run == m_Run && IsPlaying && !m_HasStarted && !(m_IsWaitingForFrame && WaitsForFirstFrame))
        {
            m_HasStarted = true;
            Started.Tell();
        }
        if (run != m_Run)
            return;

        if (IsMoving && m_Time >= (m_Round + 1) * film.Seconds)
            ReachEnd(film);
        else if (m_NextFrame > DueFrame(film) && m_Time > before)
        {
            // A picture may stand for long. But time that stands waits for a sound that doesn't come, and then no frame ever gets due.
            m_SecondsWithoutFrame = 0;
        }
        else if ((m_SecondsWithoutFrame += delta * Math.Min(Speed, 1f)) > STUCK_SECONDS)
            Fail($"No new frame has come for {STUCK_SECONDS} seconds.");
        SteerSound();
    }

    private bool IsMoving => IsPlaying && m_HasStarted && !m_IsSeeking;

    private void ShowDueFrames(FilmFile film)
    {
        int run = m_Run, count = 0;
        long due = DueFrame(film), first = m_NextFrame;
        m_Decoder!.Urge(SkipsOnDrop && !WaitsForDecoder ? due : 0);
        while (m_NextFrame <= due && m_Decoder.Take(due, WaitsForDecoder) is { } frame)
        {
            count++;
            (m_NextFrame, Frame) = (frame.Number + 1, frame.Number % film.FrameCount);
            (m_IsWaitingForFrame, m_SecondsWithoutFrame) = (false, 0);
            ShowFrame(frame);
            if (SendsFrameEvents)
                FrameReady.Tell(Frame);
            if (run != m_Run)
                return;
        }
        if (m_NextFrame - first > 1)
            FrameDropped.Tell();
        if (count > 0 && run == m_Run && m_IsSeeking)
        {
            m_IsSeeking = false;
            SeekCompleted.Tell();
        }
    }

    private void ReachEnd(FilmFile film)
    {
        if (IsLooping)
            m_Round++;
        else
        {
            m_Time = (m_Round + 1) * film.Seconds;
            (m_HasEnded, IsPlaying, m_HasStarted) = (true, false, false);
            StopSound();
        }
        LoopPointReached.Tell();
    }
}
