namespace Framework;

/// <summary>Where code asks for a marker. A finished game makes none, so the calls may stay in it; scenes add theirs as components.</summary>
public class GizmoManager : SingletonComponent<GizmoManager>
{
    public virtual Gizmo? DrawGizmoDot(Vector3 position, Color color, float radius = 5f, bool isAutoDestroy = true, float autoDestroyDelay = 1f) => null;

    public virtual Gizmo? DrawGizmoLine(Vector3 beginPosition, Vector3 endPosition, Color color, bool isAutoDestroy = true, float autoDestroyDelay = 1f) => null;

    public virtual Gizmo? DrawPolygon(PolygonCollider polygon, Color color, bool isAutoDestroy = true, float autoDestroyDelay = 1f) => null;
}
