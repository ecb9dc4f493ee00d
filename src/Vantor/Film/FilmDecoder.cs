using SkiaSharp;

namespace Vantor;

/// <summary>
/// The thread that opens a film and keeps a few pictures and half a second of sound ready. Frames count on beyond the end, as if the film
/// were repeated: whether it is, the player decides when it gets there.
/// </summary>
internal sealed class FilmDecoder : IDisposable
{
    // one is shown, the others are ahead
    private const int BUFFERS = 4;

    private readonly object m_Lock = new();
    private readonly CancellationTokenSource m_Stop = new();
    private readonly List<Frame> m_All = [];
    private readonly Stack<Frame> m_Free = new(BUFFERS);
    private readonly Queue<Frame> m_Ready = new(BUFFERS);
    private volatile FilmFile? m_Film;
    private volatile string? m_Error;
    private FilmSound[] m_Sounds = [];
    private SoundFeed? m_Feed;
    private long m_Next = -1;
    private int m_Run;
    private byte[] m_Jpeg = [];

    /// <param name="soundFile">Takes the place of the film's own tracks, unless it is empty.</param>
    public FilmDecoder(Func<Stream> open, string soundFile)
    {
        var cache = FilmCache.Current;
        Thread = new(() => Work(cache, open, soundFile)) { Name = "Film", IsBackground = true };
        Thread.Start();
    }

    public Thread Thread { get; }

    /// <summary>None until it is open.</summary>
    public FilmFile? Film => m_Film;

    /// <summary>Why nothing more will come.</summary>
    public string? Error => m_Error;

    /// <summary>Forgets what is ready and goes on from that time. Answers the voice that it fills, none without such a track.</summary>
    public StreamedVoice? Start(double seconds, long frame, int track)
    {
        lock (m_Lock)
        {
            m_Run++;
            while (m_Ready.TryDequeue(out var old))
                m_Free.Push(old);
            m_Next = frame;
            m_Feed = m_Sounds.ElementAtOrDefault(track) is { } sound ? new(sound, m_Film!.Seconds, new(sound.Frequency, seconds)) : null;
            Monitor.PulseAll(m_Lock);
            return m_Feed?.Voice;
        }
    }

    /// <summary>Call once a frame: the sound may have room again. Frames before the given one that aren't begun yet are left out.</summary>
    public void Urge(long firstWanted)
    {
        lock (m_Lock)
        {
            m_Next = Math.Max(m_Next, firstWanted);
            Monitor.PulseAll(m_Lock);
        }
    }

    /// <summary>The next frame, unless it comes after that one or isn't ready. It is the caller's until it is given back.</summary>
    public Frame? Take(long latest, bool waits)
    {
        lock (m_Lock)
        {
            while (waits && m_Ready.Count == 0 && m_Error is null)
                Monitor.Wait(m_Lock);
            return m_Ready.TryPeek(out var frame) && frame.Number <= latest ? m_Ready.Dequeue() : null;
        }
    }

    public void GiveBack(Frame frame)
    {
        lock (m_Lock)
        {
            m_Free.Push(frame);
            Monitor.PulseAll(m_Lock);
        }
    }

    /// <summary>Until the film is open and its sound is filled, or it has failed.</summary>
    public void Wait()
    {
        lock (m_Lock)
        {
            Monitor.PulseAll(m_Lock);
            while (m_Error is null && (m_Film is null || m_Feed is { Voice.IsHungry: true }))
                Monitor.Wait(m_Lock);
        }
    }

    /// <summary>The thread ends by itself and frees all frames, also those that were taken.</summary>
    public void Dispose()
    {
        m_Stop.Cancel();
        lock (m_Lock)
            Monitor.PulseAll(m_Lock);
    }

    private void Work(FilmCache cache, Func<Stream> open, string soundFile)
    {
        try
        {
            var (film, content) = cache.Open(open(), m_Stop.Token);
            using (content)
            {
                m_Sounds = soundFile.Length > 0 ? [new SeparateSound(soundFile)] : [.. film.Sounds.Select(track => new TrackSound(content, film, track))];
                for (int i = 0; i < BUFFERS; i++)
                    m_All.Add(new(film.Picture.Width, film.Picture.Height));
                m_All.ForEach(GiveBack);
                m_Film = film;
                while (Decode(film, content))
                {
                }
            }
        }
        catch (Exception e)
        {
            // a damaged file fails in every conceivable way, and the thread has nobody above it
            m_Error = e.Message;
        }

        lock (m_Lock)
        {
            Monitor.PulseAll(m_Lock);

            // the player may still show one of them
            while (!m_Stop.IsCancellationRequested)
                Monitor.Wait(m_Lock);
        }
        m_All.ForEach(frame => frame.Dispose());
    }

    /// <summary>One piece of work, once there is any. False: it is told to end.</summary>
    private bool Decode(FilmFile film, Stream content)
    {
        SoundFeed? feed;
        Frame? frame = null;
        int run;
        lock (m_Lock)
        {
            Monitor.PulseAll(m_Lock);
            while (!m_Stop.IsCancellationRequested && m_Feed is not { Voice.IsHungry: true } && (m_Next < 0 || m_Free.Count == 0))
                Monitor.Wait(m_Lock);
            if (m_Stop.IsCancellationRequested)
                return false;
            (feed, run) = (m_Feed, m_Run);
            if (m_Free.TryPop(out frame))
                frame.Number = m_Next++;
        }

        if (frame is not null)
        {
            frame.Decode(film.Picture.Blocks[(int)(frame.Number % film.FrameCount)].Read(content, ref m_Jpeg));
            lock (m_Lock)
            {
                if (run == m_Run)
                    m_Ready.Enqueue(frame);
                else
                    m_Free.Push(frame);
            }
        }
        while (feed is { Voice.IsHungry: true } && !m_Stop.IsCancellationRequested)
            feed.Feed();
        return true;
    }

    /// <summary>Pixels that are used for one picture after the other.</summary>
    public sealed class Frame(int width, int height) : IDisposable
    {
        private readonly SKImageInfo m_Info = new(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);

        // counted by the library: a recorded drawing may hold a picture longer than the film lasts
        private readonly SKData m_Pixels = SKData.Create(4 * width * height);

        public long Number { get; set; }

        /// <summary>No copy of the pixels, but a new name for them: whatever keeps drawn pictures sees that they have changed.</summary>
        public SKImage? Image { get; private set; }

        public unsafe void Decode(ReadOnlySpan<byte> jpeg)
        {
            Image?.Dispose();
            fixed (byte* start = jpeg)
            {
                using var data = SKData.Create((nint)start, jpeg.Length);
                if (!PictureFile.DecodeJpeg(data, m_Info, m_Pixels.Data))
                    throw new InvalidDataException($"Its frame {Number} is damaged.");
            }
            Image = SKImage.FromPixels(m_Info, m_Pixels, m_Info.RowBytes);
        }

        public void Dispose()
        {
            Image?.Dispose();
            m_Pixels.Dispose();
        }
    }
}
