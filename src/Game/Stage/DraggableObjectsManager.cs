using static Game.AssetsManager;

namespace Game;

/// <summary>
/// Puts things from the menus on the stage, where the player then moves them about: a tapped one slides out to the next free spot, a
/// dropped one lies where it was dropped. It counts them, keeps them in order, and takes them off again.
/// </summary>
public sealed partial class DraggableObjectsManager : Component, IMessageHandler
{
    public const int MAX_COUNT_OVERALL_DRAGGABLE_ASSETS = 25;
    public const int MAX_COUNT_PER_STATIC_ASSET = 5;
    public const int MAX_COUNT_PER_ANIMATED_ASSET = 5;
    public const int MAX_COUNT_OVERALL_DRAGGABLE_ASSETS_LOW_END_DEVICE = 10;
    public const int MAX_COUNT_PER_STATIC_ASSET_LOW_END_DEVICE = 2;
    public const int MAX_COUNT_PER_ANIMATED_ASSET_LOW_END_DEVICE = 2;
    public const int TUTORIAL_SCALE_ASSETS_VO_INTERVAL = 5;
    public const string CONTAINER_PATH = "Prefabs/MirelleLanvey/DraggableAnimationContainer";

    private const float FIRST_DEPTH = -5f;
    private const float DEPTH_STEP = -10f;

    private static readonly int[] s_Messages = [GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_AssetTapped, GameMessageIds.Msg_RecyclePlacedAssets];

    /// <summary>Everything on the stage hangs under it.</summary>
    [Authored] public SceneObject? draggableObjectsHook;

    /// <summary>Where the first tapped thing slides to.</summary>
    [Authored] public SceneObject? assetSlideOutStartPoint;

    // in the order in which the items first came: the depths go by it
    private readonly List<(string AssetNameWithIndex, DraggableObjectsTracker Tracker)> m_DraggableObjects = [];
    private DraggableObjectsManagerStates m_CurrentManagerState;
    private int m_TotalDraggablesCount;
    private bool m_IsTheFirstDraggable = true;
    private SceneObject? m_CurrentLoadingDraggableObject;
    private MirelleDraggableItemContainerManager? m_DraggableItemContainerManager;

    public enum DraggableObjectsManagerStates
    {
        IDLE,
        LOADING_ASSET,
    }

    /// <summary>On the stage, with their artwork.</summary>
    public int TotalDraggablesCount => m_TotalDraggablesCount;

    private MirelleDraggableItemContainerManager? Clones
        => m_DraggableItemContainerManager.Exists() ? m_DraggableItemContainerManager
            : m_DraggableItemContainerManager = SceneObject.FindFirst<MirelleDraggableItemContainerManager>();

    protected override void OnCreate() => GameMessaging.Instance.AddHandler(this, s_Messages);

    protected override void OnStart()
    {
        AssetLoader.m_AssetLoadedSuccess += OnAssetLoaded;
        AssetLoader.m_AssetLoadedFailed += OnAssetFailed;
        if (SelectorObjectCollider.Instance is { } deletionArea)
            deletionArea.CollisionDetected += OnThrownAway;
    }

    protected override void OnUpdate()
    {
        // whoever empties the tray also takes what is just leaving it
        if (IsAnimating && !m_SlideOut.Exists())
            Drop(m_SlideOutSceneAssetData);
    }

    protected override void OnDestroy()
    {
        SelectorObjectCollider.Instance?.CollisionDetected -= OnThrownAway;
        AssetLoader.m_AssetLoadedSuccess -= OnAssetLoaded;
        AssetLoader.m_AssetLoadedFailed -= OnAssetFailed;
        RemoveAllDraggableObjects();
    }

    public void HandleMessage(int msg, object? param)
    {
        if (msg == GameMessageIds.Msg_RecyclePlacedAssets)
        {
            if (param != null)
                RemoveAllDraggableObjects();
            return;
        }
        if (param is not SceneAssetData data || !IsMovable(data) || m_CurrentManagerState == DraggableObjectsManagerStates.LOADING_ASSET)
            return;
        if (msg == GameMessageIds.Msg_AssetDragged)
            Place(data);
        else if (!IsAnimating && HasRoomFor(data))
            SlideOut(data);
    }

    /// <summary>Takes one thing off the stage.</summary>
    public void RemoveDraggableObjectAndUpdateCount(SceneObject container)
    {
        if (container.Get<DraggableObject>() is not { } thing)
            return;
        DecreaseTotalObjectsCounts();
        FindTracker(thing.AssetNameWithIndex)?.RemoveSpawnedDraggableObject(container);
        thing.ResetTouch();
        container.Destroy();
        AudioManager.Instance?.PlayUISFX(StageSounds.TakeAway, playOneShot: true);
        UpdateDepths();
        GenericFunctions.UnloadResources();
    }

    /// <summary>Empties the stage. What is just coming doesn't arrive.</summary>
    public void RemoveAllDraggableObjects()
    {
        if (IsAnimating)
            Drop(m_SlideOutSceneAssetData);
        foreach (var (_, tracker) in m_DraggableObjects)
            tracker.Clear();
        m_DraggableObjects.Clear();
        m_TotalDraggablesCount = 0;
    }

    public void IncreaseTotalObjectsCounts() => m_TotalDraggablesCount++;

    public void DecreaseTotalObjectsCounts() => m_TotalDraggablesCount--;

    /// <summary>Whatever the tray shows by now.</summary>
    private static bool IsMovable(SceneAssetData data)
        => data.SubCategory == AssetsSubCategories.TextBubbles
            || data.Category is AssetsCategories.Accessories or AssetsCategories.EnvironmentalElements or AssetsCategories.CharacterStickers;

    private DraggableObjectsTracker? FindTracker(string assetNameWithIndex)
        => m_DraggableObjects.Find(entry => entry.AssetNameWithIndex == assetNameWithIndex).Tracker;

    private bool HasRoomFor(SceneAssetData data)
    {
        bool isLowEnd = HardwareManager.Instance.IsLowEndDevice;
        if (m_TotalDraggablesCount >= (isLowEnd ? MAX_COUNT_OVERALL_DRAGGABLE_ASSETS_LOW_END_DEVICE : MAX_COUNT_OVERALL_DRAGGABLE_ASSETS)
            || !draggableObjectsHook.Exists())
            return false;
        if (FindTracker(data.AssetNameWithIndex) is not { } tracker)
            return true;
        return tracker.DraggableObjectsCount < (tracker.IsAnimated, isLowEnd) switch
        {
            (true, true) => MAX_COUNT_PER_ANIMATED_ASSET_LOW_END_DEVICE,
            (true, false) => MAX_COUNT_PER_ANIMATED_ASSET,
            (false, true) => MAX_COUNT_PER_STATIC_ASSET_LOW_END_DEVICE,
            (false, false) => MAX_COUNT_PER_STATIC_ASSET,
        };
    }

    private void Place(SceneAssetData data)
    {
        if (!HasRoomFor(data) || Resources.Load<Template>(CONTAINER_PATH) is not { } template)
        {
            Drop(data);
            return;
        }
        var container = data.AssetContainer = template.Instantiate(draggableObjectsHook);
        container.Transform.Position = data.WorldPosition with { Z = container.Transform.Position.Z };
        var thing = container.GetOrAdd<DraggableObject>();
        thing.AssetNameWithIndex = data.AssetNameWithIndex;
        thing.AssetName = data.AssetName;
        thing.AssetSubCategory = data.SubCategory;

        if (FindTracker(data.AssetNameWithIndex) is not { } tracker)
        {
            tracker = new DraggableObjectsTracker { IsAnimated = data.SubCategory == AssetsSubCategories.SubCharacters };
            m_DraggableObjects.Add((data.AssetNameWithIndex, tracker));
        }
        tracker.AddSpawnedDraggableObject(container);

        m_CurrentManagerState = DraggableObjectsManagerStates.LOADING_ASSET;
        m_CurrentLoadingDraggableObject = container;
        AssetLoader.Instance.LoadAsset(data);
        UpdateDepths();
        AudioManager.Instance?.PlaySFX(StageSounds.PutDown);
        TakeFromTray(data);
    }

    /// <summary>Whatever the tray shows by now: only what is awaited counts.</summary>
    private void OnAssetLoaded(AssetLoader.sAssetCallbackData asset)
    {
        if (FindAwaited(asset) is not { } thing)
            return;
        m_CurrentLoadingDraggableObject = null;
        thing.Init();
        if (!thing.ManagedObject.Exists())
        {
            Forget(thing);
            return;
        }
        if (!thing.FallUnderTray())
            thing.KeepInPicture();
        m_CurrentManagerState = DraggableObjectsManagerStates.IDLE;
        IncreaseTotalObjectsCounts();
        if (m_IsTheFirstDraggable || m_TotalDraggablesCount % TUTORIAL_SCALE_ASSETS_VO_INTERVAL == 0)
            AudioManager.Instance?.PlayVOSFX(AudioLoader.Instance.GetVOAt("scale_tutorial", 0));
        m_IsTheFirstDraggable = false;
    }

    private void OnAssetFailed(AssetLoader.sAssetCallbackData asset)
    {
        if (FindAwaited(asset) is { } thing)
            Forget(thing);
    }

    private DraggableObject? FindAwaited(AssetLoader.sAssetCallbackData asset)
        => m_CurrentLoadingDraggableObject.Exists() && m_CurrentLoadingDraggableObject.Get<DraggableObject>() is { } thing
            && thing.AssetNameWithIndex == asset.m_AssetNameWithIndex ? thing : null;

    /// <summary>Without artwork it would only be in the way.</summary>
    private void Forget(DraggableObject thing)
    {
        m_CurrentLoadingDraggableObject = null;
        m_CurrentManagerState = DraggableObjectsManagerStates.IDLE;
        FindTracker(thing.AssetNameWithIndex)?.RemoveSpawnedDraggableObject(thing.Owner);
        thing.Owner.Destroy();
    }

    /// <summary>Nothing comes of the request, and nothing stays behind.</summary>
    private void Drop(SceneAssetData data)
    {
        if (data == m_SlideOutSceneAssetData)
            m_SlideOutSceneAssetData = null;
        TakeFromTray(data);
    }

    private void TakeFromTray(SceneAssetData data)
    {
        if (data.ScrollerItemContainerObj is { } container)
            Clones?.DestroyClone(container);
    }

    /// <summary>Later ones lie in front, but all that show the same item lie together.</summary>
    private void UpdateDepths()
    {
        // a tap may have exchanged its depth with a thing's
        SceneObject.FindWithTag(SpecialTextBubble.TAG)?.Get<SpecialTextBubble>()?.ResetDepth();
        float depth = FIRST_DEPTH;
        foreach (var (_, tracker) in m_DraggableObjects)
            foreach (var container in tracker.SpawnedDraggableObjects)
            {
                container.Transform.LocalPosition = container.Transform.LocalPosition with { Z = depth };
                depth += DEPTH_STEP;
            }
    }

    private void OnThrownAway(SceneObject artwork)
    {
        if (artwork.Parent is { } container)
            RemoveDraggableObjectAndUpdateCount(container);
    }
}
