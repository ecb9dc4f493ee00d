// every test has an engine of its own, so those of one class run side by side too
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.All)]

namespace Game;

/// <summary>The whole game without a window, on a clock that is moved by hand.</summary>
internal sealed class TestGame : IDisposable
{
    private const int DRAG_STEPS = 8;

    private readonly TestEngine m_Engine;
    private readonly Fingers m_Fingers;

    /// <param name="dataFolder">Where an earlier game left its values. None: a first start.</param>
    /// <param name="servers">None: the game as it is shipped.</param>
    /// <param name="showsFilm">False: the title page comes at once.</param>
    /// <param name="start">None: the game's own, with those servers.</param>
    public TestGame(string dataFolder = "", Servers? servers = null, bool showsFilm = false, StartList? start = null)
    {
        m_Engine = new TestEngine(new EngineOptions { DataFolder = dataFolder });
        m_Fingers = new Fingers(m_Engine);
        start ??= GameStart.With(servers ?? Servers.None);
        m_Engine.Engine.Start(showsFilm ? start : start.WithoutFilm());
    }

    /// <summary>The key of the screen or popup in front. Every test can ask for it by this name alone.</summary>
    public static string? CurrentView => FlowManager.Current?.CurrentView?.Key;

    /// <summary>From the start, past the title page.</summary>
    public void GoToMainMenu()
    {
        Run(1.0);
        Tap("ContinueButton");
        Run(1.5);
    }

    /// <summary>From the title page to where the doll is dressed.</summary>
    public void GoToDressUp()
    {
        GoToMainMenu();
        Tap("Play");
        Run(6.0);
        Assert.Equal("DRESS_UP", CurrentView);
    }

    /// <summary>What was logged, oldest first.</summary>
    public List<string> Lines => m_Engine.Lines;

    /// <inheritdoc cref="TestEngine.Errors"/>
    public IEnumerable<string> Errors => m_Engine.Errors;

    /// <summary>The warnings and errors among them. A test that expects none then shows these alone when it fails.</summary>
    public IEnumerable<string> Complaints => Lines.Where(line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Warning", StringComparison.Ordinal));

    /// <summary>Whether an active object of that name is there.</summary>
    public bool Has(string name) => SceneObject.Find(name).Exists();

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Run(double seconds) => m_Engine.Run(seconds);

    /// <inheritdoc cref="TestEngine.StepUntil"/>
    public void StepUntil(Func<bool> condition) => m_Engine.StepUntil(condition);

    /// <inheritdoc cref="TestEngine.RunOnline"/>
    public void RunOnline(double seconds) => m_Engine.RunOnline(seconds);

    /// <inheritdoc cref="TestEngine.RunOnlineUntil"/>
    public void RunOnlineUntil(Func<bool> condition) => m_Engine.RunOnlineUntil(condition);

    /// <inheritdoc cref="TestEngine.WaitUntil"/>
    public void WaitUntil(Func<bool> condition) => m_Engine.WaitUntil(condition);

    /// <summary>Puts a finger down and lifts it, at a place in world units.</summary>
    public void Tap(float x, float y)
    {
        m_Fingers.Press(0, new(x, y));
        Step();
        m_Fingers.Release(0);
        Step();
    }

    /// <summary>Taps the active object of that name, where it is seen.</summary>
    public void Tap(string name)
    {
        var thing = SceneObject.Find(name);
        Assert.True(thing.Exists(), $"There is no '{name}' to tap.");
        var place = thing.Get<Renderer>()?.Bounds.Center ?? thing.Transform.Position;
        Tap(place.X, place.Y);
    }

    /// <summary>Drags a finger in a straight line over a few frames.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        m_Fingers.Press(0, from);
        Step();
        for (int i = 1; i <= DRAG_STEPS; i++)
        {
            m_Fingers.Move(0, Vector2.Lerp(from, to, i / (float)DRAG_STEPS));
            Step();
        }
        m_Fingers.Release(0);
        Step();
    }

    public void Press(int finger, Vector2 place) => m_Fingers.Press(finger, place);

    public void Move(int finger, Vector2 place) => m_Fingers.Move(finger, place);

    public void Release(int finger) => m_Fingers.Release(finger);

    /// <summary>Plays any gesture; see <see cref="Fingers.Play"/>.</summary>
    public void Play(string gesture, Vector2 origin = default) => m_Fingers.Play(gesture, origin);

    /// <summary>What the player sees, for a look with one's own eyes.</summary>
    public Texture Picture()
    {
        var cameras = SceneObject.FindAll<Camera>().Where(camera => camera is { Enabled: true, TargetTexture: null }).OrderBy(camera => camera.Order).ToList();
        return ImageManager.RenderToTexture(cameras, Screen.Width, Screen.Height) ?? new Texture(Screen.Width, Screen.Height);
    }

    public void Dispose() => m_Engine.Dispose();
}
