namespace Vantor;

/// <summary>One sound being played. Belongs to the mixer: touch it only while holding the mixer's lock.</summary>
internal sealed class SoundVoice(SoundSource source, SoundClip clip, float volume, bool canLoop) : IVoice
{
    private float? m_Gain;

    public SoundClip Clip => clip;
    public FilterLane? Lane => source.Lane;
    public SoundData? Data { get; set; }

    /// <summary>In samples of the clip; between two of them when the pitch is not 1.</summary>
    public double Position { get; set; }

    /// <summary>Mixer samples until it begins.</summary>
    public long Delay { get; set; }

    public bool IsPaused { get; set; }
    public bool IsStopped { get; set; }
    public bool HasEnded { get; private set; }

    private bool IsMoving => !IsPaused && !IsStopped;
    private bool Loops => canLoop && source.Loop;
    private double Step => source.Pitch * clip.Frequency / SoundMixer.FREQUENCY;

    public bool Skip(long count)
    {
        m_Gain = null;
        if (!IsMoving)
            return !IsStopped;
        long late = Math.Min(Delay, count);
        Delay -= late;
        Position += (count - late) * Step;
        return Wrap();
    }

    public bool Mix(Span<float> stereo)
    {
        // silence by volume, pitch, pause or stop comes within one block instead of at once: a cut is heard as a click
        float target = IsMoving && source.Pitch > 0f ? source.HeardVolume * volume : 0f;
        float gain = m_Gain ?? target;
        m_Gain = target;
        if (Data is null || (gain == 0f && target == 0f))
            return SkipSilently(stereo.Length / 2);

        int late = (int)Math.Min(Delay, stereo.Length / 2);
        Delay -= late;
        stereo = stereo[(late * 2)..];
        if (stereo.IsEmpty)
            return !IsStopped;

        double start = Position;
        Add(stereo, gain, (target - gain) / (stereo.Length / 2));
        if (IsMoving)
            return Wrap();
        Position = start;
        return !IsStopped;
    }

    private bool SkipSilently(int count)
    {
        bool goesOn = Skip(count);
        m_Gain = 0f;
        return goesOn;
    }

    private void Add(Span<float> stereo, float gain, float gainStep)
    {
        var samples = Data!.Samples;
        int channels = Data.Channels, right = channels > 1 ? 1 : 0;
        int ready = Data.ReadyCount, last = clip.SampleCount - 1;
        bool loops = Loops;
        double position = Position, step = Step;
        for (int i = 0; i < stereo.Length; i += 2)
        {
            if (position >= clip.SampleCount)
            {
                if (!loops)
                    break;
                position %= clip.SampleCount;
            }
            int at = (int)position;

            // a decoder that is late makes the sound wait, not skip
            if (at >= ready)
                break;
            int next = at < last ? at + 1 : loops ? 0 : at;
            float part = (float)(position - at);
            int a = at * channels, b = next * channels;
            gain += gainStep;
            float scale = gain / short.MaxValue;
            stereo[i] += (samples[a] + (samples[b] - samples[a]) * part) * scale;
            stereo[i + 1] += (samples[a + right] + (samples[b + right] - samples[a + right]) * part) * scale;
            position += step;
        }
        Position = position;
    }

    private bool Wrap()
    {
        if (Position < clip.SampleCount)
            return true;
        if (Loops)
        {
            Position %= clip.SampleCount;
            return true;
        }
        HasEnded = true;
        return false;
    }
}
