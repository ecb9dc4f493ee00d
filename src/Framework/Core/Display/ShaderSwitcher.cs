namespace Framework;

/// <summary>Keeps another shader and colour on an object and all below it, whoever changes them.</summary>
public sealed class ShaderSwitcher : Component
{
    [Authored] public string m_OriginalShaderName = "";
    [Authored] public string m_NewShaderName = "";
    [Authored] public Color m_MainColor = Color.White;

    private Renderer? m_Renderer;

    protected override void OnStart()
    {
        m_Renderer = Get<Renderer>();
        Switch();
    }

    protected override void OnLateUpdate()
    {
        if (m_Renderer.Exists() && (m_Renderer.Material.Shader.Name != m_NewShaderName || m_Renderer.Material.Color != m_MainColor))
            Switch();
    }

    private void Switch()
    {
        if (Shader.Find(m_OriginalShaderName) is { } original && Shader.Find(m_NewShaderName) is { } replacement)
            Owner.ReplaceShader(original, replacement);
        Owner.ChangeShaderMainColor(m_MainColor);
    }
}
