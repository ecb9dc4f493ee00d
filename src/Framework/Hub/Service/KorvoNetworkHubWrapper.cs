using Korvo.Advertisements.Configurations;
using static Korvo.Advertisements.AdConfig;

namespace Framework;

public enum eHubTrigger { NONE = 0, AUTOMATIC = 1, HUB_BUTTON_TAPPED = 2 }

/// <summary>At which places the hub may show what.</summary>
public sealed class KorvoNetworkHubConfiguration : AdWrapperConfiguration
{
    public const string CONFIG_FILENAME = "KorvoNetworkHub";

    public override string Key => CONFIG_FILENAME;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        base.LoadFromJsonFile(jsonFile);
        foreach (var entry in Locations.Where(entry => entry.Enabled && entry.AdType() is not (AdType.Interstitial or AdType.Video or AdType.HubButton)))
            Warn($"\"{entry.Type}\" as \"{AdConfig.Keys.TYPE}\" at \"{entry.Location}\" shows nothing: it may be {AdType.Interstitial} or {AdType.Video}.");
    }
}

/// <summary>The hub of the maker's other apps, as a service of the advertisements. It is up once their icons have come.</summary>
public sealed class KorvoNetworkHubWrapper : AdWrapper
{
    public const string MODULE_KEY = "KORVONETWORKHUB";

    private static readonly EngineLocal<eHubTrigger> s_HubTrigger = new();

    /// <summary>What has last opened the hub.</summary>
    public static eHubTrigger HubTrigger
    {
        get => s_HubTrigger.Value;
        set => s_HubTrigger.Value = value;
    }

    public static void Load() => RegisterService<KorvoNetworkHubWrapper>(MODULE_KEY);

    public override void Initialize()
    {
        base.Initialize();
        if (m_IsAdFeaturesIntialized || m_Configuration is not { Enabled: true } || !m_IsUpdatedFromServer)
            return;
        m_IsAdFeaturesIntialized = true;

        // a campaign that is read sooner finds no apps, or those too that may not be offered in the player's country
        KorvoNetworkCrossPromotionInitializer.AppsKnown += StartService;
    }

    public override bool? IsInterstitialLoaded(AdEntry entry) => KorvoNetworkHubAdService.IsInterstitialAdCached(entry);

    public override bool? IsVideoAdLoaded(AdEntry entry) => KorvoNetworkHubAdService.IsInterstitialAdCached(entry);

    public override bool? IsHubButtonAdLoaded(AdEntry entry) => KorvoNetworkHubAdService.IsHubButtonAdCached(entry);

    public override bool IsAdsSDK() => m_Configuration?.Locations.Any(entry => entry is { Enabled: true, Type: nameof(AdType.Reward) }) == true;

    protected override void CreateInstance()
    {
        m_CurrentAdHandler = GetHandlerInstance<KorvoNetworkHubAdHandler>();
        base.CreateInstance();
    }

    protected override DynamicConfiguration GetWrapperConfiguration() => DynamicConfiguration.Create<KorvoNetworkHubConfiguration>();

    private void StartService()
    {
        KorvoNetworkHubAdService.OnIntialized += OnSDKInitializeComplete;
        CoreServices.Set(new KorvoNetworkHubAdService());
    }

    private void OnSDKInitializeComplete()
    {
        KorvoNetworkHubAdService.OnIntialized -= OnSDKInitializeComplete;
        SetInitComplete();
    }
}
