namespace Vantor;

/// <summary>
/// Makes its object touchable. A collider is a flat shape at its depth, read from the transforms as they stand at
/// the moment of asking.
/// </summary>
public abstract class Collider : Component
{
    private Vector2[] m_Points = [];
    private Outline? m_PointsOf;
    private int m_Version;

    /// <summary>Trigger areas notice it.</summary>
    [Authored] public bool EntersAreas { get; set; }

    /// <summary>The upright box around it in the world, also while it is switched off.</summary>
    public Bounds Bounds => Outline.Bounds.ToWorld(Transform.LocalToWorld);

    /// <summary>In the object's own space; another one after each change of shape.</summary>
    internal abstract Outline Outline { get; }

    /// <summary>See <see cref="Colliders"/>.</summary>
    internal virtual bool IsFoundByRay => true;

    internal bool Covers(Vector2 point) => Outline.Covers(WorldPoints(), Outline.Sides, point);

    internal bool Overlaps(Collider other)
    {
        var (own, others) = (Bounds, other.Bounds);
        return own.Min.X <= others.Max.X && own.Max.X >= others.Min.X && own.Min.Y <= others.Max.Y && own.Max.Y >= others.Min.Y
            && Outline.Overlap(WorldPoints(), Outline.Sides, other.WorldPoints(), other.Outline.Sides);
    }

    protected internal override void OnEnable() => Colliders.Running.Add(this);

    protected internal override void OnDisable() => Colliders.Running.Remove(this);

    private ReadOnlySpan<Vector2> WorldPoints()
    {
        var outline = Outline;
        int version = Transform.Version;
        if (m_PointsOf != outline || m_Version != version)
        {
            if (m_Points.Length != outline.Points.Length)
                m_Points = new Vector2[outline.Points.Length];
            for (int i = 0; i < m_Points.Length; i++)
            {
                var world = Transform.ToWorld(outline.Points[i]);
                m_Points[i] = new(world.X, world.Y);
            }
            (m_PointsOf, m_Version) = (outline, version);
        }
        return m_Points;
    }
}
