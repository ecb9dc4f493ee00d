/*
 * Lets a strip run on at the speed of the finger's drag and slows it evenly until it stands still.
 * OnScrollTouchEnd starts the run; after that each Scroll step of the base class moves the strip
 * and calls CheckScrollEnd, which here leads to Deccelerate for as long as m_IsScrollingMomentum
 * is set. When the speed reaches zero the strip snaps to the selected entry or reports its finish.
 * Scroll360 uses the same run with a fixed distance, and ScrollTo ends a run in favour of a scroll
 * to an entry.
 */
namespace Framework;

/// <summary>A strip that runs on after the finger has let go, and comes to rest by itself.</summary>
public sealed class MomentumScrollBehaviour : ScrollBehaviour
{
    private bool m_IsScrollingMomentum;
    private float m_StartVelocity;
    private float m_Decceleration;
    private bool m_IgnoreTapOnScrollingMomentum;
    /// <summary>
    /// Distance left for Scroll360; an ordinary fling doesn't steer by it.
    /// </summary>
    private float m_RemainingDistanceToAutoScroll;
    private bool m_IsScrolling360;
    private bool m_WasStoppedByTouch;

    public MomentumScrollBehaviour(ScrollItemController controller) : base(controller)
    {
        m_Decceleration = controller.Decceleration;
        m_IgnoreTapOnScrollingMomentum = controller.IgnoreTapOnScrollingMomentum;
    }

    public float Decceleration
    {
        get => m_Decceleration;
        set => m_Decceleration = value;
    }

    public bool IgnoreTapOnScrollingMomentum
    {
        get => m_IgnoreTapOnScrollingMomentum;
        set => m_IgnoreTapOnScrollingMomentum = value;
    }

    public bool IsScrollingMomentum => m_IsScrollingMomentum;

    public override void ResetScrollState()
    {
        base.ResetScrollState();
        m_IsScrollingMomentum = false;
        m_StartVelocity = 0f;
        m_IsScrolling360 = false;
        m_RemainingDistanceToAutoScroll = 0f;
    }

    public override bool OnScrollTouchStart(ScrollTouchController touch)
    {
        // Taken before the base call. ResetScrollState clears m_IsScrollingMomentum but not this
        // flag, so the end of the touch can still tell that the finger came down on a running
        // strip.
        m_WasStoppedByTouch = m_IsScrollingMomentum;
        return base.OnScrollTouchStart(touch);
    }

    public override void OnScrollTouchEnd(ScrollTouchController touch)
    {
        bool hasScrolled = touch.TouchSubState == ScrollTouchController.TouchSubStates.TouchScroll;
        // Three outcomes: a scroll within the drag angle becomes a run, any other release snaps if
        // snapping is on, and without snapping only a real scroll reports its finish.
        if (hasScrolled && m_IsWithinDragAngle)
            StartScrollMomentum(touch);
        else if (HasSnap)
            SnapAfterRelease();
        else if (hasScrolled)
            OnScrollFinished();
        m_IsWithinDragAngle = false;
        m_ScrollItemController.NotifyObservers(touch);
    }

    public override void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        // Content that doesn't scroll is left alone, as the base method returns at once for it.
        // Otherwise the run must be ended, or CheckScrollEnd would go on slowing it and never look
        // for the target entry.
        if (IsScrollable)
            m_IsScrollingMomentum = m_IsScrolling360 = false;
        base.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
    }

    public override void OnItemContainerTouchEnd(ItemContainer container)
    {
        // it has left the menu, and its drop counts also while another finger flings that
        if (container is DraggableItemContainer { HasBeenCloned: true })
        {
            base.OnItemContainerTouchEnd(container);
            return;
        }
        m_ItemContainerTouched = false;
        m_IsItemContainerDragged = false;
        // A tap that only served to stop the strip. If the finger came down during a run and lifts
        // as a tap, the observers aren't told of it while IgnoreTapOnScrollingMomentum is set.
        bool hasStoppedMomentum = m_WasStoppedByTouch && container.TouchSubState == ItemContainer.TouchSubStates.TouchTap;
        m_WasStoppedByTouch = false;
        if (m_IsScrollingMomentum)
        {
            // The strip has moved, so the run goes on and the container's touch isn't reported.
            if (m_IsScrollControllerMoved)
                return;
            m_IsScrollingMomentum = m_IsScrolling = false;
            hasStoppedMomentum = true;
        }
        if (!hasStoppedMomentum || !m_IgnoreTapOnScrollingMomentum)
            m_ScrollItemController.NotifyObservers(container);
    }

    public override void CheckScrollEnd()
    {
        if (m_IsScrollingMomentum)
            Deccelerate();
        else
            base.CheckScrollEnd();
    }

    /// <summary>One run over about the whole content.</summary>
    public void Scroll360()
    {
        if (!IsScrollable)
            return;
        m_RemainingDistanceToAutoScroll = m_ScrollItemController.CalculateScrollerDistance();
        // Starts at just the speed that is used up over this distance. The velocity is positive,
        // so the direction modifier is 1.
        ScrollAtMomemtumVelocity(GetVelocityToStopIn(m_RemainingDistanceToAutoScroll));
        m_IsScrolling360 = true;
    }

    public void StartScrollMomentum(ScrollTouchController touch)
    {
        float way = m_ScrollItemController.Along(touch.DragPositionOffSet - m_ScrollStartPosition);
        float seconds = Time.Now - m_ScrollStartTime;
        // Average speed over the whole scroll, with its sign: 3 units in 0.5 seconds give 6 units
        // a second. No way or no time starts no run, which also avoids dividing by zero.
        if (way != 0f && seconds > 0f)
            ScrollAtMomemtumVelocity(way / seconds);
    }

    public void ScrollAtMomemtumVelocity(float velocity)
    {
        // The speed is kept without its sign, which goes into the direction modifier; Deccelerate
        // can then simply count down to zero.
        m_StartVelocity = m_CurrentVelocity = Math.Abs(velocity);
        m_ScrollDirectionModifier = velocity > 0f ? 1f : -1f;
        m_IsScrollingMomentum = m_IsScrolling = true;
        // The containers' offsets are taken anew from where they stand, so the run begins there
        // without a jump.
        RememberOffsets();
    }

    private void Deccelerate()
    {
        m_ScrollItemController.FindSelectedComponent();
        // Kept at zero or above, because the square root below has no real result for a negative
        // distance.
        m_RemainingDistanceToAutoScroll = Math.Max(m_RemainingDistanceToAutoScroll - m_CurrentVelocity * Time.Delta, 0f);
        // A full run takes its speed from the distance left, so uneven frame times don't add up to
        // a wrong stopping place.
        if (m_IsScrolling360)
            m_CurrentVelocity = GetVelocityToStopIn(m_RemainingDistanceToAutoScroll);
        float loss = m_Decceleration * Time.Delta;
        m_CurrentVelocity -= loss;

        // a fling that would hit the content's end comes to rest there instead
        bool isForward = m_ScrollDirectionModifier > 0f == m_ScrollItemController.IsVertical;
        // Applies once the outermost entry is in a container. With a deceleration of 2 and 1 unit
        // to go, the landing speed is 2; at a loss of 0.2 a step, a speed of 5 or 1.9 is set to 2,
        // while 1.5 is left to run out before the end. At the end itself the landing speed is 0,
        // which stops the strip.
        if (!m_ScrollItemController.IsLoopable && GetWayToEnd(isForward) is { } way && GetVelocityToStopIn(Math.Abs(way)) is var landing && m_CurrentVelocity > landing - loss)
            m_CurrentVelocity = landing;
        if (m_CurrentVelocity > 0f)
            return;

        m_CurrentVelocity = 0f;
        // Cleared before the snap, which sets m_IsScrolling again for its own scroll.
        m_IsScrollingMomentum = m_IsScrolling = m_IsScrolling360 = false;
        if (HasSnap)
            SnapAfterRelease();
        else
            OnScrollFinished();
    }

    private void SnapAfterRelease()
        => ScrollTo(SnapSpeed, m_ScrollItemController.GetSelectedComponentIndex(), scrollToClosest: false, ignoreCurrentIndex: false);

    /// <summary>
    /// From v² = 2ad: a deceleration of 2 over 4 units needs a speed of 4.
    /// </summary>
    private float GetVelocityToStopIn(float distance) => MathF.Sqrt(2f * m_Decceleration * distance);
}
