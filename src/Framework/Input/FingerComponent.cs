namespace Framework;

/// <summary>
/// A marker that follows one finger through the world, so that pinches and turns can be measured there. It moves before
/// those who measure.
/// </summary>
[FrameOrder(-400)]
public sealed class FingerComponent : Component
{
    private const int NO_FINGER = -1;
    private const float MOVE_THRESHOLD = 0.001f;

    private int m_FingerId = NO_FINGER;
    private Camera? m_Camera;
    private Vector3 m_LastPosition;
    private OnFingerEndedDelegate? m_OnFingerEndedDelegate;

    public delegate void OnFingerEndedDelegate();

    public int FingerId => m_FingerId;

    /// <summary>Bound to a finger.</summary>
    public bool IsActive => m_FingerId != NO_FINGER;

    public Vector3 Position => Transform.Position;

    public Vector3 LastPosition => m_LastPosition;

    /// <summary>Way since the frame before.</summary>
    public Vector3 DeltaPosition => Position - m_LastPosition;

    protected override void OnStart() => m_LastPosition = Transform.Position;

    protected override void OnUpdate()
    {
        m_LastPosition = Transform.Position;
        SetPosition();
    }

    protected override void OnDestroy()
    {
        m_Camera = null;
        m_OnFingerEndedDelegate = null;
    }

    /// <summary>Goes to where the finger is now.</summary>
    public void SetPosition()
    {
        m_Camera ??= Camera.Main;
        if (m_Camera != null && IsActive && Touches.TryGet(m_FingerId, out var touch))
        {
            float depth = Transform.Position.Z - m_Camera.Transform.Position.Z;
            Transform.Position = m_Camera.ScreenToWorld(new(touch.Position, depth));
        }
    }

    /// <summary>Goes there without having moved.</summary>
    public void InitPosition()
    {
        SetPosition();
        m_LastPosition = Transform.Position;
    }

    public bool IsMoving(bool useThreshold) => DeltaPosition.Length() > (useThreshold ? MOVE_THRESHOLD : 0.00001f);

    public bool IsMovingInSameDirection(FingerComponent other)
        => Vector3.Dot(Direction(DeltaPosition), Direction(other.DeltaPosition)) >= 0f;

    public float DistanceTo(FingerComponent other) => WayTo(other).Length();

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public float AngleTo(FingerComponent other)
    {
        var way = WayTo(other);
        return float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
    }

    public void SetCamera(Camera? camera) => m_Camera = camera;

    public void SetFingerId(int fingerId)
    {
        if (fingerId >= 0)
            m_FingerId = fingerId;
    }

    public void SetInactive()
    {
        m_FingerId = NO_FINGER;
        m_OnFingerEndedDelegate = null;
    }

    public void SetOnFingerEnded(OnFingerEndedDelegate? onFingerEnded) => m_OnFingerEndedDelegate = onFingerEnded;

    public void OnFingerEnded() => m_OnFingerEndedDelegate?.Invoke();

    private Vector2 WayTo(FingerComponent other) => new(other.Position.X - Position.X, other.Position.Y - Position.Y);

    private static Vector3 Direction(Vector3 way) => way == Vector3.Zero ? way : Vector3.Normalize(way);
}
