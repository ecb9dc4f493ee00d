/*
 * Gives the renderer's material a clipping shader and the heights of two markers, once on creation
 * and again whenever RefreshShader is called.
 */
namespace Framework;

/// <summary>Cuts its object's picture off above one marker and below another.</summary>
public sealed class ClippingShaderManager : Component
{
    [Authored] public Shader? m_ClippingImageShader;
    [Authored] public Transform? m_ClippingShaderTopTransform;
    [Authored] public Transform? m_ClippingShaderBottomTransform;

    protected override void OnCreate() => RefreshShader();

    public void RefreshShader()
    {
        // If a marker, the shader or the renderer is missing, the material is left as it was.
        if (m_ClippingImageShader == null || m_ClippingShaderTopTransform == null || m_ClippingShaderBottomTransform == null || Get<Renderer>() is not { } shown)
            return;
        var material = shown.Material;
        material.Shader = m_ClippingImageShader;
        // Heights are copied as numbers, so a marker that moves later has no effect until the next
        // RefreshShader.
        material.SetFloat("_PositionTop", m_ClippingShaderTopTransform.Position.Y);
        material.SetFloat("_PositionBottom", m_ClippingShaderBottomTransform.Position.Y);
    }
}
