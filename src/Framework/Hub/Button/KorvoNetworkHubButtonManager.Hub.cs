/*
 * Leads from a tap on the button to the hub, which is shown once a preload for the button's place
 * succeeds. ShowHubButton registers that place and preloads it, and success brings the button. A
 * tap runs through OpenKorvoNetworkHub, and the age gate if configured, to OpenHub, which sets
 * m_IsOpeningHub and preloads again, so that OnPreloadComplete goes on to the hub. m_LocationCache
 * names the place throughout; while it is empty, nothing is preloaded or opened. ForgetTap drops a
 * waiting tap when the preload fails, the screen is covered or the place is forgotten.
 */
using System.Globalization;
using Korvo.Advertisements.Configurations;
using Korvo.Advertisements.Services;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonConfig;

namespace Korvo.KorvoNetwork.Hub.Button;

// the way from the button to the hub, which the advertisements keep ready and show, and what is reported of it
public partial class KorvoNetworkHubButtonManager
{
    public const string HUB_BUTTON_LOCATION_NAME = "HubButton";
    /// <summary>
    /// The place, then HUB_BUTTON_LOCATION_NAME: "MainMenu" becomes "MainMenuHubButton".
    /// </summary>
    public const string HUB_BUTTON_LOCATION_FORMAT = "{0}{1}";
    public const string TELEMETRY_HUB_BUTTON_TAPPED = "KorvoNetworkHubButton.ButtonTapped";
    public const string TELEMETRY_HUB_BUTTON_IMAGE_TAPPED = "KorvoNetworkHubButton.{0}_Tapped";
    public const string KORVO_NETWORK_BUTTON_SHOWED = "DisplayKNButton";

    private const string GATE_VIEW = "MORE_APPS_BUTTON_VERIFICATION";
    private const string GATE_ACTION = "GO_TO_" + GATE_VIEW;

    /// <summary>
    /// Kept so that ConfigurationOnUpdated can add the same entry again without another
    /// ShowHubButton.
    /// </summary>
    private AdConfig.AdEntry m_HubButtonAdEntry = AdConfig.AdEntry.Empty;

    /// <summary>Whose icon she has tapped: the icons go on changing beneath the gate.</summary>
    private string m_TappedApp = "";

    /// <summary>A tap waits for the hub to get ready.</summary>
    private bool m_IsOpeningHub;
    private Action? m_KorvoNetworkHubButtonTappedCallback;
    private Action? m_KorvoNetworkHubButtonOpeningCallback;
    private Action? m_KorvoNetworkHubButtonFinishedCallback;

    /// <summary>
    /// Raised offline too, so neither Opening nor Finished need follow.
    /// </summary>
    public event Action OnKorvoNetworkHubButtonTapped
    {
        add => Callbacks.AddOnce(ref m_KorvoNetworkHubButtonTappedCallback, value);
        remove => m_KorvoNetworkHubButtonTappedCallback -= value;
    }

    public event Action OnKorvoNetworkHubButtonOpening
    {
        add => Callbacks.AddOnce(ref m_KorvoNetworkHubButtonOpeningCallback, value);
        remove => m_KorvoNetworkHubButtonOpeningCallback -= value;
    }

    /// <summary>The hub has closed, or the gate before it has refused.</summary>
    public event Action OnKorvoNetworkHubButtonFinished
    {
        add => Callbacks.AddOnce(ref m_KorvoNetworkHubButtonFinishedCallback, value);
        remove => m_KorvoNetworkHubButtonFinishedCallback -= value;
    }

    /// <summary>How the advertisements call the button of the current place.</summary>
    private string AdLocation => string.Format(CultureInfo.InvariantCulture, HUB_BUTTON_LOCATION_FORMAT, m_LocationCache, HUB_BUTTON_LOCATION_NAME);

    private static AdWrapperConfiguration? HubConfiguration
        => AdvertisementHelper.GetAdServiceFromName(KorvoNetworkHubWrapper.MODULE_KEY)?.Advertisement.Configuration;

    /// <summary>The button has been tapped.</summary>
    public void OpenKorvoNetworkHub()
    {
        // Read before the handlers run, since one of them may remove the button.
        m_TappedApp = m_KorvoNetworkHubButton.Exists() ? m_KorvoNetworkHubButton.ShownApp : "";
        KorvoNetworkHubButtonTappedCallback();
        if (!IsOnline)
            return;
        if (Configuration is { UseButtonAgeGate: true })
            FlowManager.Instance.TriggerAction(GATE_ACTION, new() { ["CLOSED_ACTION"] = (Action<AgeGate.eResult>)OnAgeGateClosed });
        else
            OpenHub();
    }

    public void KorvoNetworkHubButtonTappedCallback()
    {
        // Logged before the handlers: one that removes the button and clears the cache would take
        // the location from the event.
        LogTelemetryEventWithLocation(TELEMETRY_HUB_BUTTON_TAPPED, null);
        m_KorvoNetworkHubButtonTappedCallback?.Invoke();
    }

    public void KorvoNetworkHubButtonOpeningCallback() => m_KorvoNetworkHubButtonOpeningCallback?.Invoke();

    public void KorvoNetworkHubButtonFinishedCallback()
    {
        m_KorvoNetworkHubButtonFinishedCallback?.Invoke();
        // Checked after the handlers, which may have reset the entry. The lists in it compare by
        // reference, but a table that leaves everything out takes over Empty's own list and so
        // equals Empty: no timer starts for it.
        if (m_LocationEntry != LocationEntry.Empty)
            m_TappedTimeoutTimer?.Start();
    }

    public void LogTelemetryEventWithLocation(string eventName, Dictionary<string, string>? parameters)
    {
        // Writes into the caller's dictionary, replacing a "location" already there; one is made
        // only when there is a place to report.
        if (m_LocationCache.Length > 0)
            (parameters ??= [])["location"] = m_LocationCache;
        KorvoTelemetry.LogEvent(eventName, parameters);
    }

    public void LogShowButtonTelemetry()
    {
        var apps = Configuration?.Apps ?? [];
        string from = FlowManager.Current?.LastActiveViewKey ?? "";
        // Lists the configured apps, not the icon in view, each cut at its first underscore:
        // "abc_x" is sent as "abc". A view key with both LANDING_PAGE and SETTINGS in it counts as
        // LandingPage.
        KorvoTelemetry.LogEvent(KORVO_NETWORK_BUTTON_SHOWED, new()
        {
            ["location"] = m_LocationCache,
            ["nb_icon_displayed"] = apps.Count.ToInvariantText(),
            ["list_icon_displayed"] = string.Join(',', apps.Select(app => app.Split('_')[0])),
            ["entry_point"] = CameFrom("CROSS_PROMO_DRAWER") || CameFrom("LANDING_PAGE") ? "LandingPage" : CameFrom("SETTINGS") ? "Settings" : "GameLoop",
            [UserActivity.BUTTON_ANIMATION] = CurrentButtonAnimationName,
        });

        bool CameFrom(string view) => from.Contains(view, StringComparison.Ordinal);
    }

    /// <summary>
    /// Needs m_LocationCache set, as AdLocation is built from it, and runs before the preload that
    /// asks for this location.
    /// </summary>
    private void CheckForHubButtonAdLocation(KorvoNetworkHubButtonConfiguration configuration, LocationEntry entry)
    {
        m_HubButtonAdEntry = AdConfig.AdEntry.Empty with
        {
            Location = AdLocation,
            EntryPoint = nameof(AdConfig.AdType.HubButton),
            Type = nameof(AdConfig.AdType.HubButton),
            Enabled = true,
            ShowExitGate = configuration.ShowExitGate,
            PaidFrequency = entry.EnabledForPaidUser ? 1 : 0,
        };
        RegisterAdLocation();
    }

    private void RegisterAdLocation()
    {
        if (HubConfiguration is not { } hub)
            return;
        hub.Updated += ConfigurationOnUpdated;
        hub.AddLocation(m_HubButtonAdEntry);
    }

    // a new document knows only its own places
    private void ConfigurationOnUpdated(DynamicConfiguration configuration) => RegisterAdLocation();

    private void PreloadAdvertisement()
    {
        // AdLocation would otherwise be a bare "HubButton", which belongs to no place.
        if (m_LocationCache.Length == 0)
            return;
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        AdvertisementHelper.PreloadAdvertisement(AdLocation, ignorePlaytimeTimer: true);
    }

    private void OnPreloadComplete(bool success, string location)
    {
        // Only the hub behind this button counts. A poster for another place may be ready although a parent has switched the button off.
        if (location != AdLocation)
            return;
        // The subscription outlives a failure, so a later success for this place can still bring
        // the button.
        if (!success)
        {
            // or the hub would open by itself, at the next preload
            ForgetTap();
            return;
        }
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        if (!IsKorvoNetworkHubButtonVisible())
            ShowKorvoNetworkHubButtonFromCache();
        if (!m_IsOpeningHub)
            return;
        // Cleared before the hub is shown, or the preload after its dismissal would open it again.
        // ForgetTap won't do here: it would also take back HubTrigger.
        m_IsOpeningHub = false;
        KorvoNetworkHubButtonOpeningCallback();
        UserActivity.AddToHubTelemery(UserActivity.BUTTON_ANIMATION, CurrentButtonAnimationName);
        AdvertisementHelper.ShowAdvertisement(AdLocation, 0f, "", ignoreTimers: true);
    }

    private void OnAdstatusReceived(AdStatusListener listener)
    {
        // Any dismissed advertisement but a reward gets the hub ready again, not the hub's own
        // alone.
        if (AdvertisementHelper.CurrentAdType != AdConfig.AdType.Reward && listener.Status == AdStatusListener.eAdvertisementServiceStatus.AD_DISMISSED)
            PreloadAdvertisement();
    }

    private void OnAgeGateClosed(AgeGate.eResult result)
    {
        if (FlowManager.Instance.LastActiveViewKey != GATE_VIEW)
            return;
        if (result == AgeGate.eResult.SUCCESS)
            OpenHub();
        else
            KorvoNetworkHubButtonFinishedCallback();
    }

    private void OpenHub()
    {
        // The screen may have closed while the gate was up, and its place been forgotten.
        if (m_LocationCache.Length == 0)
            return;
        if (m_TappedApp.Length > 0)
        {
            UserActivity.AddToHubTelemery(UserActivity.ICON_BUTTON_TAPPED, m_TappedApp);
            LogTelemetryEventWithLocation(string.Format(CultureInfo.InvariantCulture, TELEMETRY_HUB_BUTTON_IMAGE_TAPPED, m_TappedApp), null);
        }
        KorvoNetworkHubWrapper.HubTrigger = eHubTrigger.HUB_BUTTON_TAPPED;
        // Set before the preload, whose answer may come within the call and is judged by this
        // flag.
        m_IsOpeningHub = true;
        PreloadAdvertisement();
    }

    private void ForgetTap()
    {
        // Takes back the trigger only while a tap waits. OnUpdate calls this in each frame that
        // the screen is covered, and by the time the hub is shown the flag is down, so its trigger
        // stays.
        if (m_IsOpeningHub && KorvoNetworkHubWrapper.HubTrigger == eHubTrigger.HUB_BUTTON_TAPPED)
            KorvoNetworkHubWrapper.HubTrigger = eHubTrigger.NONE;
        m_IsOpeningHub = false;
    }
}
