namespace Game;

/// <summary>Tells its observers when the bubble is tapped: with false, which ends nothing.</summary>
public sealed class TextBubbleTouchArea : BaseTouchable, ITouchable
{
    [Authored] public TouchHandler.Priority touchPriority = TouchHandler.Priority.Medium;
    [Authored] public bool swallowTouches;

    /// <summary>How far a finger may be from where it began and still have tapped, in screen pixels.</summary>
    [Authored] public float dragTolerance = 15f;

    private Vector2 m_LastTouchedPosition;
    private bool m_HasMoved;
    private TouchableComponent? m_TouchableComponent;

    protected override void OnStart()
    {
        // of the same shape as the bubble that carries it
        if (Get<MeshCollider>() is { Mesh: null } shape)
            shape.Mesh = Owner.Parent?.Get<MeshCollider>()?.Mesh;
        m_TouchableComponent = new TouchableComponent(this, swallowTouches);
        m_TouchableComponent.RegisterTouchComponent(touchPriority);
        m_TouchableComponent.getTouchHandler().m_HandleMultipleTouch = true;
        m_TouchableComponent.getTouchHandler().m_TakesTaps = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_TouchableComponent?.UnregisterTouchComponent();
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        // a second finger scales and turns what the first one holds, wherever it lands
        if (TransformableController.IsAnyHeld)
            return false;
        m_LastTouchedPosition = touch.position;
        return true;
    }

    public void OnTouchMoved(TouchEvent touch) => m_HasMoved = Vector2.Distance(m_LastTouchedPosition, touch.position) > dragTolerance;

    public void OnTouchEnded(TouchEvent touch)
    {
        if (!m_HasMoved && touch.phase != TouchPhase.Canceled && GetInParents<TransformableController>() is not { HasUsedSecondFinger: true })
            NotifyObservers(false);
        ResetTouch();
    }

    public void ResetTouch() => m_HasMoved = false;
}
