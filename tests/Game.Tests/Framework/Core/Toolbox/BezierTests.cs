/*
 * Tests Bezier paths: sampling them, measuring them, editing their anchors, and the editing helper
 * bound to a key. Most tests use a straight path whose control points are one unit apart, so that
 * positions and lengths can be worked out by hand. Neighbouring curves share an anchor, so n
 * curves have 3n + 1 points. The test class is created anew for each case, which gives each one
 * its own engine.
 */
using KorvoStudios.Math;
using static KorvoStudios.Math.BezierPath.eCurveDefinition;

namespace Game;

public sealed class BezierTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>Six units to the right, in two curves.</summary>
    private static BezierPath Straight() => new SceneObject("Path").Add(new BezierPath { Points = [.. Enumerable.Range(0, 7).Select(x => new Vector3(x, 0, 0))] });

    private static void Near(Vector3 expected, Vector3 actual, float tolerance = 0.001f) => Assert.InRange(Vector3.Distance(expected, actual), 0f, tolerance);

    /// <summary>
    /// LEGACY divides each curve of three units by 50, a step of 0.06. For SEGMENT, 1.485 is a
    /// quarter of 99 such steps. DISTANCE needs 6 / 1.5 = 4 steps and so 5 points; a distance of
    /// zero or beyond the length leaves just the two ends.
    /// </summary>
    [Theory]
    [InlineData(LEGACY, 50, 1f, 100, 0.06f)]
    [InlineData(SEGMENT, 4, 9f, 6, 1.485f)]
    [InlineData(DISTANCE, 0, 1.5f, 5, 1.5f)]
    [InlineData(DISTANCE, 0, 0.01f, 601, 0.01f)]
    [InlineData(DISTANCE, 0, 7f, 2, 6f)]
    [InlineData(DISTANCE, 0, 0f, 2, 6f)]
    public void Each_rule_places_its_points(BezierPath.eCurveDefinition rule, int segments, float distance, int count, float firstStep)
    {
        var path = Straight();
        (path.m_CurveDefinition, path.m_SegmentCount, path.m_PointDistance) = (rule, segments, distance);
        path.PreCalculatePoints();
        Assert.Equal((count, path.Points[0], path.Points[^1]), (path.PathPoints.Count, path.PathPoints[0], path.PathPoints[^1]));
        Near(new(firstStep, 0, 0), path.PathPoints[1]);
    }

    [Fact]
    public void A_path_samples_itself_and_answers_in_either_space()
    {
        var path = Straight();
        path.Transform.Position = new(0, 5, 0);
        path.Transform.LocalScale = new(2f);
        // In its own space the path ignores position and scale: 2.97 is 49.5 steps of 0.06. In the
        // world the end lies at 6 * 2 = 12, and shares beyond 0 and 1 stop at the ends.
        Near(new(2.97f, 0, 0), path.GetPointOnPath(0.5f, Space.Self));
        Near(new(12, 5, 0), path.GetPointOnPath(1.5f, Space.World));
        Near(new(0, 5, 0), path.GetPointOnPath(-0.5f, Space.World));
        // 3.4 of 12 is a share of about 0.28, and the nearest one tried in steps of 0.25 is 0.25.
        // Steps of 0.3 don't meet 1, yet the end is tried too.
        Assert.Equal((0.25f, 1f), (path.GetNearestPoint(new(3.4f, 9, 0), 0.25f, Space.World), path.GetNearestPoint(new(99, 0, 0), 0.3f, Space.Self)));
        Assert.All([0.01f, 0.1f, 0.25f], step => Assert.Equal(12f, path.GetPointDistance(1f, step), 0.001f));
    }

    [Fact]
    public void A_step_that_would_never_arrive_is_refused()
    {
        Action<BezierPath>[] faults =
        [
            path => path.GetNearestPoint(Vector3.Zero, 0f),
            path => path.GetPointDistance(1f, -1f),
            path => path.GetPointDistance(1f, float.NaN),
            path => { path.m_Precision = 0; path.UpdateLength(); },
            path => { path.m_SegmentCount = 0; path.PreCalculatePoints(); },
        ];
        Assert.All(faults, fault => Assert.Throws<ArgumentOutOfRangeException>(() => fault(Straight())));
    }

    [Theory]
    [InlineData(LEGACY)]
    [InlineData(SEGMENT)]
    public void A_new_anchor_leaves_the_curve_where_it_was(BezierPath.eCurveDefinition rule)
    {
        var path = new SceneObject("Path").Add(new BezierPath { m_CurveDefinition = rule });
        // A copy, because adding the anchor changes the path's own list.
        Vector3[] old = [.. path.Points];
        var near = new Vector3(0.25f, 0.7f, 0);
        // The cut is the parameter at which the old curve is split; the point itself may lie a
        // little beside the curve.
        path.GetIndexBeforePoint(near, out float cut);
        path.Add(near);
        var p = path.Points;
        Near(near, p[3], 0.07f);
        foreach (float t in new[] { 0f, 0.3f, 0.8f, 1f })
        {
            // The first new curve covers the old one from 0 to the cut, the second the rest. With
            // a cut of 0.25, t = 0.8 on the first would be 0.2 on the old curve.
            Near(Bezier.Cubic(t * cut, old[0], old[1], old[2], old[3]), Bezier.Cubic(t, p[0], p[1], p[2], p[3]));
            Near(Bezier.Cubic(cut + t * (1 - cut), old[0], old[1], old[2], old[3]), Bezier.Cubic(t, p[3], p[4], p[5], p[6]));
        }
    }

    [Theory]
    [InlineData("extend", "0,0 1,0 2,0 3,0 4,0 5,0 6,0 6.5,0 7.5,0 8,0")]
    [InlineData("insert", "0,0 1,0 2,0 3,0 4,0 5.5,0 6,0 6.5,0 5,0 6,0")]
    [InlineData("reduce twice", "0,0 1,0 2,0 3,0")]
    [InlineData("arch", "0,0 2,2 4,2 6,0")]
    [InlineData("arch in the world", "-1,0 -1,2 1,2 5,0")]
    [InlineData("one node", "0,0 1,0 2,0 3,0 4,0 5,0 6,0")]
    public void The_chain_grows_shrinks_and_is_measured_anew(string edit, string expected)
    {
        var path = Straight();
        (path.m_ExtendOffset, path.Transform.Position) = (0.5f, Vector3.UnitX);
        Action change = edit switch
        {
            "extend" => path.Extend,
            "insert" => () => path.Extend(1f),
            "reduce twice" => (Action)path.Reduce + path.Reduce,
            "arch" => () => path.GenerateFourPointBezier([new(0, 0, 0), new(6, 0, 0)], 3f, Space.Self),
            "arch in the world" => () => path.GenerateFourPointBezier([new(0, 0, 0), new(0, 3, 0), new(6, 0, 0)], 9f, Space.World),
            _ => () => path.GenerateFourPointBezier([Vector3.One], 3f, Space.Self),
        };
        change();
        Assert.Equal(expected, string.Join(' ', path.Points.Select(point => FormattableString.Invariant($"{point.X:0.###},{point.Y:0.###}"))));
        // A length remembered from before the edit would differ here.
        Assert.Equal(path.GetSegmentLength(0, path.Points.Count - 1), path.Length);
    }

    [Fact]
    public void A_helper_works_while_its_key_is_held_and_its_function_has_an_answer()
    {
        var answer = Vector3.NaN;
        var helper = new BezierHelperFunction(Key.S, "Snap", () => answer, Vector3.Round);
        // An answer of NaN means that there is none, so the key alone doesn't start the helper.
        helper.ProcessHelperFunction(Key.S);
        Assert.False(helper.IsBeingUsed);

        // The middle of the curve is half of (1, 2) plus a quarter of (2, 0), which is (1, 1).
        answer = new(Bezier.Quadratic(0.5f, new Vector2(0, 0), new(1, 2), new(2, 0)), 0f);
        helper.ProcessHelperFunction(Key.S);
        Assert.Equal((true, new Vector3(1, 1, 0)), (helper.IsBeingUsed, helper.OutputPosition));
        helper.ProcessHelperFunction(new Vector3(2.2f));
        // No key is held any more, so the 7 that follows is ignored and the rounded 2.2 stays.
        helper.CheckFunctionRelease(null);
        helper.ProcessHelperFunction(new Vector3(7f));
        Assert.Equal((false, new Vector3(2f)), (helper.IsBeingUsed, helper.OutputPosition));
    }
}
