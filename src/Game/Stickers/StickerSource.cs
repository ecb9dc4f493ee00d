using static Game.AssetsManager;

namespace Game;

/// <summary>Offers a sticker for every item of the catalogue's kinds that the sticker game has a tab for.</summary>
public sealed class StickerSource : IResourceSource
{
    public const string PREFAB_PATH = "Prefabs/StickerGame";
    public const string ART_PATH = "Art/StickerGame";

    /// <summary>In the order of the tabs.</summary>
    public static readonly IReadOnlyList<AssetsSubCategories> Kinds =
        [AssetsSubCategories.SubCharacters, AssetsSubCategories.Objects, AssetsSubCategories.CharacterStickers, AssetsSubCategories.Hats, AssetsSubCategories.Shoes];

    // shoes have drawings of their own: those of the doll stand at its feet, and are open where its legs go in. Hidden packs too
    // have theirs here, for the pictures that she has kept
    private static readonly EngineLocal<Dictionary<string, string>> s_Artworks = new(() => ItemCatalogue.Instance.Items.Where(item => Kinds.Contains(item.SubCategory))
        .ToDictionary(item => item.Name, item => item.SubCategory == AssetsSubCategories.Shoes ? $"{ART_PATH}/{item.Name}" : item.ArtworkPath));

    public static void Register()
    {
        Resources.AddSource(new StickerSource());
        Resources.AddTemplate(StickerGameScene.STICKER_PATH, StickerGameScene.BuildSticker);
    }

    /// <param name="itemId">Of a sticker, or of its entry in the menu.</param>
    public static Sprite? FindArtwork(string itemId)
        => s_Artworks.Value.TryGetValue(itemId.Replace(StickerOnStageManager.ICON_SUFFFIX, ""), out string? path) ? Resources.Load<Sprite>(path) : null;

    public Asset? Load(string path, Type type)
    {
        if (type != typeof(Template) || !path.StartsWith(PREFAB_PATH + "/", StringComparison.Ordinal))
            return null;
        string name = path[(PREFAB_PATH.Length + 1)..];
        return s_Artworks.Value.TryGetValue(name, out string? artwork) ? new Template(name, () => Build(name, artwork)) : null;
    }

    private static SceneObject Build(string name, string artwork)
    {
        var thing = new SceneObject(name) { Layer = Layers.Find(GameConstants.PICTURE_ITEM_LAYER) };
        thing.Add(new StickerPicture { Path = artwork });
        return thing;
    }
}
