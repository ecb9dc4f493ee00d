namespace Game;

/// <summary>A canvas with the kit's event system, without the game around it.</summary>
internal sealed class KitStage : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly Fingers m_Fingers;

    public KitStage()
    {
        m_Fingers = new(m_Engine);
        var camera = new SceneObject("Camera") { Tag = "MainCamera", Transform = { Position = new(0f, 0f, -100f) } }.Add<Camera>();
        Canvas = new SceneObject("Canvas").Add(new Canvas { Camera = camera }).Owner;
        Events = new SceneObject("Events").Add(new KUIEventSystem { m_Canvas = Canvas.Get<Canvas>() });
        m_Engine.Step();
    }

    public SceneObject Canvas { get; }

    public KUIEventSystem Events { get; }

    public List<string> Lines => m_Engine.Lines;

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Run(double seconds) => m_Engine.Run(seconds);

    /// <summary>Puts a finger down, moves it, and lifts it, all in world units.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        m_Fingers.Press(0, from);
        Step();
        m_Fingers.Move(0, to);
        Step();
        m_Fingers.Release(0);
        Step();
    }

    public void Tap(float x = 0f, float y = 0f) => Drag(new(x, y), new(x, y));

    public void Dispose() => m_Engine.Dispose();
}
