namespace Korvo.Initialization;

/// <summary>One step of the start. It ends, at once or some frames later, with <see cref="OnSuccess"/> or <see cref="OnFailure"/>.</summary>
public abstract class ScriptableInitializer : SettingsAsset
{
    private Action<ScriptableInitializer>? m_Failed;
    private Action<ScriptableInitializer>? m_Succeeded;
    private bool m_IsInitialized;

    /// <summary>A handler is held once, however often it is added.</summary>
    public event Action<ScriptableInitializer> Failed
    {
        add => Callbacks.AddOnce(ref m_Failed, value);
        remove => m_Failed -= value;
    }

    /// <inheritdoc cref="Failed"/>
    public event Action<ScriptableInitializer> Succeeded
    {
        add => Callbacks.AddOnce(ref m_Succeeded, value);
        remove => m_Succeeded -= value;
    }

    /// <summary>The game can't go on without this step.</summary>
    public bool HaltOnFailure { get; init; }

    public virtual bool IsInitialized => m_IsInitialized;

    public abstract void Initialize();

    protected virtual void OnFailure()
    {
        m_IsInitialized = false;
        m_Failed?.Invoke(this);
    }

    protected virtual void OnSuccess()
    {
        m_IsInitialized = true;
        m_Succeeded?.Invoke(this);
    }
}

/// <summary>The last step: the game's entry into play.</summary>
public abstract class GameInitializer : ScriptableInitializer
{
    public override void Initialize()
    {
        try
        {
            InitializeGame();
            OnSuccess();
        }
        catch
        {
            OnFailure();
            throw;
        }
    }

    protected abstract void InitializeGame();
}

public interface IInvocable
{
    void Invoke();
}

/// <summary>Something to do once the game has been entered.</summary>
public abstract class ScriptableAction : SettingsAsset, IInvocable
{
    public abstract void Invoke();
}
