namespace KorvoStudios.Math;

// what can be said of any list of corners
public sealed partial class Polygon
{
    /// <summary>Above 0 when the corners run counter-clockwise.</summary>
    public static float ComputeArea(Vector2[] vertices)
    {
        float sum = 0f;
        for (int previous = vertices.Length - 1, i = 0; i < vertices.Length; previous = i++)
            sum += vertices[previous].X * vertices[i].Y - vertices[previous].Y * vertices[i].X;
        return sum * 0.5f;
    }

    /// <summary>Whether the corner at v can be cut off: it turns counter-clockwise, and no other corner lies in its triangle.</summary>
    /// <param name="V">Its first n entries number the vertices that are left; u, v and w are places in it.</param>
    public static bool Snip(Vector2[] vertices, int u, int v, int w, int n, int[] V)
    {
        var (a, b, c) = (vertices[V[u]], vertices[V[v]], vertices[V[w]]);
        if (Triangle.Turn(a, b, c) < float.Epsilon)
            return false;
        for (int p = 0; p < n; p++)
        {
            if (p != u && p != v && p != w && Triangle.IsInside(a, b, c, vertices[V[p]]))
                return false;
        }
        return true;
    }

    /// <summary>Three vertex numbers for each triangle, clockwise. None when there is no area to cut up, or no corner can be cut off.</summary>
    public static int[]? Triangulate(Vector2[] vertices)
    {
        if (vertices.Length < 3)
            return null;
        int[] left = [.. Enumerable.Range(0, vertices.Length)];
        if (!(ComputeArea(vertices) > 0f))
            Array.Reverse(left);

        var triangles = new List<int>();
        for (int count = left.Length, tries = 2 * count, v = count - 1; count > 2;)
        {
            if (tries-- <= 0)
                return null;
            int u = v < count ? v : 0;
            v = (u + 1) % count;
            int w = (v + 1) % count;
            if (!Snip(vertices, u, v, w, count, left))
                continue;
            triangles.AddRange([left[u], left[v], left[w]]);
            Array.Copy(left, v + 1, left, v, --count - v);
            tries = 2 * count;
        }
        triangles.Reverse();
        return [.. triangles];
    }

    /// <summary>Each triangle is equally likely, whatever its size. No numbers without triangles.</summary>
    public static Vector2 GetRandomPoint(Vector2[] vertices, int[]? triangulationIndices)
    {
        if (triangulationIndices is not { Length: >= 3 } indices)
            return Vector2.NaN;
        int first = Dice.Range(0, indices.Length / 3) * 3;
        return Triangle.GetRandomPoint(vertices[indices[first]], vertices[indices[first + 1]], vertices[indices[first + 2]]);
    }

    /// <summary>Counter-clockwise from (1, 0, 0).</summary>
    public static Vector3[] GenerateUnitCircle(int verticesCount)
        => [.. Enumerable.Range(0, verticesCount).Select(i => MathF.Tau / verticesCount * i).Select(angle => new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0f))];
}
