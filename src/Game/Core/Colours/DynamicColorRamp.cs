namespace KorvoStudios.Rendering.ColorRamps;

/// <summary>Shows a ramp on its object while it is enabled.</summary>
public sealed class DynamicColorRamp : Component
{
    private Material? m_NewMaterial;
    private Material? m_SourceMaterial;

    [Authored] public ColorRampResource? Resource { get; set; }

    /// <summary>The material's texture that the ramp takes the place of.</summary>
    [Authored] public string TexturePropertyName { get; set; } = "_RampTex";

    protected override void OnEnable()
    {
        if (Get<Renderer>() is not { } renderer)
            return;
        m_SourceMaterial = renderer.SharedMaterial;
        m_NewMaterial = m_SourceMaterial is null ? new Material() : new Material(m_SourceMaterial);
        if (m_NewMaterial.HasProperty(TexturePropertyName))
            m_NewMaterial.SetTexture(TexturePropertyName, Resource?.GetTexture());
        renderer.SharedMaterial = m_NewMaterial;
    }

    protected override void OnDisable()
    {
        if (Get<Renderer>() is { } renderer && renderer.SharedMaterial == m_NewMaterial)
            renderer.SharedMaterial = m_SourceMaterial;
    }
}
