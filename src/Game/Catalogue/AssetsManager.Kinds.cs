using static Game.AssetsManager.AssetsCategories;
using static Game.AssetsManager.AssetsSubCategories;

namespace Game;

/// <summary>
/// The kinds of items: categories with their sub-categories. The names of the values are part of item names and paths, so the content's
/// builder is made with this file, too.
/// </summary>
public sealed partial class AssetsManager
{
    // in the order in which tabs show them
    internal static readonly IReadOnlyDictionary<AssetsSubCategories, AssetsCategories> Categories = new Dictionary<AssetsSubCategories, AssetsCategories>
    {
        [AssetsSubCategories.Unknown] = AssetsCategories.Unknown,
        [AssetsSubCategories.Characters] = AssetsCategories.Characters,
        [HairStyles] = Heads,
        [Tops] = Clothes,
        [Bottoms] = Clothes,
        [Dresses] = Clothes,
        [Legs] = Clothes,
        [Shoes] = Clothes,
        [Hats] = Accessories,
        [Jewelry] = Accessories,
        [Purses_Bags] = Accessories,
        [SubCharacters] = EnvironmentalElements,
        [Objects] = EnvironmentalElements,
        [AssetsSubCategories.TextBubbles] = AssetsCategories.TextBubbles,
        [Banners] = AssetsCategories.TextBubbles,
        [AssetsSubCategories.Frames] = AssetsCategories.Frames,
        [AssetsSubCategories.Backgrounds] = AssetsCategories.Backgrounds,
        [AssetsSubCategories.CharacterStickers] = AssetsCategories.CharacterStickers,
    };

    public enum AssetsCategories
    {
        Unknown = -999,
        Characters = 0,
        Heads,
        Clothes,
        Accessories,
        EnvironmentalElements,
        TextBubbles,
        Frames,
        Backgrounds,
        CharacterStickers,
    }

    public enum AssetsSubCategories
    {
        Unknown = -999,
        Characters = 0,
        HairStyles,
        Tops,
        Bottoms,
        Dresses,
        Legs,
        Shoes,
        Hats,
        Jewelry,
        Purses_Bags,
        SubCharacters,
        Objects,
        TextBubbles,
        Banners,
        Frames,
        Backgrounds,
        CharacterStickers,
    }
}
