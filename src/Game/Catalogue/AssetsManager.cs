using static Game.AssetsManager.AssetsCategories;

namespace Game;

/// <summary>Which kind of items the player looks at, and how an item is named.</summary>
public sealed partial class AssetsManager : Component
{
    private static readonly EngineInstance<AssetsManager> s_Instance = new();

    public static AssetsManager Instance
        => s_Instance.Current ??= SceneObject.FindFirst<AssetsManager>() ?? new SceneObject(nameof(AssetsManager)).Add<AssetsManager>();

    /// <summary>Chosen in the tray.</summary>
    public AssetsCategories CurrentAssetsCategory { get; set; }

    /// <inheritdoc cref="CurrentAssetsCategory"/>
    public AssetsSubCategories CurrentAssetsSubCategory { get; set; }

    /// <summary>Among the friends: another one comes in her own clothes, and what this one wears is gone.</summary>
    public bool IsChoiceCostly => CurrentAssetsSubCategory == AssetsSubCategories.Characters;

    public bool IsAssetDraggable { get; set; }

    protected override void OnDestroy() => s_Instance.Release(this);

    /// <summary>Chooses a category, and its first sub-category.</summary>
    public void InitAssetsCategory(AssetsCategories category)
    {
        CurrentAssetsCategory = category;
        SetCurrentAssetsSubCategory(GetDefaultItem(category));
        SetAssetsProperties();
    }

    /// <summary>One that belongs to another category than the chosen one counts as unknown.</summary>
    public void SetCurrentAssetsSubCategory(AssetsSubCategories subCategory)
        => CurrentAssetsSubCategory = IsSubCategoryPartOfCategory(subCategory, CurrentAssetsCategory) ? subCategory : AssetsSubCategories.Unknown;

    public void SetAssetsProperties() => IsAssetDraggable |= CurrentAssetsCategory is >= AssetsCategories.Characters and <= AssetsCategories.CharacterStickers;

    /// <summary>What a category shows first.</summary>
    public AssetsSubCategories GetDefaultItem(AssetsCategories category)
        => Enum.IsDefined(category) ? Categories.First(entry => entry.Value == category).Key : AssetsSubCategories.Unknown;

    public AssetsCategories GetCategoryOf(AssetsSubCategories subCategory) => Categories[subCategory];

    public bool IsSubCategoryPartOfCategory(AssetsSubCategories subCategory, AssetsCategories category) => Categories[subCategory] == category;

    public List<AssetsSubCategories> GetSubCategoriesFor(AssetsCategories category)
        => [.. Categories.Where(entry => entry.Value == category).Select(entry => entry.Key)];

    public int GetSubCategoriesCount(AssetsCategories category) => GetSubCategoriesFor(category).Count;

    public bool IsDraggable(AssetsCategories category) => true;

    /// <summary>Whether placed items can be moved, turned and scaled. Banners lie where they lie.</summary>
    public bool IsAssetTransformable(AssetsCategories category) => category switch
    {
        Accessories or EnvironmentalElements or AssetsCategories.CharacterStickers => true,
        AssetsCategories.TextBubbles => CurrentAssetsSubCategory == AssetsSubCategories.TextBubbles,
        _ => false,
    };

    /// <summary>Such as "MirellePack_Clothes_Tops"; empty when the three don't go together.</summary>
    public string GetAssetName(DLCPacksManager.DLCPacks pack, AssetsCategories category, AssetsSubCategories subCategory)
        => Enum.IsDefined(pack) && Enum.IsDefined(subCategory) && IsSubCategoryPartOfCategory(subCategory, category) ? $"{pack}_{category}_{subCategory}" : "";

    /// <summary>Such as "MirellePack_Clothes_Tops_03".</summary>
    public string GetAssetNameWithIndex(DLCPacksManager.DLCPacks pack, AssetsCategories category, AssetsSubCategories subCategory, int assetIndex)
        => GetAssetName(pack, category, subCategory) is { Length: > 0 } name ? $"{name}_{assetIndex:00}" : "";

    /// <summary>Orders objects by the sub-category of their <see cref="AssetsContainer"/>.</summary>
    public int CompareSubCategories(SceneObject objectA, SceneObject objectB)
        => objectA.Get<AssetsContainer>()!.assetSubCategory.CompareTo(objectB.Get<AssetsContainer>()!.assetSubCategory);
}
