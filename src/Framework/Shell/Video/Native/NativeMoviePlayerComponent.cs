namespace Framework;

/// <summary>Hears taps anywhere on the movie screen: they show and hide its button, or without one end the movie.</summary>
[Requires(typeof(BoxCollider))]
public class NativeMoviePlayerComponent : Observer, ITappable
{
    [Authored] public UIButton? m_Button;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Lowest;

    private TappableComponent? m_TappableComponent;

    [Authored] public bool IsButtonAlwaysVisible { get; set; }
    [Authored] public bool ShowButtonAtStart { get; set => IsButtonShown = field = value; }
    [Authored] public bool UseSkipButton { get; set; }
    [Authored] public bool UseFullScreenTransparentButton { get; set; }

    protected bool IsButtonShown
    {
        get => m_Button is { Owner.IsActive: true };
        set => m_Button?.Owner.IsActive = value;
    }

    protected bool HearsTaps => Enabled && NativeMoviePlayer.IsPlaying;

    protected override void OnCreate()
    {
        m_TappableComponent = new TappableComponent(this);
        m_TappableComponent.RegisterTouchComponent(m_TouchPriority);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Get<BoxCollider>()!.Size = new(Screen.Width, Screen.Height, 1f);
        IsButtonShown = ShowButtonAtStart;
    }

    protected override void OnUpdate()
    {
        if (IsButtonAlwaysVisible)
            IsButtonShown = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterTouches();
    }

    public virtual bool OnTapped(TouchEvent touch)
    {
        if (!HearsTaps)
            return false;
        if (m_Button is null)
            NativeMoviePlayer.Stop(triggerFlow: true);
        else if (!IsButtonAlwaysVisible)
            IsButtonShown = !IsButtonShown;
        return true;
    }

    public void InitSkipButton() => (m_Button as NativeMoviePlayerSkipButton)?.Init(IsButtonAlwaysVisible);

    public void UnregisterTouches()
    {
        m_TappableComponent?.UnregisterTouchComponent();
        m_TappableComponent = null;
    }
}

public sealed class NativeMoviePlayerActionComponent : NativeMoviePlayerComponent
{
    public override void OnNotify(ISubject subject, object? args)
    {
        if (m_Button?.IsFired(subject, args) != true)
            return;
        IsButtonShown = IsButtonAlwaysVisible;
        NativeMoviePlayerView.OnActionButtonFire?.Invoke();
    }
}

public sealed class NativeMoviePlayerSkipComponent : NativeMoviePlayerComponent
{
    [Authored] public Transform? m_LandscapeButtonAnchor;
    [Authored] public Transform? m_PortraitButtonAnchor;

    /// <summary>Seconds until a skip is possible.</summary>
    [Authored] public float SkipTimer { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        var anchor = CameraManager.Instance.GUICamera?.Aspect < 1f ? m_PortraitButtonAnchor : m_LandscapeButtonAnchor;
        if (anchor is not null)
            m_Button?.Transform.SetParent(anchor, keepWorld: false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SkipTimer -= Time.Delta;
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (m_Button?.IsFired(subject, args) == true)
            Skip();
    }

    public override bool OnTapped(TouchEvent touch)
    {
        if (!HearsTaps || m_Button is null || !UseFullScreenTransparentButton || (UseSkipButton && !IsButtonShown))
            return base.OnTapped(touch);
        Skip();
        return true;
    }

    private void Skip()
    {
        if (SkipTimer >= 0f)
            return;
        if (SceneObject.Find(NativeMoviePlayer.MODULE_KEY) is null)
            Dekorvo.LogError("Could not locate callback GameObject.");
        else
            PluginMessages.SendNow(NativeMoviePlayer.MODULE_KEY, nameof(NativeMoviePlayerView.OnMovieSkipped));
    }
}
