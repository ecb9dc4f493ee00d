namespace Framework;

/// <summary>Runs one of its states at a time, and goes on to the one that a finished state names.</summary>
public class Context : SubjectObserver
{
    public const int SCREEN_W = 1024;
    public const int SCREEN_H = 768;

    private static readonly EngineLocal<int> m_NextContextID = new();
    private static readonly EngineLocal<Vector3> m_GuiScale = new();

    [Authored] public List<State?> m_States = [];
    [Authored] public bool m_ShowStateInEditor;

    /// <summary>From the screen that <see cref="SCREEN_W"/> and <see cref="SCREEN_H"/> describe to the real one.</summary>
    public static Vector3 GuiScale => m_GuiScale.Value;

    public int ContextID { get; private set; }

    public State? CurrentState { get; private set; }

    public string? PreviousStateId { get; private set; }

    protected override void OnCreate()
    {
        m_GuiScale.Value = new((float)Screen.Width / SCREEN_W, (float)Screen.Height / SCREEN_H, 1f);
        AssignContextToAllStates();
        ContextID = m_NextContextID.Value++;
    }

    protected override void OnUpdate()
    {
        if (PauseManager.Instance.IsPaused || !CurrentState.Exists())
            return;
        if (CurrentState.IsDone)
            SetCurrentState(CurrentState.GetNextStateId());
        CurrentState?.UpdateState();
    }

    protected override void OnLateUpdate()
    {
        if (!PauseManager.Instance.IsPaused && CurrentState.Exists())
            CurrentState.LateUpdateState();
    }

    /// <summary>With an id that no state has, the context rests.</summary>
    public virtual void SetCurrentState(string? stateId)
    {
        if (CurrentState is { } ending && ending.Exists())
        {
            ending.OnEnd();
            PreviousStateId = ending.StateId;
        }
        CurrentState = GetState(stateId);
        CurrentState?.OnBegin();
    }

    public virtual void AssignContextToAllStates()
    {
        m_States.RemoveAll(state => !state.Exists());
        foreach (var state in m_States)
            state?.AssignContext(this);
    }

    public virtual State? GetState(string? stateId) => m_States.Find(state => state.Exists() && state.StateId == stateId);
}
