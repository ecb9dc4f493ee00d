namespace Game;

/// <summary>The whole game without a window, on a clock that is moved by hand.</summary>
internal sealed class TestGame : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public TestGame() => m_Engine.Engine.Start(GameStart.List);

    /// <summary>What was logged, oldest first.</summary>
    public List<string> Lines => m_Engine.Lines;

    /// <summary>Whether an active object of that name is there.</summary>
    public bool Has(string name) => SceneObject.Find(name).Exists();

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Run(double seconds) => m_Engine.Run(seconds);

    /// <summary>What the player sees, for a look with one's own eyes.</summary>
    public Texture Picture()
    {
        var cameras = SceneObject.FindAll<Camera>().Where(camera => camera.TargetTexture is null).OrderBy(camera => camera.Order).ToList();
        return ImageManager.RenderToTexture(cameras, Screen.Width, Screen.Height) ?? new Texture(Screen.Width, Screen.Height);
    }

    public void Dispose() => m_Engine.Dispose();
}
