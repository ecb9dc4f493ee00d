namespace Framework;

/// <summary>Passes one finger at a time on to its owner.</summary>
public sealed class SliderComponent : BaseTouchComponent
{
    private readonly ITouchable m_DraggableObj;

    public SliderComponent(Component owner) : base(owner, swallowsTouches: true)
        => m_DraggableObj = Require<ITouchable>(owner, "slider component");

    public override bool FingerBegin(TouchEvent touch) => m_TouchHandler.m_claimedTouches.Count == 0 && m_DraggableObj.OnTouchBegan(touch);

    public override void FingerMove(TouchEvent touch) => m_DraggableObj.OnTouchMoved(touch);

    public override void FingerEnd(TouchEvent touch) => m_DraggableObj.OnTouchEnded(touch);

    public override void FingerCancel(TouchEvent touch) => m_DraggableObj.OnTouchEnded(touch);
}
