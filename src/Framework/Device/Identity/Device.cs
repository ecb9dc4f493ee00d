namespace Korvo.Hardware;

/// <summary>
/// Tells the maker's own test devices from all others. One is known by a file that lies on it, or by the network that it
/// hangs on. Its name would count too, but a desktop tells a fixed one: the real one is the player's business.
/// </summary>
public static class Device
{
    private static readonly IDevice m_Device = new AndroidDevice();
    private static readonly EngineLocal<bool> s_IsConnectedToInternalNetwork = new();
    private static readonly EngineLocal<NetworkFileRequest?> s_FileRequest = new();
    private static readonly EngineEvent<Action> s_FileRequestComplete = new();

    /// <summary>Every <see cref="UpdateStatus"/> ends with it, at once or some frames later.</summary>
    public static event Action FileRequestComplete
    {
        add => s_FileRequestComplete.Add(value);
        remove => s_FileRequestComplete.Remove(value);
    }

    /// <summary>Setting it throws.</summary>
    public static bool IsInternal
    {
        get => m_Device.IsInternal || (m_Device.UseNetworkValidation && s_IsConnectedToInternalNetwork.Value);
        set => m_Device.IsInternal = value;
    }

    /// <summary>Looks for the maker's network, until it has been found once.</summary>
    public static void UpdateStatus()
    {
        LogStatus();
        if (s_FileRequest.Value != null)
            return;
        if (s_IsConnectedToInternalNetwork.Value || !m_Device.UseNetworkValidation)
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

    private static void LogStatus() => m_Device.Log($"Internal - Device: {m_Device.IsInternal}, Network: {s_IsConnectedToInternalNetwork.Value}");
}
