/*
 * Receives the notifications of one or more menus and calls one overridable method per event.
 * OnNotify sorts them by the type of the argument: a scroll touch, an item container, a button or
 * a scroll state; each has its own method that looks at the current state and picks the handler.
 * Two things are remembered between calls: the button held down, so that a scroll can cancel it,
 * and the last container sub-state, so that one finger isn't reported both as an item touch and as
 * a cancelled scroll touch.
 */
namespace Framework;

/// <summary>Turns what menus report into one call for each kind of event. Its subjects are the menus.</summary>
public abstract class ItemManager : SubjectObserver
{
    [Authored] public ScrollData? m_ScrollData;

    /// <summary>The button inside an item that is held down.</summary>
    protected UIButton? m_DownButton;

    /// <summary>
    /// Lets OnScrollTouch tell whether the finger has already counted as a tap or a drag on an
    /// item.
    /// </summary>
    private ItemContainer.TouchSubStates m_LastItemContainerSubState = ItemContainer.TouchSubStates.TouchFail;

    public override void OnNotify(ISubject subject, object? args)
    {
        // Anything that isn't a menu is ignored, as are arguments of a type not listed below.
        if (subject is not BaseItemController menu)
            return;
        switch (args)
        {
            case ScrollTouchController touch:
                OnScrollTouch(touch);
                break;
            case ItemContainer container:
                // Copied now because the container resets its sub-state as soon as its observers
                // have been told of the end.
                m_LastItemContainerSubState = container.TouchSubState;
                OnItemTouch(container);
                break;
            case UIButton button:
                OnButton(button);
                break;
            case BaseItemController.eNotifyState state:
                OnScroll(menu, state);
                break;
        }
    }

    protected virtual void OnItemTouchBegin(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchTap(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchDrop(ItemContainer container)
    {
    }

    /// <summary>With the first step the item leaves the menu.</summary>
    protected virtual void OnItemTouchDrag(ItemContainer container)
    {
    }

    /// <summary>The finger has lifted, and it was neither tap nor drop.</summary>
    protected virtual void OnItemTouchCancel(ItemContainer container)
    {
    }

    /// <summary>
    /// An override should call this one, or OnScrollTouchMove won't know which button to cancel.
    /// </summary>
    protected virtual void OnButtonDown(UIButton button) => m_DownButton = button;

    /// <summary>
    /// Also called for a cancelled button, so the field is cleared in both cases.
    /// </summary>
    protected virtual void OnButtonUp(UIButton button) => m_DownButton = null;

    protected virtual void OnButtonFire(UIButton button)
    {
    }

    protected virtual void OnScrollTouchBegin(ScrollTouchController touch)
    {
    }

    /// <summary>A finger that scrolls presses no button.</summary>
    protected virtual void OnScrollTouchMove(ScrollTouchController touch)
    {
        m_DownButton?.CancelButton();
        // Cleared at the first step of a scroll, so the steps that follow don't cancel the same
        // button again.
        m_DownButton = null;
    }

    protected virtual void OnScrollTouchEnd(ScrollTouchController touch)
    {
    }

    protected virtual void OnScrollTouchCancel(ScrollTouchController touch)
    {
    }

    protected virtual void OnScrollSelectItem(ScrollDataItem? item)
    {
    }

    protected virtual void OnItemSnap(ScrollDataItem? item)
    {
    }

    protected virtual void OnScrollStarted(ScrollDataItem? item)
    {
    }

    protected virtual void OnScrollFinished()
    {
    }

    private void OnScrollTouch(ScrollTouchController touch)
    {
        // Tells a finger that has really scrolled from one that is only resting on the strip.
        // Moves that aren't a scroll get no call.
        bool isScroll = touch.TouchSubState == ScrollTouchController.TouchSubStates.TouchScroll;
        switch (touch.TouchState)
        {
            case ScrollTouchController.TouchStates.TouchStart:
                // Each new touch starts with a clean record; a tap from the touch before would
                // otherwise suppress this one's cancel.
                m_LastItemContainerSubState = ItemContainer.TouchSubStates.TouchFail;
                OnScrollTouchBegin(touch);
                break;
            case ScrollTouchController.TouchStates.TouchMove when isScroll:
                OnScrollTouchMove(touch);
                break;
            case ScrollTouchController.TouchStates.TouchEnd when isScroll:
                OnScrollTouchEnd(touch);
                break;
            // Reached when the finger lifts without having scrolled. If a container has reported a
            // tap, the sub-state is TouchTap and nothing is called; if the finger lay between the
            // items, it is still TouchFail and the touch counts as cancelled. This needs the
            // container's report to arrive before the end of the scroll touch.
            case ScrollTouchController.TouchStates.TouchEnd when m_LastItemContainerSubState == ItemContainer.TouchSubStates.TouchFail:
                OnScrollTouchCancel(touch);
                break;
        }
    }

    private void OnItemTouch(ItemContainer container)
    {
        // Both states together name the event. A begin counts with any sub-state, a move only as a
        // drag, and the end splits into tap, drop and cancel. Pairs not listed, such as the
        // container's reset state, get no call.
        switch (container.TouchState, container.TouchSubState)
        {
            case (ItemContainer.TouchStates.TouchStart, _):
                OnItemTouchBegin(container);
                break;
            case (ItemContainer.TouchStates.TouchEnd, ItemContainer.TouchSubStates.TouchTap):
                OnItemTouchTap(container);
                break;
            case (ItemContainer.TouchStates.TouchEnd, ItemContainer.TouchSubStates.TouchDrag):
                OnItemTouchDrop(container);
                break;
            case (ItemContainer.TouchStates.TouchEnd, ItemContainer.TouchSubStates.TouchFail):
                OnItemTouchCancel(container);
                break;
            case (ItemContainer.TouchStates.TouchMove, ItemContainer.TouchSubStates.TouchDrag):
                OnItemTouchDrag(container);
                break;
        }
    }

    private void OnButton(UIButton button)
    {
        switch (button.State)
        {
            case ButtonComponent.ButtonState.ButtonDown:
                OnButtonDown(button);
                break;
            // Up and cancel end the press in the same way; a subclass that must tell them apart
            // can read button.State.
            case ButtonComponent.ButtonState.ButtonUp or ButtonComponent.ButtonState.ButtonCancel:
                OnButtonUp(button);
                break;
            case ButtonComponent.ButtonState.ButtonFire:
                OnButtonFire(button);
                break;
        }
    }

    private void OnScroll(BaseItemController menu, BaseItemController.eNotifyState state)
    {
        // The entry is read from the menu at the time of the call, so it is the one selected now
        // and may be null. In ScrollBehaviour a snap at the end of a scroll is reported before the
        // finish, so OnItemSnap comes ahead of OnScrollFinished.
        switch (state)
        {
            case BaseItemController.eNotifyState.ITEM_SELECTED:
                OnScrollSelectItem(menu.GetSelectedComponent());
                break;
            case BaseItemController.eNotifyState.ITEM_SNAPPED:
                OnItemSnap(menu.GetSelectedComponent());
                break;
            case BaseItemController.eNotifyState.SCROLL_FINISHED:
                OnScrollFinished();
                break;
            case BaseItemController.eNotifyState.SCROLL_STARTED:
                OnScrollStarted(menu.GetSelectedComponent());
                break;
        }
    }
}
