namespace Framework;

public enum eHubTrigger { NONE = 0, AUTOMATIC = 1, HUB_BUTTON_TAPPED = 2 }

/// <summary>The hub of the maker's other apps, as a service of the advertisements.</summary>
public sealed class KorvoNetworkHubWrapper
{
    public const string MODULE_KEY = "KORVONETWORKHUB";

    private static readonly EngineLocal<eHubTrigger> s_HubTrigger = new();

    /// <summary>What has last opened the hub.</summary>
    public static eHubTrigger HubTrigger
    {
        get => s_HubTrigger.Value;
        set => s_HubTrigger.Value = value;
    }
}
