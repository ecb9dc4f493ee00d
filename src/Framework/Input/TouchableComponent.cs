namespace Framework;

/// <summary>What a touchable widget hears from its touch component.</summary>
public interface ITouchable
{
    /// <summary>True claims the finger.</summary>
    bool OnTouchBegan(TouchEvent touch);

    /// <summary>Also for the way that a finger still goes as it lifts: see <see cref="TouchHandler.m_FollowsToTheEnd"/>.</summary>
    void OnTouchMoved(TouchEvent touch);

    /// <summary>A cancel comes here too, with its phase.</summary>
    void OnTouchEnded(TouchEvent touch);
}

/// <summary>Passes fingers on as they are. An end after a cancel, or a cancel after an end, is dropped.</summary>
public sealed class TouchableComponent : BaseTouchComponent
{
    private readonly ITouchable m_DraggableObj;
    private TouchableComponentState m_TouchComponentState = TouchableComponentState.TouchCancel;

    public TouchableComponent(Component owner, bool swallowsTouches) : base(owner, swallowsTouches)
        => m_DraggableObj = Require<ITouchable>(owner, "touchable component");

    public enum TouchableComponentState
    {
        TouchBegan,
        TouchMoved,
        TouchEnded,
        TouchCancel,
    }

    public override bool FingerBegin(TouchEvent touch)
    {
        m_TouchComponentState = TouchableComponentState.TouchBegan;
        return m_DraggableObj.OnTouchBegan(touch);
    }

    public override void FingerMove(TouchEvent touch)
    {
        m_TouchComponentState = TouchableComponentState.TouchMoved;
        m_DraggableObj.OnTouchMoved(touch);
    }

    public override void FingerEnd(TouchEvent touch)
    {
        if (m_TouchComponentState == TouchableComponentState.TouchCancel)
            return;
        m_TouchComponentState = TouchableComponentState.TouchEnded;
        m_DraggableObj.OnTouchEnded(touch);
    }

    public override void FingerCancel(TouchEvent touch)
    {
        if (m_TouchComponentState == TouchableComponentState.TouchEnded)
            return;
        m_TouchComponentState = TouchableComponentState.TouchCancel;
        m_DraggableObj.OnTouchEnded(touch);
    }
}
