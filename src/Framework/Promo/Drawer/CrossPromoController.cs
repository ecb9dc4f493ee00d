namespace Framework;

/// <summary>The drawer's rules: when its tray is hidden, closed or open, and what is reported of that.</summary>
public sealed partial class CrossPromoController : Component
{
    public const string DEKORVO_KEY = "CrossPromoDrawer";
    public const string DISPLAY_CROSS_PROMO_DRAWER_EVENT_NAME = "DisplayCrossPromoDrawer";
    public const string CLOSE_CROSS_PROMO_DRAWER_EVENT_NAME = "CloseCrossPromoDrawer";

    private readonly List<string> m_CurrentAppNamesTapped = [];
    private CrossPromoDrawer m_Drawer = null!;
    private CrossPromoUI? m_CrossPromoUI;
    private Action<List<string>>? m_OnCrossPromoControllerCloseAction;
    private float m_AutoOpenTimer;
    private bool m_PauseAutoOpen = true;
    private eTelemetryOpenReason m_CurrentOpenReason;
    private DateTime m_TrayOpenTime;

    /// <summary>The tray button is the tab by which a closed tray is opened.</summary>
    public enum eState
    {
        HIDE_WITH_TRAY_BUTTON = 0,
        HIDE_IMMEDIATE_WITH_TRAY_BUTTON = 1,
        HIDE_WITHOUT_TRAY_BUTTON = 2,
        HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON = 3,
        SHOW = 4,
    }

    public enum eTelemetryOpenReason { automatic = 0, player = 1, startOpen = 2 }

    public enum eTelemetryCloseReason { automatic = 0, player = 1 }

    /// <summary>The tray hides; with the codes of the apps that were tapped since it last did. A handler is held once.</summary>
    public event Action<List<string>> OnCrossPromoControllerCloseAction
    {
        add => Callbacks.AddOnce(ref m_OnCrossPromoControllerCloseAction, value);
        remove => m_OnCrossPromoControllerCloseAction -= value;
    }

    /// <summary>A location is enabled.</summary>
    public bool IsActive => CurrentLocation != null;

    public CrossPromoLocation? CurrentLocation { get; private set; }

    public string CurrentLocationName { get; private set; } = "";

    public eState CurrentState { get; private set; } = eState.HIDE_WITHOUT_TRAY_BUTTON;

    internal CrossPromoConfiguration Configuration => m_Drawer.Configuration;

    protected override void OnCreate()
    {
        m_Drawer = GetInParents<CrossPromoDrawer>() ?? throw new InvalidOperationException("The controller must be made by its drawer.");
        m_ScrollItemController?.ScrollVelocity = m_ScrollSpeed;
        m_InitialScrollItemPadding = m_ScrollItemController?.FixedPadding ?? 0f;
        KorvoInternetReachability.Instance.RegisterCallback(OnInternetReachabilityChanged);
    }

    protected override void OnUpdate()
    {
        UpdateScrolling();
        if (m_PauseAutoOpen || CurrentState == eState.SHOW || Configuration.AutoOpenTime == 0f)
            return;
        m_AutoOpenTimer += Time.Delta;
        if (m_AutoOpenTimer <= Configuration.AutoOpenTime)
            return;
        m_AutoOpenTimer = 0f;
        Open(eTelemetryOpenReason.automatic);
    }

    protected override void OnDestroy()
    {
        KorvoInternetReachability.Current?.UnRegisterCallback(OnInternetReachabilityChanged);
        foreach (var texture in m_Textures.Values)
            texture.Destroy();
    }

    /// <summary>Takes the interface over, which goes with this object, and fetches the icons.</summary>
    public void Init(CrossPromoUI? crossPromoUI)
    {
        KorvoNetworkContentProvider.RequiresCachedAssetCleanup();
        m_CrossPromoUI = crossPromoUI;
        crossPromoUI?.TrayScaleChange += OnTrayScaleChange;
        crossPromoUI?.Visible += OnSetVisible;
        crossPromoUI?.Invisible += OnSetInvisible;
        crossPromoUI?.TrayButtonFired += OnTrayButtonFired;
        crossPromoUI?.HideButtonFired += OnHideButtonFired;
        DownloadTextures(Configuration);
    }

    public void Enable(string location, CrossPromoConfiguration config)
    {
        if (location.Length == 0 || !config.Locations.TryGetValue(location, out var place))
        {
            Dekorvo.LogErrorFormat(DEKORVO_KEY, "Location '{0}' was triggered to be Enabled but that location was not found in the CrossPromo.json", location);
            return;
        }

        // by its name: every reading of the document makes the locations anew
        if (location == CurrentLocationName)
        {
            Dekorvo.LogErrorFormat(DEKORVO_KEY, "Location '{0}' has already been Enabled and another Enable on this location was attempted. "
                + "Make sure to call Disable() before trying to Enable another location.", location);
            return;
        }
        if (IsActive)
        {
            Dekorvo.LogWarningFormat(DEKORVO_KEY, "Location '{0}' has already been Enabled and an Enable on location {1} was attempted. "
                + "Calling Disable() on Location '{0}'. Make sure to Disable a location before Enabling another.", CurrentLocationName, location);
            Disable();
        }
        else if (!place.Enabled)
        {
            Disable();
            return;
        }
        Begin(location, place);
    }

    public void Disable()
    {
        if (m_CrossPromoUI is { IsVisible: false })
            m_CrossPromoUI.SetVisible(visible: true, instant: true);
        ReportClosingIfOpen();
        (CurrentLocation, CurrentLocationName) = (null, "");
        m_PauseAutoOpen = true;
        ChangeState(eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
        if (Configuration.DestroyCrossPromoOnDisable)
            m_Drawer.Owner.Destroy();
    }

    public void EvaluateStartState(bool trayCanStartOpen, int currentCount, int closedUntilCount, int hiddenUntilCount, int configFrequency)
    {
        if (currentCount < hiddenUntilCount)
            ChangeState(eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
        else if (currentCount < closedUntilCount)
            ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
        else if (trayCanStartOpen && IsFrequencyValid(configFrequency, currentCount - closedUntilCount))
        {
            CurrentLocation?.CurrentCountTrayStartedOpen += 1;
            Open(eTelemetryOpenReason.startOpen);
        }
    }

    public static bool IsFrequencyValid(int configFrequency, int currentFrequency) => configFrequency != 0 && currentFrequency % configFrequency == 0;

    public static bool IsRunning2xResolution() => HardwareManager.Instance.IsRunning2xResolution();

    /// <param name="forceChange">Also when it is that state already.</param>
    public void ChangeState(eState newState, bool forceChange = false)
    {
        if (newState == CurrentState && !forceChange)
            return;
        CurrentState = newState;
        if (newState == eState.SHOW)
            Show();
        else
        {
            Hide(hideImmediately: newState is eState.HIDE_IMMEDIATE_WITH_TRAY_BUTTON or eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON,
                hideTrayButton: newState is eState.HIDE_WITHOUT_TRAY_BUTTON or eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
        }
    }

    public void Show()
    {
        if (!TrayHasContent)
            return;
        PauseScrolling = !Configuration.AutoScrollingEnabled;
        m_CrossPromoUI?.Show();
        if (!m_HasScrollControllerReset)
            ResetMenuWhenVisible();
        m_HasScrollControllerReset = true;
    }

    public void Hide(bool hideImmediately, bool hideTrayButton)
    {
        m_AutoOpenTimer = 0f;
        PauseScrolling = true;
        m_CrossPromoUI?.Hide(hideImmediately, hideTrayButton, TrayHasContent);
        m_OnCrossPromoControllerCloseAction?.Invoke([.. m_CurrentAppNamesTapped]);
        m_CurrentAppNamesTapped.Clear();
    }

    public void OnTrayButtonFired()
    {
        if (CurrentState != eState.SHOW)
            Open(eTelemetryOpenReason.player);
        else if (CurrentLocation is { AllowTrayToClose: true })
            OnHideButtonFired();
    }

    public void OnHideButtonFired()
    {
        ReportClosing(eTelemetryCloseReason.player);
        ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
    }

    public void OnSetVisible(bool instant)
    {
        m_ScrollTouchController?.IsActive = true;
        if (!instant)
            ChangeState(CurrentState, forceChange: true);
        if (m_ResetScrollControllerUponVisible)
            ResetMenuWhenVisible();
    }

    public void OnSetInvisible(bool instant)
    {
        StopScrolling();
        m_ScrollTouchController?.IsActive = false;
    }

    public void OnInternetReachabilityChanged(bool isReachable)
    {
        if (!this.Exists())
            return;
        if (!isReachable)
        {
            m_PauseAutoOpen = true;
            Withdraw();
            Utils.CloseStore();
            StopAllRoutines();
            return;
        }
        if (IsActive)
        {
            m_PauseAutoOpen = false;
            ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
        }
        DownloadTextures(Configuration);
    }

    private void Begin(string name, CrossPromoLocation location)
    {
        (CurrentLocation, CurrentLocationName) = (location, name);
        m_CrossPromoUI?.SetToAnchor(location.TrayOrientation);
        if (!location.TrayIsAvailable())
            return;
        location.CurrentCountTrayWasAvailable++;
        if (!KorvoInternetReachability.Instance.IsInternetReachable)
            return;

        m_PauseAutoOpen = false;
        int count = location.FrequencyCountType switch
        {
            CrossPromoLocation.FrequencyType.LAUNCHES => SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0),
            CrossPromoLocation.FrequencyType.GAME_LOOPS => SaveManager.Instance.Load(CrossPromoDrawer.GAME_LOOPS_COUNT_KEY, 0),
            _ => 0,
        };
        EvaluateStartState(location.TrayCanStartOpen(), count, location.TrayClosedUntilCount, location.TrayHiddenUntilCount, location.TrayOpenFrequency);
    }

    private void Open(eTelemetryOpenReason reason)
    {
        (m_CurrentOpenReason, m_TrayOpenTime) = (reason, Time.UtcNow);
        KorvoTelemetry.LogEvent(DISPLAY_CROSS_PROMO_DRAWER_EVENT_NAME, new()
        {
            ["location"] = CurrentLocationName,
            ["open_reason"] = reason.ToString(),
            ["nb_icon_displayed"] = m_CurrentNumberOfActiveItems.ToInvariantText(),
        });
        ChangeState(eState.SHOW);
    }

    /// <summary>There is nothing to offer: tray and tab slide away.</summary>
    private void Withdraw()
    {
        ReportClosingIfOpen();
        ChangeState(eState.HIDE_WITHOUT_TRAY_BUTTON);
    }

    private void ReportClosingIfOpen()
    {
        if (CurrentState == eState.SHOW)
            ReportClosing(eTelemetryCloseReason.automatic);
    }

    private void ReportClosing(eTelemetryCloseReason reason) => KorvoTelemetry.LogEvent(CLOSE_CROSS_PROMO_DRAWER_EVENT_NAME, new()
    {
        ["location"] = CurrentLocationName,
        ["duration"] = Math.Round((Time.UtcNow - m_TrayOpenTime).TotalSeconds).ToInvariantText(),
        ["open_reason"] = m_CurrentOpenReason.ToString(),
        ["close_reason"] = reason.ToString(),
        ["nb_icon_displayed"] = m_CurrentNumberOfActiveItems.ToInvariantText(),
        ["nb_icon_tapped"] = m_CurrentAppNamesTapped.Count.ToInvariantText(),
    });
}
