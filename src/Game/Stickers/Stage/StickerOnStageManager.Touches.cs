/*
 * Touch messages from the stickers' controllers arrive in OnNotify, which finds the sticker, keeps
 * m_Held up to date and calls the matching virtual method. A start brings the sticker to the front
 * of its sheet and sends the panels away; a move or an end goes on to StickerGameManager, which
 * works the bin and calls the panels back. That class reads Held to decide about the panels, so
 * m_Held has to be empty before it hears of an end.
 */
namespace Game;

/// <summary>What a finger does to a sticker.</summary>
public partial class StickerOnStageManager
{
    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is not TransformableController controller || args is not TransformableController.TouchStates state
            || GetStickerComponent(controller.Owner) is not { } sticker)
            return;

        // one of two fingers that make it bigger may go far down, and a resting thumb lies anywhere: neither throws it away
        var place = controller.CurrentTouchedPosition;
        if (StickerGameManager.Instance?.IsInDeletionArea(place) == true)
            place = controller.MiddleOfFingers;
        switch (state)
        {
            case TransformableController.TouchStates.TouchStart:
                m_Held = sticker;
                OnStickerTouchBegin(sticker.Owner, controller.CurrentTouchedPosition, sticker.SheetName);
                break;
            case TransformableController.TouchStates.TouchMove:
                OnStickerTouchMove(sticker.Owner, place);
                break;
            case TransformableController.TouchStates.TouchEnd:
                // Emptied before the call, since EndStickerTap returns early while Held gives a
                // sticker, and the panels would stay away.
                m_Held = null;
                OnStickerTouchEnded(sticker.Owner, place);
                break;
        }
    }

    /// <summary>The one that a finger holds, or none.</summary>
    public Sticker? Held => m_Held.Exists() ? m_Held : null;

    public virtual void OnStickerTouchBegin(SceneObject stickerObject, string sheetName)
    {
        if (GetStickerComponent(stickerObject) is { } sticker && IsOnSheet(sticker, sheetName))
        {
            // Out and in again means index 0: with A, B, C on the sheet, a touch on C gives C, A,
            // B. The removal blanks the sticker's own sheet name, so the argument is used from
            // here on.
            RemoveStickerFromSheet(sticker);
            AddStickerToSheet(sheetName, sticker);
            ReorderStickerDepth(sheetName);
        }
        StickerGameManager.Instance?.BeginStickerDrag();
    }

    public virtual void OnStickerTouchBegin(SceneObject sticker, Vector3 touchPosition, string sheetName) => OnStickerTouchBegin(sticker, sheetName);

    public virtual void OnStickerTouchMove(SceneObject sticker, Vector3 touchPosition) => StickerGameManager.Instance?.StickerDrag(sticker, touchPosition);

    public virtual void OnStickerTouchEnded(SceneObject sticker, Vector3 touchPosition) => StickerGameManager.Instance?.EndStickerDrag(sticker, touchPosition);

    public void EnableAllStickersTouch() => SetStickersTouchable(true);

    public void DisableAllStickersTouch() => SetStickersTouchable(false);

    private void SetStickersTouchable(bool areTouchable)
    {
        foreach (var sticker in StickersOnStage)
        {
            // Done for either value, so that no touch begun before the switch is carried over it.
            LetGo(sticker);
            sticker.Controller?.m_IsEnabled = areTouchable;
        }
    }

    /// <summary>The finger on it will never be heard to lift, and the panels would wait for that.</summary>
    private void LetGo(Sticker sticker)
    {
        sticker.Controller?.ClearTouches();
        if (m_Held != sticker)
            return;
        m_Held = null;
        StickerGameManager.Instance?.EndStickerTap(sticker.Owner, sticker.Transform.Position);
    }
}
