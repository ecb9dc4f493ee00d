namespace Vantor;

/// <summary>What connects the game to other machines.</summary>
public static class Network
{
    private static readonly EngineLocal<NetworkKind> s_Kind = new();

    /// <summary>A game that is played alone looks for no network, so there is none. Tests put their own here.</summary>
    public static NetworkKind Kind
    {
        get => s_Kind.Value;
        set => s_Kind.Value = value;
    }
}

/// <summary>The player pays for what goes through a carrier's network; a local one is a home's or a school's.</summary>
public enum NetworkKind { None, Carrier, Local }
