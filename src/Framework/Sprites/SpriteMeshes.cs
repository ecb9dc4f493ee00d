namespace Framework;

/// <summary>Meshes of a sprite around its pivot: the rectangle with its picture, and the shape by which it is touched.</summary>
public static class SpriteMeshes
{
    public static Mesh Picture(Sprite sprite)
    {
        var (vertices, coordinates) = Corners(sprite);
        return new Mesh { Vertices = vertices, TextureCoordinates = coordinates, Triangles = [0, 3, 1, 3, 0, 2] };
    }

    /// <summary>Where they stand, and where in the texture: low left, low right, high left, high right.</summary>
    public static (Vector3[] Vertices, Vector2[] Coordinates) Corners(Sprite sprite)
    {
        var corner = (sprite.Offset - sprite.Pivot * sprite.FullSize) / sprite.PixelsPerUnit;
        var far = corner + sprite.Area.Size / sprite.PixelsPerUnit;
        var size = sprite.Texture.Size;
        var (low, high) = (sprite.Area.Position / size, (sprite.Area.Position + sprite.Area.Size) / size);
        return ([new(corner, 0f), new(far.X, corner.Y, 0f), new(corner.X, far.Y, 0f), new(far, 0f)],
            [low, new(high.X, low.Y), new(low.X, high.Y), high]);
    }

    public static Mesh Shape(Sprite sprite) => new()
    {
        Vertices = Array.ConvertAll(sprite.Outline, point => new Vector3(point / sprite.PixelsPerUnit, 0f)),
        Triangles = Triangulate(sprite.Outline),
    };

    /// <summary>Cuts off one corner after the other that has nothing of the outline inside.</summary>
    /// <param name="outline">A line that doesn't cross itself, in either direction.</param>
    public static int[] Triangulate(Vector2[] outline)
    {
        List<int> left = [.. Enumerable.Range(0, outline.Length)];
        if (AreaOf(outline) < 0f)
            left.Reverse();
        var triangles = new List<int>(3 * outline.Length);
        while (left.Count >= 3)
        {
            // an outline that touches itself may have no clean corner left: then any one will do
            int ear = Math.Max(FindEar(outline, left), 0);
            triangles.AddRange([left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]]);
            left.RemoveAt(ear);
        }
        return [.. triangles];
    }

    private static int FindEar(Vector2[] outline, List<int> left)
    {
        for (int i = 0; i < left.Count; i++)
        {
            int before = left[(i + left.Count - 1) % left.Count], after = left[(i + 1) % left.Count];
            var (a, b, c) = (outline[before], outline[left[i]], outline[after]);
            if (Turn(a, b, c) > 0f && !left.Exists(p => p != before && p != left[i] && p != after && IsInside(outline[p], a, b, c)))
                return i;
        }
        return -1;
    }

    private static bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c)
        => Turn(a, b, point) >= 0f && Turn(b, c, point) >= 0f && Turn(c, a, point) >= 0f;

    /// <summary>Above 0 when the way from a over b to c turns left.</summary>
    private static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private static float AreaOf(Vector2[] outline)
    {
        float area = 0f;
        for (int i = 0; i < outline.Length; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
            area += a.X * b.Y - b.X * a.Y;
        }
        return area;
    }
}
