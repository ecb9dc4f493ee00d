using System.Collections;

namespace Game;

/// <summary>Its object's picture flares up and fades, with the shutter's sound. At the peak nothing else is seen: then the photo is taken.</summary>
public class CameraFlash : Component
{
    [Authored] public SoundClip? m_SFXFlash;

    /// <summary>Spoken after the shutter.</summary>
    [Authored] public SoundClip? m_VOFlash;

    [Authored] public float m_FlashFadeInDuration = 0.2f;
    [Authored] public float m_FlashFadeOutDuration = 0.2f;

    public FlashMidway? m_FlashMidway;
    public FlashCompleted? m_FlashCompleted;

    public delegate void FlashMidway();

    public delegate void FlashCompleted();

    public void CameraFlashStart()
    {
        Begin(CameraFlashFadeInCoroutine());
        StartRoutine(CameraSFXCoroutine());
    }

    /// <summary>The fading alone.</summary>
    public void CameraFlashEnd() => Begin(CameraFlashFadeOutCoroutine());

    public virtual void Display() => Owner.IsActive = true;

    protected virtual IEnumerator CameraSFXCoroutine()
    {
        if (m_SFXFlash is not null)
        {
            AudioManager.Instance?.StopSFX();
            AudioManager.Instance?.PlaySFX(m_SFXFlash);
            yield return Wait.Seconds(m_SFXFlash.Seconds);
        }
        if (m_VOFlash is null)
            yield break;
        AudioManager.Instance?.StopVOSFX();
        AudioManager.Instance?.PlayVOSFX(m_VOFlash);
    }

    protected virtual IEnumerator CameraFlashFadeInCoroutine()
    {
        yield return Fade(0f, 1f, m_FlashFadeInDuration);
        m_FlashMidway?.Invoke();
        StartRoutine(CameraFlashFadeOutCoroutine());
    }

    private IEnumerator CameraFlashFadeOutCoroutine()
    {
        yield return Fade(1f, 0f, m_FlashFadeOutDuration);
        m_FlashCompleted?.Invoke();
    }

    private void Begin(IEnumerator fading)
    {
        Display();
        StopAllRoutines();
        StartRoutine(fading);
    }

    private IEnumerator Fade(float from, float to, float seconds)
    {
        var material = Get<Renderer>()!.Material;
        for (float start = Time.Now, part = 0f; part < 1f && seconds > 0f;)
        {
            part = Math.Min((Time.Now - start) / seconds, 1f);
            material.Color = material.Color.WithAlpha(float.Lerp(from, to, part * part));
            yield return null;
        }
        material.Color = material.Color.WithAlpha(to);
    }
}
