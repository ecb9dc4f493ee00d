namespace Vantor;

/// <summary>The keys as they stand in this frame. While a <see cref="ScreenKeyboard"/> is open, all of them are its own.</summary>
public static class Keys
{
    private sealed class State
    {
        public readonly bool[] Held = new bool[Enum.GetValues<Key>().Length];
        public readonly List<Key> Down = [];
        public readonly List<Key> Up = [];

        // these have closed a keyboard and are still held
        public readonly HashSet<Key> Spent = [];

        // what came since the frame began is shown in the next one
        public readonly Queue<(Key Key, bool IsDown)> Events = new();
    }

    private static readonly EngineLocal<State> s_State = new(() => new());

    /// <summary>The presses of this frame in the order in which they came: a key that was struck twice is there twice.</summary>
    public static IReadOnlyList<Key> Presses => s_State.Value.Down;

    /// <summary>Pressed in this frame.</summary>
    public static bool WentDown(Key key) => s_State.Value.Down.Contains(key);

    public static bool IsHeld(Key key) => s_State.Value.Held[(int)key];

    /// <summary>Released in this frame.</summary>
    public static bool WentUp(Key key) => s_State.Value.Up.Contains(key);

    /// <summary>Presses a key as the player would; a key that is held repeats, unless it has closed the keyboard.</summary>
    public static void Press(Key key)
    {
        var state = s_State.Value;
        if (state.Spent.Contains(key))
            return;
        if (!ScreenKeyboard.TakeKey(key))
            state.Events.Enqueue((key, true));
        else if (ScreenKeyboard.Current is null)
            state.Spent.Add(key);
    }

    public static void Release(Key key)
    {
        s_State.Value.Spent.Remove(key);
        s_State.Value.Events.Enqueue((key, false));
    }

    /// <summary>No key is held any more, and none counts as released: nobody meant anything by it.</summary>
    internal static void Forget()
    {
        s_State.Value.Events.Clear();
        s_State.Value.Spent.Clear();
        Array.Clear(s_State.Value.Held);
    }

    internal static void BeginFrame()
    {
        var state = s_State.Value;
        state.Down.Clear();
        state.Up.Clear();
        while (state.Events.TryDequeue(out var change))
        {
            // A repeat is no second press. A release without a press belongs to a key that closed the keyboard.
            if (state.Held[(int)change.Key] == change.IsDown)
                continue;
            state.Held[(int)change.Key] = change.IsDown;
            (change.IsDown ? state.Down : state.Up).Add(change.Key);
        }
    }
}
