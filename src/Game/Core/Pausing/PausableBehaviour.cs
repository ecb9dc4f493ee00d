namespace Game;

/// <summary>A component that hears of the game's pause while it is enabled.</summary>
public abstract class PausableBehaviour : Component
{
    protected override void OnEnable()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    protected override void OnDisable()
    {
        PauseManager.Paused -= OnPaused;
        PauseManager.Resumed -= OnResumed;
    }

    protected abstract void OnPaused();

    protected abstract void OnResumed();
}
