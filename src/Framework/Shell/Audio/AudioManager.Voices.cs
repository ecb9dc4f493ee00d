namespace Framework;

/// <summary>The speaking voice: one at a time, a new one cuts off the one before.</summary>
public sealed partial class AudioManager
{
    // 8 dB, down in 0.2 seconds and back in 0.6
    private const float VOICE_DUCKING = 0.6f;
    private const float DUCKING_PER_SECOND = VOICE_DUCKING / 0.2f;
    private const float RETURN_PER_SECOND = VOICE_DUCKING / 0.6f;

    private readonly SoundSource m_VOSFXAudioSource = new();
    private float m_VOSFXVolume = 1f;
    private OnSFXCompleted? m_SFXCompletedDelegate;
    private Timer? m_VOSFXtimer;

    public delegate void VOSFXCompleteDelegate();

    public delegate void OnSFXCompleted();

    /// <summary>Called after every stop of the voice.</summary>
    public VOSFXCompleteDelegate? voSFXCompleteDelegate { get; set; }

    /// <summary>Paths are looked up in the player's language first.</summary>
    public bool UseLocalizedVO { get; set; }

    public bool IsVOSFXPaused { get; private set; }
    public bool IsVOSFXPlaying => m_VOSFXAudioSource.IsPlaying;

    /// <summary>Held between 0 and 1.</summary>
    public float VOSFXVolume
    {
        get => m_VOSFXVolume;
        set => m_VOSFXVolume = Math.Clamp(value, 0f, 1f);
    }

    private bool CanSpeak => !IsVOSFXPaused && IsVOEnabled;

    public void PlayVOSFX(string path)
    {
        if (CanSpeak)
            PlayVOSFX(FindVO(path, UseLocalizedVO));
    }

    public void PlayVOSFX(SoundClip? clip) => PlayVOSFX(clip, 1f);

    public void PlayVOSFX(SoundClip? clip, float percentVolumeAdjustment)
    {
        if (clip is null || !CanSpeak)
            return;
        StopVOSFX();
        m_VOSFXAudioSource.Clip = clip;
        m_VOSFXAudioSource.Volume = m_VOSFXVolume * percentVolumeAdjustment;
        m_VOSFXAudioSource.Play();
    }

    /// <summary>Calls back after the clip's length; at once when nothing can be said. Whoever waits for it always goes on.</summary>
    public void PlayVOSFXWithCallback(SoundClip? clip, OnSFXCompleted? onCompleted)
    {
        m_SFXCompletedDelegate = onCompleted;
        if (clip is null || !CanSpeak)
        {
            CompleteVOSFX();
            return;
        }
        StopSFX();
        m_VOSFXAudioSource.Stop();
        m_VOSFXAudioSource.Clip = clip;
        if (!IsSFXMuted)
            m_VOSFXAudioSource.Volume = m_VOSFXVolume;
        m_VOSFXtimer = new Timer(clip.Seconds) { m_OnDone = CompleteVOSFX };
        m_VOSFXtimer.Start();
        m_VOSFXAudioSource.Play();
    }

    public void StopVOSFX()
    {
        m_VOSFXAudioSource.Stop();
        m_VOSFXAudioSource.Clip = null;
        voSFXCompleteDelegate?.Invoke();
    }

    /// <summary>A voice always stops at once.</summary>
    public void StopVOSFX(bool fadeOut) => StopVOSFX();

    public void PauseVOSFX()
    {
        if (IsVOSFXPaused)
            return;
        IsVOSFXPaused = true;
        m_VOSFXAudioSource.Pause();
    }

    public void ResumeVOSFX()
    {
        if (!IsVOSFXPaused)
            return;
        IsVOSFXPaused = false;
        m_VOSFXAudioSource.Unpause();
    }

    private void CompleteVOSFX()
    {
        // forgotten first: the callback may speak again
        var completed = m_SFXCompletedDelegate;
        m_SFXCompletedDelegate = null;
        completed?.Invoke();
    }

    /// <summary>Music steps back while somebody speaks, whatever volume it has.</summary>
    private void MakeRoomForVoices()
    {
        bool isSpeaking = m_VOSFXAudioSource.Volume > 0f && m_VOSFXAudioSource.IsPlaying;
        float ducking = m_MusicAudioSource1.Ducking;
        ducking = isSpeaking
            ? Math.Min(ducking + DUCKING_PER_SECOND * Time.UnscaledDelta, VOICE_DUCKING)
            : Math.Max(ducking - RETURN_PER_SECOND * Time.UnscaledDelta, 0f);
        m_MusicAudioSource1.Ducking = m_MusicAudioSource2.Ducking = m_UIMusicAudioSource.Ducking = ducking;
    }
}
