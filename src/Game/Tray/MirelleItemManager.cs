using static Game.AssetsManager;

namespace Game;

/// <summary>Tells the stage what the player does with the things in the tray.</summary>
public sealed class MirelleItemManager : ItemManager
{
    private const float PULL_FROM_STILL_ROW = 90f;

    [Authored] public DraggableScrollItemController? m_draggableScrollItemController;
    [Authored] public MirelleDraggableItemContainerManager? m_DraggableItemContainerManager;

    /// <summary>Without it only things that take something off work.</summary>
    [Authored] public DraggableObjectsManager? m_DraggableObjectsManager;

    private readonly HashSet<ItemContainer> m_HaveLeftTray = [];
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
        if (!m_draggableScrollItemController.Exists())
            return;
        var menu = m_draggableScrollItemController;
        menu.ScrollData = scrollData;

        // A row that fits, as that of the friends, doesn't scroll. Who strokes over it, a little aslant, only looks, and must not exchange the doll.
        var pull = menu.IsScrollable ? menu.m_ItemDragDeltaTolerance : new(PULL_FROM_STILL_ROW);
        foreach (var container in menu.ItemContainers)
            container.Get<DraggableItemContainer>()?.m_DragDeltaTolerance = pull;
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

    /// <summary>One a frame.</summary>
    protected override void OnItemTouchTap(ItemContainer container)
    {
        if (!m_IsEnabled || m_IsBlocked || (AssetsManager.Instance.IsChoiceCostly && !Touches.AreDeliberate))
            return;
        m_IsBlocked = true;
        DelayCall.ByOneFrame(() => m_IsBlocked = false);
        Send(container, GameMessageIds.Msg_AssetTapped);
    }

    /// <summary>It always counts: she may let go with both hands at once.</summary>
    protected override void OnItemTouchDrop(ItemContainer container)
    {
        m_Dragged = null;
        bool hasLeftTray = m_HaveLeftTray.Remove(container);
        if (m_IsEnabled && !IsOverTray(container))
            Send(container, GameMessageIds.Msg_AssetDragged);

        // what has never left the tray was tapped by a finger that smears; all else is put back
        else if (!hasLeftTray && FindInRow(container.m_ItemId) is { } card)
            OnItemTouchTap(card);
        if (!m_DraggableItemContainerManager.Exists())
            return;
        m_DraggableItemContainerManager.DestroyClone(container.Owner);

        // no poster may come while her other hand still holds something
        if (m_DraggableItemContainerManager.GetCloneCount() > 0)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetBeginDrag);
    }

    /// <summary>One that was pulled out is gone by now.</summary>
    protected override void OnItemTouchCancel(ItemContainer container)
    {
        m_HaveLeftTray.Remove(container);
        if (m_DraggableItemContainerManager.Exists())
            m_DraggableItemContainerManager.DestroyClone(container.Owner);
    }

    /// <summary>Comes with every step of the finger. It blocks nothing: the last step is often followed by the drop in the same frame.</summary>
    protected override void OnItemTouchDrag(ItemContainer container)
    {
        if (!IsOverTray(container))
            m_HaveLeftTray.Add(container);
        if (!m_IsEnabled || m_IsBlocked || m_Dragged == container)
            return;
        m_Dragged = container;
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetBeginDrag);
    }

    /// <summary>None once the row has moved on. What took its place may be in her other hand by now.</summary>
    private ItemContainer? FindInRow(string itemId) => m_draggableScrollItemController?.GetContainers().FirstOrDefault(card => card.m_ItemId == itemId);

    private static bool IsOverTray(ItemContainer container) => container.Transform.Position.Y < SelectorObjectCollider.UpperEdge;

    private void Send(ItemContainer container, int message)
    {
        var item = container.Transform.ChildCount > 0 ? container.Transform.GetChild(0).Owner.Get<ItemData>() : null;
        var data = m_SceneAssetData = new(item?.DLCPack ?? default, item?.SubCategory ?? AssetsSubCategories.Unknown, item?.AssetIndex ?? 0)
        {
            WorldPosition = container.Transform.Position,
            ScrollerItemContainerObj = container.Owner,
        };
        if (IsResetAction(container))
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_ResetCategory, data);
        else if (CanGo(container, message))
        {
            LogItemApplied(data.Category, data.SubCategory, container.m_ItemId);
            GameMessaging.Instance.SendMessage(message, data);
        }
        DestroyAssetData();
    }

    /// <summary>One tapped thing is on its way at a time.</summary>
    private bool CanGo(ItemContainer container, int message)
        => m_DraggableObjectsManager.Exists() && !(message == GameMessageIds.Msg_AssetTapped && m_DraggableObjectsManager.IsAnimating)
            && ScrollItemAssetManager.Instance?.IsUnlocked(container.m_ItemId) != false;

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
