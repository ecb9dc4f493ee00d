namespace Framework;

/// <summary>
/// Lets a child move an object with one finger, and make it bigger and turn it with a second one anywhere on the
/// screen. Only one object in the whole game is held at a time.
/// </summary>
public class TransformableController : Subject, ITouchable
{
    /// <summary>Two fingers don't lift at once, and the last one is still on its way then.</summary>
    private const float SECONDS_BETWEEN_LIFTS = 0.4f;

    /// <summary>In seconds. Nobody holds a thing still for longer before she pinches it.</summary>
    private const float LONGEST_HOLD_IN_PLACE = 1.5f;

    private static readonly EngineLocal<FingerController?> m_FingerController = new();
    private static readonly EngineLocal<TransformableController?> s_Holder = new();

    [Authored] public float m_MinScaleRatio = 0.5f;
    [Authored] public float m_MaxScaleRatio = 2f;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Medium;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_HandleMultipleTouch = true;
    [Authored] public TransformType m_Type = TransformType.All;
    [Authored] public bool m_IsEnabled = true;

    /// <summary>Hears every begin, move and end, and may refuse the begin.</summary>
    [Authored] public ITouchable? m_DraggableObject;
    [Authored] public SoundClip? m_SFXTouchBegin;
    [Authored] public SoundClip? m_SFXTouchEnd;
    [Authored] public bool m_UseLocalScaleAtStart = true;
    [Authored] public bool m_UseLossyScale;

    private Vector3 m_Offset;
    private Vector3 m_CurrentTouchedPosition;
    private Vector3 m_ToMiddle;
    private float m_LastTimeOfTwo = float.NegativeInfinity;
    private Camera? m_Camera;
    private float m_UnclampedScaleRatio = 1f;
    private float m_CurrentScaleRatio = 1f;
    private TouchableComponent? m_TouchComponent;
    private FingerComponent? m_FirstFinger;
    private FingerComponent? m_SecondFinger;
    private float m_InitialDistance;
    private float m_InitialScaleRatio = 1f;
    private Vector3 m_StartingLocalScale = Vector3.One;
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

    public enum TouchStates
    {
        TouchStart,
        TouchMove,
        TouchEnd,
        TouchFail,
    }

    /// <summary>The one that a finger holds.</summary>
    public static TransformableController? Held => s_Holder.Value.Exists() ? s_Holder.Value : null;

    public static bool IsAnyHeld => Held is not null;

    public Vector3 CurrentTouchedPosition => m_CurrentTouchedPosition;

    /// <summary>
    /// Where her finger is, or the middle between two, which go far apart to make it bigger. One of them lifts first: so it is until the
    /// other has gone on alone.
    /// </summary>
    public Vector3 MiddleOfFingers => Time.Now - m_LastTimeOfTwo < SECONDS_BETWEEN_LIFTS ? m_CurrentTouchedPosition + m_ToMiddle : m_CurrentTouchedPosition;

    public float CurrentScaleRatio
    {
        get => m_CurrentScaleRatio;
        set => m_CurrentScaleRatio = value;
    }

    public float UnclampedScaleRatio => m_UnclampedScaleRatio;

    public TouchableComponent? TouchComponent => m_TouchComponent;

    public bool IsUsingTwoFingers => m_SecondFinger != null;

    /// <summary>At any time of the present touch, or of the last one: it was no tap then.</summary>
    public bool HasUsedSecondFinger { get; private set; }

    public bool IsTryingToScale => m_FirstFinger != null && m_SecondFinger != null;

    public virtual bool IsRotatable => m_Type is TransformType.Rotatable or TransformType.All;

    public virtual bool IsScalable => m_Type is TransformType.Scalable or TransformType.All;

    public virtual bool IsDraggable => m_Type is TransformType.Draggable or TransformType.All;

    public virtual bool IsTransformable => m_Type != TransformType.None;

    /// <summary>From the first finger to the object.</summary>
    protected virtual Vector3 Offset => m_Offset;

    protected override void OnCreate()
    {
        if (m_UseLocalScaleAtStart)
            m_StartingLocalScale = m_UseLossyScale ? Transform.LossyScale : Transform.LocalScale;
    }

    protected override void OnStart()
    {
        m_TouchComponent = new TouchableComponent(this, swallowsTouches: true);
        RegisterTouchComponent();
        m_Camera = CameraManager.Instance.MainCamera;
        PrepareFingerController();
        ClearTouches();
    }

    protected override void OnUpdate()
    {
        if (m_FirstFinger == null || !m_IsEnabled)
            return;
        CheckSecondFinger();
        if (IsTransformable && m_SecondFinger != null)
            FollowTwoFingers(m_FirstFinger, m_SecondFinger);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // an object may go while it is held; the next one must not find the hand taken
        Reset();
        m_TouchComponent?.UnregisterTouchComponent();
        m_TouchComponent = null;
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        if (m_FirstFinger != null || !m_IsEnabled || s_Holder.Value.Exists())
            return false;
        s_Holder.Value = this;
        HasUsedSecondFinger = false;
        m_LastTimeOfTwo = float.NegativeInfinity;
        m_CurrentTouchedPosition = ToWorld(touch);
        m_Offset = Flat(Transform.Position) - Flat(m_CurrentTouchedPosition);

        var fingers = PrepareFingerController();
        fingers.UpdateFingers();
        fingers.LeaveOutRestingFingers();
        m_FirstFinger = fingers.GetFinger(touch.fingerId);
        if (m_FirstFinger != null)
        {
            m_FirstFinger.InitPosition();
            CheckSecondFinger();
        }

        bool isAccepted = m_DraggableObject == null || m_DraggableObject.OnTouchBegan(touch);
        if (!isAccepted)
            Reset();
        AudioManager.Instance?.PlaySFX(m_SFXTouchBegin);
        NotifyObservers(TouchStates.TouchStart);
        return isAccepted;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        if (!m_IsEnabled)
            return;
        if (IsDraggable)
        {
            // its marker follows by itself: moved here, it would seem to rest, and nothing would turn
            m_CurrentTouchedPosition = ToWorld(touch);
            FollowFirstFinger();
        }
        m_DraggableObject?.OnTouchMoved(touch);
        NotifyObservers(TouchStates.TouchMove);
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        m_CurrentTouchedPosition = ToWorld(touch);
        AudioManager.Instance?.PlaySFX(m_SFXTouchEnd);
        Reset();
        m_DraggableObject?.OnTouchEnded(touch);
        NotifyObservers(TouchStates.TouchEnd);
    }

    /// <summary>
    /// The thumb that holds the tablet may lie on it. Her other hand would only turn and stretch it, wherever it plays; it does so only if
    /// it comes down here too.
    /// </summary>
    internal void GiveWayTo(int nextFinger)
    {
        // a button may lie over it, and a bubble is touched on a part of its own
        bool isForThis = TouchManager.Instance.GetRaycastHitsList(nextFinger) is [var nearest, ..] && nearest.ColliderTransform.IsChildOf(Transform);
        if (!isForThis && m_FirstFinger != null && Touches.IsResting(m_FirstFinger.FingerId, LONGEST_HOLD_IN_PLACE))
            m_TouchComponent?.getTouchHandler().CancelAllTouches();
    }

    /// <summary>Ends a gesture where it stands; its fingers no longer matter.</summary>
    public void ClearTouches()
    {
        if (m_TouchComponent == null)
            return;
        m_TouchComponent.getTouchHandler().m_claimedTouches.Clear();
        Reset();
    }

    public void Reset()
    {
        m_FingerController.Value?.SetFingerAvailable(m_SecondFinger);
        m_FirstFinger = null;
        m_SecondFinger = null;
        if (s_Holder.Value == this)
            s_Holder.Value = null;
    }

    /// <summary>Makes a changed priority or flag count. Before the start there is nothing to change.</summary>
    public void UpdateTouchHandlerProperties()
    {
        if (m_TouchComponent == null)
            return;
        m_TouchComponent.UnregisterTouchComponent();
        RegisterTouchComponent();
    }

    public void OnFingerEnded()
    {
        m_FingerController.Value?.SetFingerAvailable(m_SecondFinger);
        m_SecondFinger = null;
    }

    public void SetClampedScaleRatio(float ratio)
    {
        m_UnclampedScaleRatio = ratio;
        m_CurrentScaleRatio = Math.Clamp(ratio, m_MinScaleRatio, m_MaxScaleRatio);
    }

    public void SetTransformableScale(float ratio)
    {
        SetClampedScaleRatio(ratio);
        SetTransformableScale();
    }

    public void SetTransformableScale()
    {
        var scale = m_StartingLocalScale * m_CurrentScaleRatio;
        if (m_UseLossyScale)
            Transform.SetLossyScale(scale);
        else
            Transform.LocalScale = scale;
    }

    protected void FollowFirstFinger() => Transform.Position = (m_CurrentTouchedPosition + Offset) with { Z = Transform.Position.Z };

    private void FollowTwoFingers(FingerComponent first, FingerComponent second)
    {
        m_LastTimeOfTwo = Time.Now;
        m_ToMiddle = Flat(second.Position - first.Position) / 2f;
        float distance = first.DistanceTo(second);
        SetClampedScaleRatio(m_InitialDistance > 0f ? distance / m_InitialDistance * m_InitialScaleRatio : m_InitialScaleRatio);
        if (IsScalable)
            SetTransformableScale();
        if (!IsRotatable || !(first.IsMoving(useThreshold: false) || second.IsMoving(useThreshold: false)))
            return;
        float turn = MathF.IEEERemainder(first.AngleTo(second) - m_InitialTheta, 360f);
        Transform.LocalEulerAngles = Transform.LocalEulerAngles with { Z = turn + m_OnSecondFingerRotation };
    }

    private void CheckSecondFinger()
    {
        var fingers = m_FingerController.Value;
        if (m_FirstFinger == null || m_SecondFinger != null || !fingers.Exists() || !fingers.FingerIsAvailable)
            return;
        m_SecondFinger = fingers.GetAvailableFinger();
        m_SecondFinger.SetOnFingerEnded(OnFingerEnded);
        m_SecondFinger.InitPosition();
        HasUsedSecondFinger = true;

        m_InitialDistance = m_FirstFinger.DistanceTo(m_SecondFinger);
        m_InitialScaleRatio = m_CurrentScaleRatio;
        m_OnSecondFingerRotation = Transform.LocalEulerAngles.Z;
        m_InitialTheta = m_FirstFinger.AngleTo(m_SecondFinger);
    }

    private void RegisterTouchComponent()
    {
        m_TouchComponent!.RegisterTouchComponent(m_TouchPriority);
        m_TouchComponent.getTouchHandler().m_swallowsTouches = m_SwallowsTouches;
        m_TouchComponent.getTouchHandler().m_HandleMultipleTouch = m_HandleMultipleTouch;
        m_TouchComponent.getTouchHandler().m_IsHeld = true;
    }

    private FingerController PrepareFingerController()
    {
        if (!m_FingerController.Value.Exists())
        {
            m_FingerController.Value = new SceneObject("FingerController", Owner.Parent).Add<FingerController>();
            s_Holder.Value = null;
        }
        return m_FingerController.Value;
    }

    private Vector3 ToWorld(TouchEvent touch) => m_Camera!.ScreenToWorld(new(touch.position, 0f));

    private static Vector3 Flat(Vector3 position) => position with { Z = 0f };
}
