namespace Vantor;

/// <summary>
/// The fingers on the screen: the only pointer there is. Fingers of a touch screen, or a mouse that acts as up to two.
/// </summary>
public static class Touches
{
    /// <summary>A press that follows another within this time may be the second half of a double click.</summary>
    public const float DOUBLE_CLICK_SECONDS = 0.5f;

    private sealed class Input
    {
        public readonly TouchList List = new();
        public readonly MouseFingers Mouse;
        public readonly HashSet<object> OneFingerHolders = [];

        public Input() => Mouse = new(List);
    }

    private static readonly EngineLocal<Input> s_Input = new(() => new());

    internal static TouchList List => s_Input.Value.List;
    internal static MouseFingers Mouse => s_Input.Value.Mouse;

    /// <summary>The touches of this frame. Each begin and each end is in it for exactly one frame.</summary>
    public static ReadOnlySpan<Touch> All => List.Touches;

    public static int Count => List.Touches.Length;

    /// <summary>
    /// To be asked as a finger lifts on what would cost her dearly: does she mean it? True if it has stayed in one place, for at most three
    /// seconds, no other place has been touched since shortly before, and she doesn't only <see cref="AwaitPause">tap on</see>. A mouse may hold
    /// for as long, and click as quickly elsewhere, as it likes. A key has no finger, so it counts.
    /// </summary>
    public static bool AreDeliberate => List.AreDeliberate;

    /// <summary>False while somebody limits the screen to one finger: only the first is listed then.</summary>
    public static bool IsMultiTouchEnabled => s_Input.Value.OneFingerHolders.Count == 0;

    /// <summary>
    /// Further fingers wait until the first has lifted, or take its place if it only rests, until every holder has let go. A holder counts
    /// once.
    /// </summary>
    public static void LimitToOneFinger(object holder) => s_Input.Value.OneFingerHolders.Add(holder);

    public static void EndOneFingerLimit(object holder) => s_Input.Value.OneFingerHolders.Remove(holder);

    /// <summary>False when that finger isn't on the screen.</summary>
    public static bool TryGet(int fingerId, out Touch touch)
    {
        foreach (var shown in List.Touches)
        {
            touch = shown;
            if (shown.FingerId == fingerId)
                return true;
        }
        touch = default;
        return false;
    }

    /// <summary>Whether that finger has been down for longer than that, in one place, as the thumb of the hand that holds the tablet.</summary>
    public static bool IsResting(int fingerId, float seconds) => List.Find(fingerId) is { IsDown: true } finger && finger.LastPress.IsResting(seconds);

    /// <summary>
    /// To be called when something else comes to where she may be tapping: a screen, a popup, another row of a menu. Whoever taps on at
    /// the same place doesn't mean that, and isn't heard until she pauses. Taps elsewhere count at once, and so does a stroke.
    /// </summary>
    /// <param name="isCostly">
    /// A stray tap there would cost her dearly, or lead out of the game: what asks for a <see cref="AreDeliberate">deliberate</see> press
    /// takes none before she pauses, also if she taps only once a second.
    /// </param>
    public static void AwaitPause(bool isCostly = false) => List.Tapping.AwaitPause(isCostly);

    /// <summary>What has come is what she has tapped for all the time: she is heard at once.</summary>
    public static void EndPause() => List.Tapping.EndPause();

    /// <summary>Touches as a player would, from the next frame on. Pixels from the bottom left of the screen.</summary>
    public static void Press(int finger, float x, float y) => List.Press(finger, new(x, y));

    public static void Move(int finger, float x, float y) => List.Move(finger, new(x, y));

    public static void Release(int finger, float x, float y) => List.Release(finger, new(x, y));

    internal static void BeginFrame()
    {
        Mouse.Step(Time.UnscaledDelta);
        List.BeginFrame(Time.UnscaledDelta, IsMultiTouchEnabled);
        Keys.BeginFrame();
    }
}
