namespace Framework;

/// <summary>Drags its owner with one finger, along chosen axes.</summary>
public sealed class DraggableComponent : BaseTouchComponent
{
    private readonly Camera? m_AssignedCamera;
    private readonly ITouchable m_DraggableObj;
    private Vector3 offSet;
    private Vector3 screenPoint;

    /// <param name="owner">A component that is touchable.</param>
    /// <param name="camera">None: the main camera.</param>
    public DraggableComponent(Component owner, Camera? camera = null) : base(owner, swallowsTouches: true)
    {
        m_DraggableObj = Require<ITouchable>(owner, "draggable component");
        m_AssignedCamera = camera ?? Camera.Main;
    }

    public enum eDragAxis
    {
        X_AXIS,
        Y_AXIS,
        Z_AXIS,
        XY_AXIS,
        XZ_AXIS,
        YZ_AXIS,
        ALL_AXIS,
    }

    public eDragAxis Axis { get; set; } = eDragAxis.ALL_AXIS;

    /// <summary>1 for the axes that follow the finger.</summary>
    private Vector3 Followed => Axis switch
    {
        eDragAxis.X_AXIS => Vector3.UnitX,
        eDragAxis.Y_AXIS => Vector3.UnitY,
        eDragAxis.Z_AXIS => Vector3.UnitZ,
        eDragAxis.XY_AXIS => new(1f, 1f, 0f),
        eDragAxis.XZ_AXIS => new(1f, 0f, 1f),
        eDragAxis.YZ_AXIS => new(0f, 1f, 1f),
        _ => Vector3.One,
    };

    public override bool FingerBegin(TouchEvent touch)
    {
        if (m_TouchHandler.m_claimedTouches.Count > 0 || !m_AssignedCamera.Exists() || !m_DraggableObj.OnTouchBegan(touch))
            return false;
        screenPoint = m_AssignedCamera.WorldToScreen(m_Owner.Transform.Position);
        offSet = m_Owner.Transform.Position - Followed * UnderFinger(touch);
        return true;
    }

    public override void FingerMove(TouchEvent touch)
    {
        if (!m_Owner.Exists())
            return;
        m_Owner.Transform.Position = offSet + Followed * UnderFinger(touch);
        m_DraggableObj.OnTouchMoved(touch);
    }

    public override void FingerEnd(TouchEvent touch) => m_DraggableObj.OnTouchEnded(touch);

    public override void FingerCancel(TouchEvent touch) => m_DraggableObj.OnTouchEnded(touch);

    private Vector3 UnderFinger(TouchEvent touch) => m_AssignedCamera!.ScreenToWorld(new(touch.position, screenPoint.Z));
}
