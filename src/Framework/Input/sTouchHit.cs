namespace Framework;

/// <summary>An object under a finger. Sorted, the one to be served first stands first.</summary>
public struct sTouchHit(int fingerId, TouchHandler.Priority touchPriority, Transform colliderTransform, float distance) : IComparable<sTouchHit>
{
    private readonly Transform m_ColliderTransform = colliderTransform;
    private readonly float m_Distance = distance;
    private int m_FingerId = fingerId;
    private TouchHandler.Priority m_TouchPriority = touchPriority;

    public sTouchHit(int fingerId, TouchHandler.Priority touchPriority, ColliderHit hit)
        : this(fingerId, touchPriority, hit.Collider.Transform, hit.Distance) { }

    /// <summary>For an outline that covers the touch: it is as far away as its object is behind the camera.</summary>
    public sTouchHit(int fingerId, TouchHandler.Priority touchPriority, Collider collider, Camera camera)
        : this(fingerId, touchPriority, collider.Transform, collider.Transform.Position.Z - camera.Transform.Position.Z) { }

    public readonly Transform ColliderTransform => m_ColliderTransform;

    public readonly float Distance => m_Distance;

    public int FingerId
    {
        readonly get => m_FingerId;
        set => m_FingerId = value;
    }

    public TouchHandler.Priority TouchPriority
    {
        readonly get => m_TouchPriority;
        set => m_TouchPriority = value;
    }

    public readonly int CompareTo(sTouchHit other)
    {
        int order = ((int)m_TouchPriority).CompareTo((int)other.m_TouchPriority); // enumerations would be boxed
        return order != 0 ? order : m_Distance.CompareTo(other.m_Distance);
    }

    public override readonly string ToString() => $"[sTouchHit: CT={m_ColliderTransform.Owner.Name}, D={m_Distance}, FId={m_FingerId}]";
}
