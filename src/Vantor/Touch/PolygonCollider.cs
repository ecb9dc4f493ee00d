namespace Vantor;

/// <summary>A closed line through any number of points.</summary>
public sealed class PolygonCollider : Collider
{
    [Authored] private Vector2[] m_Points = [];
    [Authored] private Vector2 m_Offset;
    private Outline? m_Outline;

    /// <summary>In the object's own space. Give the array anew after changing it.</summary>
    public Vector2[] Points
    {
        get => m_Points;
        set
        {
            m_Points = value;
            m_Outline = null;
        }
    }

    /// <summary>Moves all points.</summary>
    public Vector2 Offset
    {
        get => m_Offset;
        set
        {
            m_Offset = value;
            m_Outline = null;
        }
    }

    internal override bool IsFoundByRay => false;

    internal override Outline Outline => m_Outline ??= MakeOutline();

    private Outline MakeOutline()
    {
        if (m_Points.Length == 0)
            return Outline.Empty;
        var points = Array.ConvertAll(m_Points, p => new Vector3(p + m_Offset, 0f));
        var bounds = new Bounds(points[0], default);
        foreach (var point in points)
            bounds = bounds.Include(point);
        return new(points, points.Length, bounds);
    }
}
