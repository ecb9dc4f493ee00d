namespace Game;

/// <summary>Cameras, the touch manager and things to touch, without the rest of the game.</summary>
internal sealed class TouchStage : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly Fingers m_Fingers;

    public TouchStage()
    {
        m_Fingers = new Fingers(m_Engine);
        AtlasSource.Register();
        Cameras.Register();
        CameraManager.Init();
        TouchManager.PrewarmInstance();
        m_Engine.Step();
    }

    /// <summary>What widgets and handlers were told, in order.</summary>
    public List<string> Calls { get; } = [];

    public List<string> Lines => m_Engine.Lines;

    public static SceneObject Thing(string name, float x, float y, float z = 0f, float size = 100f)
    {
        var thing = new SceneObject(name);
        thing.Transform.Position = new(x, y, z);
        thing.Add(new BoxCollider { Size = new(size, size, 0f) });
        return thing;
    }

    /// <summary>See <see cref="Fingers.Play"/>.</summary>
    public void Play(string gesture) => m_Fingers.Play(gesture);

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Dispose() => m_Engine.Dispose();
}
