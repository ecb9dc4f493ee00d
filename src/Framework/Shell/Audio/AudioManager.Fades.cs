using System.Collections;

namespace Framework;

public sealed partial class AudioManager
{
    private const float DEFAULT_FADE_SECONDS = 1f;

    private float m_FadeTime = DEFAULT_FADE_SECONDS;

    /// <summary>Seconds that every fade takes which starts from now on; only above 0.</summary>
    public float FadeTime
    {
        get => m_FadeTime;
        set => m_FadeTime = value > 0f ? value : m_FadeTime;
    }

    public void ResetFadeTime() => m_FadeTime = DEFAULT_FADE_SECONDS;

    /// <summary>The routine of a fade-in, not started yet.</summary>
    public IEnumerator SFXFadeIn(AudioFadeParams fade) => FadeIn(fade);

    /// <summary>The routine of a fade-out, not started yet.</summary>
    public IEnumerator SFXFadeOut(AudioFadeParams fade) => FadeOut(fade);

    private IEnumerator FadeIn(AudioFadeParams fade)
    {
        if (!fade.Source.Exists() || fade.Source.Clip is null)
            yield break;

        // first the volume: the sound begins within the next call
        fade.Source.Volume = fade.InitialVolume;
        if (fade.StopOnEnd)
            fade.Source.PlayOneShot(fade.Source.Clip);
        else
            fade.Source.Play();
        for (var glide = Glide(fade.Source, fade); glide.MoveNext();)
            yield return null;
        RemoveLoopingSFXCoroutine(fade);
    }

    private IEnumerator FadeOut(AudioFadeParams fade)
    {
        if (!fade.Source.Exists() || fade.Source.Clip is null)
            yield break;
        if (fade.Tag is not null)
            m_FadingSFXs.Add(fade.Tag);
        for (var glide = Glide(fade.Source, fade); glide.MoveNext();)
            yield return null;
        if (!fade.StopOnEnd)
            fade.Source.Pause();
        else
        {
            fade.Source.Stop();
            fade.Source.Clip = null;
            if (fade.Tag is not null)
                RemoveLoopingSFX(fade.Tag);
        }
        if (fade.Tag is null)
            yield break;
        m_FadingSFXs.Remove(fade.Tag);
        RemoveLoopingSFXCoroutine(fade.Tag);
    }

    private IEnumerator Glide(SoundSource source, AudioFadeParams fade)
    {
        float length = m_FadeTime;
        for (float clock = Time.Delta; clock < length && source.Exists(); clock += Time.Delta)
        {
            source.Volume = float.Lerp(fade.InitialVolume, fade.EndVolume, clock / length);
            yield return null;
        }
        source.Volume = fade.EndVolume;
    }

    /// <summary>One fade and its source; a new one in the same slot takes its place.</summary>
    private void StartFade(ref Routine? slot, ref AudioFadeParams slotParams, AudioFadeParams fade, bool isIn)
    {
        slot?.Stop();
        slotParams = fade;
        slot = StartRoutine(isIn ? FadeIn(fade) : FadeOut(fade));
    }

    /// <param name="Tag">The looping sound that is faded; none for music.</param>
    /// <param name="Source">What is faded.</param>
    /// <param name="InitialVolume">At the beginning.</param>
    /// <param name="EndVolume">At the end.</param>
    /// <param name="StopOnEnd">Fading in: the clip is played once. Fading out: the source loses its clip at the end.</param>
    public readonly record struct AudioFadeParams(string? Tag, SoundSource? Source, float InitialVolume, float EndVolume, bool StopOnEnd);
}
