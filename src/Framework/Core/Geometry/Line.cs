namespace KorvoStudios.Math;

/// <summary>An endless line through two points, as y = M · x + B. Setting a point doesn't change the other values.</summary>
public sealed class Line
{
    public Line(Vector2 p1, Vector2 p2)
    {
        (P1, P2) = (p1, p2);
        if (p2.X - p1.X == 0f)
        {
            Constant = p1.X;
            return;
        }
        M = (p2.Y - p1.Y) / (p2.X - p1.X);
        B = p1.Y - p1.X * M;
    }

    public Vector2 P1 { get; set; }

    public Vector2 P2 { get; set; }

    /// <summary>No number for a vertical line, as <see cref="B"/>.</summary>
    public float M { get; set; } = float.NaN;

    public float B { get; set; } = float.NaN;

    /// <summary>The x of a vertical line; no number for any other.</summary>
    public float Constant { get; set; } = float.NaN;

    public bool IsVertical => float.IsNaN(M) && float.IsNaN(B) && !float.IsNaN(Constant);

    /// <summary>A vertical line answers infinity at its own x, and no number elsewhere.</summary>
    public float GetY(float X) => !IsVertical ? M * X + B : X == Constant ? float.PositiveInfinity : float.NaN;

    public float GetX(float Y) => IsVertical ? Constant : (Y - B) / M;

    /// <summary>Whether the point lies in the upright box around the segment: for one that is known to lie on the line.</summary>
    public static bool IsWithinSegment(Vector2 start, Vector2 end, Vector2 P)
        => Vector2.GreaterThanOrEqualAll(P, Vector2.Min(start, end)) && Vector2.LessThanOrEqualAll(P, Vector2.Max(start, end));

    public static bool IsWithinSegment(Line line, Vector2 P) => IsWithinSegment(line.P1, line.P2, P);

    /// <summary>The point of the line through A and B that is nearest to P.</summary>
    public static Vector2 GetNormalIntersectOnLine(Vector2 A, Vector2 B, Vector2 P) => A + (B - A) * (Vector2.Dot(P - A, B - A) / (B - A).LengthSquared());

    public static Vector2 GetIntersection(Vector2 A, Vector2 B, Vector2 C, Vector2 D) => GetIntersection(new Line(A, B), new Line(C, D));

    /// <summary>No numbers for parallel lines.</summary>
    public static Vector2 GetIntersection(Line line1, Line line2)
    {
        if (line1.IsVertical != line2.IsVertical)
        {
            var (vertical, other) = line1.IsVertical ? (line1, line2) : (line2, line1);
            return new(vertical.Constant, other.GetY(vertical.Constant));
        }
        if (line1.IsVertical || line1.M - line2.M == 0f)
            return Vector2.NaN;
        float x = (line2.B - line1.B) / (line1.M - line2.M);
        return new(x, line2.GetY(x));
    }

    /// <summary>The cosine of the angle between their directions.</summary>
    public static float Dot(Line line1, Line line2) => Vector2.Dot((line1.P2 - line1.P1).Normalized(), (line2.P2 - line2.P1).Normalized());
}
