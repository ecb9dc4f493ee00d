/*
 * Picks the nearest other control, either all around or within a wedge that opens from one edge.
 * The directional finders build the wedge from two world corners and an outward direction,
 * FindNearestSelectableInQuadrant turns it into a test of positions, and FindNearest applies that
 * test to the candidates. Distances and angles use x and y of the controls' transform positions,
 * so depth and the size of a candidate don't count.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Finds the neighbours of a control by where they stand.</summary>
public static class SelectableExtensions
{
    /// <summary>
    /// These four must match the order in which GetWorldCorners fills its span: clockwise from the
    /// bottom left.
    /// </summary>
    public const int BOTTOM_LEFT_CORNER_INDEX = 0;
    public const int TOP_LEFT_CORNER_INDEX = 1;
    public const int TOP_RIGHT_CORNER_INDEX = 2;
    public const int BOTTOM_RIGHT_CORNER_INDEX = 3;

    /// <summary>
    /// How far the wedge spreads sideways past each end of the edge.
    /// </summary>
    private const float WEDGE_DEGREES = 45f;

    public enum eDirection
    {
        UP,
        DOWN,
        LEFT,
        RIGHT,
    }

    /// <summary>The wedge that opens outward from one edge of a control.</summary>
    public readonly record struct sQuadrantInfo(Vector3 LeftCorner, Vector3 RightCorner, Vector3 Direction);

    public static Control? FindSelectableOnUp(this Control selectable, IEnumerable<Control?> others)
        => selectable.FindNearestSelectableInQuadrant(others, Quadrant(selectable, TOP_LEFT_CORNER_INDEX, TOP_RIGHT_CORNER_INDEX, Vector3.UnitY));

    /// <summary>
    /// Left and right are meant as seen when looking outward. Looking down, the bottom right corner
    /// is therefore on the left; swapped corners would bend both limits of the wedge the wrong way.
    /// </summary>
    public static Control? FindSelectableOnDown(this Control selectable, IEnumerable<Control?> others)
        => selectable.FindNearestSelectableInQuadrant(others, Quadrant(selectable, BOTTOM_RIGHT_CORNER_INDEX, BOTTOM_LEFT_CORNER_INDEX, -Vector3.UnitY));

    public static Control? FindSelectableOnLeft(this Control selectable, IEnumerable<Control?> others)
        => selectable.FindNearestSelectableInQuadrant(others, Quadrant(selectable, BOTTOM_LEFT_CORNER_INDEX, TOP_LEFT_CORNER_INDEX, -Vector3.UnitX));

    public static Control? FindSelectableOnRight(this Control selectable, IEnumerable<Control?> others)
        => selectable.FindNearestSelectableInQuadrant(others, Quadrant(selectable, TOP_RIGHT_CORNER_INDEX, BOTTOM_RIGHT_CORNER_INDEX, Vector3.UnitX));

    /// <summary>In whatever direction.</summary>
    public static Control? FindNearestSelectable(this Control selectable, IEnumerable<Control?> others)
        => FindNearest(selectable, others, static _ => true);

    public static Control? FindNearestSelectable(this Control selectable, IEnumerable<Control?> others, eDirection direction) => direction switch
    {
        eDirection.UP => selectable.FindSelectableOnUp(others),
        eDirection.DOWN => selectable.FindSelectableOnDown(others),
        eDirection.LEFT => selectable.FindSelectableOnLeft(others),
        eDirection.RIGHT => selectable.FindSelectableOnRight(others),
        _ => null,
    };

    /// <summary>
    /// The first condition drops what lies behind the control, which the two corner tests alone
    /// would let through. For up, with the centre at (0, 0) and corners at (-1, 1) and (1, 1), a
    /// place at (2, 3) is about 27 degrees off the right corner and passes, while (3, 2) is about
    /// 63 degrees off and fails.
    /// </summary>
    public static Control? FindNearestSelectableInQuadrant(this Control selectable, IEnumerable<Control?> others, sQuadrantInfo quadrant)
        => FindNearest(selectable, others, place
            => MathF.Abs(GetSignedAngle(quadrant.Direction, place - selectable.Transform.Position)) <= 90f
                && GetSignedAngle(quadrant.Direction, place - quadrant.LeftCorner) >= -WEDGE_DEGREES
                && GetSignedAngle(quadrant.Direction, place - quadrant.RightCorner) <= WEDGE_DEGREES);

    /// <summary>Degrees from the first to the second, clockwise positive.</summary>
    public static float GetSignedAngle(Vector3 from, Vector3 to)
    {
        var (a, b) = (new Vector2(from.X, from.Y), new Vector2(to.X, to.Y));
        float length = a.Length() * b.Length();
        // Rounding can push the cosine slightly past 1, where Acos gives NaN, hence the clamp. A
        // vector without length has no direction and counts as 0 degrees.
        float angle = length == 0f ? 0f : float.RadiansToDegrees(MathF.Acos(System.Math.Clamp(Vector2.Dot(a, b) / length, -1f, 1f)));
        // The sign comes from the cross product: from up (0, 1) to right (1, 0) it is -1, which
        // gives +90. Opposite vectors have a cross product of 0 and give -180.
        return a.X * b.Y - a.Y * b.X < 0f ? angle : -angle;
    }

    private static sQuadrantInfo Quadrant(Control selectable, int left, int right, Vector3 direction)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        selectable.Rectangle.GetWorldCorners(corners);
        return new(corners[left], corners[right], direction);
    }

    private static Control? FindNearest(Control selectable, IEnumerable<Control?> others, Predicate<Vector3> isThere)
    {
        Control? nearest = null;
        float best = float.MaxValue;
        var place = selectable.Transform.Position;
        foreach (var other in others)
        {
            // Passes over missing entries, the control itself, hidden ones and those that take no
            // part in navigation.
            if (!other.Exists() || other == selectable || !other.Owner.IsActiveInHierarchy || other.Navigation.Mode == NavigationMode.None)
                continue;
            var otherPlace = other.Transform.Position;
            float distance = Vector2.Distance(new(place.X, place.Y), new(otherPlace.X, otherPlace.Y));
            // The strict comparison lets the earlier of two equally distant controls win. Distance
            // is tested first, so angles are computed only for a candidate that would become the
            // nearest.
            if (distance < best && isThere(otherPlace))
                (nearest, best) = (other, distance);
        }
        // Null when no candidate passed, which leaves that direction without a link.
        return nearest;
    }
}
