namespace Framework;

/// <summary>One stage of a <see cref="Context"/>. It hands over by setting <see cref="NextStateID"/> and <see cref="IsDone"/>.</summary>
public abstract class State : SubjectObserver
{
    public Action<State>? m_OnStateBegin;

    /// <summary>Called at the next end, and then forgotten.</summary>
    public Action? OnStateDone;

    [Authored] private string m_StateId = "";
    [Authored] private string? m_NextStateID;

    public string StateId
    {
        get => m_StateId;
        set => m_StateId = value;
    }

    public string? NextStateID
    {
        get => m_NextStateID;
        set => m_NextStateID = value;
    }

    public bool IsDone { get; set; }

    public virtual Context? CurrentContext { get; set; }

    /// <summary>Between its begin and its end.</summary>
    protected bool m_IsRunning { get; private set; }

    public virtual void AssignContext(Context context) => CurrentContext = context;

    public virtual void OnBegin()
    {
        m_OnStateBegin?.Invoke(this);
        m_IsRunning = true;
        IsDone = false;
    }

    public virtual void OnEnd()
    {
        m_IsRunning = false;
        var done = OnStateDone;
        OnStateDone = null;
        done?.Invoke();
    }

    public virtual void UpdateState()
    {
    }

    public virtual void LateUpdateState()
    {
    }

    public virtual string? GetNextStateId() => NextStateID;
}
