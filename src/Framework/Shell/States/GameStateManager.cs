namespace Framework;

/// <summary>A component that is one state of a game.</summary>
public interface IGameState
{
    void OnActivate(object? arguments);

    void OnDeactivate(object? arguments);
}

/// <summary>Keeps one of the states under a controller object active. A change that is asked for happens with its next frame step.</summary>
public sealed class GameStateManager : Component
{
    private static readonly EngineInstance<GameStateManager> m_Instance = new();

    private List<Type> m_GameStatesList = [];
    private Type? m_NextGameState;
    private object? m_NextGameStateArguments;
    private eUpdateStates m_CurrentUpdateState;
    private eUpdateStates m_NextUpdateState;

    public enum eUpdateStates { INVALID, GO_TO_NEXT_GAME_STATE, GO_TO_PREVIOUS_GAME_STATE }

    public static bool IsInstanceNull => m_Instance.Current is null;

    public static GameStateManager Instance
        => m_Instance.Current ??= SceneObject.FindFirst<GameStateManager>() ?? new SceneObject(nameof(GameStateManager)).Add<GameStateManager>();

    public Type? CurrentGameState { get; private set; }

    public SceneObject? Controller { get; private set; }

    protected override void OnCreate()
    {
        if (!IsInstanceNull)
            Dekorvo.LogError("Cannot have more than 2 instances of the GameStateManager");
    }

    protected override void OnUpdate()
    {
        if (m_NextUpdateState is not (eUpdateStates.GO_TO_NEXT_GAME_STATE or eUpdateStates.GO_TO_PREVIOUS_GAME_STATE) || m_NextUpdateState == m_CurrentUpdateState)
            return;
        (m_CurrentUpdateState, m_NextUpdateState) = (m_NextUpdateState, eUpdateStates.INVALID);
        if (m_CurrentUpdateState != eUpdateStates.GO_TO_NEXT_GAME_STATE)
            return;

        // this change is put away before any state hears of it, since a state may ask for the next one
        var (next, arguments) = (m_NextGameState, m_NextGameStateArguments);
        (m_NextGameState, m_NextGameStateArguments, m_CurrentUpdateState) = (null, null, eUpdateStates.INVALID);
        if (next is null)
            return;
        DeactivateAllGameStates();
        CurrentGameState = next;
        GetIGameState(next)?.OnActivate(arguments);
        Resources.UnloadUnused();
    }

    protected override void OnQuit() => OnDestroy();

    protected override void OnDestroy()
    {
        Forget();
        m_Instance.Release(this);
    }

    /// <param name="gameStates">The types of the state components on the controller or below it.</param>
    public void Init(SceneObject controller, IEnumerable<Type> gameStates) => (Controller, m_GameStatesList) = (controller, [.. gameStates]);

    /// <summary>A type that isn't listed changes nothing.</summary>
    public void ChangeGameStateTo(Type gameState, object? arguments = null)
    {
        if (!m_GameStatesList.Contains(gameState) || GetIGameState(gameState) is not { } state)
            return;
        (m_NextGameState, m_NextGameStateArguments) = (state.GetType(), arguments);
        ChangeUpdateStateTo(eUpdateStates.GO_TO_NEXT_GAME_STATE);
    }

    public void ChangeUpdateStateTo(eUpdateStates updateState)
    {
        m_NextUpdateState = updateState;
        if (updateState == eUpdateStates.INVALID)
            m_CurrentUpdateState = eUpdateStates.INVALID;
    }

    public void Reset()
    {
        Forget();
        Resources.UnloadUnused();
    }

    public void DeactivateAllGameStates()
    {
        foreach (var gameState in m_GameStatesList)
            GetIGameState(gameState)?.OnDeactivate(null);
    }

    /// <summary>Also one that has switched its own object off.</summary>
    public IGameState? GetIGameState(Type gameState)
        => Controller.Exists() ? Controller.GetAllInChildren<IGameState>(includeInactive: true).Find(gameState.IsInstanceOfType) : null;

    private void Forget() => (m_GameStatesList, Controller, m_NextGameStateArguments, m_NextGameState, CurrentGameState) = ([], null, null, null, null);
}
