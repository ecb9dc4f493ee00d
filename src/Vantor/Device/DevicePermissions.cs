namespace Vantor;

/// <summary>What the player lets the game use: cameras, microphones, pictures. Each kind has a number of the game's own.</summary>
public interface IDevicePermissions
{
    /// <summary>All without which the game can't be played.</summary>
    bool AreRequiredGranted { get; }

    bool IsGranted(int kind);

    /// <summary>Asks the player. The answer comes as a message, in capitals: "GRANTED", "DENIED" or "RESTRICTED".</summary>
    void Request(int kind, string objectName, string method);
}

/// <summary>A desktop has no such questions.</summary>
public sealed class DesktopPermissions : IDevicePermissions
{
    public bool AreRequiredGranted => true;

    public bool IsGranted(int kind) => true;

    public void Request(int kind, string objectName, string method) => PluginMessages.Send(objectName, method, "GRANTED");
}
