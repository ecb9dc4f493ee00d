namespace KorvoStudios.Math;

public static class Triangle
{
    /// <summary>For a triangle that is given counter-clockwise. Its edges belong to it.</summary>
    public static bool IsInside(Vector2 A, Vector2 B, Vector2 C, Vector2 P) => Turn(B, C, P) >= 0f && Turn(A, B, P) >= 0f && Turn(C, A, P) >= 0f;

    public static Vector2 GetRandomPoint(Vector2 A, Vector2 B, Vector2 C)
    {
        // a point of the parallelogram, folded back into its half
        var (r1, r2) = (Dice.Value, Dice.Value);
        if (r1 + r2 >= 1f)
            (r1, r2) = (1f - r1, 1f - r2);
        return A + r1 * (B - A) + r2 * (C - A);
    }

    /// <summary>Twice the triangle's area; above 0 when it runs counter-clockwise.</summary>
    internal static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
