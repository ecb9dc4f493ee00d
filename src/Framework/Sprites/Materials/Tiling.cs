namespace Framework;

// Both need a mesh with a texture of its own: a page of an atlas would repeat with all its pictures.

/// <summary>Repeats its object's texture so that one pixel of it is one unit of the world.</summary>
public sealed class AutoTileUV : Component
{
    [Authored] public bool m_ResetBeforeAutoTiling = true;
    [Authored] public bool m_AutoTileHorizontally = true;
    [Authored] public bool m_AutoTileVertically;

    protected override void OnStart()
    {
        if (Get<Renderer>() is not { SharedMaterial.MainTexture: { } texture } shown)
            return;
        var material = shown.OwnMaterial();
        var (kept, tiles) = (m_ResetBeforeAutoTiling ? Vector2.One : material.TextureScale, shown.Bounds.Size.AsVector2() / texture.Size);
        material.TextureScale = new(m_AutoTileHorizontally ? tiles.X : kept.X, m_AutoTileVertically ? tiles.Y : kept.Y);
    }
}

/// <summary>Repeats its object's texture a given number of times for each unit of the world.</summary>
public sealed class KeepTilingRatio : Component
{
    [Authored] public Vector2 m_TilingPerUnit = Vector2.One;

    protected override void OnCreate() => UpdateTiling();

    /// <summary>Call after a change of size.</summary>
    public void UpdateTiling()
    {
        if (Get<Renderer>() is { SharedMaterial: not null } shown)
            shown.OwnMaterial().TextureScale = shown.Bounds.Size.AsVector2() * m_TilingPerUnit;
    }
}
