namespace Framework;

/// <summary>The entry in the middle, and ways to other ones.</summary>
public partial class ScrollItemController
{
    /// <summary>Selects what is nearest to the centre point. Of equals the one that was selected stays.</summary>
    public override void FindSelectedComponent()
    {
        int previous = m_SelectedIndex;
        if (m_SelectedIndex == -1)
            m_SelectedIndex = 0;
        if (m_SelectedIndex >= m_ItemContainers.Count || CenterPoint is not { } center)
            return;

        float nearest = DistanceTo(center, m_SelectedIndex);
        for (int i = 0; i < m_ItemContainers.Count; i++)
        {
            float distance = DistanceTo(center, i);
            if (distance >= nearest)
                continue;
            nearest = distance;
            m_SelectedIndex = i;
        }

        if (m_SelectedIndex != previous)
        {
            m_CurrentDataItemIndex = GetDataIndexOf(m_SelectedIndex);
            m_PreviousDataItemIndex = GetDataIndexOf(Math.Max(previous, 0));
        }
        if (m_SelectedIndex == Math.Max(previous, 0))
            return;
        NotifyObservers(eNotifyState.ITEM_SELECTED);
        if (m_SFXSelectionItems.Count > 0)
            PlayRandomSelectionSFX();
    }

    public override ScrollDataItem? GetSelectedComponent()
    {
        Initialize(force: false);
        if (m_SelectedIndex == -1)
            FindSelectedComponent();
        return GetSelectedComponentIndex() is >= 0 and var index && index < EntryCount ? m_ScrollData!.ComponentList[index] : null;
    }

    /// <summary>The selected entry's number; -1 without one.</summary>
    public virtual int GetSelectedComponentIndex()
        => m_SelectedIndex >= 0 && m_SelectedIndex < m_ItemContainers.Count ? m_ScrollItemReferenceIndex[m_SelectedIndex] : -1;

    /// <summary>The room of the selected entry with its paddings.</summary>
    public virtual float GetSelectedItemSpace()
    {
        var bounds = BoundsOf(m_SelectedIndex);
        return 2f * (Along(bounds.Size) + Along(m_ItemContainers[m_SelectedIndex].Transform.Position - bounds.Center) + m_PaddingPerItem / 2f);
    }

    public virtual int GetPreviousIndex(int index) => index <= 0 ? m_ItemContainers.Count - 1 : index - 1;

    public virtual int GetNextIndex(int index) => index + 1 >= m_ItemContainers.Count ? 0 : index + 1;

    public virtual int GetPreviousDataIndex(int index) => index <= 0 ? EntryCount - 1 : index - 1;

    public virtual int GetNextDataIndex(int index) => index + 1 >= EntryCount ? 0 : index + 1;

    /// <summary>The container nearest to the strip's begin.</summary>
    public virtual int GetTopIndex() => FindOutermost(m_IsVertical ? 1f : -1f);

    /// <summary>The container nearest to the strip's end.</summary>
    public virtual int GetBottomIndex() => FindOutermost(m_IsVertical ? -1f : 1f);

    /// <summary>The container that shows the entry; the first one when none does.</summary>
    public virtual int GetItemContainerIndex(int dataIndex)
    {
        for (int i = 0; i < m_ItemContainers.Count; i++)
            if (m_ScrollItemReferenceIndex[i] == dataIndex)
                return i;
        return 0;
    }

    /// <param name="velocity">Units a second.</param>
    /// <param name="index">The entry's number; on a list that goes round, numbers beyond its ends go round too.</param>
    /// <param name="scrollToClosest">On a list that goes round: the shorter way.</param>
    /// <param name="ignoreCurrentIndex">The entry counts as reached only after the strip has left it.</param>
    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (CanScrollToIndex(index))
            m_ScrollBehaviour?.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
    }

    public virtual void ScrollTo(float velocity, string itemId, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (m_ScrollData?.GetIndex(itemId) is >= 0 and var index)
            ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        else
            Dekorvo.LogWarning("Invalid index to scroll to");
    }

    public virtual void ScrollToNext() => ScrollBy(1);

    public virtual void ScrollToPrevious() => ScrollBy(-1);

    public virtual void ScrollToNearest() => ScrollBy(0);

    public virtual bool CanScrollToIndex(int index) => m_ItemContainers.Count > 1 && EntryCount > 0 && (m_IsLoopable || (index >= 0 && index < EntryCount));

    /// <summary>Runs without end, on a list that goes round.</summary>
    public virtual void ScrollLoop(float velocity, bool upward)
    {
        if (m_IsLoopable)
            m_ScrollBehaviour?.ScrollLoop(velocity == 0f ? m_ScrollVelocity : Math.Abs(velocity), upward);
    }

    public virtual void StopScroll() => m_ScrollBehaviour?.StopScroll();

    /// <summary>One run over about the whole content, for menus with momentum.</summary>
    public override void Scroll360Momentum() => (m_ScrollBehaviour as MomentumScrollBehaviour)?.Scroll360();

    /// <summary>Shows the entry at once, without scrolling there.</summary>
    public override void SnapToItem(int index)
    {
        Initialize(force: false);
        if (index < 0 || index >= EntryCount)
            return;
        ClearScrollController();
        InitContainers(index, isSnapping: true);
    }

    public override void SnapToItem(string itemId)
    {
        if (m_ScrollData?.GetIndex(itemId) is >= 0 and var index)
            SnapToItem(index);
        else
            Dekorvo.LogWarning($"SnapToItem: Invalid index to snap to, requested name was: {itemId}");
    }

    public List<ItemContainer> GetItemContainersBefore(Vector3 position) => [.. GetContainers().Where(c => IsBefore(c, position))];

    public List<ItemContainer> GetItemContainersAfter(Vector3 position) => [.. GetContainers().Where(c => IsAfter(c, position))];

    /// <summary>The nearest one before a place, leaving out the one that shows that entry.</summary>
    public ItemContainer? GetItemContainerBefore(Vector3 position, string excludedItemId)
        => GetItemContainersBefore(position).Where(c => c.m_ItemId != excludedItemId).MinBy(c => Math.Abs(Along(c.Transform.Position - position)));

    public ItemContainer? GetItemContainerAfter(Vector3 position, string excludedItemId)
        => GetItemContainersAfter(position).Where(c => c.m_ItemId != excludedItemId).MinBy(c => Math.Abs(Along(c.Transform.Position - position)));

    public IEnumerable<ItemContainer> GetContainers() => m_ItemContainers.Select(place => place.Get<ItemContainer>()).OfType<ItemContainer>();

    private bool IsBefore(ItemContainer container, Vector3 position) => Forwards(Along(container.Transform.Position - position)) < 0f;

    private bool IsAfter(ItemContainer container, Vector3 position) => Forwards(Along(container.Transform.Position - position)) > 0f;

    private float DistanceTo(Transform center, int container) => Math.Abs(Along(m_ItemContainers[container].Transform.Position - center.Position));

    private int GetDataIndexOf(int container)
        => m_ItemContainers[container].Get<ItemContainer>() is { } shown ? GetItemIndexByItemId(shown.m_ItemId) : 0;

    private void ScrollBy(int step)
    {
        if (GetSelectedComponentIndex() < 0)
            FindSelectedComponent();
        ScrollTo(m_ScrollVelocity, GetSelectedComponentIndex() + step, scrollToClosest: true, ignoreCurrentIndex: false);
    }

    /// <param name="direction">1: the one with the greatest coordinate. -1: the smallest.</param>
    private int FindOutermost(float direction)
    {
        int found = 0;
        for (int i = 1; i < m_ItemContainers.Count; i++)
            if (direction * Along(m_ItemContainers[i].Transform.Position) > direction * Along(m_ItemContainers[found].Transform.Position))
                found = i;
        return found;
    }
}
