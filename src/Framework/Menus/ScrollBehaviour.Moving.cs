namespace Framework;

/// <summary>Steps of the strip, its ends, and scrolls that run by themselves.</summary>
public partial class ScrollBehaviour
{
    /// <summary>Forward, so that the containers follow the drag reference. False: the end is reached.</summary>
    public virtual bool MoveUpwards(Vector3 position) => Move(position, isForward: true);

    /// <summary>Backward.</summary>
    public virtual bool MoveDownwards(Vector3 position) => Move(position, isForward: false);

    public virtual void MoveItemContainersByPositionOffset(Vector3 position)
    {
        m_IsScrollControllerMoved = true;
        var places = m_ScrollItemController.ItemContainers;
        var offsets = m_ScrollItemController.ScrollItemContainersOffset;
        for (int i = 0; i < places.Count; i++)
        {
            var place = places[i].Transform;
            place.Position = m_ScrollItemController.WithAlong(place.Position, m_ScrollItemController.Along(position + offsets[i]));
        }
    }

    /// <summary>Containers that have left the strip on one side come back on the other with the entries due there.</summary>
    public virtual void SwitchItemContainers(Vector3 position, bool isForward)
    {
        var references = m_ScrollItemController.ScrollItemReferenceIndex;
        int count = m_ScrollItemController.ItemContainers.Count;
        for (int i = 0; i < count; i++)
        {
            var (leaving, last) = isForward ? (m_TopIndex, m_BottomIndex) : (m_BottomIndex, m_TopIndex);
            if (!HasLeft(leaving, isForward))
                return;
            int next = isForward ? m_ScrollItemController.GetNextDataIndex(references[last]) : m_ScrollItemController.GetPreviousDataIndex(references[last]);
            if (!m_ScrollItemController.IsLoopable && (isForward ? next <= references[last] : next >= references[last]))
                return;

            references[leaving] = next;
            m_ScrollItemController.UpdateContainerImage(leaving);
            m_ScrollItemController.PlaceBeside(leaving, last, isAfter: isForward);
            RememberOffset(leaving, m_ScrollItemController.ItemContainers[leaving].Transform.Position, position);
            if (isForward)
                (m_BottomIndex, m_TopIndex) = (leaving, m_ScrollItemController.GetNextIndex(leaving));
            else
                (m_TopIndex, m_BottomIndex) = (leaving, m_ScrollItemController.GetPreviousIndex(leaving));
        }
    }

    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (!IsScrollable)
            return;
        int last = m_ScrollItemController.EntryCount - 1;
        if (index < 0)
            index = m_ScrollItemController.IsLoopable ? last : 0;
        else if (index > last)
            index = m_ScrollItemController.IsLoopable ? 0 : last;

        m_IsScrollLooping = false;
        m_ScrollingToIndex = index;
        m_CurrentVelocity = velocity;
        m_IsScrolling = true;
        m_IgnoreScrollOnIndex = ignoreCurrentIndex;
        RememberOffsets();
        CheckScrollDirection(scrollToClosest);
        if (m_IsScrolling)
            m_ScrollItemController.NotifyObservers(BaseItemController.eNotifyState.SCROLL_STARTED);
    }

    /// <summary>Forward when upward is set. It ends with <see cref="StopScroll"/> or a finger on the strip. Content that fits stands still.</summary>
    public virtual void ScrollLoop(float velocity, bool upward)
    {
        if (!IsScrollable)
            return;
        m_IsScrollLooping = m_IsScrolling = true;
        m_CurrentVelocity = Math.Abs(velocity);
        RememberOffsets();
        SetDirection(upward);
    }

    public virtual void StopScroll() => OnScrollFinished();

    public virtual void Scroll()
    {
        FollowMenu();
        float displacement = Displacement;
        m_PreviousPosition = m_ScrollItemController.WithAlong(m_PreviousPosition, m_ScrollItemController.Along(m_PreviousPosition) + displacement);
        if (m_ScrollDirectionModifier != 0f)
            Move(m_PreviousPosition, m_ScrollDirectionModifier);
        CheckScrollEnd();
    }

    public virtual void OnScrollFinished()
    {
        if (m_ScrollItemController.SnapItems)
            SnapToSelectedComponent();
        ResetScrollState();
        m_ScrollItemController.NotifyObservers(BaseItemController.eNotifyState.SCROLL_FINISHED);
    }

    /// <summary>A scroll to an entry ends when that one is selected and has come to the centre point.</summary>
    public virtual void CheckScrollEnd()
    {
        if (!m_IsScrollLooping && m_ScrollItemController.GetSelectedComponentIndex() is >= 0 and var selected)
        {
            if (selected != m_ScrollingToIndex)
                m_IgnoreScrollOnIndex = false;
            else if (m_ScrollDirectionModifier * GetWayFromCenter() >= 0f)
                m_IsScrolling &= m_IgnoreScrollOnIndex;
        }
        m_ScrollItemController.FindSelectedComponent();
        if (!m_IsScrolling)
            OnScrollFinished();
    }

    public virtual void CheckScrollDirection(bool scrollToClosest)
    {
        m_ScrollItemController.FindSelectedComponent();
        int current = m_ScrollItemController.GetSelectedComponentIndex();
        int count = m_ScrollItemController.EntryCount;
        int way = m_ScrollingToIndex - current;
        if (way == 0)
        {
            float fromCenter = GetWayFromCenter();
            if (fromCenter != 0f)
                m_ScrollDirectionModifier = fromCenter < 0f ? 1f : -1f;
            else
                m_IsScrolling = m_IgnoreScrollOnIndex;
        }
        else if (!m_ScrollItemController.IsLoopable)
            SetDirection(way > 0);
        else if (!scrollToClosest)
            SetDirection(isForward: true);
        else if (way > 0)
            SetDirection(isForward: way <= count / 2);
        else if (-2 * way != count) // half the list away: as it went before
            SetDirection(isForward: -2 * way > count);
    }

    public virtual void SnapToSelectedComponent()
    {
        m_ScrollItemController.FindSelectedComponent();
        if (m_ScrollItemController.GetSelectedComponentIndex() >= 0 && m_ScrollItemController.SelectedIndex < m_ScrollItemController.ItemContainers.Count)
        {
            RememberOffsets();
            float way = -GetWayFromCenter();
            m_PreviousPosition = m_ScrollItemController.WithAlong(m_PreviousPosition, m_ScrollItemController.Along(m_PreviousPosition) + way);
            if (m_ScrollItemController.IsVertical ? way > 0f : way < 0f)
                MoveUpwards(m_PreviousPosition);
            else
                MoveDownwards(m_PreviousPosition);
        }
        OnSnapped();
    }

    public virtual void OnSnapped() => m_ScrollItemController.NotifyObservers(BaseItemController.eNotifyState.ITEM_SNAPPED);

    /// <summary>False at an end of the content; a strip that went too far is put back there.</summary>
    public virtual bool CanMove(Vector3 position, bool isForward)
    {
        int count = m_ScrollItemController.ItemContainers.Count;
        if (m_ScrollItemController.IsLoopable)
            return true;
        if (m_TopIndex < 0 || m_TopIndex >= count || m_BottomIndex < 0 || m_BottomIndex >= count)
            return false;
        if (GetWayToEnd(isForward) is not { } way || m_ScrollItemController.Forwards(isForward ? way : -way) > 0f)
            return true;
        OffsetContainers(way, position);
        return false;
    }

    public virtual void OffsetContainers(float offset, Vector3 position)
    {
        var places = m_ScrollItemController.ItemContainers;
        for (int i = 0; i < places.Count; i++)
        {
            var place = places[i].Transform;
            place.Position = m_ScrollItemController.WithAlong(place.Position, m_ScrollItemController.Along(place.Position) - offset);
            RememberOffset(i, place.Position, position);
        }
    }

    /// <summary>
    /// From the end to the content's last entry, or from the begin to the first one, along the axis. None while that entry is
    /// not in a container.
    /// </summary>
    protected float? GetWayToEnd(bool isForward)
    {
        int outermost = isForward ? m_BottomIndex : m_TopIndex;
        int entry = isForward ? m_ScrollItemController.EntryCount - 1 : 0;
        return m_ScrollItemController.ScrollItemReferenceIndex[outermost] == entry ? GetWayToLimit(outermost, isForward) : null;
    }

    /// <summary>The outermost entry's edge stops one padding inside the strip.</summary>
    protected virtual float GetWayToLimit(int container, bool isForward)
    {
        var menu = m_ScrollItemController;
        var bounds = menu.BoundsOf(container);
        float side = menu.Forwards(isForward ? 1f : -1f);
        float edge = menu.Along(bounds.Center) + side * menu.Along(bounds.Extents);
        return edge - (menu.Along((isForward ? menu.EndClippingPoint : menu.BeginClippingPoint)!.Position) - side * menu.PaddingPerItem);
    }

    private void Move(Vector3 position, float along)
    {
        if (m_ScrollItemController.IsVertical ? along > 0f : along < 0f)
            MoveUpwards(position);
        else
            MoveDownwards(position);
    }

    private bool Move(Vector3 position, bool isForward)
    {
        if (CanMove(position, isForward))
        {
            MoveItemContainersByPositionOffset(position);
            SwitchItemContainers(position, isForward);
            if (CanMove(position, isForward))
                return true;
        }
        // the finger that brought the strip here still lies on it, and no tap may come of it
        bool hasMovedInTouch = m_IsStripTouched && m_IsScrollControllerMoved;
        ResetScrollState();
        m_IsScrollControllerMoved = hasMovedInTouch;
        return false;
    }

    private bool HasLeft(int container, bool isForward)
    {
        var menu = m_ScrollItemController;
        float side = menu.Forwards(isForward ? -1f : 1f);
        float edge = menu.Along((isForward ? menu.BeginClippingPoint : menu.EndClippingPoint)!.Position) + side * menu.Along(menu.BoundsOf(container).Extents);
        return side * (menu.Along(menu.ItemContainers[container].Transform.Position) - edge) > 0f;
    }

    private void SetDirection(bool isForward) => m_ScrollDirectionModifier = isForward == m_ScrollItemController.IsVertical ? 1f : -1f;

    /// <summary>From the centre point to the selected container.</summary>
    private float GetWayFromCenter()
        => m_ScrollItemController.Along(m_ScrollItemController.ItemContainers[m_ScrollItemController.SelectedIndex].Transform.Position - m_ScrollItemController.CenterPoint!.Position);

    /// <summary>A finger that the strip didn't follow leaves the drag reference ahead of it: they start anew together.</summary>
    protected void RememberOffsets() => RememberOffsets(m_PreviousPosition);

    private void RememberOffsets(Vector3 reference)
    {
        m_MenuPosition = m_ScrollItemController.BeginClippingPoint?.Position;
        var places = m_ScrollItemController.ItemContainers;
        for (int i = 0; i < places.Count; i++)
            RememberOffset(i, places[i].Transform.Position, reference);
    }

    /// <summary>Offsets count in the world. In a menu that has slid meanwhile they would put the containers back to where it was.</summary>
    private void FollowMenu()
    {
        if (m_MenuPosition != m_ScrollItemController.BeginClippingPoint?.Position)
            RememberOffsets();
    }

    private void RememberOffset(int container, Vector3 place, Vector3 reference)
    {
        var offsets = m_ScrollItemController.ScrollItemContainersOffset;
        offsets[container] = m_ScrollItemController.WithAlong(offsets[container], m_ScrollItemController.Along(place - reference));
    }
}
