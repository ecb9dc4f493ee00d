/*
 * Carries one ad request to the hub and the hub's answers back to the game. The Load methods have
 * KorvoNetworkHubAdService prepare a hub, CallService puts it on the screen, and the statuses of
 * the static HubAdStatusUpdated event become calls to the base class or the listener. That event
 * names no entry, so a handler hears it for whatever hub is at work and is subscribed only between
 * OnEnable and OnDisable. Display pauses the sound and opens the telemetry session; dismissal
 * undoes both and ends the request.
 */
using Korvo.Advertisements.Services;
using static Korvo.Advertisements.Services.AdStatusListener;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Framework;

/// <summary>Has the hub prepared and shown, and tells the advertisements, the reports and the game's sound what it does.</summary>
public sealed class KorvoNetworkHubAdHandler : AdHandler
{
    /// <summary>
    /// Set only when a pause found the music unmuted, and kept until UnPauseAudio. Music that was
    /// already muted thus stays off when the hub closes; the effects have a flag of their own, as
    /// either can be muted alone.
    /// </summary>
    private static readonly EngineLocal<bool> s_HasPausedMusic = new();
    private static readonly EngineLocal<bool> s_HasPausedEffects = new();

    private bool IsHubButton => AdType == AdConfig.AdType.HubButton;

    protected override void OnEnable() => KorvoNetworkHubAdService.HubAdStatusUpdated += OnAdStatusReceived;

    protected override void OnDisable() => KorvoNetworkHubAdService.HubAdStatusUpdated -= OnAdStatusReceived;

    /// <summary>A poster leaves the game's sound on.</summary>
    public static void PauseAudio(AdConfig.AdType type)
    {
        // Leaving here sets no flag, so a later UnPauseAudio has nothing to start on a poster's
        // account.
        if (type == AdConfig.AdType.Interstitial || AudioManager.Instance is not { } audio)
            return;
        if (!audio.IsMusicMuted)
        {
            audio.PauseUIMusic();
            audio.PauseMusic();
            s_HasPausedMusic.Value = true;
        }
        if (!audio.IsSFXMuted)
        {
            audio.PauseVOSFX();
            audio.PauseAllLoopingSFX();
            s_HasPausedEffects.Value = true;
        }
    }

    /// <summary>Only what the hub has paused.</summary>
    public static void UnPauseAudio()
    {
        if (s_HasPausedMusic.Value)
        {
            AudioManager.Instance?.PlayMusic();
            AudioManager.Instance?.PlayUIMusic();
        }
        if (s_HasPausedEffects.Value)
        {
            AudioManager.Instance?.ResumeVOSFX();
            AudioManager.Instance?.ResumeAllLoopingSFX();
        }
        // Reset even when there is no AudioManager, so a second call does nothing until PauseAudio
        // has run again.
        s_HasPausedMusic.Value = s_HasPausedEffects.Value = false;
    }

    protected override void LoadInterstitialAd(string id) => KorvoNetworkHubAdService.CacheInterstitialAd(m_AdBeingProcessed);

    /// <summary>
    /// Film and poster share the service's interstitial slot, so preparing one drops the other. The
    /// entry, not the id, tells the service what is wanted.
    /// </summary>
    protected override void LoadVideoAd(string id) => KorvoNetworkHubAdService.CacheInterstitialAd(m_AdBeingProcessed);

    protected override void LoadHubButtonAd(string id) => KorvoNetworkHubAdService.CacheHubButtonAd(m_AdBeingProcessed);

    /// <summary>
    /// Needs a hub whose creative is ready: otherwise the service's Play methods throw
    /// InvalidOperationException.
    /// </summary>
    protected override void CallService()
    {
        base.CallService();
        // The button's path leaves HubTrigger alone, because on dismissal the service compares it
        // with HUB_BUTTON_TAPPED to decide whether the button manager is called back.
        if (IsHubButton)
        {
            UserActivity.AddToHubTelemery(UserActivity.OPEN_REASON, "Player");
            KorvoNetworkHubAdService.PlayHubButtonAd();
            return;
        }
        KorvoNetworkHubWrapper.HubTrigger = eHubTrigger.AUTOMATIC;
        UserActivity.AddToHubTelemery(UserActivity.OPEN_REASON, UserActivity.AUTOMATIC);
        UserActivity.AddToHubTelemery(UserActivity.ICON_BUTTON_TAPPED, UserActivity.AUTOMATIC);
        KorvoNetworkHubAdService.PlayInterstitialAd();
    }

    protected override void OnCallbackReceived(AdStatusListener listener)
    {
        base.OnCallbackReceived(listener);
        if (listener.Status != AD_CACHE_TIME_OUT)
            return;
        if (IsHubButton)
            KorvoNetworkHubAdService.ClearHubButtonAdCache();
        else
            KorvoNetworkHubAdService.ClearInterstitialAdCache();

        // clearing drops all who listen, and the walk goes on
        OnEnable();
    }

    private void OnAdStatusReceived(eAdvertisementServiceStatus status)
    {
        // The event is static, so it can still reach a handler whose object is gone.
        if (IsDestroyed)
            return;
        switch (status)
        {
            case AD_DISPLAYED: OnDisplayed(); break;
            case AD_DISMISSED: OnDismissed(); break;
            case AD_CACHE_SUCCESS: CacheSuccess(""); break;
            case AD_CACHE_FAILED: CacheFailed(""); break;
            case AD_STOPPED: ThirdPartyCacheFailed(""); break;
            case AD_CLICKED_BY_USER: m_Listener.SendServiceStatus(status); break;
        }
    }

    /// <summary>
    /// Entry point and place are reported first because they count for the events that follow.
    /// PlaceOf cuts the button's name out of the location: "HubButtonShop" is reported as "Shop".
    /// </summary>
    private void OnDisplayed()
    {
        KorvoNetworkHubAdService.Report(UserActivity.ENTRY_POINT, m_AdBeingProcessed.EntryPoint);
        KorvoNetworkHubAdService.Report(UserActivity.ENTRY_POINT_DETAILS, KorvoNetworkHubAdService.PlaceOf(m_AdBeingProcessed));
        PauseAudio(AdType);
        m_Listener.SendServiceStatus(AD_DISPLAYED);
        if (IsHubButton)
        {
            UserActivity.OpenHub();
            return;
        }
        UserActivity.OpenInterstitial();
        // For the button this property is set at the tap instead, from the position of the tile.
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.PARENT_POSITION_NUMBER, UserActivity.GetCurrentSessionInterstitialCount());
    }

    /// <summary>
    /// The connection and duration values go in before the close call, so that they belong to the
    /// session being closed. The service clears the slot and its listeners right after this status,
    /// so nothing more arrives until OnEnable subscribes again.
    /// </summary>
    private void OnDismissed()
    {
        UnPauseAudio();
        UserActivity.AddToHubTelemery(UserActivity.CONNECTION_STATUS, KorvoInternetReachability.Instance.IsInternetReachable ? "online" : "offline");
        UserActivity.AddToHubTelemery(UserActivity.CONNECTION_TYPE, Network.Kind == NetworkKind.Local ? "wifi" : "cellular");
        UserActivity.AddToHubTelemery(UserActivity.TOTAL_DURATION, GetAdDuration().ToInvariantText());
        if (IsHubButton)
            UserActivity.CloseHub();
        else
            UserActivity.CloseInterstitial();
        AgeGateTelemetry.ClearAgeGateTelemetry();
        AdShowSuccess(AdRewardInfo.eRewardResult.NONE);
    }
}
