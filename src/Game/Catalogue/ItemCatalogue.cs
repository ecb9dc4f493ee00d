using System.Text.Json;
using static Game.AssetsManager;
using static Game.DLCPacksManager;

namespace Game;

/// <summary>A thing that the player can choose.</summary>
/// <param name="Number">Within its pack and sub-category, from 1.</param>
/// <param name="Text">Only of text bubbles.</param>
public readonly record struct CatalogueItem(DLCPacks Pack, AssetsSubCategories SubCategory, int Number, TextRoom? Text = null)
{
    public AssetsCategories Category => AssetsManager.Instance.GetCategoryOf(SubCategory);

    public string Name => AssetsManager.Instance.GetAssetNameWithIndex(Pack, Category, SubCategory, Number);

    public string ArtworkPath => AssetLoader.Instance.GetArtworkPath(Name, Pack, Category, SubCategory);
}

/// <summary>The part of a bubble that may be written on, measured from the bubble's middle.</summary>
public sealed record TextRoom(bool IsOval, Vector2 Middle, Vector2 Size);

/// <summary>All items of the game, and which of them are offered.</summary>
public sealed class ItemCatalogue
{
    private static readonly EngineLocal<ItemCatalogue> s_Instance = new(static () => new());

    private ItemCatalogue()
    {
        var file = Resources.Load<TextAsset>("catalogue") ?? throw new InvalidOperationException("The content has no catalogue.json: build it.");
        using var document = JsonDocument.Parse(file.Bytes);
        Items = [.. document.RootElement.EnumerateArray().Select(Read)];
    }

    public static ItemCatalogue Instance => s_Instance.Value;

    /// <summary>In the order of the content's list.</summary>
    public IReadOnlyList<CatalogueItem> Items { get; }

    /// <summary>Without the packs that are hidden, and in the order in which menus show the others.</summary>
    public static IEnumerable<IGrouping<DLCPacks, CatalogueItem>> OfferedByPack(IEnumerable<CatalogueItem> items)
    {
        var packs = DLCPacksManager.Instance.OrderedPacks;
        return items.Where(item => packs.Contains(item.Pack)).GroupBy(item => item.Pack).OrderBy(pack => packs.IndexOf(pack.Key));
    }

    /// <inheritdoc cref="OfferedByPack"/>
    public IEnumerable<CatalogueItem> OfferedOf(AssetsSubCategories kind)
        => OfferedByPack(Items.Where(item => item.SubCategory == kind)).SelectMany(pack => pack);

    private static CatalogueItem Read(JsonElement item) => new(
        Enum.Parse<DLCPacks>(item.GetProperty("pack").GetString()!),
        Enum.Parse<AssetsSubCategories>(item.GetProperty("subCategory").GetString()!),
        item.GetProperty("number").GetInt32(),
        item.TryGetProperty("text", out var room) ? ReadRoom(room) : null);

    private static TextRoom ReadRoom(JsonElement room)
    {
        float Number(string name) => room.GetProperty(name).GetSingle();
        return new(room.GetProperty("shape").GetString() == "ellipse", new(Number("x"), Number("y")), new(Number("width"), Number("height")));
    }
}
