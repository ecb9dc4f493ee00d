using static Korvo.Advertisements.AdConfig;
using static Korvo.Advertisements.Services.AdStatusListener;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Framework;

/// <summary>
/// What the hub shows: it chooses campaign, app and layout for a request, and keeps one hub prepared for the game's ad places and
/// one for the button. Both share one screen, so preparing one undoes the other. Making an instance sets it up; all else is class-wide.
/// </summary>
public sealed partial class KorvoNetworkHubAdService
{
    public const string HUB_BUTTON_LOCATION_NAME = "HubButton";

    private static readonly EngineLocal<State> s_State = new(() => new State());
    private static readonly EngineEvent<Action> s_OnIntialized = new();
    private static readonly EngineEvent<Action<eAdvertisementServiceStatus>> s_HubAdStatusUpdated = new();

    public KorvoNetworkHubAdService()
    {
        var state = s_State.Value;
        KorvoNetworkContentProvider.RequiresCachedAssetCleanup();
        if (state.Configuration is null)
        {
            state.Configuration = DynamicConfiguration.Create<KorvoNetworkHubCampaignConfiguration>();
            state.Configuration.ServerResponseReceived += OnServerResponseReceived;
            state.Configuration.Load();
        }
        state.MoreKorvoAdService = new KorvoNetworkHubMoreKorvoAdService();
    }

    /// <summary>The icons and logos of all campaigns have come, or failed to.</summary>
    public static event Action OnIntialized
    {
        add => s_OnIntialized.AddOnce(value);
        remove => s_OnIntialized.Remove(value);
    }

    /// <summary>For the handler of the request. Clearing a hub drops all who listen.</summary>
    public static event Action<eAdvertisementServiceStatus> HubAdStatusUpdated
    {
        add => s_HubAdStatusUpdated.AddOnce(value);
        remove => s_HubAdStatusUpdated.Remove(value);
    }

    /// <summary>None until the hub's own document has switched it on. The same holds for <see cref="MoreKorvoAdService"/>.</summary>
    public static KorvoNetworkHubCampaignConfiguration? Configuration => s_State.Value.Configuration;

    public static KorvoNetworkHubMoreKorvoAdService? MoreKorvoAdService => s_State.Value.MoreKorvoAdService;

    public static bool MoreKorvoHubIsShowing => MoreKorvoAdService is { MoreKorvoIsShowing: true };

    public static void CacheInterstitialAd(AdEntry entry) => Cache(ref s_State.Value.Interstitial, entry, isButton: false);

    public static void CacheHubButtonAd(AdEntry entry) => Cache(ref s_State.Value.HubButtonAd, entry, isButton: true);

    /// <summary>One that doesn't fit the entry is dropped.</summary>
    public static bool IsInterstitialAdCached(AdEntry entry) => IsCached(ref s_State.Value.Interstitial, entry);

    /// <inheritdoc cref="IsInterstitialAdCached"/>
    public static bool IsHubButtonAdCached(AdEntry entry) => IsCached(ref s_State.Value.HubButtonAd, entry);

    public static void PlayInterstitialAd() => Play(s_State.Value.Interstitial, isRebuilt: true, OnInterstitialAdTapped, OnInterstitialAdDismissed);

    public static void PlayHubButtonAd() => Play(s_State.Value.HubButtonAd, isRebuilt: false, OnHubButtonAdTapped, OnHubButtonAdDismissed);

    public static void ClearInterstitialAdCache()
    {
        Drop(ref s_State.Value.Interstitial);
        s_HubAdStatusUpdated.Clear();
    }

    public static void ClearHubButtonAdCache()
    {
        Drop(ref s_State.Value.HubButtonAd);
        s_HubAdStatusUpdated.Clear();
    }

    public static void EnabledHubTouches() => MoreKorvoAdService?.EnableTouches();

    public static void DisableTouches() => MoreKorvoAdService?.DisableTouches();

    /// <summary>The screen's name for a button's entry, else the place itself.</summary>
    internal static string PlaceOf(AdEntry entry) => entry.Location.Replace(HUB_BUTTON_LOCATION_NAME, "");

    /// <summary>For the next events of the hub and of its gate alike.</summary>
    internal static void Report(string key, string value)
    {
        UserActivity.AddToHubTelemery(key, value);
        AgeGateTelemetry.AddProperty(key, value);
    }

    private static void Cache(ref CachedAd? slot, AdEntry entry, bool isButton)
    {
        Drop(ref slot);
        string place = entry.Location.Contains(HUB_BUTTON_LOCATION_NAME, StringComparison.Ordinal) ? HUB_BUTTON_LOCATION_NAME : entry.Location;
        var ad = slot = new CachedAd { AdEntry = entry, CurrentServingRequest = Configuration?.Locations?.Find(campaign => campaign.Locations.Contains(place)) };

        // or she would wait until the request times out
        if (ad.CurrentServingRequest is not { Apps.Count: > 0 } serving || MoreKorvoAdService is not { } screens)
        {
            s_HubAdStatusUpdated.Handlers?.Invoke(AD_CACHE_FAILED);
            return;
        }
        ad.App = KorvoNetworkHubCampaignConfiguration.GetAppMetadata(serving.GetApp());
        if (!isButton && KorvoNetworkHubWrapper.HubTrigger != eHubTrigger.HUB_BUTTON_TAPPED)
            UserActivity.AddToHubTelemery(UserActivity.BUTTON_ANIMATION, UserActivity.AUTOMATIC);
        ad.Layout = screens.GetRandomLayout(entry, entry.AdType());
        screens.Cache(s_HubAdStatusUpdated.Handlers, ad);
    }

    private static bool IsCached(ref CachedAd? slot, AdEntry entry)
    {
        if (slot is { Layout: { } layout, HasCreative: true } && MoreKorvoAdService?.IsCached(slot) == true
            && KorvoNetworkHubLayoutConfiguration.IsValidLayout(layout.Name, entry.AdType()))
        {
            slot.AdEntry = entry;
            return true;
        }
        Drop(ref slot);
        return false;
    }

    // with its screen: a download that ends later must not speak for another request
    private static void Drop(ref CachedAd? slot)
    {
        if (slot is not null && MoreKorvoAdService is { MoreKorvoIsShowing: false } screens && screens.MoreKorvoHub?.CachedAd == slot)
            screens.UnLoadPopup();
        slot?.Release();
        slot = null;
    }

    private static void Play(CachedAd? ad, bool isRebuilt, Action<UIIcon.IconMetadata?> onTapped, Action onDismissed)
    {
        if (ad is not { Layout: { } layout, HasCreative: true } || MoreKorvoAdService is not { } screens)
            throw new InvalidOperationException("No hub is prepared for this entry: preload its place first.");
        Report(UserActivity.HUB_TYPE, layout.Name.ToString());
        if (isRebuilt)
            screens.Cache(s_HubAdStatusUpdated.Handlers, ad);
        screens.Show(s_HubAdStatusUpdated.Handlers, ad);
        screens.ButtonTapped += onTapped;
        screens.AdDismissed += onDismissed;
    }

    private static void OnInterstitialAdDismissed()
    {
        UserActivity.SetCDNAnalytics(MoreKorvoView.LastDownloadRequest);
        Dismiss(s_State.Value.Interstitial, OnInterstitialAdTapped, OnInterstitialAdDismissed);
        ClearInterstitialAdCache();
        Resources.UnloadUnused();
    }

    private static void OnHubButtonAdDismissed()
    {
        Dismiss(s_State.Value.HubButtonAd, OnHubButtonAdTapped, OnHubButtonAdDismissed);
        if (KorvoNetworkHubWrapper.HubTrigger == eHubTrigger.HUB_BUTTON_TAPPED)
        {
            KorvoNetworkHubWrapper.HubTrigger = eHubTrigger.NONE;
            KorvoNetworkHubButtonManager.Instance.KorvoNetworkHubButtonFinishedCallback();
        }
        ClearHubButtonAdCache();
        Resources.UnloadUnused();
    }

    private static void Dismiss(CachedAd? ad, Action<UIIcon.IconMetadata?> onTapped, Action onDismissed)
    {
        SuppressExitGate = false;
        UserActivity.AddToHubTelemery(UserActivity.NB_DOWNLOAD_TAPPED, (ad?.NbDownloadTapped ?? 0).ToInvariantText());
        MoreKorvoAdService?.ButtonTapped -= onTapped;
        MoreKorvoAdService?.AdDismissed -= onDismissed;

        // the gate and the question show a tile's picture, which goes now
        if (s_State.Value.OpenGate is not null || FlowManager.Current?.CurrentView is KorvoNetworkHubUserInterestView)
            FlowManager.Current?.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);
        s_HubAdStatusUpdated.Handlers?.Invoke(AD_DISMISSED);
    }

    /// <summary>Fetches what every hub needs. Posters and films come when they are wanted, and drawer and button ask for icons of their own.</summary>
    private static void OnServerResponseReceived(DynamicConfiguration configuration)
    {
        List<string> wanted = [], kept = [];
        foreach (string code in (Configuration?.Locations ?? []).SelectMany(campaign => campaign.Apps).Distinct())
        {
            if (KorvoNetworkHubCampaignConfiguration.GetAppMetadata(code) is not { } app)
                continue;
            foreach (var pictures in new[] { app.IconURIInfo, app.ScreenshotURIInfo, app.LogoURIInfo })
                pictures.BuildAssetURI(wanted);
        }
        foreach (var app in KorvoNetworkCreativesConfiguration.AppNames())
        {
            foreach (var files in new[] { app.IconURIInfo, app.ScreenshotURIInfo, app.LogoURIInfo, app.VideoURIInfo, app.BannerURIInfo, app.ImageURIInfo })
                files.BuildAssetURI(kept);
        }
        if (kept.Count > 0)
            KorvoNetworkContentProvider.QueueCachedAssetsCleanup(kept);

        // Drawer and button wait for this download to end, also when it has nothing to fetch. They may show apps that no campaign has.
        if (wanted.Count > 0 || KorvoNetworkCreativesConfiguration.AppNames().Any(app => app.IconURIInfo is { Creatives.Length: > 0 }))
            KorvoNetworkContentProvider.Download(wanted, OnDownloadComplete, queueCleanup: false);
    }

    private static void OnDownloadComplete() => s_OnIntialized.Handlers?.Invoke();

    private sealed class State
    {
        public KorvoNetworkHubCampaignConfiguration? Configuration;
        public KorvoNetworkHubMoreKorvoAdService? MoreKorvoAdService;
        public CachedAd? Interstitial;
        public CachedAd? HubButtonAd;

        /// <summary>The one whose tile has opened the gate.</summary>
        public CachedAd? CurrentCachedAd;
        public KorvoNetworkHubAgeGate? OpenGate;
        public bool SuppressExitGate;
    }
}
