namespace Framework;

/// <summary>Announces a tap anywhere on the screen. Off until another screen switches it on.</summary>
public sealed class FullScreenTouchArea : BaseTouchable, ITouchable
{
    /// <summary>Of the one that a text field switches on.</summary>
    public const string TAG = "FullScreenTouchArea";

    [Authored] public TouchHandler.Priority touchPriority = TouchHandler.Priority.Low;
    [Authored] public bool swallowTouches;

    /// <summary>How far a finger may be from where it began and still have tapped, in screen pixels.</summary>
    [Authored] public float dragTolerance = 15f;

    private Vector2 lastTouchedPosition;
    private bool hasMoved;
    private TouchableComponent? touchableComponent;

    protected override void OnStart()
    {
        touchableComponent = new TouchableComponent(this, swallowTouches);
        touchableComponent.RegisterTouchComponent(touchPriority);
        touchableComponent.getTouchHandler().m_TakesTaps = true;
        SetActive(false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        touchableComponent?.UnregisterTouchComponent();
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        lastTouchedPosition = touch.position;
        return IsActive();
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        if (IsActive())
            hasMoved = Vector2.Distance(lastTouchedPosition, touch.position) > dragTolerance;
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        if (IsActive() && !hasMoved)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_ScreenAreaTouched, this);
        ResetTouch();
    }

    public void ResetTouch() => hasMoved = false;
}
