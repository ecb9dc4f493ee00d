using static Game.AssetsManager;

namespace Game;

/// <summary>Fills the places of frame, background and banner. Each holds one item; a new one replaces it.</summary>
public sealed class StaticObjectsManager : Component, IMessageHandler
{
    private static readonly int[] s_Messages =
        [GameMessageIds.Msg_AssetTapped, GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_RecyclePlacedAssets, GameMessageIds.Msg_ResetCategory];

    /// <summary>Each with an <see cref="AssetsContainer"/>.</summary>
    [Authored] public List<SceneObject> assetsContainersObjList = [];

    private readonly Dictionary<AssetsSubCategories, SceneObject> m_AssetsContainers = [];

    protected override void OnCreate()
    {
        foreach (int message in s_Messages)
            GameMessaging.Instance.AddHandler(this, message);
    }

    protected override void OnStart()
    {
        foreach (var container in assetsContainersObjList)
            m_AssetsContainers.Add(container.Get<AssetsContainer>()!.assetSubCategory, container);
    }

    protected override void OnDestroy()
    {
        foreach (int message in s_Messages)
            GameMessaging.Instance.RemoveHandler(this, message);
        m_AssetsContainers.Clear();
    }

    public void HandleMessage(int msg, object? param)
    {
        if (msg == GameMessageIds.Msg_RecyclePlacedAssets && param != null)
            Recycle();
        else if (msg == GameMessageIds.Msg_ResetCategory && param is SceneAssetData { SubCategory: AssetsSubCategories.Frames or AssetsSubCategories.Banners } reset)
        {
            if (Empty(reset.SubCategory))
                AudioManager.Instance?.PlaySFX(AudioLoader.Instance.GetSFXAt("delete_sticker", 0));
        }
        else if (msg is GameMessageIds.Msg_AssetTapped or GameMessageIds.Msg_AssetDragged && param is SceneAssetData data && IsStatic(AssetsManager.Instance))
            Place(data);
    }

    /// <summary>What the tray shows decides, not the item.</summary>
    private static bool IsStatic(AssetsManager assets)
        => assets.CurrentAssetsCategory is AssetsCategories.Frames or AssetsCategories.Backgrounds
            || (assets.CurrentAssetsCategory == AssetsCategories.TextBubbles && assets.CurrentAssetsSubCategory == AssetsSubCategories.Banners);

    private void Place(SceneAssetData data)
    {
        data.AssetContainer = m_AssetsContainers.GetValueOrDefault(data.SubCategory);
        if (data.AssetContainer is not { } container || Shows(container, data))
            return;
        AudioManager.Instance?.PlaySFX(AudioLoader.Instance.GetRandomSFX("stickerdown"));
        AssetLoader.Instance.LoadAsset(data);
    }

    private void Recycle()
    {
        Empty(AssetsSubCategories.Frames);
        Empty(AssetsSubCategories.Banners);
        if (m_AssetsContainers.TryGetValue(AssetsSubCategories.Backgrounds, out var container))
        {
            var data = new SceneAssetData
            {
                Pack = DLCPacksManager.DLCPacks.MirellePack,
                Category = AssetsCategories.Backgrounds,
                SubCategory = AssetsSubCategories.Backgrounds,
                AssetIndex = 1,
                AssetContainer = container,
            };
            data.AssetName = AssetsManager.Instance.GetAssetName(data.Pack, data.Category, data.SubCategory);
            data.AssetNameWithIndex = AssetsManager.Instance.GetAssetNameWithIndex(data.Pack, data.Category, data.SubCategory, data.AssetIndex);
            if (container.Transform.ChildCount > 0 && !Shows(container, data))
                AssetLoader.Instance.LoadAsset(data);
        }
        GenericFunctions.UnloadResources();
    }

    /// <summary>False when there was nothing to take off.</summary>
    private bool Empty(AssetsSubCategories subCategory)
    {
        if (!m_AssetsContainers.TryGetValue(subCategory, out var container) || container.Transform.ChildCount == 0)
            return false;
        AssetLoader.Instance.ResetAssetContainer(container);
        return true;
    }

    private static bool Shows(SceneObject container, SceneAssetData data)
        => container.Transform.ChildCount > 0 && container.Transform.GetChild(0).Owner.Name.Contains(data.AssetNameWithIndex, StringComparison.Ordinal);
}
