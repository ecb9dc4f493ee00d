/*
 * Passes the game's pause on to an owner that needn't be a component. The constructor registers
 * the object with PauseManager, which then calls PauseBegin and PauseEnd until Unregister cuts
 * both ties.
 */
namespace Framework;

public interface IPausable
{
    void OnPause();
    void OnResume();
}

/// <summary>Tells its owner when the game pauses and goes on.</summary>
public sealed class PausableComponent
{
    private readonly string m_identifier;
    private IPausable? m_PausableObj;

    public PausableComponent(IPausable owner, string identifier = "")
    {
        m_PausableObj = owner;
        m_identifier = identifier;
        PauseManager.Instance.RegisterListener(this);
    }

    /// <summary>The owner was last told to pause.</summary>
    public bool IsPaused { get; private set; }

    public string GetIdentifier() => m_identifier;

    public void PauseBegin()
    {
        // The owner is told first, so inside OnPause IsPaused still has its former value.
        m_PausableObj?.OnPause();
        IsPaused = true;
    }

    public void PauseEnd()
    {
        m_PausableObj?.OnResume();
        IsPaused = false;
    }

    public void Unregister()
    {
        // Current may be null, and then there is no list to leave.
        PauseManager.Current?.UnregisterListener(this);
        m_PausableObj = null;
    }

    public override string ToString() => m_PausableObj?.ToString() ?? "";
}
