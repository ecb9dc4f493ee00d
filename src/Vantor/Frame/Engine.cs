namespace Vantor;

/// <summary>
/// One running game: its time, scenes, routines and display. Everything class-wide hangs on it, so a second one
/// (a test's) starts clean. It belongs to the thread that made it; threads started from there know it too.
/// </summary>
public sealed class Engine : IDisposable
{
    private static readonly AsyncLocal<Engine?> s_Flowing = new();

    [ThreadStatic]
    private static Engine? s_Own;

    private readonly List<EngineObject> m_Doomed = [];
    private readonly NetworkWatch? m_NetworkWatch;
    private Scene? m_SceneInMaking;
    private long m_LastId;
    private bool m_IsHurried;
    private Action? m_LastWork;

    public Engine(EngineOptions options)
    {
        if (s_Own != null)
            throw new InvalidOperationException("An engine runs on this thread already: dispose it first.");
        Options = options;
        if (!options.IsOneOfMany)
            Allocator.GiveBackLargeBlocks();
        if (options.Window && !Directory.Exists(options.FindContent()))
            throw new StartException($"The game's folder \"content\" is missing from {AppContext.BaseDirectory}: copy or unpack the whole game once more.");

        // first, as it may fail: no half-made engine stays behind. And the player waits for it.
        StartPicture = options.StartPicture is { } describe ? new(options.FindContent(), () => describe(options)) : null;
        Display = options.MakeDisplay();
        if (StartPicture is not null)
        {
            StartPicture.Draw(Display);
            Display.Present();
        }
        Clock = options.Clock ?? new SystemClock();
        Frame = new FrameTime(Clock);
        Routines = new RoutineRunner(Frame);
        s_Own = s_Flowing.Value = this;
        Scenes = new SceneStore(this);
        Resources = new ResourceStore(options);
        if (Display is WindowDisplay window && options.Icon.Length > 0)
            window.Icon = () => Vantor.Resources.Load<Texture>(options.Icon);
        if (options.Window)
        {
            LogFile.Start();
            Log.Info("Drawing", Display.Surface.Context is null ? "Frames are drawn in memory." : "Frames are drawn through OpenGL.");
            m_NetworkWatch = new NetworkWatch();
        }
    }

    /// <summary>The engine of this thread, or of the one that started it.</summary>
    public static Engine Current
        => Running ?? throw new InvalidOperationException("No engine runs on this thread: make one first.");

    public EngineOptions Options { get; }

    public bool HasFocus { get; private set; } = true;

    public bool IsPaused { get; private set; }

    /// <summary>Somebody asked to quit; the loop ends after this frame.</summary>
    public bool IsQuitting { get; private set; }

    public event Action<bool>? Focused;

    public event Action<bool>? Paused;

    /// <summary>After the components' quit hooks, before anything is torn down.</summary>
    public event Action? Quitting;

    /// <summary>The scenes are gone, but for what <see cref="SceneObject.OutlivesOthers"/>: nobody has anything more to save.</summary>
    public event Action? Ended;

    /// <summary>The frame is over: drawn, and its destructions done.</summary>
    public event Action? FrameEnded;

    /// <summary>The interface's one layout pass of the frame.</summary>
    internal event Action? Layout;

    internal static Engine? Running => s_Own ?? s_Flowing.Value;

    internal IClock Clock { get; }
    internal FrameTime Frame { get; }
    internal FrameSteps Steps { get; } = new();
    internal RoutineRunner Routines { get; }
    internal SceneStore Scenes { get; }
    internal ResourceStore Resources { get; }
    internal EngineLocals Locals { get; } = new();
    internal IDisplay Display { get; }

    /// <summary>None once a camera has drawn.</summary>
    internal StartPicture? StartPicture { get; set; }

    /// <summary>Where an object without a parent is made.</summary>
    internal Scene SceneToBuild => m_SceneInMaking ?? Scenes.Active;

    /// <summary>Runs the start list, then frames until somebody quits.</summary>
    public void Run(StartList start)
    {
        Start(start);
        while (!IsQuitting)
            Step();
    }

    /// <summary>Runs the first functions, builds the first scene, runs the second functions.</summary>
    public void Start(StartList start)
    {
        foreach (var step in start.BeforeFirstScene)
            step();
        Vantor.Scenes.Load(start.FirstScene);
        Scenes.Step();
        foreach (var step in start.AfterFirstScene)
            step();
    }

    /// <summary>
    /// One frame. The order is a promise to the game: touches are known before the first step reads them, what a
    /// step makes has started before it is drawn, and what is destroyed stays whole until the picture is out.
    /// </summary>
    public void Step()
    {
        Display.PumpEvents();
        if (!HasFocus || IsPaused || IsQuitting)
        {
            Frame.Skip();
            Rest();
            return;
        }
        Frame.Advance();
        Touches.BeginFrame();
        MainThread.Current.Deliver();
        Scenes.Step();

        Steps.Start();
        Steps.Update();
        Routines.Run();
        Tweens.Step();
        Steps.LateUpdate();
        Layout.Tell();

        Steps.Start();
        if (!m_IsHurried)
        {
            Painter.DrawFrame(Display);
            Display.Present();
        }
        m_IsHurried = false;

        Routines.RunFrameEnd();
        DestroyDoomed();
        FrameEnded.Tell();
    }

    /// <summary>While the window still shows the start picture: this frame is not drawn, and the next doesn't wait for the screen.</summary>
    public void Hurry() => m_IsHurried = Options.Window && StartPicture is not null;

    /// <summary>Ends the loop after this frame; quit hooks run when the engine is disposed.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>The same, with work for the very end: after it nothing is saved any more.</summary>
    public void QuitAndThen(Action lastWork)
    {
        m_LastWork += lastWork;
        Quit();
    }

    /// <summary>The player leaves from within the game: everybody hears of a pause first, then the loop ends.</summary>
    public void PutAway()
    {
        SetPaused(true);
        Quit();
    }

    public void Dispose()
    {
        if (s_Own != this)
            return;
        IsQuitting = true;
        foreach (var component in AllComponents())
            Guard(component, static c => c.OnQuit());
        Quitting.Tell();
        Scenes.DestroyAll(beforeTheLast: () => Ended.Tell());
        m_Doomed.Clear();
        m_NetworkWatch?.Dispose();
        m_LastWork.Tell();
        Folders.RemovePassingData();
        Display.Dispose();
        s_Own = s_Flowing.Value = null;
    }

    internal void SetFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus)
            return;
        HasFocus = hasFocus;
        foreach (var component in AllComponents())
            Guard(component, hasFocus ? static c => c.OnFocus(true) : static c => c.OnFocus(false));
        Focused.Tell(hasFocus);
    }

    internal void SetPaused(bool isPaused)
    {
        if (IsPaused == isPaused)
            return;
        IsPaused = isPaused;
        foreach (var component in AllComponents())
            Guard(component, isPaused ? static c => c.OnPause(true) : static c => c.OnPause(false));
        Paused.Tell(isPaused);
    }

    internal long NextId() => ++m_LastId;

    internal void DestroyAtFrameEnd(EngineObject doomed) => m_Doomed.Add(doomed);

    /// <summary>Objects made until the result is disposed belong to that scene.</summary>
    internal Building BuildIn(Scene scene) => new(this, scene);

    /// <summary>Runs a hook; what it throws is logged and stays with it.</summary>
    internal static void Guard(Component component, Action<Component> hook) => Guard(component, hook, static (c, h) => h(c));

    /// <param name="part">A component, by whatever type the hook knows it.</param>
    internal static void Guard<TPart, TNews>(TPart part, TNews news, Action<TPart, TNews> hook) where TPart : class
    {
        try
        {
            hook(part, news);
        }
        catch (Exception e)
        {
            Log.Exception("Components", new InvalidOperationException($"{part.GetType().Name} on '{(part as Component)?.Name}' failed.", e));
        }
    }

    private void DestroyDoomed()
    {
        // destruction hooks may doom more: those go too, in this frame
        for (int i = 0; i < m_Doomed.Count; i++)
            EngineObject.Demolish(m_Doomed[i]);
        m_Doomed.Clear();
    }

    /// <summary>Without focus the game stands still; the window is kept painted, the processor left alone.</summary>
    private void Rest()
    {
        if (!Options.Window || IsQuitting)
            return;
        if (!IsPaused)
        {
            Painter.DrawFrame(Display);
            Display.Present();
        }
        Thread.Sleep(50);
    }

    private List<Component> AllComponents()
        => [.. Scenes.Live.SelectMany(s => s.Roots.ToArray()).SelectMany(r => r.Owner.GetAllInChildren<Component>()).Where(c => c.IsCreated)];

    internal readonly struct Building : IDisposable
    {
        private readonly Engine m_Engine;
        private readonly Scene? m_Before;

        public Building(Engine engine, Scene scene)
        {
            m_Engine = engine;
            m_Before = engine.m_SceneInMaking;
            engine.m_SceneInMaking = scene;
        }

        public void Dispose() => m_Engine.m_SceneInMaking = m_Before;
    }
}
