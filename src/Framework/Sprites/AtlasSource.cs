/*
 * Answers resource requests for materials and templates from the texture or atlas at the same
 * path. Register adds the source and ties the sprites' scale to the window; Load then builds on
 * demand. A template's object carries atlas data with one resolution per density, filled by
 * Resolution and Describe.
 */
namespace Framework;

/// <summary>
/// Offers every built atlas texture as a template with its <see cref="KorvoSpriteAtlasData"/>, and as the material that
/// its sprites share. The texture itself comes in the density of the window.
/// </summary>
public sealed class AtlasSource : IResourceSource
{
    /// <summary>
    /// Largest first, as KorvoSprite.GetResolution needs: it walks from the end and stops at the
    /// first scale above the screen's. At 1.5 it takes 1 and stops at 2.
    /// </summary>
    private static readonly float[] s_Densities = [2f, 1f];

    public static void Register()
    {
        Resources.AddSource(new AtlasSource());
        // The event tells of later changes, so SuitScreen is also called once directly.
        Screen.Changed += SuitScreen;
        SuitScreen();
    }

    public Asset? Load(string path, Type type)
    {
        // Asks for a Texture, a type this source answers with null, so the nested load doesn't
        // come round to here again.
        if (type == typeof(Material) && Resources.Load<Texture>(path) is { } texture)
            return new Material { MainTexture = texture };
        if (type == typeof(Template) && Resources.Load<SpriteAtlas>(path) is { } atlas)
            return new Template(atlas.Name, () => Build(path, atlas));
        return null;
    }

    private static void SuitScreen() => KorvoSprite.ScreenScale = Screen.PixelsPerUnit;

    private static SceneObject Build(string path, SpriteAtlas atlas)
    {
        var home = new SceneObject(atlas.Name);
        home.Add(new KorvoSpriteAtlasData
        {
            AtlasName = atlas.Name,
            CreatedVersion = DeviceInfo.Version,
            GeneratedVersion = DeviceInfo.Version,
            Sprites = [.. atlas.Sprites.Select(s => s.Name)],
            Resolutions = [.. s_Densities.Select(density => Resolution(density, path, atlas))],
        });
        return home;
    }

    private static AtlasDataResolution Resolution(float density, string path, SpriteAtlas atlas)
    {
        var resolution = new AtlasDataResolution(density);
        foreach (var sprite in atlas.Sprites)
            resolution.SpriteDataList.Add(sprite.Name, Describe(sprite, path));
        resolution.SpriteDataList.OnBeforeSerialize();
        return resolution;
    }

    /// <summary>
    /// Material is the atlas's path, the same for its sprites in both densities; KorvoSprite loads
    /// its material by it.
    /// </summary>
    private static SpriteData Describe(Sprite sprite, string material)
    {
        var (vertices, uvs) = SpriteMeshes.Corners(sprite);
        return new SpriteData { name = sprite.Name, vertices = vertices, uvs = uvs, material = material };
    }
}
