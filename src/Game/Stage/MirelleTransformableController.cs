namespace Game;

/// <summary>
/// Moves an object with one finger, and scales and turns it with a second one. The point that was grabbed stays under the first
/// finger all the while, and the sizes count from the one in which the object is seen at first.
/// </summary>
public sealed class MirelleTransformableController : Component, ITouchable
{
    private static readonly EngineLocal<FingerController?> s_FingerController = new();
    private static readonly EngineLocal<MirelleTransformableController?> s_Holder = new();

    [Authored] public float m_MinScaleRatio = 0.5f;
    [Authored] public float m_MaxScaleRatio = 2f;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Medium;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_HandleMultipleTouch = true;
    [Authored] public TransformType m_Type = TransformType.All;
    [Authored] public bool m_IsEnabled = true;

    /// <summary>Hears every begin, move and end, and may refuse the begin.</summary>
    [Authored] public ITouchable? m_DraggableObject;

    /// <summary>At the end of a touch that used two fingers.</summary>
    [Authored] public SoundClip? m_SFX;

    private TouchableComponent? m_TouchComponent;
    private Camera? m_Camera;
    private FingerComponent? m_FirstFinger;
    private FingerComponent? m_SecondFinger;
    private Vector3 m_StartingLossyScale = Vector3.One;
    private Vector3 m_Offset;
    private float m_CurrentScaleRatio = 1f;
    private float m_OnTouchScaleRatio = 1f;
    private float m_InitialRotation;
    private float m_InitialDistance;
    private float m_InitialScaleRatio = 1f;
    private float m_InitialTheta;
    private float m_OnSecondFingerRotation;

    public enum TransformType
    {
        Draggable,
        Rotatable,
        Scalable,
        All,
        None,
    }

    public bool IsUsingTwoFingers => m_SecondFinger != null;

    public bool IsTryingToScale => m_FirstFinger != null && m_SecondFinger != null;

    public bool IsDraggable => m_Type is TransformType.Draggable or TransformType.All;

    public bool IsScalable => m_Type is TransformType.Scalable or TransformType.All;

    public bool IsRotatable => m_Type is TransformType.Rotatable or TransformType.All;

    public bool IsTransformable => m_Type != TransformType.None;

    protected override void OnStart()
    {
        m_TouchComponent = new TouchableComponent(this, m_SwallowsTouches);
        m_TouchComponent.RegisterTouchComponent(m_TouchPriority);
        m_TouchComponent.getTouchHandler().m_HandleMultipleTouch = m_HandleMultipleTouch;
        m_StartingLossyScale = Transform.LossyScale;
        m_Camera = CameraManager.Instance.MainCamera;
        if (!s_FingerController.Value.Exists())
            s_FingerController.Value = new SceneObject("FingerController").Add<FingerController>();
    }

    protected override void OnUpdate()
    {
        if (m_FirstFinger == null || !m_IsEnabled)
            return;
        LookForSecondFinger();
        if (m_SecondFinger != null && IsTransformable)
        {
            Scale(m_FirstFinger, m_SecondFinger);
            Turn(m_FirstFinger, m_SecondFinger);
        }
        Move(m_FirstFinger);
    }

    protected override void OnDestroy() => Cleanup();

    public bool OnTouchBegan(TouchEvent touch)
    {
        if (m_FirstFinger != null || !m_IsEnabled || s_Holder.Value.Exists())
            return false;
        s_Holder.Value = this;
        m_Offset = Flat(Transform.Position - ToWorld(touch));
        if (s_FingerController.Value is { } fingers && fingers.Exists())
        {
            fingers.UpdateFingers();
            m_FirstFinger = fingers.GetFinger(touch.fingerId);
        }
        if (m_FirstFinger != null)
        {
            m_OnTouchScaleRatio = m_CurrentScaleRatio;
            m_InitialRotation = Transform.LocalEulerAngles.Z;
            m_FirstFinger.InitPosition();
            LookForSecondFinger();
        }
        if (m_DraggableObject == null || m_DraggableObject.OnTouchBegan(touch))
            return true;
        Reset();
        return false;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        if (!m_IsEnabled)
            return;
        // with a marker, the object follows it in every frame
        if (IsDraggable && m_FirstFinger == null)
            Transform.Position = Flat(ToWorld(touch)) + m_Offset + new Vector3(0f, 0f, Transform.Position.Z);
        m_DraggableObject?.OnTouchMoved(touch);
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        if (m_SecondFinger != null)
            AudioManager.Instance?.PlaySFX(m_SFX);
        Reset();
        m_DraggableObject?.OnTouchEnded(touch);
    }

    public void OnFingerEnded()
    {
        s_FingerController.Value?.SetFingerAvailable(m_SecondFinger);
        m_SecondFinger = null;
    }

    /// <summary>Ends a gesture where it stands.</summary>
    public void ClearTouches()
    {
        if (m_TouchComponent == null)
            return;
        m_TouchComponent.getTouchHandler().m_claimedTouches.Clear();
        Reset();
    }

    public void Reset()
    {
        OnFingerEnded();
        m_FirstFinger = null;
        if (s_Holder.Value == this)
            s_Holder.Value = null;
    }

    public void Cleanup()
    {
        Reset();
        m_TouchComponent?.UnregisterTouchComponent();
        m_TouchComponent = null;
        m_DraggableObject = null;
        m_SFX = null;
    }

    private void LookForSecondFinger()
    {
        if (m_FirstFinger == null || m_SecondFinger != null || s_FingerController.Value is not { FingerIsAvailable: true } fingers)
            return;
        m_SecondFinger = fingers.GetAvailableFinger();
        m_SecondFinger.SetOnFingerEnded(OnFingerEnded);
        m_SecondFinger.InitPosition();
        m_InitialDistance = m_FirstFinger.DistanceTo(m_SecondFinger);
        m_InitialScaleRatio = m_CurrentScaleRatio;
        m_OnSecondFingerRotation = Transform.LocalEulerAngles.Z;
        m_InitialTheta = m_FirstFinger.AngleTo(m_SecondFinger);
    }

    private void Scale(FingerComponent first, FingerComponent second)
    {
        if (!IsScalable || m_InitialDistance <= 0f)
            return;
        m_CurrentScaleRatio = Math.Clamp(first.DistanceTo(second) / m_InitialDistance * m_InitialScaleRatio, m_MinScaleRatio, m_MaxScaleRatio);
        Transform.SetLossyScale(m_StartingLossyScale * m_CurrentScaleRatio);
    }

    private void Turn(FingerComponent first, FingerComponent second)
    {
        if (!IsRotatable || !(first.IsMoving(useThreshold: false) || second.IsMoving(useThreshold: false)))
            return;
        float turn = MathF.IEEERemainder(first.AngleTo(second) - m_InitialTheta, 360f);
        Transform.LocalEulerAngles = Transform.LocalEulerAngles with { Z = m_OnSecondFingerRotation + turn };
    }

    private void Move(FingerComponent first)
    {
        if (!IsDraggable)
            return;
        float turn = float.DegreesToRadians(Transform.LocalEulerAngles.Z - m_InitialRotation);
        var offset = Vector3.Transform(m_Offset * (m_CurrentScaleRatio / m_OnTouchScaleRatio), Matrix4x4.CreateRotationZ(turn));
        Transform.Position = (first.Position + offset) with { Z = Transform.Position.Z };
    }

    private Vector3 ToWorld(TouchEvent touch) => m_Camera!.ScreenToWorld(new(touch.position, 0f));

    private static Vector3 Flat(Vector3 position) => position with { Z = 0f };
}
