using System.Globalization;
using eState = Framework.CrossPromoController.eState;

namespace Framework;

/// <summary>
/// Slides the drawer's tray and tab in and out as its controller says, and tells that of its buttons. Holders are named after
/// the side of the tray that they stand on: a tray at the screen's bottom uses the "top" ones.
/// </summary>
public sealed partial class CrossPromoUI : Component
{
    public const float HIDDEN_POS_DIFFERENCE = 160f;
    public const string DEKORVO_KEY = CrossPromoController.DEKORVO_KEY;
    public const string TRAY_SHOW_SFX = "Audio/SFX/KRV_CP_TrayIN";
    public const string TRAY_HIDE_SFX = "Audio/SFX/KRV_CP_TrayOUT";

    /// <summary>Holds the tray, and hangs on one of the two anchors.</summary>
    [Authored] public Transform? m_Root;
    [Authored] public Transform? m_TopScreenAnchor;
    [Authored] public Transform? m_BottomScreenAnchor;

    /// <summary>The tray; closed, it leaves its tab on the screen.</summary>
    [Authored] public required UIPanel m_Panel;

    /// <summary>Each carries the anchor of its edge, and takes the tab away too.</summary>
    [Authored] public required UIPanel m_TopPanel;
    [Authored] public required UIPanel m_BottomPanel;

    /// <summary>All that is seen of the open tray.</summary>
    [Authored] public required SceneObject m_HideOffscreenAnchor;
    [Authored] public SceneObject? m_TouchBlocker;
    [Authored] public required ResettableRepositionToResizeCam m_TrayButtonParent;

    /// <summary>"Show": seen while the tray is open. "Hide": while it is closed.</summary>
    [Authored] public required SceneObject m_TopShowTrayButtonParent;
    [Authored] public required SceneObject m_TopHideTrayButtonParent;
    [Authored] public required SceneObject m_BottomShowTrayButtonParent;
    [Authored] public required SceneObject m_BottomHideTrayButtonParent;
    [Authored] public UIButton? m_TopShowTrayButton;
    [Authored] public UIButton? m_TopHideTrayButton;
    [Authored] public UIButton? m_BottomShowTrayButton;
    [Authored] public UIButton? m_BottomHideTrayButton;

    /// <summary>Holds the close button in both its places.</summary>
    [Authored] public SceneObject? m_HideButtonAnchor;
    [Authored] public UIButton? m_HideButtonTop;
    [Authored] public UIButton? m_HideButtonBottom;

    private CrossPromoController m_Controller = null!;
    private eScreenPosition m_CurrentPosition;
    private Timer? m_TimeSpentInView;
    private float m_TotalTimeSpent;
    private Action? m_TrayOpened;
    private Action? m_TrayClosed;
    private Action? m_TrayButtonFired;
    private Action? m_HideButtonFired;
    private Action<bool>? m_Visible;
    private Action<bool>? m_Invisible;

    public enum eScreenPosition { BOTTOM = 0, TOP = 1 }

    /// <summary>A handler is held once, as by all the others.</summary>
    public event Action TrayOpened { add => Callbacks.AddOnce(ref m_TrayOpened, value); remove => m_TrayOpened -= value; }

    public event Action TrayClosed { add => Callbacks.AddOnce(ref m_TrayClosed, value); remove => m_TrayClosed -= value; }

    public event Action TrayButtonFired { add => Callbacks.AddOnce(ref m_TrayButtonFired, value); remove => m_TrayButtonFired -= value; }

    public event Action HideButtonFired { add => Callbacks.AddOnce(ref m_HideButtonFired, value); remove => m_HideButtonFired -= value; }

    /// <summary>With whether it was at once.</summary>
    public event Action<bool> Visible { add => Callbacks.AddOnce(ref m_Visible, value); remove => m_Visible -= value; }

    /// <inheritdoc cref="Visible"/>
    public event Action<bool> Invisible { add => Callbacks.AddOnce(ref m_Invisible, value); remove => m_Invisible -= value; }

    public bool IsVisible { get; private set; } = true;

    public bool IsTrayOpen { get; private set; }

    // all that is subscribed to here lies below this object, and goes with it
    protected override void OnCreate()
    {
        m_Controller = Get<CrossPromoController>() ?? throw new InvalidOperationException("The interface must lie beside its controller.");
        m_HideButtonAnchor?.IsActive = false;
        m_HideOffscreenAnchor.IsActive = false;
        foreach (var tab in new[] { m_TopShowTrayButton, m_TopHideTrayButton, m_BottomShowTrayButton, m_BottomHideTrayButton })
            tab?.ButtonFiredResponse += OnTrayButtonFired;
        m_HideButtonTop?.ButtonFiredResponse += OnHideButtonFired;
        m_HideButtonBottom?.ButtonFiredResponse += OnHideButtonFired;
        m_Panel.PanelAnimationComplete += OnPanelAnimationComplete;
        foreach (var panel in new[] { m_Panel, m_TopPanel, m_BottomPanel })
            panel.Initialize();
        RememberSizes();
        SetupBackground();
    }

    // The run's first text has to load its font. That gets a frame of its own while the answer is under way, not the one in which the tray comes.
    protected override void OnStart() => StartRoutine(PrepareLabel());

    protected override void OnUpdate() => m_TimeSpentInView?.Update();

    public void SetToAnchor(eScreenPosition screenPosition)
    {
        m_CurrentPosition = screenPosition;
        if (screenPosition == eScreenPosition.TOP)
            SetToTopAnchor();
        else
            SetToBottomAnchor();
    }

    public void SetToTopAnchor() => SetToAnchor(HIDDEN_POS_DIFFERENCE, m_TopScreenAnchor);

    public void SetToBottomAnchor() => SetToAnchor(-HIDDEN_POS_DIFFERENCE, m_BottomScreenAnchor);

    /// <summary>The tray is closed afterwards.</summary>
    public void SetToAnchor(float hiddenPosDifference, Transform? mainAnchor)
    {
        m_Panel.m_HiddenPositionDiff = new(0f, hiddenPosDifference, 0f);
        m_Panel.HideImmediate(stopAnimation: true);
        if (mainAnchor != null)
            m_Root?.SetParent(mainAnchor, keepWorld: false);
    }

    public void Show()
    {
        if (!m_Panel.IsHidden)
            return;
        IsTrayOpen = true;
        Touches.AwaitPause();
        m_TrayOpened?.Invoke();
        DrawerUserActivity.OpenKNDrawer();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.DrawerDisplayed, "true");

        UpdateAdvertisementText(m_Controller.Configuration);
        SetCloseButtonVisible(true);
        UpdateTrayButton();
        m_HideOffscreenAnchor.IsActive = m_TrayButtonParent.Owner.IsActive = IsVisible;
        m_TouchBlocker?.IsActive = IsVisible;
        Play(TRAY_SHOW_SFX);
        m_Panel.Show();
        ShowTab();

        // only the first opening is timed
        if (m_TimeSpentInView == null)
            (m_TimeSpentInView = new Timer(1f) { m_OnDone = OnTimerDone }).Start();
        else
            m_TimeSpentInView.Reset();
    }

    public void Hide(bool hideImmediately, bool hideTrayButton, bool trayHasContent)
    {
        if (!m_Panel.IsHidden)
            m_TrayClosed?.Invoke();
        IsTrayOpen = false;
        Touches.AwaitPause();
        m_TimeSpentInView?.Stop();

        if (hideImmediately)
            m_Panel.HideImmediate(stopAnimation: true);
        else
        {
            Play(TRAY_HIDE_SFX);
            m_Panel.Hide();
        }

        // a panel that takes no time tells nobody that it has arrived
        if (hideImmediately || m_Panel.m_AnimationDuration <= 0f)
            OnPanelAnimationComplete(isHidden: true);

        if (hideTrayButton && hideImmediately)
        {
            m_TouchBlocker?.IsActive = false;
            HideTabAtOnce();
        }
        else if (hideTrayButton)
        {
            m_TopPanel.Hide();
            m_BottomPanel.Hide();
        }
        else if (trayHasContent)
        {
            m_TrayButtonParent.Owner.IsActive = IsVisible;
            ShowTab();
        }
    }

    /// <summary>Shows or hides tray and tab, whatever their state; that stays as it is.</summary>
    /// <param name="instant">False: they slide in anew.</param>
    public void SetVisible(bool visible, bool instant)
    {
        IsVisible = visible;
        if (visible && !instant)
        {
            m_Panel.HideImmediate(stopAnimation: true);
            HideTabAtOnce();
        }
        else
        {
            bool isOpen = visible && m_Controller.CurrentState == eState.SHOW;
            SetCloseButtonVisible(isOpen);
            m_HideOffscreenAnchor.IsActive = isOpen;
            m_TrayButtonParent.Owner.IsActive = visible;
        }
        (visible ? m_Visible : m_Invisible)?.Invoke(instant);
        m_TouchBlocker?.IsActive = visible;
    }

    /// <summary>Only where the location allows closing.</summary>
    public void SetCloseButtonVisible(bool visible)
    {
        m_HideButtonAnchor?.IsActive = visible && IsVisible && m_Controller.CurrentLocation is { AllowTrayToClose: true };
        m_HideButtonTop?.Owner.Parent?.IsActive = m_CurrentPosition == eScreenPosition.BOTTOM;
        m_HideButtonBottom?.Owner.Parent?.IsActive = m_CurrentPosition == eScreenPosition.TOP;
    }

    public void UpdateTrayButton()
    {
        bool isOpen = m_Controller is { IsActive: true, CurrentState: eState.SHOW };
        bool isClosed = m_Controller is { IsActive: true, CurrentState: eState.HIDE_WITH_TRAY_BUTTON or eState.HIDE_IMMEDIATE_WITH_TRAY_BUTTON };
        bool isAtBottom = m_CurrentPosition == eScreenPosition.BOTTOM;
        m_TopShowTrayButtonParent.IsActive = isAtBottom && isOpen;
        m_TopHideTrayButtonParent.IsActive = isAtBottom && isClosed;
        m_BottomShowTrayButtonParent.IsActive = !isAtBottom && isOpen;
        m_BottomHideTrayButtonParent.IsActive = !isAtBottom && isClosed;
    }

    public void OnPanelAnimationComplete(bool isHidden)
    {
        if (!isHidden)
            return;
        UpdateTrayButton();
        m_HideOffscreenAnchor.IsActive = false;
        m_HideButtonAnchor?.IsActive = false;
    }

    public void OnTrayButtonFired() => m_TrayButtonFired?.Invoke();

    public void OnHideButtonFired() => m_HideButtonFired?.Invoke();

    public void OnTimerDone()
    {
        m_TotalTimeSpent += m_TimeSpentInView?.TimeSpent ?? 0f;
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.Duration, ((int)m_TotalTimeSpent).ToString(CultureInfo.InvariantCulture));
        m_TimeSpentInView?.Start();
    }

    private void ShowTab()
    {
        m_TopPanel.Show();
        m_BottomPanel.Show();
    }

    private void HideTabAtOnce()
    {
        m_TopPanel.HideImmediate(stopAnimation: true);
        m_BottomPanel.HideImmediate(stopAnimation: true);
    }

    private static void Play(string sound) => AudioManager.Instance?.PlaySFX(sound, localized: false, delay: 0f, volume: 1f);
}
