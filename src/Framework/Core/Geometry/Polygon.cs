using System.Globalization;

namespace KorvoStudios.Math;

/// <summary>Makes a filled shape of a list of corners, which can be seen and touched. After changing a corner, <see cref="Refresh"/> it.</summary>
[Requires(typeof(MeshRenderer))]
[Requires(typeof(MeshCollider))]
public sealed partial class Polygon : Component
{
    private const float TRIANGLES_ALPHA = 0.2f;

    /// <summary>Its outline is drawn as a marker, in <see cref="m_Color"/>.</summary>
    [Authored] public bool m_Visible;

    /// <summary>The texture covers it once. Else it keeps its shape, and repeats along the longer side.</summary>
    [Authored] public bool m_StretchUV;

    [Authored] public bool m_InvertU;
    [Authored] public bool m_InvertV;

    // for editing tools
    [Authored] public bool m_HideHandles;
    [Authored] public bool m_DragAround;

    /// <summary>The marker shows the triangles too.</summary>
    [Authored] public bool m_DisplayTriangulation;

    [Authored] public Color m_Color = Color.White;

    /// <summary>In the object's own space, either way round.</summary>
    [Authored] public List<Vector3> m_Vertices = [new(1f, 0f, 0f), new(-0.5f, 0.8660254f, 0f), new(-0.5f, -0.8660254f, 0f)];

    /// <summary>The world's plane in which points are tested and picked.</summary>
    [Authored] public PlaneType m_ProjectedPlane;

    /// <summary>The collider's mesh is a prism of <see cref="m_ColliderDepth"/>. It is touched as its outline all the same.</summary>
    [Authored] public bool m_UseColliderDepth;

    [Authored] public float m_ColliderDepth = 1f;

    [Authored] private bool m_Render;
    private int[]? m_TriangulationIndices;
    private Vector2[] m_ProjectedVertices = [];

    public int m_VerticesCount => m_Vertices.Count;

    /// <summary>Whether the filled shape is seen.</summary>
    public bool Render
    {
        get => m_Render;
        set
        {
            if (IsAttached && value && !m_Render)
                Refresh();
            m_Render = value;
            if (IsAttached)
                Owner.GetOrAdd<MeshRenderer>().Enabled = value;
        }
    }

    /// <summary>In the world, from the first corner to the last; the way back isn't counted.</summary>
    public float Length
    {
        get
        {
            float length = 0f;
            for (int i = 1; i < m_VerticesCount; i++)
                length += Vector3.Distance(ToWorldSpaceVertice(i - 1), ToWorldSpaceVertice(i));
            return length;
        }
    }

    public bool IsValid => m_TriangulationIndices != null;

    /// <summary>Its own meshes are known by their names: a copy of the object must not change those of its original.</summary>
    private string MeshName => Id.ToString(CultureInfo.InvariantCulture);

    /// <summary>None while corners have been taken away since they were made.</summary>
    private int[]? Triangles => m_VerticesCount >= m_ProjectedVertices.Length ? m_TriangulationIndices : null;

    protected override void OnCreate() => Refresh();

    protected override void OnDrawMarkers()
    {
        if (!m_Visible)
            return;
        if (m_DisplayTriangulation && Triangles is { } triangles)
        {
            MarkerDrawing.Color = m_Color.WithAlpha(TRIANGLES_ALPHA);
            for (int i = 0; i < triangles.Length; i++)
                MarkerDrawing.Line(ToWorldSpaceVertice(triangles[i]), ToWorldSpaceVertice(triangles[i % 3 == 2 ? i - 2 : i + 1]));
        }
        MarkerDrawing.Color = m_Color;
        for (int i = 0; i < m_VerticesCount; i++)
            MarkerDrawing.Line(ToWorldSpaceVertice(i), ToWorldSpaceVertice((i + 1) % m_VerticesCount));
    }

    public void Refresh()
    {
        Triangulate();
        CreateMesh();
    }

    public void Triangulate()
    {
        ProjectVertices();
        m_TriangulationIndices = Triangulate(FlatVertices());
    }

    /// <summary>Without triangles the old mesh stays.</summary>
    public void CreateMesh()
    {
        if (Triangles is not { } triangles)
            return;
        var renderer = Owner.GetOrAdd<MeshRenderer>();
        var mesh = EmptyMesh(renderer.Mesh, MeshName);
        mesh.Vertices = [.. m_Vertices];
        mesh.TextureCoordinates = TextureCoordinates();
        mesh.Triangles = [.. triangles];
        renderer.Mesh = mesh;
        CreateCollider(mesh);
        renderer.Enabled = m_Render;
    }

    /// <summary>An index outside the list is ignored.</summary>
    public void SetVertice(int index, Vector2 vertice)
    {
        if (index >= 0 && index < m_VerticesCount)
            m_Vertices[index] = new(vertice, 0f);
    }

    /// <summary>Its z is dropped.</summary>
    public void SetVertice(int index, Vector3 vertice) => SetVertice(index, new Vector2(vertice.X, vertice.Y));

    public Vector2 ToVector2(Vector3 vertice) => Plane.ToVector2(vertice, m_ProjectedPlane);

    public Vector3 ToWorldSpaceVertice(int index) => ToWorldSpaceVertice(m_Vertices[index]);

    public Vector3 ToWorldSpaceVertice(Vector3 vertice) => Transform.ToWorld(vertice);

    public Vector3 ToLocalSpaceVertice(Vector3 vertice) => Transform.ToLocal(vertice);

    public Vector3[] GetWorldSpaceVertices() => [.. m_Vertices.Select(ToWorldSpaceVertice)];

    /// <summary>For a place in the world, and the object as it stands now.</summary>
    public bool IsInside(Vector3 position)
    {
        var point = ToVector2(position);
        int[] triangles = Triangles ?? [];
        for (int i = 0; i < triangles.Length; i += 3)
        {
            // the triangles are clockwise, unless the object is mirrored
            var (a, b, c) = (Corner(triangles[i]), Corner(triangles[i + 1]), Corner(triangles[i + 2]));
            float turn = Triangle.Turn(a, b, c);
            if ((turn < 0f && Triangle.IsInside(c, b, a, point)) || (turn > 0f && Triangle.IsInside(a, b, c, point)))
                return true;
        }
        return false;

        Vector2 Corner(int index) => ToVector2(ToWorldSpaceVertice(index));
    }

    /// <summary>In the world's plane, where the object stood when it was last triangulated.</summary>
    public Vector2 GetRandomPoint() => GetRandomPoint(m_ProjectedVertices, m_TriangulationIndices);

    private void ProjectVertices() => m_ProjectedVertices = Array.ConvertAll(GetWorldSpaceVertices(), ToVector2);

    private Vector2[] FlatVertices() => [.. m_Vertices.Select(vertice => new Vector2(vertice.X, vertice.Y))];

    private Vector2[] TextureCoordinates()
    {
        var corners = FlatVertices();
        var least = corners.Aggregate(Vector2.Min);
        var size = corners.Aggregate(Vector2.Max) - least;
        var span = m_StretchUV ? size : new Vector2(MathF.Min(size.X, size.Y));
        return [.. corners.Select(corner => (corner - least) / span).Select(uv => new Vector2(m_InvertU ? 1f - uv.X : uv.X, m_InvertV ? 1f - uv.Y : uv.Y))];
    }

    private void CreateCollider(Mesh mesh)
    {
        var collider = Owner.GetOrAdd<MeshCollider>();
        if (!m_UseColliderDepth)
        {
            collider.Mesh = mesh;
            return;
        }

        int n = mesh.VertexCount;
        var half = new Vector3(0f, 0f, m_ColliderDepth * 0.5f);
        var back = Enumerable.Reverse(mesh.Triangles).Select(index => index + n);
        var sides = Enumerable.Range(0, n).SelectMany(i => new[] { i, n + i, n + (i + 1) % n, i, n + (i + 1) % n, (i + 1) % n });
        var prism = EmptyMesh(collider.Mesh, MeshName + " (Collider)");
        prism.Vertices = [.. mesh.Vertices.Select(vertice => vertice - half), .. mesh.Vertices.Select(vertice => vertice + half)];
        prism.Triangles = [.. mesh.Triangles, .. back, .. sides];
        collider.Mesh = prism;
    }

    private static Mesh EmptyMesh(Mesh? present, string name)
    {
        if (!present.Exists() || present.Name != name)
            return new Mesh { Name = name };
        present.Clear();
        return present;
    }
}
