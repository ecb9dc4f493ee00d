namespace Korvo.Hardware;

/// <summary>Tells the maker's own test devices from all others.</summary>
public static class Device
{
    private static readonly EngineEvent<Action> s_FileRequestComplete = new();

    /// <summary>The answer to <see cref="UpdateStatus"/> is there.</summary>
    public static event Action FileRequestComplete
    {
        add => s_FileRequestComplete.Add(value);
        remove => s_FileRequestComplete.Remove(value);
    }

    /// <summary>No desktop is one.</summary>
    public static bool IsInternal => false;

    /// <summary>Looks again.</summary>
    public static void UpdateStatus() => s_FileRequestComplete.Handlers?.Invoke();
}
