namespace KorvoStudios.Math;

public partial class BezierPath
{
    /// <summary>Puts an anchor on the chain near that point of the object's own space. The chain keeps its shape.</summary>
    public void Add(Vector3 point)
    {
        int i = GetIndexBeforePoint(point, out float ratio);
        if (i < 0 || i + BEZIER_INCREMENT >= Points.Count)
            return;
        SplitBezier(Points[i], Points[i + 1], Points[i + 2], Points[i + 3], ratio,
            out _, out var first, out var before, out var anchor, out _, out var behind, out var last, out _);
        Points.RemoveRange(i + 1, 2);
        Points.InsertRange(i + 1, [first, before, anchor, behind, last]);
        OnPathUpdated();
    }

    /// <summary>Appends a curve that goes on the way the last one ends, bent to the left by <see cref="m_ExtendOffset"/>.</summary>
    public void Extend()
    {
        if (Points.Count < MIN_POINT_COUNT)
            return;
        var onwards = (Points[^1] - Points[^2]).Normalized();
        var aside = new Vector3(-m_ExtendOffset, 0f, 0f);
        var handle = Points[^1] + onwards + aside;
        Points.AddRange([handle, handle + onwards, handle + onwards + onwards + aside]);
        OnPathUpdated();
    }

    /// <summary>Puts an anchor with level handles into the last curve.</summary>
    /// <param name="distance">Where on the path it stands, as a ratio.</param>
    public void Extend(float distance)
    {
        if (Points.Count < MIN_POINT_COUNT)
            return;
        var anchor = GetPointOnPath(distance, Space.Self);
        var aside = new Vector3(m_ExtendOffset, 0f, 0f);
        Points.InsertRange(Points.Count - 2, [anchor - aside, anchor, anchor + aside]);
        OnPathUpdated();
    }

    /// <summary>Takes the last curve away, unless it is the only one.</summary>
    public void Reduce()
    {
        if (Points.Count - BEZIER_INCREMENT < MIN_POINT_COUNT)
            return;
        Points.RemoveRange(Points.Count - BEZIER_INCREMENT, BEZIER_INCREMENT);
        OnPathUpdated();
    }

    /// <summary>Makes the chain one arch from the first node to the last, drawn towards the middle one.</summary>
    /// <param name="apexHeight">Without a middle node: how far above the first one that is taken to lie.</param>
    /// <param name="space">In the world, the nodes count from the object's place; its turn and size are not looked at.</param>
    public void GenerateFourPointBezier(List<Vector3> nodes, float apexHeight, Space space)
    {
        if (nodes.Count < 2)
        {
            Dekorvo.LogError("There are not enough nodes in the list to generate a bezier curve (minimum of 2 nodes required).");
            return;
        }
        if (nodes.Count > 3)
        {
            Dekorvo.LogWarning("The node list has a valid count for a bezier curve; no node generation is required.");
            return;
        }

        var (start, end) = (nodes[0], nodes[^1]);
        var apex = nodes.Count == 3 ? nodes[1] : ((start + end) / 2f) with { Y = start.Y + apexHeight };
        var origin = space == Space.World ? Transform.Position : Vector3.Zero;
        Vector3[] arch = [start, start + 2f / 3f * (apex - start), end + 2f / 3f * (apex - end), end];
        Points.Clear();
        Points.AddRange(arch.Select(point => point - origin));
        UpdateLength();
    }

    /// <summary>Two curves that meet at t, and together run where the one did.</summary>
    public static void SplitBezier(
        Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t,
        out Vector3 curve0_p0, out Vector3 curve0_p1, out Vector3 curve0_p2, out Vector3 curve0_p3,
        out Vector3 curve1_p0, out Vector3 curve1_p1, out Vector3 curve1_p2, out Vector3 curve1_p3)
    {
        var middle = Blend(p1, p2, t);
        (curve0_p0, curve1_p3) = (p0, p3);
        (curve0_p1, curve1_p2) = (Blend(p0, p1, t), Blend(p2, p3, t));
        (curve0_p2, curve1_p1) = (Blend(curve0_p1, middle, t), Blend(middle, curve1_p2, t));
        curve0_p3 = curve1_p0 = Blend(curve0_p2, curve1_p1, t);
    }

    public void OnBezierFinishedUpdatedInEditor() => m_OnBezierUpdated?.Invoke();
}
