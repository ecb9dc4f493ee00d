using Game;

namespace ContentBuilder;

/// <summary>A line of catalogue.json.</summary>
/// <param name="Text">the room for writing on a text bubble, its middle measured from the pivot, y up</param>
public sealed record Item(string Pack, string SubCategory, int Number, string Recipe, TextRoom? Text = null)
{
    public const string Characters = "Characters", HairStyles = "HairStyles", Tops = "Tops", Bottoms = "Bottoms", Dresses = "Dresses", Shoes = "Shoes",
        TextBubbles = "TextBubbles", Banners = "Banners", Frames = "Frames", Backgrounds = "Backgrounds";

    public static readonly IReadOnlyDictionary<string, string> Categories = AssetsManager.Categories
        .Where(kind => kind.Key != AssetsManager.AssetsSubCategories.Unknown).ToDictionary(kind => $"{kind.Key}", kind => $"{kind.Value}");

    public string Category => Categories[SubCategory];
    public string Name => $"{Pack}_{Category}_{SubCategory}_{Number:00}";
    public string ArtPath => $"Prefabs/Res/{Pack}/{Category}/{SubCategory}/Res_{Name}";
}

public sealed record TextRoom(string Shape, int X, int Y, int Width, int Height);
