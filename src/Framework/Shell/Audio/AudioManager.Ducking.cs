using System.Collections;

namespace Framework;

/// <summary>Music that steps back for the length of one sound.</summary>
public sealed partial class AudioManager
{
    private DuckMusicParams sDuckingParams;
    private bool sDuckingActive;

    public void PlaySFXWithMusicDucking(SoundClip? clip, float duckedVolume, float volumeChangePerSecond)
    {
        if (clip is null)
        {
            Dekorvo.LogWarning("Audio", "Requested to play null clip!");
            return;
        }
        DuckMusic(duckedVolume, clip.Seconds, volumeChangePerSecond);
        PlaySFX(clip);
    }

    /// <param name="duckedVolume">Below the present one.</param>
    /// <param name="duckingInterval">Seconds for all of it: down, held and back.</param>
    /// <param name="volumeChangePerSecond">Above 0.</param>
    public void DuckMusic(float duckedVolume, float duckingInterval, float volumeChangePerSecond)
    {
        // one that still runs gives back its volume first, or the music would stay low for ever
        CancelMusicDuckingCoroutine();

        // muted music would come back to the volume 0 that it has now
        if (IsMusicMuted)
            return;
        float initialVolume = PlayingMusicAudioSource.Volume;
        if (m_MusicFadeInCoroutine is { IsDone: false } && m_MusicFadeInParams.Source == PlayingMusicAudioSource)
        {
            // a piece that has only begun is meant to become louder than it is now
            m_MusicFadeInCoroutine.Stop();
            initialVolume = m_MusicFadeInParams.EndVolume;
        }
        float transitionTime = (initialVolume - duckedVolume) / volumeChangePerSecond;
        DuckMusic(new DuckMusicParams(initialVolume, transitionTime, duckingInterval - 2f * transitionTime, duckedVolume, volumeChangePerSecond));
    }

    public void DuckMusic(DuckMusicParams ducking)
    {
        CancelMusicDuckingCoroutine();
        sDuckingParams = ducking;
        StartRoutine(DuckMusicCoroutine(ducking));
    }

    public void CancelMusicDuckingCoroutine()
    {
        if (!sDuckingActive)
            return;
        SetMusicVolume(sDuckingParams.InitialVolume);
        EndMusicDucking();
    }

    private void EndMusicDucking()
    {
        StopRoutine(nameof(DuckMusicCoroutine));
        sDuckingActive = false;
    }

    private IEnumerator DuckMusicCoroutine(DuckMusicParams ducking)
    {
        sDuckingActive = true;
        float clock = Time.Delta;
        for (; clock < ducking.TransitionTime; clock += Time.Delta)
        {
            float volume = float.Lerp(ducking.InitialVolume, ducking.DuckedVolume, clock / ducking.TransitionTime);
            SetMusicVolume(Math.Min(volume, PlayingMusicAudioSource.Volume));
            yield return null;
        }
        SetMusicVolume(ducking.DuckedVolume);
        clock += ducking.DuckedTime;
        yield return Wait.Seconds(ducking.DuckedTime);

        float start = ducking.DuckedTime + ducking.TransitionTime;
        for (clock += Time.Delta; clock < start + ducking.TransitionTime; clock += Time.Delta)
        {
            SetMusicVolume(float.Lerp(ducking.DuckedVolume, ducking.InitialVolume, Math.Clamp((clock - start) / ducking.TransitionTime, 0f, 1f)));
            yield return null;
        }
        SetMusicVolume(ducking.InitialVolume);
        sDuckingActive = false;
    }

    /// <param name="InitialVolume">Of the music, before and after.</param>
    /// <param name="TransitionTime">Seconds down, and the same back.</param>
    /// <param name="DuckedTime">Seconds held.</param>
    /// <param name="DuckedVolume">While held.</param>
    /// <param name="VolumeChangePerSecond">What the transition time was made from.</param>
    public readonly record struct DuckMusicParams(float InitialVolume, float TransitionTime, float DuckedTime, float DuckedVolume, float VolumeChangePerSecond);
}
