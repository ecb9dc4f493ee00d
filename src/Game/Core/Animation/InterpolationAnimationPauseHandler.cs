namespace Game;

/// <summary>Holds an animation while the game is paused. One that begins during the pause moves: it belongs to what paused the game.</summary>
[OnePerObject]
public sealed class InterpolationAnimationPauseHandler : PausableBehaviour
{
    private bool m_IsPaused;

    protected override void OnPaused()
    {
        m_IsPaused = true;
        Get<InterpolationAnimation>()?.Pause(true);
    }

    protected override void OnResumed()
    {
        if (m_IsPaused)
            Get<InterpolationAnimation>()?.Pause(false);
        m_IsPaused = false;
    }
}
