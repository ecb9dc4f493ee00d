namespace Vantor;

/// <summary>
/// Adds up all voices. With a sound device, the device's own thread asks for samples and so drives the time of all
/// sounds. Without one the engine's clock does: nothing is heard, but every sound lasts as long as it should.
/// </summary>
public sealed class SoundMixer : IAudioOutput
{
    /// <summary>Samples a second, in each of the two channels.</summary>
    public const int FREQUENCY = 44100;

    private const int BLOCK = 1024;
    private const float KNEE = 0.8f;

    private static readonly EngineLocal<SoundMixer> s_Current = new(() => new SoundMixer(Engine.Current));

    // held for the mixing of one block at most, a tenth of a millisecond
    private readonly Lock m_Lock = new();
    private readonly List<IVoice> m_Voices = [];
    private readonly IClock m_Clock;
    private readonly double m_StartSeconds;
    private readonly float[] m_Block = new float[BLOCK * 2];
    private List<float>? m_Recording;
    private long m_PlayedCount;

    // the first that a voice or a filter has thrown, as a rule on the device's thread
    private volatile Exception? m_Failure;
    private bool m_HasToldFailure;

    private SoundMixer(Engine engine)
    {
        m_Clock = engine.Clock;
        m_StartSeconds = m_Clock.Seconds;
        engine.FrameEnded += () =>
        {
            Enter().Dispose();
            TellFailure();
        };
        if (engine.Options.Window)
            OpenDevice();
    }

    public static SoundMixer Current => s_Current.Value;

    string? IAudioOutput.DeviceName => Device?.DeviceName;

    float IAudioOutput.Gain => Device?.Gain ?? 0f;

    internal ISoundDevice? Device { get; private set; }

    /// <summary>Of the sources that have a filter. Touch it inside <see cref="Enter"/>.</summary>
    internal List<FilterLane> Lanes { get; } = [];

    /// <summary>
    /// While a list is set here, everything that would be heard is added to it, left and right in turn. Only where
    /// the clock drives the time, that is, without a sound device.
    /// </summary>
    public List<float>? Recording
    {
        get => m_Recording;
        set
        {
            using var _ = Enter();
            m_Recording = value;
            if (value is not null)
                DecodeVoices();
        }
    }

    // counted from the start, so that no rounding adds up
    private long CountOfClock => (long)((m_Clock.Seconds - m_StartSeconds) * FREQUENCY);

    /// <summary>
    /// Brings all voices to the present moment and keeps them still until the result is disposed. Every look at a
    /// voice and every change happens inside.
    /// </summary>
    internal Lock.Scope Enter()
    {
        var scope = m_Lock.EnterScope();
        if (Device is null)
            FollowClock();
        return scope;
    }

    /// <summary>Call inside <see cref="Enter"/>.</summary>
    internal void Start(IVoice voice)
    {
        if (voice is SoundVoice whole && (Device is not null || m_Recording is not null))
            whole.Data = whole.Clip.GetData();
        m_Voices.Add(voice);
    }

    /// <summary>Overwrites the buffer with the next samples, left and right in turn.</summary>
    internal void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (m_Lock)
        {
            for (int i = m_Voices.Count - 1; i >= 0; i--)
            {
                if (!MixOrSkip(m_Voices[i], stereo))
                    m_Voices.RemoveAt(i);
            }
            foreach (var lane in Lanes)
            {
                var failure = lane.AddTo(stereo);
                m_Failure ??= failure;
            }
        }
        foreach (ref float sample in stereo)
            sample = Soften(sample);
    }

    /// <summary>An exception on a device's thread ends the whole program; a moment of silence does not.</summary>
    internal void MixForDevice(Span<float> stereo)
    {
        try
        {
            Mix(stereo);
        }
        catch (Exception e)
        {
            m_Failure ??= e;
            stereo.Clear();
        }
    }

    /// <summary>As soon as there is one, and again whenever it is lost.</summary>
    internal void OpenDevice()
    {
        var search = new DeviceSearch(this, m_Clock, Engine.Current.Options.Title);
        Engine.Current.FrameEnded += search.Step;
        Engine.Current.Quitting += search.End;
        search.Step();
    }

    /// <summary>Hands the time of all sounds to the device, or back to the clock. They go on from where they are.</summary>
    internal void Use(ISoundDevice? device)
    {
        // not inside the lock: these wait for the device's thread, which may be waiting for the lock
        Device?.Stop();
        using (Enter())
        {
            m_PlayedCount = CountOfClock;
            Device = device;
            if (device is not null)
                DecodeVoices();
        }
        device?.Start();
    }

    /// <summary>One that fails is silent and leaves the others alone. Its time goes on: a screen may wait for its end.</summary>
    private bool MixOrSkip(IVoice voice, Span<float> stereo)
    {
        try
        {
            return voice.Mix(voice.Lane is { } lane ? lane.Input(stereo.Length) : stereo);
        }
        catch (Exception e)
        {
            m_Failure ??= e;
            return voice.Skip(stereo.Length / 2);
        }
    }

    private void TellFailure()
    {
        if (m_HasToldFailure || m_Failure is not { } failure)
            return;
        m_HasToldFailure = true;
        Log.Exception("Sound", new InvalidOperationException("A sound or its filter has failed. The others go on; what fails after it isn't told.", failure));
    }

    // what nobody could hear was not decoded
    private void DecodeVoices()
    {
        foreach (var voice in m_Voices.OfType<SoundVoice>())
            voice.Data ??= voice.Clip.GetData();
    }

    /// <summary>Leaves most sounds as they are and bends the rare peak, so that it never reaches full scale.</summary>
    private static float Soften(float sample)
    {
        float size = MathF.Abs(sample);
        return size <= KNEE ? sample : MathF.CopySign(KNEE + (1f - KNEE) * MathF.Tanh((size - KNEE) / (1f - KNEE)), sample);
    }

    private void FollowClock()
    {
        long due = CountOfClock - m_PlayedCount;
        if (due <= 0)
            return;
        m_PlayedCount += due;
        if (m_Recording is null)
        {
            for (int i = m_Voices.Count - 1; i >= 0; i--)
            {
                if (!m_Voices[i].Skip(due))
                    m_Voices.RemoveAt(i);
            }
            return;
        }

        // a recording is worth waiting for, unlike the next block of a device
        foreach (var voice in m_Voices)
            (voice as SoundVoice)?.Data?.WaitUntilComplete();
        for (long left = due; left > 0; left -= BLOCK)
        {
            var block = m_Block.AsSpan(0, (int)Math.Min(left, BLOCK) * 2);
            Mix(block);
            m_Recording.AddRange(block);
        }
    }
}
