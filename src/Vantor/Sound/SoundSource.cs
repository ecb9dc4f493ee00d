namespace Vantor;

/// <summary>Plays one clip, and any number of short sounds over it.</summary>
public sealed class SoundSource : Component
{
    private readonly List<SoundVoice> m_OneShots = [];
    [Authored] private SoundClip? m_Clip;
    private SoundVoice? m_Voice;
    private double m_StartPosition;

    /// <summary>Another clip ends the one that plays and stands at its beginning.</summary>
    public SoundClip? Clip
    {
        get => m_Clip;
        set
        {
            if (ReferenceEquals(m_Clip, value))
                return;
            using var _ = SoundMixer.Current.Enter();
            StopClip();
            m_Clip = value;
        }
    }

    [Authored]
    public bool Loop { get; set; }

    /// <summary>0 to 1; takes effect while playing, like all settings.</summary>
    [Authored]
    public float Volume { get; set => field = value > 0f ? Math.Min(value, 1f) : 0f; } = 1f;

    /// <summary>2 is an octave higher and twice as fast.</summary>
    [Authored]
    public float Pitch { get; set => field = value > 0f ? value : 0f; } = 1f;

    /// <summary>Silence, while time goes on.</summary>
    [Authored]
    public bool Mute { get; set; }

    /// <summary>How far it steps back for something more important: 0 not at all, 1 until nothing is heard.</summary>
    public float Ducking { get; set => field = Math.Clamp(value, 0f, 1f); }

    /// <summary>Also true while a delay runs or a one-shot sounds; false while paused.</summary>
    public bool IsPlaying
    {
        get
        {
            using var _ = SoundMixer.Current.Enter();
            ForgetEnded();
            if (m_Voice is { IsPaused: false })
                return true;
            foreach (var voice in m_OneShots)
            {
                if (!voice.IsPaused)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Seconds from the clip's beginning; 0 after a stop and after the end. May be set before playing.</summary>
    public float Position
    {
        get => m_Clip is null ? 0f : (float)SamplePosition / m_Clip.Frequency;
        set => SamplePosition = m_Clip is null ? 0 : (int)Math.Min((double)value * m_Clip.Frequency, m_Clip.SampleCount);
    }

    /// <summary>The same in samples of the clip.</summary>
    public int SamplePosition
    {
        get
        {
            using var _ = SoundMixer.Current.Enter();
            ForgetEnded();
            return (int)(m_Voice?.Position ?? m_StartPosition);
        }
        set
        {
            using var _ = SoundMixer.Current.Enter();
            ForgetEnded();
            double position = Math.Clamp(value, 0, m_Clip?.SampleCount ?? 0);
            if (m_Voice is null)
                m_StartPosition = position;
            else
                m_Voice.Position = position;
        }
    }

    /// <summary>All that it plays goes through this, in blocks of one length. Whoever sets one takes it away again.</summary>
    public SoundFilter? Filter
    {
        get => Lane?.Filter;
        set
        {
            using var _ = SoundMixer.Current.Enter();
            if (Lane is not null)
                SoundMixer.Current.Lanes.Remove(Lane);
            Lane = value is null ? null : new(value);
            if (Lane is not null)
                SoundMixer.Current.Lanes.Add(Lane);
        }
    }

    internal FilterLane? Lane { get; private set; }

    /// <summary>Also without a clip: a film's sound that goes through it waits meanwhile.</summary>
    internal bool IsPaused { get; private set; }

    internal float HeardVolume => Mute ? 0f : Volume * (1f - Ducking);

    // a device takes a moment to open, so it is opened together with the screen and not by the first tap
    protected internal override void OnCreate() => _ = SoundMixer.Current;

    protected internal override void OnDisable() => Stop();

    /// <summary>Goes on where it was paused; otherwise begins, also when it is playing already.</summary>
    public void Play() => PlayDelayed(0f);

    /// <summary>Like <see cref="Play"/>, after some seconds.</summary>
    public void PlayDelayed(float seconds)
    {
        IsPaused = false;
        if (m_Clip is null || !CanPlay)
            return;
        using var _ = SoundMixer.Current.Enter();
        ForgetEnded();
        bool wasPaused = m_Voice is { IsPaused: true };
        SetPaused(false);
        if (wasPaused)
            return;
        double start = m_StartPosition;
        StopClip();
        m_Voice = new SoundVoice(this, m_Clip, 1f, canLoop: true)
        {
            Position = start,
            Delay = (long)(Math.Max(seconds, 0f) * SoundMixer.FREQUENCY),
        };
        SoundMixer.Current.Start(m_Voice);
    }

    /// <summary>Plays a sound once over everything else that this source plays.</summary>
    public void PlayOneShot(SoundClip? clip, float volume = 1f)
    {
        if (clip is null || !CanPlay)
            return;
        using var _ = SoundMixer.Current.Enter();
        ForgetEnded();
        var voice = new SoundVoice(this, clip, volume, canLoop: false);
        m_OneShots.Add(voice);
        SoundMixer.Current.Start(voice);
    }

    public void Stop()
    {
        using var _ = SoundMixer.Current.Enter();
        IsPaused = false;
        StopClip();
        foreach (var voice in m_OneShots)
            voice.IsStopped = true;
        m_OneShots.Clear();
    }

    public void Pause()
    {
        using var _ = SoundMixer.Current.Enter();
        ForgetEnded();
        SetPaused(true);
    }

    /// <summary>Goes on with what was paused, and starts nothing else.</summary>
    public void Unpause()
    {
        using var _ = SoundMixer.Current.Enter();
        SetPaused(false);
    }

    private bool CanPlay => Enabled && Owner.IsActiveInHierarchy;

    private void StopClip()
    {
        if (m_Voice is not null)
            m_Voice.IsStopped = true;
        m_Voice = null;
        m_StartPosition = 0;
    }

    private void SetPaused(bool isPaused)
    {
        IsPaused = isPaused;
        if (m_Voice is not null)
            m_Voice.IsPaused = isPaused;
        foreach (var voice in m_OneShots)
            voice.IsPaused = isPaused;
    }

    private void ForgetEnded()
    {
        if (m_Voice is { HasEnded: true })
            m_Voice = null;
        for (int i = m_OneShots.Count - 1; i >= 0; i--)
        {
            if (m_OneShots[i].HasEnded)
                m_OneShots.RemoveAt(i);
        }
    }
}
