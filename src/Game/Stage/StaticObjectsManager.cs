using static Game.AssetsManager;

namespace Game;

/// <summary>Fills the places of frame, background and banner. Each holds one item; a new one replaces it.</summary>
public sealed class StaticObjectsManager : Component, IMessageHandler
{
    private static readonly int[] s_Messages =
        [GameMessageIds.Msg_AssetTapped, GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_RecyclePlacedAssets, GameMessageIds.Msg_ResetCategory];

    /// <summary>Each with an <see cref="AssetsContainer"/>.</summary>
    [Authored] public List<SceneObject> assetsContainersObjList = [];

    private readonly Dictionary<AssetsSubCategories, AssetsContainer> m_AssetsContainers = [];

    protected override void OnCreate() => GameMessaging.Instance.AddHandler(this, s_Messages);

    protected override void OnStart()
    {
        foreach (var container in assetsContainersObjList.Select(home => home.Get<AssetsContainer>()!))
            m_AssetsContainers.Add(container.assetSubCategory, container);
    }

    protected override void OnDestroy() => m_AssetsContainers.Clear();

    public void HandleMessage(int msg, object? param)
    {
        if (msg == GameMessageIds.Msg_RecyclePlacedAssets && param != null)
            Recycle();
        else if (msg == GameMessageIds.Msg_ResetCategory && param is SceneAssetData { SubCategory: AssetsSubCategories.Frames or AssetsSubCategories.Banners } reset)
        {
            if (Empty(reset.SubCategory))
                AudioManager.Instance?.PlaySFX(StageSounds.TakeAway);
        }
        else if (msg is GameMessageIds.Msg_AssetTapped or GameMessageIds.Msg_AssetDragged && param is SceneAssetData data && IsStatic(data))
            Place(data);
    }

    private static bool IsStatic(SceneAssetData data)
        => data.Category is AssetsCategories.Frames or AssetsCategories.Backgrounds || data.SubCategory == AssetsSubCategories.Banners;

    private void Place(SceneAssetData data)
    {
        var container = m_AssetsContainers.GetValueOrDefault(data.SubCategory);
        data.AssetContainer = container?.Owner;
        if (container == null || container.Shows(data.AssetNameWithIndex))
            return;
        AudioManager.Instance?.PlaySFX(StageSounds.PutDown);
        AssetLoader.Instance.LoadAsset(data);
    }

    private void Recycle()
    {
        Empty(AssetsSubCategories.Frames);
        Empty(AssetsSubCategories.Banners);
        if (m_AssetsContainers.TryGetValue(AssetsSubCategories.Backgrounds, out var container))
        {
            var data = new SceneAssetData(DLCPacksManager.DLCPacks.MirellePack, AssetsSubCategories.Backgrounds, 1) { AssetContainer = container.Owner };
            if (!container.IsEmpty && !container.Shows(data.AssetNameWithIndex))
                AssetLoader.Instance.LoadAsset(data);
        }
        GenericFunctions.UnloadResources();
    }

    /// <summary>False when there was nothing to take off.</summary>
    private bool Empty(AssetsSubCategories subCategory) => m_AssetsContainers.GetValueOrDefault(subCategory)?.Empty() == true;
}
