namespace Framework;

public delegate void UIButtonResponse();

/// <summary>
/// A push button with a drawn face. Its observers hear <see cref="ButtonComponent.ButtonState"/> values; screens act on
/// <see cref="ButtonComponent.ButtonState.ButtonFire"/>.
/// </summary>
public class UIButton : BaseTouchable, IButton
{
    [Authored] public KorvoSprite? m_Sprite;
    [Authored] public KorvoSprite? m_IconSprite;

    /// <summary>Moves along while the button is down.</summary>
    [Authored] public Transform? m_IconObject;
    [Authored] public bool m_IsEnabled = true;
    [Authored] public int m_UIButtonID;
    [Authored] public SoundClip? m_ButtonFireSFX;
    [Authored] public SoundClip? m_ButtonDownSFX;
    [Authored] public bool m_IsPlaySFXOneShot = true;
    [Authored] public bool m_TelemetryEnabled;
    [Authored] public bool m_MuteSFX;
    [Authored] public string m_ButtonUpSpriteName = "";
    [Authored] public string m_ButtonDownSpriteName = "";
    [Authored] public string m_ButtonDisableSpriteName = "";
    [Authored] public string m_IconEnableSpriteName = "";
    [Authored] public string m_IconDisableSpriteName = "";
    [Authored] public Vector3 m_IconObjectDownOffset;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.DEFAULT_PRIORITY;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_UseMultiTouches = true;
    [Authored] public bool m_CancelPreviousTouches;

    /// <inheritdoc cref="ButtonComponent.m_IsCostly"/>
    [Authored] public bool m_IsCostly;

    /// <summary>How far the finger may go, in screen pixels, before the press is cancelled; 0: as far as it likes.</summary>
    [Authored] public float m_CancelThreshold;
    [Authored] public string m_ActionKey = "";

    protected ButtonComponent? buttonCtrl;
    private Vector3 m_IconObjectInitialPosition;
    private bool m_IsHeld;

    public event UIButtonResponse? ButtonDownResponse;

    public event UIButtonResponse? ButtonUpResponse;

    public event UIButtonResponse? ButtonFiredResponse;

    public event UIButtonResponse? ButtonCancelResponse;

    /// <summary>What is being announced; idle whenever observers are not being called.</summary>
    public ButtonComponent.ButtonState State => buttonCtrl?.m_ButtonState ?? ButtonComponent.ButtonState.ButtonIdle;

    public TouchHandler.Priority TouchPriority
    {
        get => m_TouchPriority;
        set => SetTouchPriority(value);
    }

    public TouchHandler? TouchHandler => buttonCtrl?.getTouchHandler();

    public float CancelThreshold
    {
        get => m_CancelThreshold;
        set
        {
            m_CancelThreshold = value;
            if (buttonCtrl != null)
                buttonCtrl.m_CancelThreshold = value;
        }
    }

    protected override void OnCreate()
    {
        buttonCtrl = new ButtonComponent(this) { m_CancelThreshold = m_CancelThreshold, m_IsCostly = m_IsCostly };
        buttonCtrl.RegisterTouchComponent(m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches);
        buttonCtrl.getTouchHandler().m_CancelPreviousTouches = m_CancelPreviousTouches;
    }

    protected override void OnStart()
    {
        if (m_IconObject != null)
            m_IconObjectInitialPosition = m_IconObject.LocalPosition;
        RefreshVisualStartState();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        buttonCtrl?.UnregisterTouchComponent();
        buttonCtrl = null;
    }

    public void SetTouchPriority(TouchHandler.Priority priority)
    {
        m_TouchPriority = priority;
        if (buttonCtrl != null)
            buttonCtrl.getTouchHandler().m_Priority = priority;
    }

    public void SetSwallowsTouches(bool swallowsTouches)
    {
        if (buttonCtrl == null)
            return;
        m_SwallowsTouches = swallowsTouches;
        buttonCtrl.getTouchHandler().m_swallowsTouches = swallowsTouches;
    }

    public virtual void SwitchSprite(string name)
    {
        if (m_Sprite.Exists() && name.Length > 0)
            m_Sprite.SwitchSprite(name);
    }

    public virtual void SwitchIconSprite(string name)
    {
        if (m_IconSprite.Exists() && name.Length > 0)
            m_IconSprite.SwitchSprite(name);
    }

    public virtual void SetEnabled(bool isEnabled)
    {
        m_IsEnabled = isEnabled;
        ShowState();
    }

    public virtual void RefreshVisualStartState()
    {
        m_Sprite ??= GetInChildren<KorvoSprite>(includeInactive: true);
        ShowState();
    }

    /// <summary>Also called with every move of a finger that stays on the button.</summary>
    public virtual bool OnButtonDown()
    {
        if (!IsActive() || !m_IsEnabled)
            return false;
        SetState(ButtonComponent.ButtonState.ButtonDown);
        m_State = BaseTouchableState.isActive;
        SwitchSprite(m_ButtonDownSpriteName);

        // a held mouse moves all the time: the sound belongs to the moment in which the button goes down
        if (!m_IsHeld)
            PlaySFX(m_ButtonDownSFX);
        m_IsHeld = true;
        ButtonDownResponse?.Invoke();
        NotifyObservers();
        if (m_IconObject != null)
            m_IconObject.LocalPosition = m_IconObjectInitialPosition + m_IconObjectDownOffset;
        return true;
    }

    /// <summary>The finger has left the button, and moves on elsewhere.</summary>
    public virtual void OnButtonUp()
    {
        m_IsHeld = false;
        SetState(ButtonComponent.ButtonState.ButtonUp);
        SwitchSprite(m_ButtonUpSpriteName);
        ButtonUpResponse?.Invoke();
        RestIcon();
        NotifyObservers();
    }

    /// <summary>The finger was lifted on the button.</summary>
    public virtual void OnButtonFire()
    {
        m_IsHeld = false;
        SwitchSprite(m_ButtonUpSpriteName);
        if (m_TelemetryEnabled)
            LogTap();
        if (buttonCtrl != null)
        {
            SetState(ButtonComponent.ButtonState.ButtonFire);
            m_State = BaseTouchableState.isDeactive;
            ButtonFiredResponse?.Invoke();
            NotifyObservers();
        }
        PlayButtonFireSFX();
        RestIcon();
    }

    public virtual void OnButtonCancel()
    {
        m_IsHeld = false;
        SetState(ButtonComponent.ButtonState.ButtonCancel);
        m_State = BaseTouchableState.isDeactive;
        if (m_IsEnabled)
            SwitchSprite(m_ButtonUpSpriteName);
        ButtonCancelResponse?.Invoke();
        RestIcon();
        NotifyObservers();
    }

    public virtual void PlayButtonFireSFX() => PlaySFX(m_ButtonFireSFX);

    /// <summary>Ends a press without firing; the finger's further way no longer matters.</summary>
    public void CancelButton()
    {
        if (buttonCtrl == null)
            return;
        buttonCtrl.getTouchHandler().m_claimedTouches.Clear();
        OnButtonCancel();
    }

    /// <summary>Observers get the state being announced; anything else given here is passed on as it is.</summary>
    public override void NotifyObservers(object? args = null)
    {
        if (args is not (null or ButtonComponent.ButtonState))
        {
            base.NotifyObservers(args);
            return;
        }
        if (buttonCtrl == null)
            return;
        base.NotifyObservers(Boxed<ButtonComponent.ButtonState>.Of(buttonCtrl.m_ButtonState));
        SetState(ButtonComponent.ButtonState.ButtonIdle);
    }

    public bool IsFired(ISubject subject, object? args) => Announces(subject, args, ButtonComponent.ButtonState.ButtonFire);

    public bool IsDown(ISubject subject, object? args) => Announces(subject, args, ButtonComponent.ButtonState.ButtonDown);

    public bool IsUp(ISubject subject, object? args) => Announces(subject, args, ButtonComponent.ButtonState.ButtonUp);

    public bool IsCanceled(ISubject subject, object? args) => Announces(subject, args, ButtonComponent.ButtonState.ButtonCancel);

    private bool Announces(ISubject subject, object? args, ButtonComponent.ButtonState state)
        => ReferenceEquals(subject, this) && args is ButtonComponent.ButtonState announced && announced == state;

    private void ShowState()
    {
        SwitchSprite(m_IsEnabled ? m_ButtonUpSpriteName : m_ButtonDisableSpriteName);
        SwitchIconSprite(m_IsEnabled ? m_IconEnableSpriteName : m_IconDisableSpriteName);
    }

    private void SetState(ButtonComponent.ButtonState state)
    {
        if (buttonCtrl != null)
            buttonCtrl.m_ButtonState = state;
    }

    private void RestIcon()
    {
        if (m_IconObject != null)
            m_IconObject.LocalPosition = m_IconObjectInitialPosition;
    }

    private void PlaySFX(SoundClip? clip)
    {
        if (clip != null && !m_MuteSFX)
            AudioManager.Instance?.PlayUISFX(clip, m_IsPlaySFXOneShot);
    }

    private void LogTap()
    {
        var context = KorvoTelemetry.GetCurrentContext();
        KorvoTelemetry.LogEvent($"{(context == null ? "" : context.ContextName + ".")}{Owner.Name}_Tapped", null);
    }
}
