namespace Framework;

/// <summary>A component that hears of the game's pause while it is enabled, and of the end of every pause that it heard of.</summary>
public abstract class PausableBehaviour : Component
{
    private bool m_IsHeld;

    protected override void OnEnable()
    {
        PauseManager.Paused += Hold;
        PauseManager.Resumed += Release;

        // the game may have gone on while this was switched off: what it holds would stand still for ever
        if (!PauseManager.Instance.IsPaused)
            Release();
    }

    protected override void OnDisable()
    {
        PauseManager.Paused -= Hold;
        PauseManager.Resumed -= Release;
    }

    protected abstract void OnPaused();

    protected abstract void OnResumed();

    private void Hold()
    {
        m_IsHeld = true;
        OnPaused();
    }

    private void Release()
    {
        if (!m_IsHeld)
            return;
        m_IsHeld = false;
        OnResumed();
    }
}
