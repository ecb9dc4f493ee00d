/*
 * Keeps the latest status of the hub button and hands each one set to its listeners, without
 * checking which status came before.
 */
namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>What a hub button is doing.</summary>
public sealed class KorvoNetworkHubButtonService
{
    /// <summary>Hears every status, also the same one again.</summary>
    public Action<eKorvoNetworkHubButtonStatus>? onHubButtonStatusChanged;

    public enum eKorvoNetworkHubButtonStatus
    {
        UNKOWN = 0,
        DISPLAYED = 1,
        HIDDEN = 2,
        WILL_DISPLAY = 3,
        SLIDING_OUT = 4,
        SLIDING_IN = 5,
        ACTIVE = 6,
        IN_ACTIVE = 7,
        INTERNAL_ERROR = 8,
        NO_APP_ICONS_FOUND = 9,
        SWITCH_ICON = 10,
    }

    public eKorvoNetworkHubButtonStatus CurrentStatus { get; private set; }

    public void SetKorvoNetworkHubButtonStatus(eKorvoNetworkHubButtonStatus status)
    {
        // Stored before the call, so a listener that reads CurrentStatus already finds the new
        // value.
        CurrentStatus = status;
        onHubButtonStatusChanged?.Invoke(status);
    }
}
