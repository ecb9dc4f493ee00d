using static Game.AssetsManager;

namespace Game;

/// <summary>Tells the stage what the player does with the things in the tray.</summary>
public sealed class MirelleItemManager : ItemManager
{
    [Authored] public DraggableScrollItemController? m_draggableScrollItemController;
    [Authored] public MirelleDraggableItemContainerManager? m_DraggableItemContainerManager;

    /// <summary>Without it only things that take something off work.</summary>
    [Authored] public DraggableObjectsManager? m_DraggableObjectsManager;

    private SceneAssetData? m_SceneAssetData;
    private ItemContainer? m_Dragged;
    private bool m_IsEnabled = true;
    private bool m_IsBlocked;

    /// <summary>What was pulled out of the menu.</summary>
    public MirelleDraggableItemContainerManager? Clones => m_DraggableItemContainerManager;

    protected override void OnCreate()
    {
        DressUpView.OnFocusGainEvent += UpdateItemOverlays;
        PhotoModeView.OnFocusGainEvent += UpdateItemOverlays;
    }

    protected override void OnDestroy()
    {
        DressUpView.OnFocusGainEvent -= UpdateItemOverlays;
        PhotoModeView.OnFocusGainEvent -= UpdateItemOverlays;
        m_draggableScrollItemController = null;
        m_DraggableItemContainerManager = null;
        base.OnDestroy();
    }

    public void SetScrollData(ScrollData? scrollData)
    {
        if (m_draggableScrollItemController.Exists())
            m_draggableScrollItemController.ScrollData = scrollData;
    }

    public void Enable() => m_IsEnabled = true;

    public void Disable() => m_IsEnabled = false;

    public void UpdateItemOverlays()
    {
        foreach (var overlay in SceneObject.FindAll<ScrollItemOverlay>())
            overlay.UpdateOverlay();
    }

    public void StopAllAudio() => AudioManager.Instance?.StopVOSFX();

    public void DestroyAssetData() => m_SceneAssetData = null;

    public static bool IsResetAction(ItemContainer container) => container.GetInChildren<ItemData>() is { AssetIndex: ItemData.RESET };

    public static void LogItemApplied(AssetsCategories type, AssetsSubCategories subType, string itemName)
        => KorvoTelemetry.LogEvent(GetScreenName() + GetEventName(type) + GetEventName(subType), new() { ["result"] = itemName });

    protected override void OnItemTouchTap(ItemContainer container)
    {
        if (Begin(container))
            End(container, GameMessageIds.Msg_AssetTapped);
    }

    protected override void OnItemTouchDrop(ItemContainer container)
    {
        m_Dragged = null;
        if (!Begin(container))
            return;
        m_SceneAssetData!.WorldPosition = container.Transform.Position;
        if (End(container, GameMessageIds.Msg_AssetDragged) && m_DraggableItemContainerManager.Exists())
        {
            m_DraggableItemContainerManager.DestroyAllClones();
            m_DraggableItemContainerManager.DestroyDraggableItemContainer(null);
        }
    }

    /// <summary>Comes with every step of the finger. It blocks nothing: the last step is often followed by the drop in the same frame.</summary>
    protected override void OnItemTouchDrag(ItemContainer container)
    {
        if (!m_IsEnabled || m_IsBlocked || m_Dragged == container)
            return;
        m_Dragged = container;
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetBeginDrag);
    }

    /// <summary>One tap or drop a frame; answers whether this is the one.</summary>
    private bool Begin(ItemContainer container)
    {
        if (!m_IsEnabled || m_IsBlocked)
            return false;
        m_IsBlocked = true;
        DelayCall.ByOneFrame(() => m_IsBlocked = false);

        var item = container.Transform.ChildCount > 0 ? container.Transform.GetChild(0).Owner.Get<ItemData>() : null;
        m_SceneAssetData = new SceneAssetData(item?.DLCPack ?? default, AssetsManager.Instance.CurrentAssetsSubCategory, item?.AssetIndex ?? 0)
        {
            ScrollerItemContainerObj = container.Owner,
        };
        return true;
    }

    /// <summary>Answers whether the item was sent to the stage.</summary>
    private bool End(ItemContainer container, int message)
    {
        var data = m_SceneAssetData!;
        DestroyAssetData();
        if (IsResetAction(container))
        {
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_ResetCategory, data);
            return false;
        }
        if (!m_DraggableObjectsManager.Exists() || m_DraggableObjectsManager.IsAnimating || ScrollItemAssetManager.Instance?.IsUnlocked(container.m_ItemId) == false)
            return false;
        LogItemApplied(data.Category, data.SubCategory, container.m_ItemId);
        GameMessaging.Instance.SendMessage(message, data);
        return true;
    }

    private static string GetScreenName() => FlowManager.Instance.CurrentView switch
    {
        DressUpView => "Play",
        PhotoModeView => "Photo",
        _ => "",
    };

    internal static string GetEventName(AssetsCategories category) => category switch
    {
        AssetsCategories.Characters or AssetsCategories.CharacterStickers => ".Character",
        AssetsCategories.Heads => ".Hair",
        AssetsCategories.Clothes => ".Clothing",
        AssetsCategories.Accessories => ".Accessory",
        AssetsCategories.EnvironmentalElements => ".Decoration",
        AssetsCategories.TextBubbles => ".Banner",
        AssetsCategories.Frames => ".Frame",
        AssetsCategories.Backgrounds => ".Background",
        _ => "",
    };

    internal static string GetEventName(AssetsSubCategories subCategory) => subCategory switch
    {
        AssetsSubCategories.Characters or AssetsSubCategories.HairStyles or AssetsSubCategories.Frames or AssetsSubCategories.Backgrounds
            or AssetsSubCategories.CharacterStickers => "_Select",
        AssetsSubCategories.Tops => ".Shirt",
        AssetsSubCategories.Bottoms => ".Skirt",
        AssetsSubCategories.Dresses => ".Dress",
        AssetsSubCategories.Legs => ".Leggings",
        AssetsSubCategories.Shoes => ".Shoes",
        AssetsSubCategories.Hats => ".Hat",
        AssetsSubCategories.Jewelry => ".Bow",
        AssetsSubCategories.Purses_Bags => ".Purse",
        AssetsSubCategories.SubCharacters => ".Pet",
        AssetsSubCategories.Objects => ".Decoration",
        AssetsSubCategories.TextBubbles => ".Speech",
        AssetsSubCategories.Banners => ".Banner",
        _ => "",
    };
}
