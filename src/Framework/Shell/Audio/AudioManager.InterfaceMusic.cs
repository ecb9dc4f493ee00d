namespace Framework;

/// <summary>Music that belongs to the interface: one looping source beside the game's music.</summary>
public sealed partial class AudioManager
{
    private readonly SoundSource m_UIMusicAudioSource = new();
    private readonly float m_UIMusicVolume = 1f;
    private Routine? m_UIMusicFadeInCoroutine;
    private Routine? m_UIMusicFadeOutCoroutine;
    private AudioFadeParams m_UIMusicFadeInParams;
    private AudioFadeParams m_UIMusicFadeOutParams;

    public void PlayUIMusic(string path) => PlayUIMusic(FindMusic(path));

    public void PlayUIMusic(string path, bool fadeIn) => PlayUIMusic(FindMusic(path), fadeIn);

    public void PlayUIMusic(SoundClip? clip) => PlayUIMusic(clip, fadeIn: true);

    public void PlayUIMusic(SoundClip? clip, bool fadeIn)
    {
        if (clip is null)
            return;
        bool isLeaving = m_UIMusicFadeOutCoroutine is { IsDone: false };
        if (isLeaving || m_UIMusicAudioSource.Clip?.Name != clip.Name)
        {
            m_UIMusicFadeOutCoroutine?.Stop();
            m_UIMusicAudioSource.Clip = clip;
            if (fadeIn && !IsMusicMuted)
            {
                StartFade(ref m_UIMusicFadeInCoroutine, ref m_UIMusicFadeInParams, new(null, m_UIMusicAudioSource, 0f, m_UIMusicVolume, StopOnEnd: false), isIn: true);
                return;
            }

            // the last fade-out has left it silent, or was on the way there
            if (!IsMusicMuted && (isLeaving || m_UIMusicAudioSource.Volume == 0f))
                m_UIMusicAudioSource.Volume = m_UIMusicVolume;
        }
        PlayUIMusic();
    }

    /// <summary>Goes on with the clip that is set, or begins it.</summary>
    public void PlayUIMusic()
    {
        if (!m_UIMusicAudioSource.IsPlaying)
            m_UIMusicAudioSource.Play();
    }

    public void PauseUIMusic() => m_UIMusicAudioSource.Pause();

    public void StopUIMusic() => StopUIMusic(fadeOut: true);

    public void StopUIMusic(bool fadeOut)
    {
        bool isFading = m_UIMusicFadeInCoroutine is { IsDone: false } || m_UIMusicFadeOutCoroutine is { IsDone: false };
        m_UIMusicFadeInCoroutine?.Stop();
        if (fadeOut)
            StartFade(ref m_UIMusicFadeOutCoroutine, ref m_UIMusicFadeOutParams, new(null, m_UIMusicAudioSource, m_UIMusicAudioSource.Volume, 0f, StopOnEnd: true), isIn: false);
        else
        {
            m_UIMusicFadeOutCoroutine?.Stop();
            StopAndClear(m_UIMusicAudioSource);

            // the next piece must not begin with what the fade has got to
            if (isFading && !IsMusicMuted)
                m_UIMusicAudioSource.Volume = m_UIMusicVolume;
        }
    }

    /// <summary>Ignored while music is muted.</summary>
    public void SetUIMusicVolume(float volume)
    {
        if (!IsMusicMuted)
            m_UIMusicAudioSource.Volume = volume;
    }
}
