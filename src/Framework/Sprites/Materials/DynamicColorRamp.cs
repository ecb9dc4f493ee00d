namespace KorvoStudios.Rendering.ColorRamps;

/// <summary>Shows a ramp on a renderer while it is enabled. The shader of its material must read one, as <see cref="Shaders.COLOR_RAMP"/> does.</summary>
public sealed class DynamicColorRamp : Component
{
    /// <summary>None: the one on the same object.</summary>
    [Authored] public Renderer? m_Renderer;

    private Material? m_NewMaterial;
    private Material? m_SourceMaterial;

    [Authored] public ColorRampResource? Resource { get; set; }

    /// <summary>The material's texture that the ramp takes the place of.</summary>
    [Authored] public string TexturePropertyName { get; set; } = "_RampTex";

    public Texture? Texture => Resource?.Texture;

    protected override void OnCreate() => m_Renderer ??= Get<Renderer>();

    protected override void OnEnable()
    {
        if (!m_Renderer.Exists() || TexturePropertyName == "")
            return;
        m_SourceMaterial = m_Renderer.SharedMaterial;
        m_NewMaterial = m_SourceMaterial is null ? new Material(Shader.Find(Shaders.COLOR_RAMP)) : new Material(m_SourceMaterial);
        if (m_NewMaterial.HasProperty(TexturePropertyName))
            m_NewMaterial.SetTexture(TexturePropertyName, Texture);
        m_Renderer.SharedMaterial = m_NewMaterial;
    }

    protected override void OnDisable()
    {
        if (m_Renderer.Exists() && m_NewMaterial is not null && m_Renderer.SharedMaterial == m_NewMaterial)
            m_Renderer.SharedMaterial = m_SourceMaterial;
    }
}
