namespace Vantor;

/// <summary>
/// A sound that a thread writes while it is played, half a second ahead. Only <see cref="Write"/> and what tells how much is written
/// may be used without the mixer's lock.
/// </summary>
internal sealed class StreamedVoice : IVoice
{
    public const double SECONDS_AHEAD = 0.5;

    private readonly int m_Frequency;

    // with room for as much again that has been played, so that it can go back a little
    private readonly Vector2[] m_Ring;
    private long m_Written;
    private double m_Position;
    private float? m_Gain;

    /// <param name="seconds">What its clock shows at first.</param>
    public StreamedVoice(int frequency, double seconds)
    {
        m_Frequency = frequency;
        m_Ring = new Vector2[frequency + 8192];
        m_Position = m_Written = (long)(seconds * frequency);
    }

    /// <summary>Gives volume, mute and pause. None: it goes straight to the device.</summary>
    public SoundSource? Source { get; set; }

    public FilterLane? Lane => Source?.Lane;

    public float Volume { get; set; } = 1f;
    public float Speed { get; set; } = 1f;
    public bool IsPaused { get; set; } = true;
    public bool IsStopped { get; set; }

    /// <summary>It waits when its clock shows this.</summary>
    public double LimitSeconds { get; set; }

    public double Seconds
    {
        get => m_Position / m_Frequency;
        set => Volatile.Write(ref m_Position, value * m_Frequency);
    }

    /// <summary>The number of the next sample to be written.</summary>
    public long Written => Volatile.Read(ref m_Written);

    public bool IsHungry => Written < Volatile.Read(ref m_Position) + SECONDS_AHEAD * m_Frequency;

    private bool IsMoving => !IsPaused && !IsStopped && Source is not { IsPaused: true };
    private double Step => (double)Speed * m_Frequency / SoundMixer.FREQUENCY;

    // a writer that is late makes the sound wait, not skip
    private double Limit => Math.Min(LimitSeconds * m_Frequency, Written - 1);

    public void Write(float left, float right)
    {
        m_Ring[m_Written % m_Ring.Length] = float.IsFinite(left + right) ? new(left, right) : default;
        Volatile.Write(ref m_Written, m_Written + 1);
    }

    public bool Skip(long count)
    {
        m_Gain = null;
        if (IsMoving && m_Position < Limit)
            Volatile.Write(ref m_Position, Math.Min(m_Position + count * Step, Limit));
        return !IsStopped;
    }

    public bool Mix(Span<float> stereo)
    {
        // silence comes within one block instead of at once: a cut is heard as a click
        float target = IsMoving && Speed > 0f ? Volume * (Source?.HeardVolume ?? 1f) : 0f;
        float gain = m_Gain ?? target, gainStep = (target - gain) / (stereo.Length / 2);
        m_Gain = target;
        double position = m_Position, step = Step, limit = Limit;
        for (int i = 0; i < stereo.Length && position < limit; i += 2)
        {
            long at = (long)position;
            var sample = Vector2.Lerp(m_Ring[at % m_Ring.Length], m_Ring[(at + 1) % m_Ring.Length], (float)(position - at)) * (gain += gainStep);
            stereo[i] += sample.X;
            stereo[i + 1] += sample.Y;
            position += step;
        }
        if (IsMoving)
            Volatile.Write(ref m_Position, position);
        return !IsStopped;
    }
}
