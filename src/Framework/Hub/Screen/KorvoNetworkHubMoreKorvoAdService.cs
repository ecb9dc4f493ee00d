/*
 * Turns the life of one hub screen into service statuses. Cache unloads the last screen, builds a
 * new one from a template and lets it prepare the ad; Show then displays that same screen, so
 * Cache has to come first. The screen's events return to the private handlers, which pass them on
 * as statuses or raise ButtonTapped and AdDismissed. Cache and Show share m_Callback, so a status
 * goes to the callback given last.
 */
using System.Globalization;
using static Framework.KorvoNetworkHardwareSettings;
using static Framework.KorvoNetworkHubAdService;
using static Korvo.Advertisements.Services.AdStatusListener;

namespace Framework;

/// <summary>Builds and destroys the hub's screen, and tells what happens on it as the statuses of a service.</summary>
public sealed class KorvoNetworkHubMoreKorvoAdService
{
    public const string LANDSCAPE_PLAYER_PATH = "Prefabs/Hub/Landscape/{0}/KorvoNetworkHubMoreKorvo";
    public const string PORTRAIT_PLAYER_PATH = "Prefabs/Hub/Portrait/{0}/KorvoNetworkHubMoreKorvo";

    private static readonly EngineLocal<KorvoNetworkHubLayoutConfiguration> s_LayoutConfiguration = new(() => new());

    private Action<eAdvertisementServiceStatus>? m_Callback;

    public KorvoNetworkHubMoreKorvoAdService() => new LocalizedHeaderRequest().Init();

    public event Action<UIIcon.IconMetadata?>? ButtonTapped;

    /// <summary>
    /// Raised on dismissal whether or not the screen was ever displayed, and before it is unloaded,
    /// so listeners can still reach MoreKorvoHub.
    /// </summary>
    public event Action? AdDismissed;

    public static KorvoNetworkHubLayoutConfiguration LayoutConfiguration => s_LayoutConfiguration.Value;

    public bool MoreKorvoIsShowing { get; private set; }

    /// <summary>Inactive while it is only prepared.</summary>
    public KorvoNetworkHubMoreKorvo? MoreKorvoHub { get => field.Exists() ? field : null; private set; }

    /// <summary>The shape for which there is always a template.</summary>
    internal static ePlayerAspect FallbackAspect => IsPortrait ? ePlayerAspect._3x4 : ePlayerAspect._4x3;

    public KorvoNetworkHubLayoutConfiguration.Layout GetRandomLayout(AdConfig.AdEntry entry, AdConfig.AdType type)
        => LayoutConfiguration.GetRandomLayout(entry, type);

    /// <summary>A new screen takes the place of the last one. The callback hears, at once or later, whether it is ready.</summary>
    public void Cache(Action<eAdvertisementServiceStatus>? callback, CachedAd ad)
    {
        // Stored before the screen starts, because it may answer within its own Cache call and the
        // handlers read this field.
        m_Callback = callback;
        SetupHubPopup(ad).Cache(ad);
    }

    public void Show(Action<eAdvertisementServiceStatus>? callback, CachedAd ad)
    {
        m_Callback = callback;
        MoreKorvoHub?.Show(ad);
    }

    public bool IsCached(CachedAd ad) => MoreKorvoHub?.IsCached(ad) == true;

    public void EnableTouches() => MoreKorvoHub?.EnableTouches();

    public void DisableTouches() => MoreKorvoHub?.DisableTouches();

    public void UnLoadPopup()
    {
        if (MoreKorvoHub is not { } screen)
            return;
        // The handlers come off before Unload, so nothing the screen raises on its way out is
        // reported as a status or leads back into this method. The list must match the one in
        // SetupHubPopup.
        screen.OnAdCacheSucceeded -= OnAdCacheSucceeded;
        screen.OnAdCacheFailed -= OnAdCacheFailed;
        screen.OnAdDismissed -= OnAdDismissed;
        screen.OnAdDisplayed -= OnAdDisplayed;
        screen.OnDownloadTapped -= OnDownloadTapped;
        screen.Unload();
    }

    private KorvoNetworkHubMoreKorvo SetupHubPopup(CachedAd ad)
    {
        UnLoadPopup();
        // Only a HubButton ad tries the player's own aspect first; other types go straight to the
        // fallback, as does a HubButton ad whose aspect has no template. Upright, the fallback
        // path is Prefabs/Hub/Portrait/_3x4/KorvoNetworkHubMoreKorvo. The old screen is already
        // unloaded if this throws.
        var template = (ad.AdEntry.AdType() == AdConfig.AdType.HubButton ? Resources.Load<Template>(PathFor(PlayerAspect)) : null)
            ?? Resources.Load<Template>(PathFor(FallbackAspect))
            ?? throw new InvalidOperationException($"The hub has no screen: register the template '{PathFor(FallbackAspect)}'.");
        var screen = MoreKorvoHub = template.Instantiate<KorvoNetworkHubMoreKorvo>();
        screen.OnAdCacheSucceeded += OnAdCacheSucceeded;
        screen.OnAdCacheFailed += OnAdCacheFailed;
        screen.OnAdDismissed += OnAdDismissed;
        screen.OnAdDisplayed += OnAdDisplayed;
        screen.OnDownloadTapped += OnDownloadTapped;
        return screen;

        static string PathFor(ePlayerAspect aspect) => string.Format(CultureInfo.InvariantCulture, IsPortrait ? PORTRAIT_PLAYER_PATH : LANDSCAPE_PLAYER_PATH, aspect);
    }

    private void OnAdCacheSucceeded() => m_Callback?.Invoke(eAdvertisementServiceStatus.AD_CACHE_SUCCESS);

    private void OnAdCacheFailed() => m_Callback?.Invoke(eAdvertisementServiceStatus.AD_CACHE_FAILED);

    private void OnAdDisplayed()
    {
        MoreKorvoIsShowing = true;
        m_Callback?.Invoke(eAdvertisementServiceStatus.AD_DISPLAYED);
    }

    private void OnAdDismissed()
    {
        // Read before the reset, since it decides below whether AD_STOPPED is sent: a screen that
        // was displayed ends with AdDismissed alone.
        bool wasShowing = MoreKorvoIsShowing;
        MoreKorvoIsShowing = false;
        AdDismissed?.Invoke();
        UnLoadPopup();

        // no app was left to try: unless that is said, all other requests wait for this one's time to run out
        if (!wasShowing)
            m_Callback?.Invoke(eAdvertisementServiceStatus.AD_STOPPED);
    }

    private void OnDownloadTapped(UIIcon.IconMetadata? icon)
    {
        // Touches go off before the listeners run, and stay off until EnableTouches is called from
        // outside.
        DisableTouches();
        ButtonTapped?.Invoke(icon);
    }
}
