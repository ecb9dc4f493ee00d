using System.Collections;

namespace Framework;

/// <summary>Sound effects: a growing pool of sources for the game, one source for the interface, own ones for animations.</summary>
public sealed partial class AudioManager
{
    private const int MAX_SFX_SOURCES = 10;

    private readonly List<SoundSource> m_SFXAudioSourceList = [];
    private readonly List<SoundSource> m_AnimationSFXList = [];
    private readonly SoundSource m_UISFXAudioSource = new();
    private readonly float m_CurrentUISFXVolume = 1f;
    private int m_CurrentSFXAudioSource = -1;
    private bool m_IsPausedSFX;
    private bool m_IsPausedUISFX;
    private bool m_IsAnimationSFXMuted;

    public bool IsUISFXPlaying => m_UISFXAudioSource.IsPlaying;

    public void PlaySFX(SoundClip? clip) => PlaySFX(clip, 0f, m_SFXVolume);

    public void PlaySFXatVolume(SoundClip? clip, float volume) => PlaySFX(clip, 0f, volume);

    public void PlaySFX(SoundClip? clip, float delay) => PlaySFX(clip, delay, m_SFXVolume);

    public void PlaySFX(string path, bool localized, float delay, float volume) => PlaySFX(LoadSFXClip(path, localized), delay, volume);

    /// <summary>A delayed sound takes the place of one that is still waiting.</summary>
    public void PlaySFX(SoundClip? clip, float delay, float volume)
    {
        if (clip is null || m_IsPausedSFX)
            return;
        if (delay > 0f)
        {
            StopRoutine(nameof(PlaySFXWithDelay));
            StartRoutine(PlaySFXWithDelay(clip, delay, volume));
            return;
        }
        var source = ChooseSFXAudioSource();
        source.Stop();
        source.Clip = clip;
        source.Pitch = 1f;
        source.Volume = IsSFXMuted ? 0f : volume;
        source.Play();
    }

    public void PlayRandomSFX(IReadOnlyList<SoundClip> clips)
    {
        if (clips.Count > 0)
            PlaySFX(clips[Dice.Range(0, clips.Count)]);
    }

    public void PlayRandomSFX(IReadOnlyList<string> paths, bool localized, float delay)
    {
        if (paths.Count > 0)
            PlaySFX(paths[Dice.Range(0, paths.Count)], localized, delay, 1f);
    }

    public bool IsSFXPlaying(SoundClip clip) => m_SFXAudioSourceList.Exists(source => source.Clip == clip && source.IsPlaying);

    public void StopSFX(SoundClip clip)
    {
        foreach (var source in m_SFXAudioSourceList)
        {
            if (source.Clip == clip && source.IsPlaying)
                source.Stop();
        }
    }

    public void StopSFX()
    {
        foreach (var source in m_SFXAudioSourceList)
            source.Stop();
    }

    public void PauseSFX()
    {
        if (m_IsPausedSFX)
            return;
        m_IsPausedSFX = true;
        foreach (var source in m_SFXAudioSourceList)
            source.Pause();
    }

    public void ResumeSFX()
    {
        if (!m_IsPausedSFX)
            return;
        m_IsPausedSFX = false;
        foreach (var source in m_SFXAudioSourceList)
            source.Unpause();
    }

    /// <inheritdoc cref="ResumeSFX"/>
    public void PlaySFX() => ResumeSFX();

    /// <summary>Effects, interface sounds and voices together.</summary>
    public void PauseAllSFX(bool paused)
    {
        if (paused)
        {
            PauseSFX();
            PauseUISFX();
            PauseVOSFX();
        }
        else
        {
            ResumeSFX();
            ResumeUISFX();
            ResumeVOSFX();
        }
    }

    /// <summary>The one that played last.</summary>
    public SoundSource? GetCurrentSFXAudioSource()
        => m_CurrentSFXAudioSource >= 0 && m_CurrentSFXAudioSource < m_SFXAudioSourceList.Count ? m_SFXAudioSourceList[m_CurrentSFXAudioSource] : null;

    public void PlayUISFX(string path) => PlayUISFX(FindSFX(path), playOneShot: true);

    /// <param name="clip">None plays nothing.</param>
    /// <param name="playOneShot">Over what already sounds, instead of in its place.</param>
    public void PlayUISFX(SoundClip? clip, bool playOneShot)
    {
        if (clip is null)
            return;
        m_UISFXAudioSource.Clip = clip;
        if (playOneShot)
            m_UISFXAudioSource.PlayOneShot(clip);
        else
            m_UISFXAudioSource.Play();
    }

    public void StopUISFX()
    {
        m_UISFXAudioSource.Stop();
        m_UISFXAudioSource.Clip = null;
    }

    public void PauseUISFX()
    {
        if (m_IsPausedUISFX)
            return;
        m_IsPausedUISFX = true;
        m_UISFXAudioSource.Pause();
    }

    public void ResumeUISFX()
    {
        if (!m_IsPausedUISFX)
            return;
        m_IsPausedUISFX = false;
        m_UISFXAudioSource.Unpause();
    }

    /// <summary>A source for the sounds of one animation, to be given back with <see cref="RemoveAnimationSFX"/>.</summary>
    public SoundSource AddAnimationSFX(SoundClip? clip)
    {
        var source = Owner.Add(new SoundSource { Clip = clip, Mute = m_IsAnimationSFXMuted });
        m_AnimationSFXList.Add(source);
        return source;
    }

    public void RemoveAnimationSFX(SoundSource? source)
    {
        if (source is null || !m_AnimationSFXList.Remove(source))
            return;
        source.Stop();
        source.Destroy();
    }

    public void RemoveAllAnimationSFX()
    {
        foreach (var source in m_AnimationSFXList)
            source.Destroy();
        m_AnimationSFXList.Clear();
    }

    public void PauseAllAnimationSFX()
    {
        foreach (var source in m_AnimationSFXList)
            source.Pause();
    }

    public void ResumeAllAnimationSFX()
    {
        foreach (var source in m_AnimationSFXList)
            source.Play();
    }

    public void MuteAllAnimationSFX(bool mute)
    {
        m_IsAnimationSFXMuted = mute;
        foreach (var source in m_AnimationSFXList)
            source.Mute = mute;
    }

    private IEnumerator PlaySFXWithDelay(SoundClip clip, float delay, float volume)
    {
        yield return Wait.Seconds(delay);
        PlaySFX(clip, 0f, volume);
    }

    /// <summary>The one before, when it has finished; else the next in turn, up to ten, even if that one is busy and others are free.</summary>
    private SoundSource ChooseSFXAudioSource()
    {
        int i = m_CurrentSFXAudioSource;
        if (i < 0)
            i = 0;
        else if (i >= m_SFXAudioSourceList.Count || IsBusy(m_SFXAudioSourceList[i]))
            i++;
        if (i >= MAX_SFX_SOURCES)
            i = 0;
        if (i == m_SFXAudioSourceList.Count)
            m_SFXAudioSourceList.Add(AddSource(new SoundSource(), m_SFXVolume));
        m_CurrentSFXAudioSource = i;
        return m_SFXAudioSourceList[i];
    }
}
