/*
 * Sorts what touches a menu into overridable handlers. HandleItemContainerTouchEvents looks at the
 * button first, then at the container's touch state, and calls at most one handler. The container
 * and strip handlers do nothing here, so a derived menu overrides those it needs; a button is
 * passed on to the observers.
 */
namespace Framework;

/// <summary>What the containers and the strip report.</summary>
public partial class BaseItemController
{
    /// <param name="container">Where it happened.</param>
    /// <param name="args">A button inside the container; none: the container itself was touched.</param>
    public virtual void HandleItemContainerTouchEvents(ItemContainer container, object? args)
    {
        if (args is UIButton button)
        {
            // The log is written for ButtonFire alone, but the call after it happens in every
            // button state, so whoever receives the button must read its State.
            if (m_LogButtonEvents && button.State == ButtonComponent.ButtonState.ButtonFire)
                KorvoTelemetry.LogEvent(container.m_ItemId, null);
            OnItemContainerButtonClick(button);
            return;
        }
        // A container in a state other than these three reaches no handler.
        switch (container.TouchState)
        {
            case ItemContainer.TouchStates.TouchStart:
                OnItemContainerTouchStart(container);
                break;
            case ItemContainer.TouchStates.TouchMove:
                OnItemContainerTouchMoved(container);
                break;
            case ItemContainer.TouchStates.TouchEnd:
                OnItemContainerTouchEnd(container);
                break;
        }
    }

    public virtual void OnItemContainerTouchStart(ItemContainer container)
    {
    }

    public virtual void OnItemContainerTouchMoved(ItemContainer container)
    {
    }

    public virtual void OnItemContainerTouchEnd(ItemContainer container)
    {
    }

    /// <summary>True claims the finger for the strip.</summary>
    public virtual bool OnTouchStart(ScrollTouchController touch) => false;

    public virtual void OnTouchMoved(ScrollTouchController touch)
    {
    }

    public virtual void OnTouchEnd(ScrollTouchController touch)
    {
    }

    public virtual void OnItemContainerButtonClick(UIButton button) => NotifyObservers(button);
}
