namespace Korvo.Hardware;

/// <summary>
/// Tells the maker's own test devices from all others. One is known by a file that lies on it, or by the network that it
/// hangs on; never by its name, which is the player's business.
/// </summary>
public static class Device
{
    private const string TAG = nameof(Device);

    private static readonly EngineLocal<bool> s_IsConnectedToInternalNetwork = new();
    private static readonly EngineLocal<NetworkFileRequest?> s_FileRequest = new();
    private static readonly EngineEvent<Action> s_FileRequestComplete = new();

    /// <summary>Every <see cref="UpdateStatus"/> ends with it, at once or some frames later.</summary>
    public static event Action FileRequestComplete
    {
        add => s_FileRequestComplete.Add(value);
        remove => s_FileRequestComplete.Remove(value);
    }

    public static bool IsInternal => HasMarkerFile || s_IsConnectedToInternalNetwork.Value;

    private static bool HasMarkerFile => Utils.HasInternalFile(".KorvoGameFiles", "internaldevice.json");

    /// <summary>Looks for the maker's network, until it has been found once.</summary>
    public static void UpdateStatus()
    {
        LogStatus();
        if (s_FileRequest.Value != null)
            return;
        if (s_IsConnectedToInternalNetwork.Value)
        {
            s_FileRequestComplete.Handlers?.Invoke();
            return;
        }
        var request = s_FileRequest.Value = new NetworkFileRequest();
        request.RequestComplete += OnNetworkFileRequestCompleted;
        request.Send();
    }

    private static void OnNetworkFileRequestCompleted(bool success)
    {
        s_IsConnectedToInternalNetwork.Value = success;
        s_FileRequest.Value = null;
        LogStatus();
        s_FileRequestComplete.Handlers?.Invoke();
    }

    private static void LogStatus()
        => Dekorvo.Log(TAG, $"Internal - Device: {HasMarkerFile}, Network: {s_IsConnectedToInternalNetwork.Value}");
}
