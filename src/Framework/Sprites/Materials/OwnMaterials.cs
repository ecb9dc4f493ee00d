namespace Framework;

public static class OwnMaterials
{
    /// <summary>The renderer's own material. A mesh sprite is told of it, or it would go back to its atlas's with its next picture.</summary>
    public static Material OwnMaterial(this Renderer renderer)
    {
        var material = renderer.Material;
        renderer.Get<KorvoSprite>()?.CheckForOriginalMaterial();
        return material;
    }

    /// <summary>Hides what lies outside two places in the world: heights, or a left and a right edge, as the shader takes them.</summary>
    /// <param name="shader">None: it keeps the one that it has.</param>
    public static void ClipBetween(this Renderer renderer, Shader? shader, float topOrLeft, float bottomOrRight)
    {
        var material = renderer.OwnMaterial();
        material.Shader = shader ?? material.Shader;
        material.SetFloat("_PositionTop", topOrLeft);
        material.SetFloat("_PositionBottom", bottomOrRight);
    }
}

public sealed class MaterialColorSetter : Component
{
    [Authored] public Color m_ColorToUse = Color.Black;

    protected override void OnStart() => SetColor();

    public void SetColor() => Get<Renderer>()?.OwnMaterial().Color = m_ColorToUse;
}
