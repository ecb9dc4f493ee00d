namespace KorvoStudios.Extensions;

public static class GameObjectExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject self) where T : Component, new()
    {
        ArgumentNullException.ThrowIfNull(self);
        return self.GetOrAdd<T>();
    }

    /// <summary>
    /// The nearest enabled one above the object, which isn't searched itself. When there is none, the outermost
    /// object's counts even if it is disabled.
    /// </summary>
    public static T? GetComponentInParent<T>(this SceneObject self) where T : Component
    {
        T? found = null;
        for (var above = self.Parent; above is not null && found is not { Enabled: true }; above = above.Parent)
            found = above.Get<T>();
        return found;
    }

    public static void ChangeLayersRecursively(this SceneObject self, string layerName)
        => self.ChangeLayersRecursively(Layers.Find(layerName));

    public static void ChangeLayersRecursively(this SceneObject self, int layer) => self.SetLayerOfTree(layer);

    public static void ReplaceShader(this SceneObject self, Shader originalShader, Shader newShader)
        => self.ChangeMaterials(material => material.Shader == originalShader, material => material.Shader = newShader);

    public static void ChangeShaderMainColor(this SceneObject self, Color color)
        => self.ChangeMaterials(material => material.HasProperty(Material.COLOR), material => material.Color = color);

    public static void ChangeShaderMainColorAlpha(this SceneObject self, float alphaValue)
        => self.ChangeMaterials(material => material.HasProperty(Material.COLOR), material => material.Color = material.Color.WithAlpha(alphaValue));

    public static void ChangeShaderTextureAt(this SceneObject self, string propertyName, Texture? tex)
        => self.ChangeMaterials(_ => true, material => material.SetTexture(propertyName, tex));

    // Others may show the same material, so each renderer changes a copy of its own.
    private static void ChangeMaterials(this SceneObject self, Predicate<Material> isMeant, Action<Material> change)
    {
        foreach (var renderer in self.GetAllInChildren<Renderer>(includeInactive: true))
        {
            if (isMeant(renderer.SharedMaterial ?? renderer.Material))
                change(renderer.Material);
        }
    }
}
