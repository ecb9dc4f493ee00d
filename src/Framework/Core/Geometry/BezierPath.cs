namespace KorvoStudios.Math;

/// <summary>
/// A chain of cubic curves, and the row of points along it by which things travel. Editing measures the chain anew, but the
/// row stays until <see cref="PreCalculatePoints"/> is called again.
/// </summary>
public partial class BezierPath : Component
{
    public const int MIN_POINT_COUNT = 4;
    public const int SEGMENT_COUNT = 50;

    /// <summary>Control points from one anchor to the next.</summary>
    public const int BEZIER_INCREMENT = 3;

    public const float RATIO_INCREMENT = 0.01f;
    public const float EXTEND_OFFSET = 1f;
    public const float DEFAULT_DISTANCE = 1f;
    public const int LENGTH_CALCULATION_SEGMENTS = 100;
    public const string CONDITIONAL_SOURCE_FIELD = nameof(m_IsSegmentBased);

    /// <summary>What is nearer counts as the same.</summary>
    private const float TOLERANCE = 0.00001f;

    /// <summary>A tool has finished editing.</summary>
    public Action? m_OnBezierUpdated;

    [Authored] public eCurveType m_CurveType;
    [Authored] public eCurveDefinition m_CurveDefinition;
    [Authored] public int m_SegmentCount = SEGMENT_COUNT;

    /// <summary>Overwritten where the path is cut into equal parts.</summary>
    [Authored] public float m_PointDistance = DEFAULT_DISTANCE;

    [Authored] public float m_ExtendOffset = EXTEND_OFFSET;

    /// <summary>Samples of each curve, for measuring.</summary>
    [Authored] public int m_Precision = LENGTH_CALCULATION_SEGMENTS;

    [Authored] private readonly List<Vector3> m_PathPoints = [];

    /// <summary>How editing tools move a handle's partner.</summary>
    public enum eCurveType { SMOOTH = 0, BROKEN = 1 }

    /// <summary>Where the path's points lie: so many on each curve, so many equal parts of the whole, or one every so many units.</summary>
    public enum eCurveDefinition { LEGACY = 0, SEGMENT = 1, DISTANCE = 2 }

    /// <summary>A point of the path, the number of the anchor before it, and its ratio on that curve.</summary>
    private delegate void Visitor(Vector3 point, int start, float ratio);

    public bool m_IsSegmentBased => m_CurveDefinition is eCurveDefinition.LEGACY or eCurveDefinition.SEGMENT;

    /// <summary>In the object's own space: anchor, handle, handle, anchor, and so on.</summary>
    [Authored] public List<Vector3> Points { get; set; } = [];

    public IReadOnlyList<Vector3> PathPoints => m_PathPoints;

    public List<Vector3> PathWorldPoints => m_PathPoints.ConvertAll(Transform.ToWorld);

    /// <summary>In the object's own units.</summary>
    public float Length { get; private set; }

    public bool IsPreCalculated => m_PathPoints.Count > 0;

    protected override void OnCreate()
    {
        CreateDefaultControlPoints();
        UpdateLength();
    }

    protected override void OnDestroy() => m_OnBezierUpdated = null;

    /// <summary>Before the settings are used.</summary>
    protected virtual void OnValidate()
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(m_Precision);
        if (m_IsSegmentBased)
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(m_SegmentCount);
    }

    public virtual void PreCalculatePoints()
    {
        CreateDefaultControlPoints();
        List<Vector3> path = [Points[0]];
        Sample((point, _, _) => path.Add(point));
        m_PathPoints.Clear();
        m_PathPoints.AddRange([.. path, Points[^1]]);
    }

    /// <param name="ratio">Of the length, 0 to 1.</param>
    public virtual Vector3 GetPointOnPath(float ratio, Space space = Space.World)
    {
        if (!IsPreCalculated)
        {
            PreCalculatePoints();
            UpdateLength();
        }
        var point = ratio >= 1f ? m_PathPoints[^1] : ratio <= 0f ? m_PathPoints[0] : Walk(Length * ratio);
        return space == Space.Self ? point : Transform.ToWorld(point);
    }

    public virtual void UpdateLength() => Length = GetSegmentLength(0, Points.Count - 1);

    public virtual void OnPathUpdated() => UpdateLength();

    /// <summary>The ratio at which the path comes nearest, of those that are a multiple of the increment.</summary>
    public virtual float GetNearestPoint(Vector3 point, float ratioIncrement = RATIO_INCREMENT, Space space = Space.World)
    {
        CheckIncrement(ratioIncrement);
        var (nearest, least) = (0f, float.PositiveInfinity);
        for (long step = 0; (step - 1) * ratioIncrement < 1f; step++)
        {
            float ratio = MathF.Min(step * ratioIncrement, 1f);
            float distance = Vector3.DistanceSquared(GetPointOnPath(ratio, space), point);
            if (distance < least)
                (nearest, least) = (ratio, distance);
        }
        return nearest;
    }

    /// <summary>The way through the world from the path's beginning, in as many whole steps as fit into the ratio.</summary>
    public virtual float GetPointDistance(float ratio, float ratioIncrement = RATIO_INCREMENT)
    {
        CheckIncrement(ratioIncrement);
        float distance = 0f;
        var before = GetPointOnPath(0f);
        for (long step = 1; step * ratioIncrement <= MathF.Min(ratio, 1f + ratioIncrement) + TOLERANCE; step++)
        {
            var point = GetPointOnPath(step * ratioIncrement);
            distance += Vector3.Distance(before, point);
            before = point;
        }
        return distance;
    }

    /// <summary>A low arch, for a path that has no points.</summary>
    public virtual void CreateDefaultControlPoints()
    {
        if (Points.Count > 0)
            return;
        Points.AddRange([new(0f, 0f, 0f), new(0.25f, 1f, 0f), new(0.75f, 1f, 0f), new(1f, 0f, 0f)]);
        UpdateLength();
    }

    /// <summary><see cref="m_Precision"/> samples of each curve, without its end.</summary>
    public virtual List<Vector3> GeneratePointsForPerDistance(List<Vector3> points)
    {
        OnValidate();
        var samples = new List<Vector3>();
        for (int start = 0; start + BEZIER_INCREMENT < points.Count; start += BEZIER_INCREMENT)
        {
            for (int k = 0; k < m_Precision; k++)
                samples.Add(PointOf(points, start, (float)k / m_Precision));
        }
        return samples;
    }

    /// <summary>Between two anchors. Each curve's last step isn't counted, so this is about a hundredth short.</summary>
    public float GetSegmentLength(int startIndex, int endIndex)
    {
        OnValidate();
        float length = 0f;
        for (int start = startIndex; start + BEZIER_INCREMENT <= endIndex; start += BEZIER_INCREMENT)
        {
            for (int k = 1; k < m_Precision; k++)
                length += Vector3.Distance(PointOf(Points, start, (k - 1f) / m_Precision), PointOf(Points, start, (float)k / m_Precision));
        }
        return length;
    }

    /// <summary>The number of the anchor before the path's nearest inner point; -1 when it has none.</summary>
    public int GetIndexBeforePoint(Vector3 point, out float pointQuadRatio)
    {
        var nearest = (Distance: float.PositiveInfinity, Start: -1, Ratio: 0f);
        Sample((sample, start, ratio) =>
        {
            if (Vector3.DistanceSquared(sample, point) is var distance && distance < nearest.Distance)
                nearest = (distance, start, ratio);
        });
        pointQuadRatio = nearest.Ratio;
        return nearest.Start;
    }

    private Vector3 Walk(float distance)
    {
        float walked = 0f;
        for (int i = 1; i < m_PathPoints.Count; i++)
        {
            float step = Vector3.Distance(m_PathPoints[i - 1], m_PathPoints[i]);
            if (step > 0f && distance <= walked + step)
                return Blend(m_PathPoints[i - 1], m_PathPoints[i], (distance - walked) / step);
            walked += step;
        }
        return m_PathPoints[^1];
    }

    /// <summary>Visits the path's points between its two ends.</summary>
    private void Sample(Visitor visit)
    {
        OnValidate();
        if (m_CurveDefinition == eCurveDefinition.SEGMENT)
            m_PointDistance = GetSegmentLength(0, Points.Count - 1) / m_SegmentCount;
        if (m_CurveDefinition == eCurveDefinition.LEGACY)
            SampleEachCurve(visit);
        else if (m_CurveDefinition is eCurveDefinition.SEGMENT or eCurveDefinition.DISTANCE && m_PointDistance > 0f && Points.Count > 0)
            SampleByDistance(visit);
    }

    private void SampleEachCurve(Visitor visit)
    {
        for (int start = 0; start + BEZIER_INCREMENT < Points.Count; start += BEZIER_INCREMENT)
        {
            for (int k = 1; k < m_SegmentCount; k++)
                visit(PointOf(Points, start, (float)k / m_SegmentCount), start, (float)k / m_SegmentCount);
        }
    }

    private void SampleByDistance(Visitor visit)
    {
        List<Vector3> samples = [.. GeneratePointsForPerDistance(Points), Points[^1]];

        // how far into the next span the next point lies
        double due = m_PointDistance;
        for (int i = 0; i + 1 < samples.Count; i++)
        {
            float span = Vector3.Distance(samples[i], samples[i + 1]);
            for (; due <= span; due += m_PointDistance)
            {
                // no point on top of the path's end
                if (i + 2 == samples.Count && span - due < TOLERANCE)
                    return;
                float part = (float)(due / span);
                visit(Blend(samples[i], samples[i + 1], part), i / m_Precision * BEZIER_INCREMENT, (i % m_Precision + part) / m_Precision);
            }
            due -= span;
        }
    }

    private static Vector3 PointOf(List<Vector3> points, int start, float t) => Bezier.Cubic(t, points[start], points[start + 1], points[start + 2], points[start + 3]);

    private static Vector3 Blend(Vector3 from, Vector3 to, float part) => Vector3.Lerp(from, to, System.Math.Clamp(part, 0f, 1f));

    private static void CheckIncrement(float ratioIncrement)
    {
        if (!(ratioIncrement > 0f))
            throw new ArgumentOutOfRangeException(nameof(ratioIncrement), ratioIncrement, "A step must be above 0, or it never arrives.");
    }
}
