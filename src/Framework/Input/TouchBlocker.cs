namespace Framework;

/// <summary>Takes every touch that reaches it, and does nothing with it.</summary>
public sealed class BlockingComponent : BaseTouchComponent
{
    public BlockingComponent(Component owner) : base(owner, swallowsTouches: true) => m_TouchHandler.m_HandleMultipleTouch = true;

    public override bool FingerBegin(TouchEvent touch) => true;
}

/// <summary>Keeps touches from whatever lies behind its collider.</summary>
public class TouchBlocker : Component
{
    [Authored] public TouchHandler.Priority m_Priority = TouchHandler.Priority.Interface6;

    private BlockingComponent? blockingComponent;

    protected override void OnStart()
    {
        blockingComponent = new BlockingComponent(this);
        blockingComponent.RegisterTouchComponent(m_Priority);
    }

    protected override void OnDestroy()
    {
        blockingComponent?.UnregisterTouchComponent();
        blockingComponent = null;
    }
}
