namespace Game;

/// <summary>One item on its way from the menu to the stage. Whoever takes it says where its picture goes.</summary>
public sealed class SceneAssetData
{
    public SceneAssetData()
    {
    }

    /// <summary>An item of the catalogue, with all that follows from these three.</summary>
    public SceneAssetData(DLCPacksManager.DLCPacks pack, AssetsManager.AssetsSubCategories subCategory, int assetIndex)
    {
        var assets = AssetsManager.Instance;
        (Pack, Category, SubCategory, AssetIndex) = (pack, assets.GetCategoryOf(subCategory), subCategory, assetIndex);
        AssetName = assets.GetAssetName(Pack, Category, SubCategory);
        AssetNameWithIndex = assets.GetAssetNameWithIndex(Pack, Category, SubCategory, AssetIndex);
    }

    /// <summary>A copy that shares the two objects.</summary>
    public SceneAssetData(SceneAssetData other)
    {
        AssetName = other.AssetName;
        Pack = other.Pack;
        Category = other.Category;
        SubCategory = other.SubCategory;
        AssetIndex = other.AssetIndex;
        WorldPosition = other.WorldPosition;
        AssetNameWithIndex = other.AssetNameWithIndex;
        AssetContainer = other.AssetContainer;
        ScrollerItemContainerObj = other.ScrollerItemContainerObj;
    }

    /// <summary>Without the number.</summary>
    public string? AssetName { get; set; }

    public DLCPacksManager.DLCPacks Pack { get; set; }
    public AssetsManager.AssetsCategories Category { get; set; }
    public AssetsManager.AssetsSubCategories SubCategory { get; set; }

    /// <summary>From 1 on within pack and sub-category; <see cref="ItemData.RESET"/> for "nothing of this".</summary>
    public int AssetIndex { get; set; }

    /// <summary>Where it was dropped.</summary>
    public Vector3 WorldPosition { get; set; }

    public string AssetNameWithIndex { get; set; } = "";

    /// <summary>On the stage; its picture is put there.</summary>
    public SceneObject? AssetContainer { get; set; }

    /// <summary>In the menu; it comes from there.</summary>
    public SceneObject? ScrollerItemContainerObj { get; set; }

    public override string ToString()
        => $"AssetName: {AssetName}, AssetNameWithIndex: {AssetNameWithIndex}, Pack : {Pack}, Category: {Category},  SubCategory: {SubCategory}";
}
