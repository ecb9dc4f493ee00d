namespace Framework;

/// <summary>One touch area whose halves press two buttons, so that a finger can slide from one to the other. Its observers hear the direction.</summary>
public sealed class UIDirectionalButton : BaseTouchable, ITouchable
{
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.DEFAULT_PRIORITY;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_UseMultiTouches = true;
    [Authored] public UIButton? m_ButtonLeft;
    [Authored] public UIButton? m_ButtonRight;

    private TouchableComponent? m_TouchableComponent;

    public enum eDirection { NONE, LEFT, RIGHT }

    public eDirection Direction { get; private set; }

    protected override void OnStart()
    {
        m_TouchableComponent = new TouchableComponent(this, m_SwallowsTouches);
        m_TouchableComponent.RegisterTouchComponent(m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_TouchableComponent?.UnregisterTouchComponent();
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        OnTouchMoved(touch);
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        if (CameraManager.Instance.GUICamera is { } camera)
            UpdateDirection(camera.ScreenToWorld(new(touch.position, 0f)));
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        if (Direction != eDirection.NONE)
            (Direction == eDirection.LEFT ? m_ButtonLeft : m_ButtonRight)?.OnButtonCancel();
        NotifyObservers(Direction = eDirection.NONE);
    }

    public void UpdateDirection(Vector3 worldPosition)
    {
        var area = Get<Collider>()?.Bounds ?? default;
        var away = worldPosition - area.Center;
        var direction = Math.Abs(away.X) > area.Extents.X || Math.Abs(away.Y) > area.Extents.Y ? eDirection.NONE : away.X < 0f ? eDirection.LEFT : eDirection.RIGHT;
        Log.Debug(nameof(UIDirectionalButton), direction switch { eDirection.LEFT => "Dir: LEFT", eDirection.RIGHT => "Dir: RIGHT", _ => "Dir: NONE" });
        if (direction == Direction)
            return;
        Press(m_ButtonLeft, direction == eDirection.LEFT);
        Press(m_ButtonRight, direction == eDirection.RIGHT);
        NotifyObservers(Direction = direction);
    }

    private static void Press(UIButton? button, bool isDown)
    {
        if (isDown)
            button?.OnButtonDown();
        else
            button?.OnButtonCancel();
    }
}
