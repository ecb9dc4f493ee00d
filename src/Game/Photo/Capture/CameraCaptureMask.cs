namespace Game;

/// <summary>Keeps the picture on its object's quad in its own size and in the middle, however the quad is scaled.</summary>
public sealed class CameraCaptureMask : Component
{
    [Authored] public string m_TexturePropertyName = Material.MAIN_TEXTURE;

    /// <summary>In units.</summary>
    [Authored] public float m_ImageWidth;

    /// <inheritdoc cref="m_ImageWidth"/>
    [Authored] public float m_ImageHeight;

    public void ApplyTiling()
    {
        // the main texture is the only one that a material can tile
        if (m_TexturePropertyName != Material.MAIN_TEXTURE || m_ImageWidth == 0f || m_ImageHeight == 0f || Get<Renderer>() is not { SharedMaterial: not null } renderer)
            return;
        var scale = new Vector2(Transform.LocalScale.X / m_ImageWidth, Transform.LocalScale.Y / m_ImageHeight);
        (renderer.Material.TextureScale, renderer.Material.TextureOffset) = (scale, -0.5f * (scale - Vector2.One));
    }
}
