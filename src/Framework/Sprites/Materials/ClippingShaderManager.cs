/*
 * Passes the markers' heights to the renderer's own material, at creation and at each
 * RefreshShader.
 */
namespace Framework;

/// <summary>Cuts its object's picture off above one marker and below another.</summary>
public sealed class ClippingShaderManager : Component
{
    [Authored] public Shader? m_ClippingImageShader;
    [Authored] public Transform? m_ClippingShaderTopTransform;
    [Authored] public Transform? m_ClippingShaderBottomTransform;

    protected override void OnCreate() => RefreshShader();

    /// <summary>
    /// Call it after a marker moves, as the heights are copied; without the shader or either marker
    /// nothing changes.
    /// </summary>
    public void RefreshShader()
    {
        if (m_ClippingImageShader is not null && m_ClippingShaderTopTransform is { } top && m_ClippingShaderBottomTransform is { } bottom)
            Get<Renderer>()?.ClipBetween(m_ClippingImageShader, top.Position.Y, bottom.Position.Y);
    }
}
