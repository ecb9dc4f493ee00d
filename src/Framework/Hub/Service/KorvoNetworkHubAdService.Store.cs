namespace Framework;

// from a tap on a tile, through the gate, to the app's page
public sealed partial class KorvoNetworkHubAdService
{
    private static readonly EngineEvent<Action> s_OnAgeGateSuccess = new();
    private static readonly EngineEvent<Action> s_OnAgeGateClosed = new();

    public enum eStoreLoading { PRELOAD_STORE = 0, OPEN_PRELOADED_STORE = 1, OPEN_STORE = 2 }

    /// <summary>The gate was passed, and the page has been opened. Like the next, the event holds a handler once.</summary>
    public static event Action OnAgeGateSuccess
    {
        add => s_OnAgeGateSuccess.AddOnce(value);
        remove => s_OnAgeGateSuccess.Remove(value);
    }

    /// <summary>The gate was failed or cancelled.</summary>
    public static event Action OnAgeGateClosed
    {
        add => s_OnAgeGateClosed.AddOnce(value);
        remove => s_OnAgeGateClosed.Remove(value);
    }

    /// <summary>A grown-up has just passed the gate: taps lead straight out.</summary>
    public static bool SuppressExitGate
    {
        get => s_State.Value.SuppressExitGate;
        set => s_State.Value.SuppressExitGate = value;
    }

    public static void AgeGateClosed(AgeGate.eResult result)
    {
        var state = s_State.Value;
        state.OpenGate = null;
        EnableAllTouches();
        if (result != AgeGate.eResult.SUCCESS)
        {
            s_OnAgeGateClosed.Handlers?.Invoke();
            return;
        }
        if ((state.CurrentCachedAd ?? state.Interstitial ?? state.HubButtonAd) is { } ad)
            OpenProductStorePage(ad, eStoreLoading.OPEN_STORE);
        s_OnAgeGateSuccess.Handlers?.Invoke();
    }

    /// <summary>Opens the tapped app's own address, else its store page with a token that tells where the visitor comes from.</summary>
    public static void OpenProductStorePage(CachedAd ad, eStoreLoading loading)
    {
        var (source, kind) = ad.Layout?.Name == eLayout.LargeIcons ? ("Hub", "But") : ("HubInterstitial", "Int");
        string promotion = UserActivity.GetValueForKey(UserActivity.CROSS_PROMO_TYPE) ?? "";
        string url = ad.TappedApp?.Url ?? "";
        string prefix = KorvoNetworkService.Configuration?.CampaignTokenPrefix ?? "";
        var user = KorvoNetworkService.User;
        string token = string.Join('_',
            url.Length > 0 ? prefix.Replace("KN", "DD") : prefix, user?.PlayerTierByLocale, user?.PlayerSpendingTier, promotion, kind, ad.AdEntry.EntryPoint);
        if (loading != eStoreLoading.PRELOAD_STORE)
            UserActivity.PromptStore(token);
        if (url.Length > 0)
        {
            OpenExternalURL(url);
            return;
        }
        if (KorvoNetworkService.Distributer is not { } store || ad.TappedIcon?.StoreKey is not { } key)
            return;
        var parameters = new Dictionary<string, object> { [GooglePlay.CAMPAIGN] = token, [GooglePlay.MEDIUM] = promotion, [GooglePlay.SOURCE] = source };
        if (loading == eStoreLoading.PRELOAD_STORE)
        {
            store.PreloadProductPage(key, parameters);
            return;
        }
        s_State.Value.CurrentCachedAd = null;
        if (loading == eStoreLoading.OPEN_PRELOADED_STORE)
            store.OpenPreloadedProductPage(key, parameters);
        else
            store.OpenProductPage(key, parameters);
    }

    public static void OpenExternalURL(string url) => Utils.OpenUrl(url);

    private static void OnInterstitialAdTapped(UIIcon.IconMetadata? icon) => OnDownloadButtonFired(s_State.Value.Interstitial, icon);

    private static void OnHubButtonAdTapped(UIIcon.IconMetadata? icon)
    {
        if (icon?.AppPosition.ToInvariantText() is { } position)
        {
            UserActivity.AddHubButtonAppTappedPosition(position);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.PARENT_POSITION_NUMBER, position);
        }
        OnDownloadButtonFired(s_State.Value.HubButtonAd, icon);
    }

    /// <summary>The screen has switched its touches off. Unless a gate opens, they come on again here.</summary>
    private static void OnDownloadButtonFired(CachedAd? ad, UIIcon.IconMetadata? icon)
    {
        var state = s_State.Value;
        if (ad is null)
            return;
        if (icon is not null)
            UserActivity.AddToHubTelemery(UserActivity.APP_POSITION, icon.AppPosition.ToInvariantText());
        ad.NbDownloadTapped++;
        UserActivity.TapCTAKNHub();

        // the gate that is open stays the one for the app that it shows
        if (state.OpenGate is not null)
            return;
        ad.TappedIcon = icon;
        if (!ad.AdEntry.ShowExitGate || SuppressExitGate)
        {
            EnableAllTouches();
            OpenProductStorePage(ad, eStoreLoading.OPEN_STORE);
            return;
        }
        if (icon?.IconTexture is { } picture)
        {
            (state.OpenGate, state.CurrentCachedAd) = (new KorvoNetworkHubAgeGate(), ad);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, icon.AppAcronym);
            if (state.OpenGate.Show(ad, AgeGateClosed, picture, ad.TappedApp?.Title))
            {
                TouchManager.Instance.Enabled = false;
                return;
            }
            state.OpenGate = null;
        }
        EnableAllTouches();
    }

    private static void EnableAllTouches()
    {
        TouchManager.Instance.Enabled = true;
        EnabledHubTouches();
    }
}
