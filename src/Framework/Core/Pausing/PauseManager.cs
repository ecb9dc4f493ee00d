namespace Framework;

/// <summary>
/// The game's own pause, apart from the window's focus: only the game sets it. Whoever must stand still listens
/// here or asks each frame.
/// </summary>
public sealed class PauseManager : Singleton<PauseManager>
{
    private static readonly EngineEvent<Action> s_Paused = new();
    private static readonly EngineEvent<Action> s_Resumed = new();

    private readonly List<PausableComponent> m_Listeners = [];

    /// <summary>Raised before the state changes.</summary>
    public static event Action Paused
    {
        add => s_Paused.Add(value);
        remove => s_Paused.Remove(value);
    }

    /// <summary>Raised after the state has changed.</summary>
    public static event Action Resumed
    {
        add => s_Resumed.Add(value);
        remove => s_Resumed.Remove(value);
    }

    public bool IsPaused { get; private set; }

    public void Pause()
    {
        if (IsPaused)
            return;
        s_Paused.Handlers?.Invoke();
        IsPaused = true;
        for (int i = 0; i < m_Listeners.Count; i++)
            m_Listeners[i].PauseBegin();
    }

    public void Resume()
    {
        if (!IsPaused)
            return;
        for (int i = 0; i < m_Listeners.Count; i++)
            m_Listeners[i].PauseEnd();
        IsPaused = false;
        s_Resumed.Handlers?.Invoke();
    }

    public void RegisterListener(PausableComponent pausable) => m_Listeners.Add(pausable);

    public void UnregisterListener(PausableComponent pausable) => m_Listeners.Remove(pausable);

    public void ClearAll() => m_Listeners.Clear();

    public override void Clear()
    {
        base.Clear();
        ClearAll();
    }
}
