using static Framework.KorvoNetworkHardwareSettings;
using static Framework.KorvoNetworkHubAdService;

namespace Framework;

/// <summary>
/// The hub's screen. It is no view of the flow: its own camera draws it over the screen, and the flow knows it as its
/// <see cref="FlowManager.Cover"/>. It is built inactive, while its views fetch their pictures, and is shown once.
/// </summary>
public sealed class KorvoNetworkHubMoreKorvo : Component
{
    public const string HUB_CAMERA_NAME = "HubCamera";
    public const string LANDSCAPE_LAYOUT_PATH = "Prefabs/Layouts/Landscape/";
    public const string PORTRAIT_LAYOUT_PATH = "Prefabs/Layouts/Portrait/";

    private const float SKIP_TRACKING_SECONDS = 30f;

    [Authored] public SceneObject? m_LayoutContainer;
    [Authored] public EventSystem? m_EventSystem;
    [Authored] public CanvasGroup? m_CanvasGroup;
    [Authored] public KUIButton? m_CloseButton;
    [Authored] public UIImageAlpha? m_CloseButtonFade;
    [Authored] public Camera? m_HubCamera;
    [Authored] public UIMoreKorvoHeader? m_Header;
    [Authored] public KUIImage? m_BlurbHeader;
    [Authored] public UILocalizedAdText? m_LocalizedAdText;

    private readonly List<MoreKorvoView> m_Views = [];
    private readonly List<Camera> m_DisabledCameras = [];
    private readonly Timer m_CloseButtonTimer = new();
    private readonly Timer m_SkipTracker = new(SKIP_TRACKING_SECONDS);
    private FlowManager.BackButtonPressed? m_BackButtonHandler;
    private int m_NbCacheCompleted;
    private bool m_ShouldHandleFocusChange = true;
    private bool m_IsCameraRegistered;
    private bool m_IsShown;

    public event Action? OnAdCacheSucceeded;

    public event Action? OnAdCacheFailed;

    public event Action? OnAdDisplayed;

    public event Action? OnAdDismissed;

    public event Action<UIIcon.IconMetadata?>? OnDownloadTapped;

    public Camera? HubCamera => m_HubCamera;

    /// <summary>The one that it was built for.</summary>
    public CachedAd? CachedAd { get; private set; }

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        Owner.IsActive = false;
        KorvoInternetReachability.Instance.RegisterCallback(InternetStatusChange);
        m_CloseButton?.Released += _ => OnClosePressed();
        m_IsCameraRegistered = m_HubCamera is not null;
        if (m_HubCamera is not null)
            CameraManager.Instance.RegisterCamera(HUB_CAMERA_NAME, m_HubCamera, applyAspect: true);
    }

    protected override void OnUpdate()
    {
        m_CloseButtonTimer.Update();
        m_SkipTracker.Update();
    }

    protected override void OnPause(bool isPaused)
    {
        if (!m_IsShown || KorvoNetworkService.Distributer is { StoreViewActive: true })
            return;
        UserActivity.AddToHubTelemery(UserActivity.CLOSE_REASON, "CloseApp");
        OnClosePressed();
    }

    // the store opens beside the game, and whoever comes back to it may be the child
    protected override void OnFocus(bool hasFocus)
    {
        if (m_IsShown && !hasFocus)
            SuppressExitGate = false;
    }

    protected override void OnDestroy() => LetGo();

    public bool IsCached(CachedAd ad) => m_Views.Exists(view => view.CachedAdvertisement?.Layout?.Name == ad.Layout?.Name);

    /// <summary>Makes the layout's views, which begin to fetch what they show.</summary>
    public void Cache(CachedAd ad)
    {
        CachedAd = ad;
        CleanUpViews();
        var aspect = PlayerAspect;
        foreach (string section in ad.Layout?.Sections ?? [])
        {
            if (Resources.Load<Template>(PathOf(section)) is null)
                aspect = KorvoNetworkHubMoreKorvoAdService.FallbackAspect;
            var view = Resources.Load<Template>(PathOf(section))?.Instantiate<MoreKorvoView>(m_LayoutContainer)
                ?? throw new InvalidOperationException($"The hub lacks a view: register the template '{PathOf(section)}'.");
            view.ButtonTapped += DownloadTapped;
            view.OnCachedAdSuccess += CacheSucceeded;
            view.OnCachedAdFailed += CacheFailed;
            view.ClearCache += ClearCache;
            m_Views.Add(view);
        }

        // only now that all are counted: a view may be ready, or give up, inside this call
        foreach (var view in m_Views.ToArray().Where(view => view.Exists()))
            view.CachedAd(ad);

        string PathOf(string section) => $"{(IsPortrait ? PORTRAIT_LAYOUT_PATH : LANDSCAPE_LAYOUT_PATH)}{aspect}/{section}";
    }

    public void Show(CachedAd ad)
    {
        if (ad.Layout is null)
            return;
        Owner.IsActive = true;
        foreach (var view in m_Views)
            LayOut(view, ad);
        m_IsShown = true;
        if (m_Views.Exists(view => view.ShouldTurnOffInGameCameras()))
            TurnOffInGameCameras();
        m_LocalizedAdText?.UpdateAdText();
        m_Header?.SetLocalizedHeader();

        // a thing that is being held is let go; new touches end at the screen's blocker
        TouchManager.Instance.CancelAllTouches();
        if (FlowManager.Current is { } flow)
            (flow.Cover, m_BackButtonHandler, flow.OnBackButtonPressed) = (this, flow.OnBackButtonPressed, OnBackButtonPressed);
        OnAdDisplayed?.Invoke();
        KorvoNetworkHubAdService.OnAgeGateSuccess += OnAgeGateSuccess;
        if (AudioManager.Instance is { } audio)
            (m_ShouldHandleFocusChange, audio.ShouldHandleFocusChange) = (audio.ShouldHandleFocusChange, false);
    }

    public void OnClosePressed()
    {
        if (!m_IsShown)
            return;
        m_IsShown = false;
        AudioManager.Instance?.ShouldHandleFocusChange = m_ShouldHandleFocusChange;
        KorvoNetworkHubAdService.OnAgeGateSuccess -= OnAgeGateSuccess;
        SuppressExitGate = false;
        SetSeen(false);
        m_DisabledCameras.Clear();
        m_HubCamera?.ClearMode = ClearMode.DepthOnly;
        if (m_SkipTracker.IsStarted)
            UserActivity.AddToHubTelemery(UserActivity.VIDEO_SKIPPED_AFTER, ((int)m_SkipTracker.TimeSpent).ToInvariantText());
        m_SkipTracker.Stop();
        if (FlowManager.Current is { } flow)
            (flow.Cover, flow.OnBackButtonPressed) = (null, flow.CurrentViewNode is { ExitsOnBack: false } ? m_BackButtonHandler : null);
        ClearCache();
    }

    /// <summary>Not while the close button is still hidden, or a question lies above.</summary>
    public void OnBackButtonPressed()
    {
        if (m_CloseButton is not { Owner.IsActive: false } && m_CanvasGroup is not { BlocksHits: false })
            OnClosePressed();
    }

    public void ClearCache()
    {
        CleanUpViews();
        Owner.IsActive = false;
        OnAdDismissed?.Invoke();
    }

    public void CleanUpViews()
    {
        foreach (var view in m_Views)
        {
            // A view that was never shown was never created. Nobody would call its OnDestroy.
            view.Release();
            view.Owner.Destroy();
        }
        m_Views.Clear();
        m_NbCacheCompleted = 0;
    }

    /// <summary>Makes way at once, although it dies only at the end of the frame: its successor wants the camera's name.</summary>
    public void Unload()
    {
        LetGo();
        Owner.Destroy();
    }

    public void EnableTouches() => SetTouchable(true);

    /// <summary>They go through to the gate or the question.</summary>
    public void DisableTouches() => SetTouchable(false);

    /// <summary>Unseen, it leaves the screen to the game's cameras, also those that a film has switched off.</summary>
    public void SetSeen(bool isSeen)
    {
        m_HubCamera?.Enabled = isSeen;
        foreach (var camera in m_DisabledCameras.Where(camera => camera.Exists()))
            camera.Enabled = !isSeen;
    }

    private void LayOut(MoreKorvoView view, CachedAd ad)
    {
        view.CreateLayout(ad);
        if (view.ShouldTurnOffKorvoBranding() && m_Header is not null && m_BlurbHeader is not null)
        {
            m_Header.ToggleUI(false);
            m_BlurbHeader.Enabled = false;
        }
        if (m_CloseButtonTimer.IsStarted || view.CloseButtonTimer() <= 0f)
            return;
        m_CloseButton?.Owner.IsActive = false;
        m_CloseButtonTimer.m_OnDone = OnTimerDone;
        m_CloseButtonTimer.Start(view.CloseButtonTimer());
        m_SkipTracker.Start();
    }

    private void TurnOffInGameCameras()
    {
        if (m_HubCamera is null)
            return;
        m_DisabledCameras.AddRange(SceneObject.FindAll<Camera>().Where(camera => camera.Enabled && camera.LayerMask != m_HubCamera.LayerMask));
        (m_HubCamera.ClearMode, m_HubCamera.ClearColor) = (ClearMode.SolidColor, Color.Clear);
        SetSeen(true);
    }

    private void SetTouchable(bool isTouchable)
    {
        m_CanvasGroup?.BlocksHits = isTouchable;
        m_EventSystem?.Enabled = isTouchable;
    }

    private void LetGo()
    {
        CleanUpViews();
        KorvoInternetReachability.Current?.UnRegisterCallback(InternetStatusChange);
        if (m_IsCameraRegistered)
            CameraManager.Current?.UnregisterCamera(HUB_CAMERA_NAME);
        m_IsCameraRegistered = false;
    }

    private void DownloadTapped(UIIcon.IconMetadata? icon) => OnDownloadTapped?.Invoke(icon);

    private void CacheSucceeded()
    {
        if (++m_NbCacheCompleted != m_Views.Count)
            return;
        m_NbCacheCompleted = 0;
        OnAdCacheSucceeded?.Invoke();
    }

    private void CacheFailed() => OnAdCacheFailed?.Invoke();

    private void InternetStatusChange(bool isReachable)
    {
        if (!isReachable)
            OnClosePressed();
    }

    private void OnTimerDone()
    {
        m_CloseButton?.Owner.IsActive = true;
        m_CloseButtonFade?.StartFadeIn();
    }

    private void OnAgeGateSuccess()
    {
        if (CachedAd?.CurrentServingRequest is { Type.Length: > 0 } serving && Configuration?.GetLocationByType(serving.Type) is { } campaign)
            SuppressExitGate = campaign.SuppressExitGate;
    }
}
