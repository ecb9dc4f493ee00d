namespace Framework;

/// <summary>One app's icon in the drawer, and the way from a tap on it through the gate to its store page.</summary>
public sealed class CrossPromoItem : Component
{
    public const float DEFAULT_DPI = 132f;

    private const string DRAWER = "Drawer";
    private const int STANDARD_SIZE = 128;

    [Authored] public UIButton? m_Button;
    [Authored] public Renderer? m_Image;

    /// <summary>Switched off until it gets its picture.</summary>
    [Authored] public Renderer? m_Highlight;

    private readonly Dictionary<string, object> m_StoreParameters = [];
    private readonly DurationTracker m_AgeGateDurationTracker = new();
    private Texture? m_AgeGateImage;
    private string? m_StoreKey;
    private Action<string?>? m_ButtonFired;
    private FlowManager.BackButtonPressed? m_SavedAndroidBackButtonPressed;

    public enum eStoreLoading { PRELOAD_STORE = 0, OPEN_PRELOADED_STORE = 1, OPEN_STORE = 2 }

    /// <summary>With the app's code. A handler is held once.</summary>
    public event Action<string?> ButtonFired
    {
        add => Callbacks.AddOnce(ref m_ButtonFired, value);
        remove => m_ButtonFired -= value;
    }

    /// <summary>The screen's density in whole multiples of the standard one.</summary>
    public static int ScreenScale => Screen.DotsPerInch <= 0f ? 1 : (int)(Screen.DotsPerInch / DEFAULT_DPI);

    public UIButton? Button => m_Button;

    /// <summary>Looked for when it is needed: a container switches the item on before it knows whose it is.</summary>
    public ScrollDataItem? ParentScrollDataItem => field ??= Owner.Parent?.Get<ScrollDataItem>() ?? Owner.Parent?.Get<ItemContainer>()?.ScrollDataItem;

    protected override void OnCreate() => m_Button?.ButtonFiredResponse += OnButtonFired;

    protected override void OnDestroy()
    {
        m_Button?.ButtonFiredResponse -= OnButtonFired;
        m_ButtonFired = null;
    }

    public static Vector3 GetButtonResolution()
    {
        int resolution = CrossPromoDrawer.Current?.Configuration.StandardImageResolution ?? CrossPromoConfiguration.Defaults.STANDARD_IMAGE_RESOLUTION;
        int size = ScreenScale * (resolution / STANDARD_SIZE) * STANDARD_SIZE;
        return new(size, size, 1f);
    }

    public static string? GetStoreRegionCode() => StoreLocalization.Locale.CountryCode is { Length: > 0 } code ? code.ToLowerInvariant() : null;

    public void SetStore(string? storeKey) => m_StoreKey = storeKey;

    /// <summary>They stay the caller's. For one that is missing, the one before stays.</summary>
    public void SetTextures(Texture? icon, Texture? mask, Texture? highlight)
    {
        m_AgeGateImage = icon;
        if (icon != null)
            m_Image?.Material.MainTexture = icon;
        if (mask != null)
            m_Image?.Material.SetTexture("_SrcTex", mask);
        if (highlight == null || m_Highlight == null)
            return;
        m_Highlight.Material.MainTexture = highlight;
        m_Highlight.Enabled = true;
    }

    public void OnButtonFired()
    {
        if (!Touches.AreDeliberate || CrossPromoDrawer.Current is not { } drawer)
            return;
        if (drawer.Configuration.DisableAppButtonUntilLoaded && m_AgeGateImage == null)
            return;
        m_ButtonFired?.Invoke(ParentScrollDataItem?.ItemId);
        string code = ParentScrollDataItem?.ItemId ?? "";
        if (drawer.Configuration[code] is not { TrayIconImagePath: { } path } app)
        {
            Dekorvo.LogError(CrossPromoController.DEKORVO_KEY, $"The tap on \"{code}\" opens nothing: the documents name no icon for it.");
            return;
        }
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppName, path.Split('_')[0]);
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppNameDetails, path);
        KorvoTelemetry.LogEvent("TapIconCrossPromoDrawer", new() { ["app"] = code });
        DrawerUserActivity.IconTapped(code, path);

        // such an app is only an idea, and has no page yet
        if (app.CheckUserInterest)
            KorvoNetworkHubUserInterestService.PresentPopup(m_AgeGateImage, KorvoNetworkHubUserInterestView.eLocation.Drawer, TappableHubAsset.eType.Ico);
        else if (string.IsNullOrEmpty(m_StoreKey))
            Dekorvo.LogError(CrossPromoController.DEKORVO_KEY, $"The tap on \"{code}\" opens nothing: the creatives name no \"StoreKey\" for it.");
        else if (drawer.Configuration.ShowAgeGate && !drawer.SuppressExitGate)
            ShowAgeGate(drawer, code, app);
        else
            OpenProductPage(eStoreLoading.OPEN_STORE);
    }

    public void OpenProductPage(eStoreLoading loadType)
    {
        if (CrossPromoDrawer.Current is not { } drawer || KorvoNetworkService.Distributer is not { } store || m_StoreKey is not { } key)
            return;
        var user = KorvoNetworkService.User;
        string token = $"{KorvoNetworkService.Configuration?.CampaignTokenPrefix}_{user?.PlayerTierByLocale}_{user?.PlayerSpendingTier}_Ico_Dra_{drawer.CurrentLocationName}";
        m_StoreParameters.Clear();
        m_StoreParameters[GooglePlay.CAMPAIGN] = token;
        m_StoreParameters[GooglePlay.MEDIUM] = "Ico";
        m_StoreParameters[GooglePlay.SOURCE] = DRAWER;
        if (loadType == eStoreLoading.PRELOAD_STORE)
        {
            store.PreloadProductPage(key, m_StoreParameters);
            return;
        }
        DrawerUserActivity.PromptStore(token);
        DrawerUserActivity.OpenKNPromptDrawer();
        if (loadType == eStoreLoading.OPEN_STORE)
            store.OpenProductPage(key, m_StoreParameters);
        else
            store.OpenPreloadedProductPage(key, m_StoreParameters);
    }

    public void AgeGateSucceeded()
    {
        GiveBackKeyBack();
        OpenProductPage(eStoreLoading.OPEN_STORE);
        CrossPromoDrawer.Current?.ShouldSuppressExitGate();
    }

    public void OnAgeGateClosed(AgeGate.eResult result)
    {
        GiveBackKeyBack();
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CloseReason, result.ToString());
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, m_AgeGateDurationTracker.End(unTruncated: false).ToInvariantText());
        AgeGateTelemetry.CloseExitGate();
    }

    private void ShowAgeGate(CrossPromoDrawer drawer, string code, CrossPromoAppData app)
    {
        var gate = new AgeGateBuilder { ChallengeType = AgeGate.eChallengeType.EXIT_SHAPE_IMAGE };
        gate.Succeeded += AgeGateSucceeded;
        gate.Closed += OnAgeGateClosed;
        if (drawer.Configuration.ShowAgeGateImage)
            gate.ChallengeParameters[PictureChallenge.Keys.IMAGE_SHAPE_GATE] = m_AgeGateImage;
        gate.ChallengeParameters[PictureChallenge.Keys.MESSAGE_DISPLAY_DELAY_DURATION] = drawer.Configuration.AgeGateMessageDisplayDelay;
        gate.ChallengeParameters[PictureChallenge.Keys.APP_NAME] = app.AppFullTitle;
        gate.FlowParameters[AgeGateView.FlowParameterKeys.AGE_GATE_FIRING_LOCATION] = drawer.CurrentLocationName;

        // The flow may refuse the gate. Then it never closes, and nobody would end what is begun below.
        if (!gate.ShowAgeGate())
            return;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, DRAWER);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, drawer.CurrentLocationName);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, app.TrayIconImagePath ?? "");
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, code);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.HubType, DRAWER);
        m_AgeGateDurationTracker.Begin(unTruncated: false);
        AgeGateTelemetry.OpenExitGate();
        m_SavedAndroidBackButtonPressed = FlowManager.Instance.OnBackButtonPressed;
        FlowManager.Instance.OnBackButtonPressed = null;
    }

    private void GiveBackKeyBack()
    {
        if (m_SavedAndroidBackButtonPressed != null)
            FlowManager.Current?.OnBackButtonPressed = m_SavedAndroidBackButtonPressed;
        m_SavedAndroidBackButtonPressed = null;
    }
}
