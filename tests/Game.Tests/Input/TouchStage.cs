using System.Globalization;

namespace Game;

/// <summary>Cameras, the touch manager and things to touch, without the rest of the game.</summary>
internal sealed class TouchStage : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public TouchStage()
    {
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

    /// <summary>
    /// Plays a gesture written as one frame after the other: "0+(0,0) 0>(50,0) 0-" is finger 0 down, moved and up.
    /// Places are in world units; "/" joins what happens in one frame.
    /// </summary>
    public void Play(string gesture)
    {
        foreach (string frame in gesture.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            foreach (string step in frame.Split('/'))
                Do(step);
            m_Engine.Step();
        }
    }

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Dispose() => m_Engine.Dispose();

    private readonly Dictionary<int, Vector2> m_Places = [];

    private void Do(string step)
    {
        if (step == ".")
            return;
        int finger = step[0] - '0';
        if (step.Length > 2)
        {
            var numbers = step[3..^1].Split(',').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
            m_Places[finger] = new(numbers[0] + Screen.Width / 2f, numbers[1] + Screen.Height / 2f);
        }
        var place = m_Places[finger];
        switch (step[1])
        {
            case '+':
                Touches.Press(finger, place.X, place.Y);
                break;
            case '>':
                Touches.Move(finger, place.X, place.Y);
                break;
            default:
                Touches.Release(finger, place.X, place.Y);
                break;
        }
    }
}
