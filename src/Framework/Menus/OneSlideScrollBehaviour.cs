/*
 * Moves a strip to the next or previous entry when the finger lets go, however long the run of the
 * finger was. OnScrollTouchStart notes which container and entry are selected; OnScrollTouchEnd
 * compares them with the selection now, and FindTarget decides by that, then by speed, then by
 * distance. The result is a container index, which is turned into an entry index for the
 * controller's ScrollTo. The selection must be brought up to date before it is read, so both touch
 * methods call FindSelectedComponent first.
 */
namespace Framework;

/// <summary>A strip that goes on by one entry a pull.</summary>
public sealed class OneSlideScrollBehaviour : ScrollBehaviour
{
    public const float MAX_SCROLL_THRESHOLD = 0.5f;
    public const float MIN_SCROLL_THRESHOLD = 0.01f;

    /// <summary>
    /// Kept together with the entry index, because containers are reused: the same container may
    /// show another entry by the time the finger lifts.
    /// </summary>
    private int m_StartContainerIndex;
    private int m_StartItemIndex;
    private bool m_AreLimitItemsCentered;
    private float m_VelocityThreshold;
    private float m_ScrollThreshold;

    public OneSlideScrollBehaviour(ScrollItemController controller) : base(controller)
    {
        m_AreLimitItemsCentered = controller.AreLimitItemsCentered;
        m_VelocityThreshold = controller.VelocityThreshold;
        // Goes through the property, so the authored value is limited too.
        ScrollThreshold = controller.ScrollThreshold;
    }

    /// <summary>The first and the last entry stop on the centre point.</summary>
    public bool AreLimitItemsCentered
    {
        get => m_AreLimitItemsCentered;
        set => m_AreLimitItemsCentered = value;
    }

    public float VelocityThreshold
    {
        get => m_VelocityThreshold;
        set => m_VelocityThreshold = value;
    }

    public float ScrollThreshold
    {
        get => m_ScrollThreshold;
        // A share of the selected entry's space: 0 or less becomes 0.01, 0.8 becomes 0.5, and 0.3
        // stays.
        set => m_ScrollThreshold = value <= 0f ? MIN_SCROLL_THRESHOLD : Math.Min(value, MAX_SCROLL_THRESHOLD);
    }

    public override bool OnScrollTouchStart(ScrollTouchController touch)
    {
        m_ScrollItemController.FindSelectedComponent();
        m_StartContainerIndex = m_ScrollItemController.SelectedIndex;
        m_StartItemIndex = m_ScrollItemController.GetSelectedComponentIndex();
        return base.OnScrollTouchStart(touch);
    }

    public override void OnScrollTouchEnd(ScrollTouchController touch)
    {
        m_ScrollItemController.FindSelectedComponent();
        // FindTarget gives a container, while ScrollTo wants an entry, hence the lookup. Without a
        // target no scroll starts, but the observers still hear of the touch's end.
        if (FindTarget(touch) is { } target)
            m_ScrollItemController.ScrollTo(ScrollVelocity, m_ScrollItemController.ScrollItemReferenceIndex[target], scrollToClosest: true, ignoreCurrentIndex: false);
        m_ScrollItemController.NotifyObservers(touch);
    }

    public override void StopScroll()
    {
        // With snapping the strip first glides to the selected entry; without it the scroll is
        // finished on the spot.
        if (HasSnap)
            ScrollTo(SnapSpeed, m_ScrollItemController.GetSelectedComponentIndex(), scrollToClosest: true, ignoreCurrentIndex: false);
        else
            OnScrollFinished();
    }

    /// <summary>
    /// CanMove takes this as the way left to the end. When centred it is the outermost container's
    /// distance from the centre point, so it reaches 0 when that entry stands in the middle;
    /// CenterPoint must be set for this.
    /// </summary>
    protected override float GetWayToLimit(int container, bool isForward)
        => m_AreLimitItemsCentered
            ? m_ScrollItemController.Along(m_ScrollItemController.ItemContainers[container].Transform.Position - m_ScrollItemController.CenterPoint!.Position)
            : base.GetWayToLimit(container, isForward);

    /// <summary>The container to go to; none: the strip stays where the finger has left it.</summary>
    private int? FindTarget(ScrollTouchController touch)
    {
        var menu = m_ScrollItemController;
        int selected = menu.SelectedIndex;
        // The drag itself has already brought another entry to the centre, so the strip settles
        // there and doesn't go one further.
        if (selected != m_StartContainerIndex || menu.GetSelectedComponentIndex() != m_StartItemIndex)
            return selected;

        var position = touch.DragPositionOffSet;
        float seconds = Time.Now - m_ScrollStartTime;
        float velocity = seconds > 0f ? menu.Along(position - m_ScrollStartPosition) / seconds : 0f;
        // A quick pull goes to the neighbour however short it was: 2 units in 0.5 seconds give 4,
        // enough for a threshold of 3. At the last entry of a strip that doesn't loop there is no
        // neighbour, and the result is none. The zero test matters when the threshold is 0, as a
        // finger at rest has no direction.
        if (Math.Abs(velocity) >= m_VelocityThreshold)
            return velocity == 0f ? null : FindNeighbour(selected, isNext: menu.Forwards(velocity) < 0f);

        float way = menu.Along(position - m_TouchStartPosition);
        bool isEnough = Math.Abs(way) > menu.Along(new(touch.m_DragDeltaTolerance, 0f)) && Math.Abs(way) >= menu.GetSelectedItemSpace() * m_ScrollThreshold;
        // A slow pull is judged by its length since the touch began: with an entry space of 4 and
        // a threshold of 0.5 it takes 2 units. A shorter pull, or one past the last entry, goes
        // back to the selected entry.
        return (isEnough ? FindNeighbour(selected, isNext: menu.Forwards(way) < 0f) : null) ?? selected;
    }

    private int? FindNeighbour(int selected, bool isNext)
    {
        var menu = m_ScrollItemController;
        // With 5 entries this is 4 going on and 0 going back. A looping strip has no outermost
        // entry, so the test below is skipped for it.
        int outermost = isNext ? menu.EntryCount - 1 : 0;
        if (!menu.IsLoopable && menu.GetSelectedComponentIndex() == outermost)
            return null;
        return isNext ? menu.GetNextIndex(selected) : menu.GetPreviousIndex(selected);
    }
}
