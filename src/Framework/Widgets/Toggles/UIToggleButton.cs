using static Framework.ButtonComponent;

namespace Framework;

/// <summary>
/// A button that is on or off, shown by two faces or, with an animated sprite on its object, by two clips. Its observers hear
/// <see cref="ButtonState"/> values; by the time of the fire it has its new value.
/// </summary>
public class UIToggleButton : BaseTouchable, IButton
{
    /// <summary>Its number in a <see cref="ToggleButtonGroup"/>.</summary>
    [Authored] public int m_UIButtonID;

    /// <summary>When a tap turns it on.</summary>
    [Authored] public SoundClip? m_ButtonFireSFX;

    /// <summary>When a tap turns it off.</summary>
    [Authored] public SoundClip? m_ButtonIsDownSFX;
    [Authored] public int m_ButtonOnAnimationId;
    [Authored] public int m_ButtonOffAnimationId = 1;
    [Authored] public string m_ButtonOnSpriteName = "";
    [Authored] public string m_ButtonOffSpriteName = "";
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.DEFAULT_PRIORITY;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_UseMultiTouches = true;
    [Authored] public bool m_ButtonOn = true;
    [Authored] public KorvoSprite? m_IconSprite;
    [Authored] public string m_ButtonOnIconSpriteName = "";
    [Authored] public string m_ButtonOffIconSpriteName = "";

    /// <summary>While it is off and pressed, it looks on.</summary>
    [Authored] public bool m_UseButtonPressState = true;
    [Authored] public bool m_SwitchIconOnButtonPress;

    /// <summary>None: the one on its own object.</summary>
    [Authored] public KorvoSprite? m_Sprite;

    protected ButtonComponent? buttonCtrl;
    private KorvoAnimatedSprite? m_AnimatedSprite;
    private bool m_Initialized;

    protected override void OnStart()
    {
        if (!m_Initialized)
            SetButtonOn(m_ButtonOn);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        buttonCtrl?.UnregisterTouchComponent();
        buttonCtrl = null;
    }

    public virtual void Initialize()
    {
        if (m_Initialized)
            return;
        m_Initialized = true;
        buttonCtrl = new ButtonComponent(this);
        buttonCtrl.RegisterTouchComponent(m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches);
        m_AnimatedSprite = Get<KorvoAnimatedSprite>();
        m_Sprite ??= Get<KorvoSprite>();
    }

    /// <summary>Nobody is told.</summary>
    public virtual void SetButtonOn(bool isOn)
    {
        Initialize();
        m_ButtonOn = isOn;
        ShowFace(isOn);
        ShowIcon(isOn);
    }

    public virtual bool OnButtonDown()
    {
        if (!IsActive())
            return false;
        ShowPress(true);
        IsTouchLocked = true;
        Announce(ButtonState.ButtonDown);
        return true;
    }

    public virtual void OnButtonUp()
    {
        ShowPress(false);
        Announce(ButtonState.ButtonUp);
    }

    public virtual void OnButtonFire()
    {
        AudioManager.Instance?.PlayUISFX(m_ButtonOn ? m_ButtonIsDownSFX : m_ButtonFireSFX, playOneShot: true);
        SetButtonOn(!m_ButtonOn);
        IsTouchLocked = false;
        Announce(ButtonState.ButtonFire);
    }

    public virtual void OnButtonCancel()
    {
        ShowPress(false);
        IsTouchLocked = false;
        Announce(ButtonState.ButtonCancel);
    }

    /// <summary>Ends a press without a change; the finger's further way no longer matters.</summary>
    public virtual void CancelButton()
    {
        if (buttonCtrl is null)
            return;
        buttonCtrl.getTouchHandler().m_claimedTouches.Clear();
        OnButtonCancel();
    }

    public override void NotifyObservers(object? args = null)
    {
        base.NotifyObservers(args);
        buttonCtrl?.m_ButtonState = ButtonState.ButtonIdle;
    }

    private void Announce(ButtonState state)
    {
        if (buttonCtrl is null)
            return;
        buttonCtrl.m_ButtonState = state;
        NotifyObservers(state);
    }

    // only what a press has changed is changed back
    private void ShowPress(bool isPressed)
    {
        if (!m_UseButtonPressState || m_ButtonOn)
            return;
        if (m_AnimatedSprite is not null || m_ButtonOnSpriteName.Length > 0)
            ShowFace(isPressed);
        if (m_SwitchIconOnButtonPress && m_ButtonOnIconSpriteName.Length > 0)
            ShowIcon(isPressed);
    }

    private void ShowFace(bool isOn)
    {
        if (m_AnimatedSprite is not null)
            m_AnimatedSprite.Play(isOn ? m_ButtonOnAnimationId : m_ButtonOffAnimationId);
        else if ((isOn ? m_ButtonOnSpriteName : m_ButtonOffSpriteName) is { Length: > 0 } face)
            m_Sprite?.SwitchSprite(face);
    }

    private void ShowIcon(bool isOn)
    {
        if ((isOn ? m_ButtonOnIconSpriteName : m_ButtonOffIconSpriteName) is { Length: > 0 } icon)
            m_IconSprite?.SwitchSprite(icon);
    }
}
