/*
 * Checks how the catalogue names its items and which kinds it accepts within a category. Both
 * tests start an engine before they ask for the shared AssetsManager instance and dispose it at
 * the end. The second test runs as one sequence, since choosing a category sets the state that the
 * following calls are judged by.
 */
using static Game.AssetsManager;
using static Game.DLCPacksManager;

namespace Game;

public class AssetsManagerTests
{
    /// <summary>
    /// Numbers get at least two digits, so 3 becomes 03, while 12 and -9999 stay as they are. A
    /// kind that does not belong to the category, such as Hats under Clothes, or a pack that is not
    /// defined gives an empty name instead of an exception.
    /// </summary>
    [Theory]
    [InlineData(DLCPacks.MirellePack, AssetsCategories.Clothes, AssetsSubCategories.Tops, 3, "MirellePack_Clothes_Tops_03")]
    [InlineData(DLCPacks.QuenbyPack, AssetsCategories.Accessories, AssetsSubCategories.Purses_Bags, 12, "QuenbyPack_Accessories_Purses_Bags_12")]
    [InlineData(DLCPacks.MirellePack, AssetsCategories.Frames, AssetsSubCategories.Frames, -9999, "MirellePack_Frames_Frames_-9999")]
    [InlineData(DLCPacks.MirellePack, AssetsCategories.Clothes, AssetsSubCategories.Hats, 1, "")]
    [InlineData((DLCPacks)99, AssetsCategories.Clothes, AssetsSubCategories.Tops, 1, "")]
    public void Items_are_named_after_pack_category_and_number(DLCPacks pack, AssetsCategories category, AssetsSubCategories subCategory, int number, string name)
    {
        using var engine = new TestEngine();
        Assert.Equal(name, AssetsManager.Instance.GetAssetNameWithIndex(pack, category, subCategory, number));
    }

    [Fact]
    public void A_chosen_category_shows_its_first_kind_and_takes_only_its_own()
    {
        using var engine = new TestEngine();
        var assets = AssetsManager.Instance;

        assets.InitAssetsCategory(AssetsCategories.Accessories);
        Assert.Equal((AssetsSubCategories.Hats, true), (assets.CurrentAssetsSubCategory, assets.IsAssetDraggable));
        // Tops belong to Clothes, so under Accessories the choice falls to Unknown and does not
        // keep Hats.
        assets.SetCurrentAssetsSubCategory(AssetsSubCategories.Tops);
        Assert.Equal(AssetsSubCategories.Unknown, assets.CurrentAssetsSubCategory);

        assets.InitAssetsCategory(AssetsCategories.TextBubbles);
        // The answer depends on the chosen kind as well as on the category passed in: the same
        // question is denied once Banners are chosen.
        Assert.True(assets.IsAssetTransformable(AssetsCategories.TextBubbles));
        assets.SetCurrentAssetsSubCategory(AssetsSubCategories.Banners);
        Assert.False(assets.IsAssetTransformable(AssetsCategories.TextBubbles));

        Assert.Equal([AssetsSubCategories.Tops, AssetsSubCategories.Bottoms, AssetsSubCategories.Dresses, AssetsSubCategories.Legs, AssetsSubCategories.Shoes],
            assets.GetSubCategoriesFor(AssetsCategories.Clothes));
        // The cast makes a category that is not defined, and it must lead to Unknown.
        Assert.Equal(AssetsSubCategories.Unknown, assets.GetDefaultItem((AssetsCategories)9));
    }
}
