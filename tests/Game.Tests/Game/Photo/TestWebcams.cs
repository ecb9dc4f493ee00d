namespace Game;

/// <summary>Wide cameras that all see the same: a red "F" above a blue circle, on a ground that tells them apart.</summary>
internal sealed class TestWebcams : IWebcams
{
    public const int WIDTH = 640;
    public const int HEIGHT = 360;
    public const uint RED = 0xFF0000;
    public const uint BLUE = 0x0000FF;

    // rows are longer than the picture, as with real ones
    private const int STRIDE = WIDTH + 16;

    private readonly List<Opened> m_Open = [];

    /// <param name="cameras">Their names; those that begin with "front" face the player.</param>
    public TestWebcams(params string[] cameras)
    {
        Plug(cameras);
        Webcams.Device = this;
    }

    public IReadOnlyList<Webcam> All { get; private set; } = [];

    /// <summary>The name of the one whose light is on; empty for none.</summary>
    public string Lit => string.Join(' ', m_Open.Select(open => open.Name));

    public WebcamState State { get; set; } = WebcamState.Running;
    public bool IsSilent { get; set; }
    public string Busy { get; set; } = "";

    /// <summary>At a pixel from the top left.</summary>
    public static uint Sees(string camera, float x, float y)
    {
        bool isF = x is >= 230 and < 330 && y is >= 60 and < 160 && (x < 255 || y < 85 || (x < 300 && y is >= 105 and < 125));
        return isF ? RED : Vector2.Distance(new(x, y), new(360f, 225f)) < 40f ? BLUE : camera.StartsWith("front", StringComparison.Ordinal) ? 0xFFFFFFu : 0xFFFF00u;
    }

    public void Plug(params string[] cameras) => All = [.. cameras.Select(name => new Webcam(name, name.StartsWith("front", StringComparison.Ordinal)))];

    public IOpenWebcam? Open(Webcam camera)
    {
        if (camera.Name == Busy)
            return null;
        m_Open.Add(new Opened(this, camera.Name));
        return m_Open[^1];
    }

    private sealed class Opened(TestWebcams owner, string name) : IOpenWebcam
    {
        private readonly uint[] m_Picture = [.. Enumerable.Range(0, STRIDE * HEIGHT).Select(i => Sees(name, i % STRIDE, i / STRIDE))];

        public string Name => name;

        public WebcamState State => owner.All.Any(camera => camera.Name == name) ? owner.State : WebcamState.Gone;

        public void Read(FrameReader reader)
        {
            if (!owner.IsSilent)
                reader(m_Picture, WIDTH, HEIGHT, STRIDE);
        }

        public void Dispose() => owner.m_Open.Remove(this);
    }
}
