namespace Vantor;

/// <summary>
/// The game's screen, the same on every machine: 768 × 1024 pixels, of which one is one unit of the world. The
/// window shows it as large as it fits, in its own real pixels.
/// </summary>
public static class Screen
{
    private sealed class State
    {
        public Action? Changed;
        public int PixelsPerUnit;
        public bool NeverSleeps;
    }

    private static readonly EngineLocal<State> s_State = new(() => new() { PixelsPerUnit = PixelsPerUnit });

    public static int Width => ScreenFit.WIDTH;
    public static int Height => ScreenFit.HEIGHT;
    public static float DotsPerInch => 132f;

    /// <summary>No notch and no rounded corner covers anything.</summary>
    public static Rect SafeArea => new(0f, 0f, Width, Height);

    /// <summary>The window's real pixels for one of the screen's, rounded up: the density in which art is crisp.</summary>
    public static int PixelsPerUnit => Math.Max(1, (int)MathF.Ceiling(Engine.Current.Display.Fit.Scale - 0.01f));

    /// <summary><see cref="PixelsPerUnit"/> is another one: the player has resized the window.</summary>
    public static event Action? Changed
    {
        add => s_State.Value.Changed += value;
        remove => s_State.Value.Changed -= value;
    }

    /// <summary>The window covers the whole monitor, its bars and panels too.</summary>
    public static void FillMonitor() => (Engine.Current.Display as WindowDisplay)?.FillScreen();

    /// <summary>Holds the screen saver off, for a player who only watches.</summary>
    public static bool NeverSleeps
    {
        get => s_State.Value.NeverSleeps;
        set
        {
            s_State.Value.NeverSleeps = value;
            if (Engine.Current.Display is WindowDisplay)
                WindowDisplay.AllowScreenSaver(!value);
        }
    }

    internal static void BeginFrame()
    {
        var state = s_State.Value;
        if (state.PixelsPerUnit == PixelsPerUnit)
            return;
        state.PixelsPerUnit = PixelsPerUnit;
        state.Changed.Tell();
    }
}
