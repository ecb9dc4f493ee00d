namespace Vantor;

/// <summary>What is seen of an object. Far things are drawn first (large z), equal ones in the order of the tree.</summary>
public abstract class Renderer : Component
{
    [Authored] private Material? m_Material;
    private bool m_WasGiven;

    /// <summary>The material as it was given, maybe shown by others too. None: drawn plainly.</summary>
    public Material? SharedMaterial
    {
        get
        {
            // a copied object shows what its original showed, but must not follow the original's own material
            if (m_Material?.User is { } user && user != this && !m_WasGiven)
                m_Material = new Material(m_Material) { User = this };
            return m_Material;
        }
        set
        {
            m_Material = value;
            m_WasGiven = true;
        }
    }

    /// <summary>This renderer's own material: the first look makes a copy of the shared one.</summary>
    public Material Material
    {
        get
        {
            if (m_Material?.User != this)
                m_Material = m_Material is null ? new Material { User = this } : new Material(m_Material) { User = this };
            return m_Material;
        }
        set => SharedMaterial = value;
    }

    /// <summary>The box around it in the world, as it stands at this moment; on inactive objects too.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Draws with what is ready: no decoding, shaping or file access here, and no garbage.</summary>
    internal abstract void Draw(in DrawContext context);
}
