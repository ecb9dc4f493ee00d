namespace Vantor;

public enum ScreenOrientation { Portrait = 1, PortraitUpsideDown = 2, LandscapeLeft = 3, LandscapeRight = 4, AutoRotation = 5 }

/// <summary>
/// Which way up the game wants to be shown. A window has nothing to turn: <see cref="Screen"/> keeps its size and its picture
/// whatever is asked for here.
/// </summary>
public static class ScreenRotation
{
    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>A direction holds until <see cref="ScreenOrientation.AutoRotation"/> is set, which is never read back.</summary>
    public static ScreenOrientation Orientation
    {
        get => s_State.Value.Shown;
        set
        {
            s_State.Value.FollowsDevice = value == ScreenOrientation.AutoRotation;
            if (value != ScreenOrientation.AutoRotation)
                s_State.Value.Shown = value;
            Follow();
        }
    }

    /// <summary>How the device is held; a desktop stands upright.</summary>
    public static ScreenOrientation DeviceOrientation
    {
        get => s_State.Value.Held;
        set
        {
            s_State.Value.Held = value;
            Follow();
        }
    }

    /// <summary>The directions into which the screen may follow the device.</summary>
    public static void AllowOnly(params ScreenOrientation[] directions)
    {
        s_State.Value.Allowed = directions;
        Follow();
    }

    private static void Follow()
    {
        var state = s_State.Value;
        if (state.FollowsDevice && state.Allowed.Contains(state.Held))
            state.Shown = state.Held;
    }

    private sealed class State
    {
        public ScreenOrientation Shown = ScreenOrientation.Portrait;
        public ScreenOrientation Held = ScreenOrientation.Portrait;
        public ScreenOrientation[] Allowed = [ScreenOrientation.Portrait];
        public bool FollowsDevice;
    }
}
