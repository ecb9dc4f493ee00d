namespace Korvo.Initialization;

/// <summary>
/// Brings the game up from its first scene: one module a frame, then the game, then what follows on it. Modules are
/// not waited for one by one. A slow one goes on beside the next; only the last one started can hold the game back.
/// </summary>
public sealed class AppInitializer : Component
{
    private const string GAME_INITIALIZER_PATH = "Initialization/GameInitializer";
    private const double SECONDS_UNTIL_WARNING = 5.0;

    private static readonly EngineLocal<InitializationScreen?> s_InitializationScreen = new();

    /// <summary>In the order of their start: a module stands after those that it depends on.</summary>
    [Authored] public List<ModuleInitializer?> m_ModuleInitializers = [];
    [Authored] public List<ScriptableAction?> m_PostInitializationActions = [];

    private ModuleInitializer? m_CurrentInitializer;
    private Queue<ModuleInitializer?>? m_QueuedInitializers;
    private double m_LastStart;
    private bool m_HasWarned;

    protected override void OnCreate() => m_QueuedInitializers = new(m_ModuleInitializers);

    protected override void OnUpdate()
    {
        if (m_QueuedInitializers is null)
            return;
        if (m_QueuedInitializers.Count > 0)
            Process(m_QueuedInitializers);
        else if (m_CurrentInitializer is not null)
            WarnWhenLate(m_CurrentInitializer);
        else
        {
            m_QueuedInitializers = null;
            InitializeGame();
        }
    }

    /// <summary>Covers the screen until the game is entered.</summary>
    public static void Show(Template screen)
    {
        var shown = screen.Instantiate<InitializationScreen>();
        s_InitializationScreen.Value = shown;
        shown.Hidden += OnHidden;
        shown.Show();
    }

    public static void Quit() => Engine.Current.Quit();

    private void Process(Queue<ModuleInitializer?> queue)
    {
        Engine.Current.Hurry();
        var initializer = m_CurrentInitializer = queue.Dequeue();
        m_LastStart = Time.RealTime;
        if (!initializer.Exists())
            return;

        initializer.Failed += OnFailed;
        initializer.Succeeded += OnSucceeded;
        initializer.Initialize();
        if (initializer.WasSkipped)
            m_CurrentInitializer = null;
    }

    // whichever module it was: the game doesn't wait for a slow one once a later one is up
    private void OnSucceeded(ScriptableInitializer initializer) => m_CurrentInitializer = null;

    private void OnFailed(ScriptableInitializer initializer)
    {
        if (!initializer.HaltOnFailure)
            m_CurrentInitializer = null;
    }

    private void WarnWhenLate(ModuleInitializer initializer)
    {
        if (m_HasWarned || Time.RealTime - m_LastStart < SECONDS_UNTIL_WARNING)
            return;
        m_HasWarned = true;
        Dekorvo.LogWarning("Initialization", $"The game waits for {initializer.GetType().Name}, which hasn't reported success.");
    }

    private void InitializeGame()
    {
        if (Resources.Load<GameInitializer>(GAME_INITIALIZER_PATH) is { } game)
        {
            game.Succeeded += OnGameInitializerSuccess;
            game.Initialize();
            return;
        }
        Dekorvo.LogWarning("Initialization", $"Missing GameInitializer (\"Resources/{GAME_INITIALIZER_PATH}\").");
        OnGameInitializerSuccess(null);
    }

    private void OnGameInitializerSuccess(ScriptableInitializer? game)
    {
        if (s_InitializationScreen.Value.Exists())
            s_InitializationScreen.Value.Hide();
        Invoke(m_PostInitializationActions);
    }

    private static void OnHidden(InitializationScreen screen)
    {
        screen.Hidden -= OnHidden;
        screen.Destroy();
    }

    private static void Invoke(IEnumerable<ScriptableAction?> actions)
    {
        foreach (var action in actions)
        {
            if (action.Exists())
                action.Invoke();
        }
    }
}
