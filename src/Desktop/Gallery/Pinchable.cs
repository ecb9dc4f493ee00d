/*
 * Moves, scales and turns its object by touch. OnUpdate holds the first finger that begins on a
 * collider of its owner, and looks for no other until that one is gone. While it is held, the
 * object moves by the finger's delta, and Pinch compares the line to another finger with last
 * frame's line in m_Line.
 */
namespace Game;

/// <summary>Follows the finger that touches it; a second one anywhere sizes and turns it.</summary>
internal sealed class Pinchable : Component
{
    private readonly List<ColliderHit> m_Hits = [];
    private int? m_Held;
    private Vector2? m_Line;

    protected override void OnUpdate()
    {
        var camera = SceneObject.FindFirst<Camera>()!;
        foreach (var touch in Touches.All)
        {
            if (touch.Phase != TouchPhase.Began || m_Held is not null)
                continue;
            Colliders.FindHits(camera, touch.Position, m_Hits);
            if (m_Hits.Exists(h => h.Collider.Owner == Owner))
                m_Held = touch.FingerId;
        }

        if (m_Held is not int id || !Touches.TryGet(id, out var first))
        {
            m_Held = null;
            return;
        }
        Transform.Move(new(first.DeltaPosition, 0));
        Pinch(first);
    }

    private void Pinch(in Touch first)
    {
        Vector2? line = null;
        foreach (var touch in Touches.All)
        {
            if (touch.FingerId != first.FingerId)
                line = touch.Position - first.Position;
        }
        if (line is { } now && m_Line is { } before)
        {
            // A line that grows from 100 to 150 multiplies the scale by 1.5.
            Transform.LocalScale *= now.Length() / before.Length();
            Transform.LocalEulerAngles += new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(now.Y, now.X) - MathF.Atan2(before.Y, before.X)));
        }
        // Null while the held finger is alone, so a new second finger only sets the line in its
        // first frame.
        m_Line = line;
    }
}
