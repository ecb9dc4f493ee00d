namespace Vantor;

/// <summary>What connects the game to other machines. The system is asked; nothing is sent to find out.</summary>
public static class Network
{
    private sealed class State
    {
        public NetworkKind Kind;
        public bool IsAwaited;
        public bool IsSet;
        public Action? Changed;
    }

    private static readonly EngineLocal<State> s_State = new(() => new());

    /// <summary>On the main thread: when the kind has become known, and at every change.</summary>
    public static event Action? Changed
    {
        add => s_State.Value.Changed += value;
        remove => s_State.Value.Changed -= value;
    }

    /// <summary>Without a window there is none. Once it has been set, what the system says no longer counts.</summary>
    public static NetworkKind Kind
    {
        get => s_State.Value.Kind;
        set
        {
            s_State.Value.IsSet = true;
            Become(value);
        }
    }

    /// <summary>False in the first moments of a game with a window, until the system has answered.</summary>
    public static bool IsKnown => !s_State.Value.IsAwaited;

    internal static void AwaitSystem() => s_State.Value.IsAwaited = true;

    internal static void HearSystem(NetworkKind kind)
    {
        if (!s_State.Value.IsSet)
            Become(kind);
    }

    private static void Become(NetworkKind kind)
    {
        var state = s_State.Value;
        if (state.Kind == kind && !state.IsAwaited)
            return;
        (state.Kind, state.IsAwaited) = (kind, false);
        state.Changed.Tell();
    }
}

/// <summary>The player pays for what goes through a carrier's network; a local one is a home's or a school's.</summary>
public enum NetworkKind { None, Carrier, Local }
