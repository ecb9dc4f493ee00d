/*
 * Looks the audio manager up once, at creation, and passes each pause and resume on to its
 * effects, looping effects and voices. Both ways test first that the manager still exists, as it
 * can be destroyed before the pause changes.
 */
namespace Korvo.AudioManagement;

/// <summary>While the game itself is paused, effects and voices wait; music plays on.</summary>
public sealed class AudioManagerPauseHandler : PausableBehaviour
{
    private AudioManager? m_AudioManager;

    protected override void OnCreate() => m_AudioManager = Get<AudioManager>();

    protected override void OnPaused()
    {
        if (!m_AudioManager.Exists())
            return;
        m_AudioManager.PauseSFX();
        m_AudioManager.PauseAllLoopingSFX();
        m_AudioManager.PauseVOSFX();
    }

    protected override void OnResumed()
    {
        if (!m_AudioManager.Exists())
            return;
        m_AudioManager.ResumeSFX();
        m_AudioManager.PlayAllLoopingSFX();
        m_AudioManager.ResumeVOSFX();
    }
}
