/*
 * A tap or a drop asks the stage for a sticker, while a cancelled drag only clears up. Room is
 * asked for beforehand, because the stage's AddSticker does not refuse by itself; a refusal ends
 * in OnSceneFull. A container stays in m_Dragged from its first drag message until its drop or
 * cancel, and through IsItemDragged this keeps StickerGameManager from bringing the panels back.
 */
namespace Game;

/// <summary>Turns what is tapped in the sticker menu, or pulled out of it, into stickers. Its subject is the menu.</summary>
public class DraggableItemManager : ItemManager
{
    private const string SHEET = StickerOnStageManager.DEFAULT_SHEET_NAME;

    [Authored] public TapPlace? m_TapPlace;
    [Authored] public StickerEffects? m_Effects;

    /// <summary>Each hand may have one.</summary>
    private readonly List<ItemContainer> m_Dragged = [];

    public bool IsItemDragged => m_IsItemDragged;

    private bool m_IsItemDragged => m_Dragged.Count > 0;

    private static StickerOnStageManager? Stage => StickerOnStageManager.Instance;

    private static StickerGameManager? Coordinator => StickerGameManager.Instance;

    protected override void OnItemTouchTap(ItemContainer container)
    {
        if (Stage is not { } stage || !stage.CanAddStickers(SHEET))
            OnSceneFull();
        else
        {
            // Goes before the adding, while the list holds only the older stickers; otherwise the
            // new one would count as a taken place.
            m_TapPlace?.MoveBeside(stage.StickersOnStage);
            if (stage.AddStickerFromTap(container.m_ItemId, SHEET) is { } sticker)
                m_Effects?.Appear(sticker.Owner);
        }
        Coordinator?.EndStickerTap(container.Owner, container.CurrentTouchedPosition);
    }

    protected override void OnItemTouchDrag(ItemContainer container)
    {
        // Drag messages repeat, but only the first one of a container sends the panels away.
        if (!m_Dragged.Contains(container))
        {
            m_Dragged.Add(container);
            Coordinator?.BeginStickerDrag();
        }
        Coordinator?.StickerDrag(container.Owner, container.CurrentTouchedPosition);
    }

    protected override void OnItemTouchDrop(ItemContainer container)
    {
        var finger = container.CurrentTouchedPosition;
        // The bin is asked first, so a drop there never sets off StickerLimitHit, even on a full
        // sheet.
        if (Coordinator?.IsInDeletionArea(finger) == true || Stage is not { } stage || !stage.CanAddStickers(SHEET))
            OnSceneFull();
        else if (stage.AddStickerDragged(container, SHEET) is { } sticker)
        {
            Coordinator?.KeepInPicture(sticker.Owner, finger);
            m_Effects?.Stick(sticker.Owner);
        }
        // Must precede EndStickerDrag, which leaves the panels hidden as long as IsItemDragged is
        // true.
        m_Dragged.Remove(container);
        Coordinator?.EndStickerDrag(container.Owner, finger);
    }

    /// <summary>A drag that the system has broken off places nothing.</summary>
    protected override void OnItemTouchCancel(ItemContainer container)
    {
        if (m_Dragged.Remove(container))
            Coordinator?.EndStickerTap(container.Owner, container.CurrentTouchedPosition);
    }

    /// <summary>An item could not be placed.</summary>
    protected virtual void OnSceneFull()
    {
    }
}
