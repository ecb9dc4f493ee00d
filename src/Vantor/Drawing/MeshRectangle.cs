namespace Vantor;

/// <summary>
/// What a mesh of four vertices is when it is nothing but an upright rectangle with an upright part of a texture.
/// Most are, and a picture draws many times faster than triangles.
/// </summary>
internal readonly record struct MeshRectangle(bool IsOne, Rect Place, Rect Texture)
{
    public static MeshRectangle Of(Mesh mesh)
    {
        var (points, texture, triangles) = (mesh.Vertices, mesh.TextureCoordinates, mesh.Triangles);
        if (points.Length != 4 || texture.Length is not (0 or 4) || triangles.Length != 6)
            return default;

        var (min, max) = (mesh.Bounds.Min, mesh.Bounds.Max);
        float tolerance = 1e-4f * (max.X - min.X + max.Y - min.Y);

        // bit 0: right, bit 1: upper; -1: no corner
        Span<int> corners = stackalloc int[4];
        Span<Vector2> shown = stackalloc Vector2[4];
        int found = 0;
        for (int i = 0; i < 4; i++)
        {
            bool isRight = max.X - points[i].X < tolerance, isUpper = max.Y - points[i].Y < tolerance;
            if ((!isRight && points[i].X - min.X > tolerance) || (!isUpper && points[i].Y - min.Y > tolerance))
                return default;
            corners[i] = (isRight ? 1 : 0) + (isUpper ? 2 : 0);
            found |= 1 << corners[i];
            shown[corners[i]] = texture.Length == 4 ? texture[i] : new(isRight ? 1f : 0f, isUpper ? 1f : 0f);
        }
        bool isWhole = found == 15 && Opposite(corners, triangles.AsSpan(0, 3), triangles.AsSpan(3, 3));
        bool isUpright = Near(shown[0].X, shown[2].X) && Near(shown[1].X, shown[3].X) && Near(shown[0].Y, shown[1].Y)
            && Near(shown[2].Y, shown[3].Y) && shown[3].X > shown[0].X && shown[3].Y > shown[0].Y;
        return isWhole && isUpright
            ? new(true, Rect.FromEdges(min.X, min.Y, max.X, max.Y), Rect.FromEdges(shown[0].X, shown[0].Y, shown[3].X, shown[3].Y))
            : default;
    }

    // two triangles fill the rectangle when the corners that they leave out lie opposite
    private static bool Opposite(ReadOnlySpan<int> corners, ReadOnlySpan<int> first, ReadOnlySpan<int> second)
        => (LeftOut(corners, first) ^ LeftOut(corners, second)) == 3;

    private static int LeftOut(ReadOnlySpan<int> corners, ReadOnlySpan<int> triangle)
        => corners[triangle[0]] ^ corners[triangle[1]] ^ corners[triangle[2]];

    private static bool Near(float a, float b) => Math.Abs(a - b) < 1e-5f;
}
