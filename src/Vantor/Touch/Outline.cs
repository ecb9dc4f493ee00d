namespace Vantor;

/// <summary>A shape made of one or more polygons with the same number of sides, their corners one after the other.</summary>
internal sealed class Outline
{
    public static readonly Outline Empty = new([], 1, default);

    public Outline(Vector3[] points, int sides, Bounds bounds)
    {
        Points = points;
        Sides = sides;
        Bounds = bounds;
    }

    public Vector3[] Points { get; }
    public int Sides { get; }
    public Bounds Bounds { get; }

    public static bool Covers(ReadOnlySpan<Vector2> points, int sides, Vector2 point)
    {
        for (int i = 0; i < points.Length; i += sides)
        {
            if (IsInside(points.Slice(i, sides), point))
                return true;
        }
        return false;
    }

    public static bool Overlap(ReadOnlySpan<Vector2> first, int firstSides, ReadOnlySpan<Vector2> second, int secondSides)
    {
        for (int i = 0; i < first.Length; i += firstSides)
        {
            for (int j = 0; j < second.Length; j += secondSides)
            {
                if (Overlap(first.Slice(i, firstSides), second.Slice(j, secondSides)))
                    return true;
            }
        }
        return false;
    }

    // either their edges cross, or one lies within the other
    private static bool Overlap(ReadOnlySpan<Vector2> first, ReadOnlySpan<Vector2> second)
    {
        if (IsInside(first, second[0]) || IsInside(second, first[0]))
            return true;
        for (int i = 0; i < first.Length; i++)
        {
            for (int j = 0; j < second.Length; j++)
            {
                if (DoCross(first[i], first[(i + 1) % first.Length], second[j], second[(j + 1) % second.Length]))
                    return true;
            }
        }
        return false;
    }

    private static bool IsInside(ReadOnlySpan<Vector2> polygon, Vector2 point)
    {
        bool isInside = false;
        for (int i = 0; i < polygon.Length; i++)
        {
            var (low, high) = (polygon[i], polygon[(i + 1) % polygon.Length]);
            if (low.Y > point.Y == high.Y > point.Y)
                continue;

            // Always reckoned upwards, so that an edge between two triangles belongs to exactly one of them. Without
            // it the very middle of a picture could be a hole.
            if (low.Y > high.Y)
                (low, high) = (high, low);
            if (point.X < low.X + (point.Y - low.Y) * (high.X - low.X) / (high.Y - low.Y))
                isInside = !isInside;
        }
        return isInside;
    }

    private static bool DoCross(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
        => Side(a, b, c) * Side(a, b, d) < 0f && Side(c, d, a) * Side(c, d, b) < 0f;

    private static float Side(Vector2 from, Vector2 to, Vector2 point)
        => MathF.Sign((to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X));
}
