using SkiaSharp;

namespace Vantor;

/// <summary>
/// Triangles with a picture on them, seen from both sides. Give an array anew after changing it: the mesh doesn't
/// watch them.
/// </summary>
public sealed class Mesh : Asset
{
    private Vector3[] m_Vertices = [];
    private Vector2[] m_TextureCoordinates = [];
    private Color[] m_Colors = [];
    private int[] m_Triangles = [];
    private Bounds? m_Bounds;
    private MeshRectangle? m_Rectangle;
    private SKVertices? m_Drawing;

    public Vector3[] Vertices
    {
        get => m_Vertices;
        set
        {
            m_Vertices = value;
            m_Bounds = null;
            ForgetShape();
        }
    }

    /// <summary>One for each vertex; (0, 0) is the texture's lower left corner, (1, 1) its upper right one.</summary>
    public Vector2[] TextureCoordinates
    {
        get => m_TextureCoordinates;
        set
        {
            m_TextureCoordinates = value;
            ForgetShape();
        }
    }

    /// <summary>Three vertex numbers for each triangle.</summary>
    public int[] Triangles
    {
        get => m_Triangles;
        set
        {
            m_Triangles = value;
            ForgetShape();
        }
    }

    /// <summary>One for each vertex, multiplied with the picture. Empty: white.</summary>
    public Color[] Colors
    {
        get => m_Colors;
        set
        {
            // one colour for all is no part of the prepared drawing, so that fading costs nothing
            if (HasOneColor != IsOneColor(value) || !HasOneColor)
                ForgetDrawing();
            m_Colors = value;
            HasOneColor = IsOneColor(value);
        }
    }

    public int VertexCount => m_Vertices.Length;

    /// <summary>The box around all vertices, in the object's own space.</summary>
    public Bounds Bounds => m_Bounds ??= BoundsOf(m_Vertices);

    internal bool HasOneColor { get; private set; } = true;

    internal Color FirstColor => m_Colors.Length > 0 ? m_Colors[0] : Color.White;

    internal MeshRectangle Rectangle => m_Rectangle ??= MeshRectangle.Of(this);

    /// <summary>With y down, as canvases want it, and texture coordinates as they are.</summary>
    internal SKVertices Drawing => m_Drawing ??= SKVertices.CreateCopy(SKVertexMode.Triangles,
        Array.ConvertAll(m_Vertices, static v => new SKPoint(v.X, -v.Y)),
        Array.ConvertAll(m_TextureCoordinates.Length == VertexCount ? m_TextureCoordinates : new Vector2[VertexCount], static t => new SKPoint(t.X, t.Y)),
        HasOneColor ? null : Array.ConvertAll(m_Colors, static c => c.ToSkia()),
        Array.ConvertAll(m_Triangles, static i => (ushort)i));

    /// <summary>A rectangle around the origin that shows the whole texture.</summary>
    public static Mesh Quad(float width, float height) => new()
    {
        Vertices = [new(-width / 2f, -height / 2f, 0f), new(width / 2f, -height / 2f, 0f), new(-width / 2f, height / 2f, 0f), new(width / 2f, height / 2f, 0f)],
        TextureCoordinates = [new(0f, 0f), new(1f, 0f), new(0f, 1f), new(1f, 1f)],
        Triangles = [0, 3, 1, 3, 0, 2],
    };

    public void Clear()
    {
        Vertices = [];
        TextureCoordinates = [];
        Colors = [];
        Triangles = [];
    }

    protected override void OnUnload() => Clear();

    private void ForgetShape()
    {
        m_Rectangle = null;
        ForgetDrawing();
    }

    private void ForgetDrawing()
    {
        m_Drawing?.Dispose();
        m_Drawing = null;
    }

    private static bool IsOneColor(Color[] colors)
    {
        foreach (var color in colors)
        {
            if (color != colors[0])
                return false;
        }
        return true;
    }

    private static Bounds BoundsOf(Vector3[] points)
    {
        if (points.Length == 0)
            return default;
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return Bounds.FromMinMax(min, max);
    }
}
