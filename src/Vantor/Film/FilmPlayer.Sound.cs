namespace Vantor;

/// <summary>One track is heard: the one that was last given a source or a volume, else the first.</summary>
public sealed partial class FilmPlayer
{
    /// <summary>A device fetches its samples in blocks, and so is up to this far ahead of what is heard.</summary>
    private const double DEVICE_LEAD = 0.035;
    private const double MOST_DRIFT = 0.05;

    /// <summary>So that no rounding keeps the sound's clock short of the end.</summary>
    private const double PAST_THE_END = 0.0001;

    /// <summary>How far the film may run on while the decoder is late and must not leave frames out.</summary>
    private const double MOST_LATENESS = 0.1;

    private readonly Dictionary<int, SoundSource?> m_TrackSources = [];
    private readonly Dictionary<int, float> m_DirectVolumes = [];
    private StreamedVoice? m_Voice;
    private int m_Track;
    private int m_VoiceTrack;

    [Authored] public FilmSoundOutput SoundOutput { get; set; } = FilmSoundOutput.Direct;

    /// <summary>Tracks from this number on stay silent.</summary>
    [Authored] public int ControlledTrackCount { get; set; } = 1;

    /// <summary>An MP3 or WAV file that is heard in place of the film's own tracks, from the next preparing on.</summary>
    [Authored] public string SoundFile { get; set; } = "";

    /// <summary>How far the mixer has come, for measuring.</summary>
    internal double? SoundSeconds => m_Voice?.Seconds;

    private int HeardTrack => SoundOutput != FilmSoundOutput.None && m_Track < ControlledTrackCount ? m_Track : -1;

    private SoundSource? HeardSource => SoundOutput == FilmSoundOutput.SoundSource ? m_TrackSources.GetValueOrDefault(m_Track) : null;

    private bool IsHeldBySource => m_Voice is not null && Clock == FilmClock.Sound && HeardSource is { IsPaused: true };

    /// <summary>The track follows that source's volume, mute and pause.</summary>
    public void SetTrackSource(int track, SoundSource? source) => m_TrackSources[m_Track = track] = source;

    public void SetDirectVolume(int track, float volume) => m_DirectVolumes[m_Track = track] = Math.Clamp(volume, 0f, 1f);

    private void StartSound(StreamedVoice? voice)
    {
        StopSound();
        (m_Voice, m_VoiceTrack) = (voice, HeardTrack);
        if (voice is null)
            return;
        using var _ = SoundMixer.Current.Enter();
        SoundMixer.Current.Start(voice);
    }

    private void StopSound()
    {
        if (m_Voice is null)
            return;
        using var _ = SoundMixer.Current.Enter();
        m_Voice.IsStopped = true;
        m_Voice = null;
    }

    private void SteerSound()
    {
        if (m_Film is not null && !m_HasEnded && m_VoiceTrack != HeardTrack)
            BeginRun();
        if (m_Voice is null)
            return;
        var source = HeardSource;
        using var _ = SoundMixer.Current.Enter();
        m_Voice.Source = source;
        m_Voice.Volume = SoundOutput == FilmSoundOutput.Direct ? m_DirectVolumes.GetValueOrDefault(m_Track, 1f) : source.Exists() && source.IsRunning ? 1f : 0f;
        m_Voice.Speed = Clock == FilmClock.Game ? Speed * Time.Scale : Speed;
        m_Voice.IsPaused = !IsMoving || !IsRunning || !Engine.Current.HasFocus || Engine.Current.IsPaused;

        // after a hitch the sound is no farther than the game
        double lead = Math.Min(Time.LONGEST_FRAME * Math.Max(m_Voice.Speed, 1f), StreamedVoice.SECONDS_AHEAD);
        m_Voice.LimitSeconds = Math.Min(m_Time + lead, IsLooping ? double.MaxValue : (m_Round + 1) * m_Film!.Seconds + PAST_THE_END);
    }

    /// <summary>Moves the film's time on. True: the sound had to be put back to it.</summary>
    private bool Advance(FilmFile film, double seconds)
    {
        double time = m_Time + seconds;
        double latest = SkipsOnDrop || WaitsForDecoder ? double.MaxValue : Math.Max(m_Time, film.TimeOf(m_NextFrame) + MOST_LATENESS * Math.Max(Speed, 1f));
        if (m_Voice is null)
        {
            m_Time = Math.Min(time, latest);
            return false;
        }

        using var _ = SoundMixer.Current.Enter();
        double heard = m_Voice.Seconds, scale = Math.Max(m_Voice.Speed, 1f);
        if (Clock == FilmClock.Sound)
            time = Math.Max(m_Time, Math.Clamp(time, heard - DEVICE_LEAD * scale, heard));
        m_Time = Math.Min(time, latest);

        // on its own clock the sound waits for a late picture instead of repeating itself
        if (Clock == FilmClock.Sound || Math.Abs(heard - m_Time) <= MOST_DRIFT * scale || m_Voice.Source is { IsPaused: true })
            return false;
        m_Voice.Seconds = m_Time;
        return true;
    }
}
