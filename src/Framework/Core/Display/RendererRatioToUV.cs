namespace Framework;

/// <summary>Lets a square pattern stay square on an object that isn't.</summary>
public sealed class RendererRatioToUV : Component
{
    /// <summary>Only the main texture can repeat: with another name, or none, nothing changes.</summary>
    [Authored] public string m_TexturePropertyName = Material.MAIN_TEXTURE;

    /// <summary>Goes by the object's scale, not by the size of what it shows.</summary>
    [Authored] public bool m_UseScaleInsteadOfBounds;

    protected override void OnCreate() => ApplyTiling();

    public void ApplyTiling()
    {
        if (m_TexturePropertyName != Material.MAIN_TEXTURE || Get<Renderer>() is not { } renderer)
            return;
        var size = m_UseScaleInsteadOfBounds ? Transform.LossyScale : renderer.Bounds.Size;
        if (size.X <= 0f || size.Y <= 0f)
            return; // nothing is shown yet
        renderer.Material.TextureScale = size.X > size.Y ? new(1f, size.Y / size.X) : new(size.X / size.Y, 1f);
    }
}
