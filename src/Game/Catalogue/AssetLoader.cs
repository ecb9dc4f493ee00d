using static Game.AssetsManager;

namespace Game;

/// <summary>
/// Puts the artwork of items into their containers. It is all done when <see cref="LoadAsset"/> returns: also whoever listens
/// has been told.
/// </summary>
public sealed class AssetLoader : Component
{
    public const string ASSETS_PREFABS_PATH = "Prefabs/Res/";
    public const string SCROLLDATA_PREFABS_PATH = "Prefabs/MirelleLanvey/ScrollData/";
    public const string SCROLLDATA_PREFIX_NAME = "ScrollData_";
    public const string SUBCATEGORIESBUTTONS_PREFABS_PATH = "Prefabs/MirelleLanvey/SubCategoriesButtons/";
    public const string SUBCATEGORIES_PREFIX_NAME = "Assets_SubCategoriesButtons_";

    /// <summary>Stands before an item's name in that of its artwork.</summary>
    public const string ARTWORK_PREFIX_NAME = "Res_";

    private const string EMPTY_NAME = "Empty";
    private const int INDEX_LENGTH = 3;

    private static readonly EngineInstance<AssetLoader> s_Instance = new();
    private static readonly EngineEvent<Action<sAssetCallbackData>> s_AssetLoadedSuccess = new();
    private static readonly EngineEvent<Action<sAssetCallbackData>> s_AssetLoadedFailed = new();

    private readonly Dictionary<string, sAssetToLoadData> m_AssetToLoadData = [];
    private eStates m_State = eStates.IDLE;

    public enum eStates
    {
        IDLE,
        LOADING_ASSET,
    }

    /// <summary>An item's load is over, also when it has no artwork: what is worn depends on the item, not on its picture.</summary>
    public static event Action<sAssetCallbackData> m_AssetLoadedSuccess
    {
        add => s_AssetLoadedSuccess.Add(value);
        remove => s_AssetLoadedSuccess.Remove(value);
    }

    /// <summary>Only of loads from asset bundles.</summary>
    public static event Action<sAssetCallbackData> m_AssetLoadedFailed
    {
        add => s_AssetLoadedFailed.Add(value);
        remove => s_AssetLoadedFailed.Remove(value);
    }

    public static AssetLoader Instance => s_Instance.Current ??= new SceneObject("AssetLoader").Add<AssetLoader>();

    public string? CurrentLoadingPack { get; private set; }

    protected override void OnStart() => ResetState();

    protected override void OnDestroy()
    {
        s_AssetLoadedSuccess.Clear();
        s_AssetLoadedFailed.Clear();
        s_Instance.Release(this);
    }

    public void LoadAsset(SceneAssetData sceneAssetData)
    {
        CurrentLoadingPack = sceneAssetData.Pack.EnumToString();
        LoadLocalAsset(sceneAssetData);
    }

    public void LoadLocalAsset(SceneAssetData? sceneAssetData)
    {
        if (sceneAssetData == null)
            return;
        SetState(eStates.LOADING_ASSET);
        string name = sceneAssetData.AssetNameWithIndex;
        string path = GetArtworkPath(name, sceneAssetData.Pack, sceneAssetData.Category, sceneAssetData.SubCategory);
        var container = sceneAssetData.AssetContainer!;
        var previous = container.Transform.ChildCount > 0 ? container.Transform.GetChild(0).Owner : null;

        // a past request would keep a screen that is gone in memory, with its pictures
        foreach (var (past, _) in m_AssetToLoadData.Where(request => !request.Value.m_ContainerObject.Exists()).ToList())
            m_AssetToLoadData.Remove(past);
        m_AssetToLoadData[name] = new(sceneAssetData, container, previous);

        var template = Resources.Load<Template>(path);
        if (template == null)
            Dekorvo.LogWarning($"There is no artwork '{path}': '{container.Name}' keeps what it shows.");
        ProcessLoadedAsset(name, template);
    }

    public void ProcessLoadedAsset(string assetNameWithIndex, Template? template)
    {
        ResetState();
        if (!m_AssetToLoadData.TryGetValue(assetNameWithIndex, out var request))
            return;
        if (template != null)
        {
            Place(template, request);
            m_AssetToLoadData[assetNameWithIndex] = request with { m_ObjectToReplace = null };
        }
        GenericFunctions.UnloadResources();
        s_AssetLoadedSuccess.Handlers?.Invoke(request.Describe(assetNameWithIndex));
    }

    public void AssetImportSuccess(string bundleName, string assetNameWithIndex, Asset? loaded)
        => ProcessLoadedAsset(assetNameWithIndex, loaded as Template);

    public void AssetImportFailed(string bundleName, string assetNameWithIndex, string error)
    {
        ResetState();
        foreach (var overlay in SceneObject.FindAll<ScrollItemOverlay>())
            overlay.UpdateOverlay();
        if (m_AssetToLoadData.TryGetValue(assetNameWithIndex, out var request))
            s_AssetLoadedFailed.Handlers?.Invoke(request.Describe(assetNameWithIndex));
    }

    public bool IsLoadingAsset() => m_State == eStates.LOADING_ASSET;

    public void SetState(eStates state) => m_State = state;

    public void ResetState() => m_State = eStates.IDLE;

    /// <summary>Takes off what the container shows.</summary>
    public void ResetAssetContainer(SceneObject container)
    {
        if (container.Transform.ChildCount > 0)
            container.Transform.GetChild(0).Owner.DestroyNow();
        GenericFunctions.UnloadResources();
    }

    /// <summary>None when there is no such template.</summary>
    public SceneObject? LoadPrefab(string path, SceneObject? parent, float x, float y, float z)
    {
        if (Resources.Load<Template>(path)?.Instantiate() is not { } copy)
            return null;
        copy.Transform.Position = Vector3.Zero;
        copy.Transform.EulerAngles = Vector3.Zero;
        if (parent != null)
            copy.Parent = parent;
        copy.Transform.LocalPosition = new(x, y, z);
        return copy;
    }

    public string GetAssetPath(string assetName, string packName, string categoryName, string subCategoryName)
        => $"{ASSETS_PREFABS_PATH}{packName}/{categoryName}/{subCategoryName}/{assetName}";

    public string GetArtworkPath(string assetNameWithIndex, DLCPacksManager.DLCPacks pack, AssetsCategories category, AssetsSubCategories subCategory)
        => GetAssetPath(ARTWORK_PREFIX_NAME + assetNameWithIndex, pack.EnumToString(), category.EnumToString(), subCategory.EnumToString());

    /// <summary>The content of a sub-category's menu; of an unknown one, that of the category's default.</summary>
    public string GetScrollDataPrefabPath(AssetsCategories category, AssetsSubCategories subCategory)
    {
        if (!Enum.IsDefined(category) || !Enum.IsDefined(subCategory))
            return SCROLLDATA_PREFABS_PATH;
        if (subCategory == AssetsSubCategories.Unknown)
            subCategory = AssetsManager.Instance.GetDefaultItem(category);
        return $"{SCROLLDATA_PREFABS_PATH}{SCROLLDATA_PREFIX_NAME}{category.EnumToString()}_{subCategory.EnumToString()}";
    }

    public string GetEmptyScrollDataPrefabPath() => SCROLLDATA_PREFABS_PATH + SCROLLDATA_PREFIX_NAME + EMPTY_NAME;

    public string GetSubCategoriesButtonsPrefabPath(AssetsCategories category)
        => Enum.IsDefined(category)
            ? SUBCATEGORIESBUTTONS_PREFABS_PATH + SUBCATEGORIES_PREFIX_NAME + category.EnumToString()
            : SUBCATEGORIESBUTTONS_PREFABS_PATH;

    /// <summary>One pair of trousers lies behind what is worn over it. It comes from older content: no item of the present catalogue has its name.</summary>
    public void SetAssetZDepth(SceneObject? asset)
    {
        if (asset is { Name: "Res_QuenbyPack_Clothes_Clothes_Bottoms_03(Clone)" })
            asset.Transform.Position += Vector3.Transform(new(0f, 0f, 0.2f), asset.Transform.Rotation);
    }

    /// <summary>Where the thing sits on the doll goes by what the tray shows.</summary>
    public void ShowSparkle(SceneObject asset)
    {
        var position = asset.Transform.Position;
        if (AssetsManager.Instance.CurrentAssetsCategory is AssetsCategories.Characters or AssetsCategories.Heads or AssetsCategories.Clothes)
            position.Y += AssetsManager.Instance.CurrentAssetsSubCategory switch
            {
                AssetsSubCategories.Legs or AssetsSubCategories.Shoes => -200f,
                AssetsSubCategories.Bottoms => -100f,
                AssetsSubCategories.HairStyles => 150f,
                _ => 0f,
            };
        position.Z -= 100f;
        SparkleManager.Instance.Sparkle(position);
    }

    /// <summary>The whole tree gets that layer and tag, and is switched on.</summary>
    public void SetLayerRecursively(SceneObject? asset, string layerName)
    {
        if (asset == null)
            return;
        asset.Layer = Layers.Find(layerName);
        asset.Tag = layerName;
        asset.IsActive = true;
        foreach (var child in asset.Transform.Children)
            SetLayerRecursively(child.Owner, layerName);
    }

    private void Place(Template template, sAssetToLoadData request)
    {
        var asset = template.Instantiate();
        if (request.m_ObjectToReplace is { } previous)
        {
            // it stays until the frame ends, and must neither be seen with the new one nor be taken for it
            previous.IsActive = false;
            previous.Transform.SetAsLastSibling();
            previous.Destroy();
        }
        asset.Parent = request.m_ContainerObject;
        asset.Transform.SetAsFirstSibling();
        asset.Transform.LocalScale = Vector3.One;
        asset.Transform.LocalEulerAngles = Vector3.Zero;
        asset.Transform.LocalPosition = Vector3.Zero;
        SetAssetZDepth(asset);
        ShowSparkle(asset);
        SetLayerRecursively(asset, GameConstants.PICTURE_ITEM_LAYER);
    }

    /// <param name="m_SceneAssetData">The request.</param>
    /// <param name="m_ContainerObject">Receives the artwork.</param>
    /// <param name="m_ObjectToReplace">What it showed before.</param>
    public record struct sAssetToLoadData(SceneAssetData m_SceneAssetData, SceneObject m_ContainerObject, SceneObject? m_ObjectToReplace)
    {
        public void Clear() => this = default;

        internal sAssetCallbackData Describe(string assetNameWithIndex)
            => new(assetNameWithIndex[..^INDEX_LENGTH], assetNameWithIndex, m_SceneAssetData.Category, m_SceneAssetData.SubCategory);
    }

    public readonly record struct sAssetCallbackData(string m_AssetName, string m_AssetNameWithIndex, AssetsCategories m_Category, AssetsSubCategories m_SubCategory);
}
