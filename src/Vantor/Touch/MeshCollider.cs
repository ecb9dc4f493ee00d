namespace Vantor;

/// <summary>Exactly the triangles of a mesh: its object is touched where it is seen.</summary>
public sealed class MeshCollider : Collider
{
    private Outline? m_Outline;
    private (Vector3[], int[]) m_OutlineOf;

    /// <summary>None: nothing can be touched.</summary>
    [Authored] public Mesh? Mesh { get; set; }

    internal override Outline Outline
    {
        get
        {
            if (!Mesh.Exists())
                return Outline.Empty;
            if (m_Outline is null || m_OutlineOf != (Mesh.Vertices, Mesh.Triangles))
            {
                m_OutlineOf = (Mesh.Vertices, Mesh.Triangles);
                m_Outline = new(Array.ConvertAll(Mesh.Triangles, i => Mesh.Vertices[i]), 3, Mesh.Bounds);
            }
            return m_Outline;
        }
    }
}
