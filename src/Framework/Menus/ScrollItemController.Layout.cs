/*
 * Binds menu entries to a limited row of containers and computes where each container stands along
 * the strip. InitContainers drives a full layout: entries are assigned first, since their sizes
 * feed the padding, which in turn decides whether the strip can scroll and where the row lies.
 * Index for index, m_ScrollItemReferenceIndex holds the entry a container shows and
 * m_ScrollItemContainersOffset its place relative to the drag reference kept in m_ScrollBehaviour.
 * The arithmetic runs through Along, Across and Forwards, so one set of formulas serves horizontal
 * and vertical menus.
 */
namespace Framework;

/// <summary>Which container shows which entry, and where it stands.</summary>
public partial class ScrollItemController
{
    public override void InitContainers(int startItemIndex, bool isSnapping)
    {
        EnableItemContainers(true);
        if (EntryCount == 0)
        {
            m_PaddingPerItem = 0f;
            return;
        }
        m_SelectedIndex = -1;
        UpdateAllContainerImages(startItemIndex);
        AssignPadding();
        DetectIsScrollable();
        // Needs DetectIsScrollable's fresh answer. The free room is split into one gap more than
        // there are containers, so the row also ends with a gap: a strip of 10 with three
        // containers of 2 gives (10 - 6) / 4 = 1.
        if (!IsScrollable && m_EvenlySpaceNonScrollable)
            m_PaddingPerItem = (GetStripLength() - GetTotalColliderSpace()) / (m_ItemContainers.Count + 1);
        AdjustItemContainerPosition();
        m_ScrollBehaviour?.Initialize(this);
        // Initialize does its work only once, so the top and bottom indices must be put back here
        // for each later layout, whose row starts at container 0 again.
        m_ScrollBehaviour?.ResetBounds();
        CenterItemContainers(startItemIndex);
        ResetScrollItemContainerOffset();
        FindSelectedComponent();
    }

    public override void UpdateAllContainerImages(int startItemIndex)
    {
        int count = EntryCount;
        if (count == 0)
            return;
        // Without looping the row must not run past the last entry, so the start is pulled back:
        // with 10 entries, 4 containers and start 8, it becomes 6 and entries 6 to 9 show.
        if (!m_IsLoopable && count - startItemIndex < m_ItemContainers.Count)
            startItemIndex = Math.Max(count - m_ItemContainers.Count, 0);
        else if (startItemIndex >= count)
            startItemIndex = 0;
        for (int i = 0; i < m_ItemContainers.Count; i++)
        {
            // The remainder wraps past the end: 10 entries, 4 containers and start 8 in a looping
            // menu give 8, 9, 0, 1.
            m_ScrollItemReferenceIndex[i] = (startItemIndex + i) % count;
            UpdateContainerImage(i);
        }
    }

    public override void UpdateContainerImage(int containerIndex)
    {
        if (containerIndex < 0 || containerIndex >= m_ItemContainers.Count)
            return;
        int index = m_ScrollItemReferenceIndex[containerIndex];
        // A reference outside the list leaves the container showing what it had.
        if (index < 0 || index >= EntryCount)
            return;
        var entry = m_ScrollData!.ComponentList[index];
        ShowEntry(m_ItemContainers[containerIndex], entry);
        if (m_UseFixedSpacing)
            AdjustItemObjectsColliderSize(m_ItemContainers[containerIndex], entry);
    }

    public override void IncreaseContainerSize(int newCount)
    {
        base.IncreaseContainerSize(newCount);
        if (m_ScrollItemReferenceIndex.Length >= m_ItemContainers.Count)
            return;
        // Both arrays must stay as long as the container list, because loops over the containers
        // index them unchecked. Resizing keeps the existing assignments.
        Array.Resize(ref m_ScrollItemReferenceIndex, m_ItemContainers.Count);
        Array.Resize(ref m_ScrollItemContainersOffset, m_ItemContainers.Count);
    }

    /// <summary>
    /// Without fixed spacing the padding is the strip's free room shared among the visible entries,
    /// and turns negative when the containers take more room than the strip has. No visible entry
    /// gives 0 rather than a division by zero.
    /// </summary>
    public virtual void AssignPadding()
    {
        int visible = GetVisibleCount();
        m_PaddingPerItem = m_UseFixedSpacing ? FixedPadding : visible == 0 ? 0f : (GetStripLength() - GetTotalColliderSpace()) / visible;
    }

    /// <summary>
    /// Call it after AssignPadding, since the measured distance includes the padding. Content
    /// exactly as long as the strip does not scroll.
    /// </summary>
    public virtual void DetectIsScrollable() => m_ScrollBehaviour?.IsScrollable = CalculateScrollerDistance() > GetStripLength();

    /// <summary>Lays the containers in a row, one padding after the begin point and between them.</summary>
    public override void AdjustItemContainerPosition()
    {
        if (m_BeginClippingPoint == null)
            return;
        float edge = Along(m_BeginClippingPoint.Position);
        for (int i = 0; i < m_ItemContainers.Count; i++)
        {
            edge = PlaceAfter(i, edge);
            m_ScrollItemContainersOffset[i] = m_ItemContainers[i].Transform.Position;
        }
    }

    /// <summary>Brings the entry to the begin point or onto the centre point, as far as the ends allow.</summary>
    public virtual void CenterItemContainers(int startItemIndex)
    {
        if (m_ScrollBehaviour == null)
            return;
        int container = GetItemContainerIndex(startItemIndex);
        if (m_FirstItemAtBegin)
        {
            // a content that fits shows all it has as it stands
            if (EntryCount - startItemIndex >= m_ItemContainers.Count || !IsScrollable)
                return;
            float edge = Along(m_BeginClippingPoint!.Position) + Forwards(m_PaddingPerItem + Along(BoundsOf(container).Extents));
            m_ScrollBehaviour.MoveUpwards(AtAxis(edge - Along(m_ItemContainers[container].Transform.Position)));
        }
        else
        {
            // Reads the recorded offsets, which equal the real positions only because
            // AdjustItemContainerPosition has just stored them.
            float way = Along(CenterPoint!.Position) - Along(m_ScrollItemContainersOffset[container]);
            // Upwards means towards the begin, which is a positive way in a vertical menu but a
            // negative one in a horizontal one. A horizontal container at 3 with the centre point
            // at 0 has way -3 and moves upwards.
            if (m_IsVertical == way >= 0f)
                m_ScrollBehaviour.MoveUpwards(AtAxis(way));
            else
                m_ScrollBehaviour.MoveDownwards(AtAxis(way));
        }
        m_ScrollBehaviour.ResetScrollState();
    }

    /// <summary>The containers' places count from the world's origin again, and so does the drag reference.</summary>
    public virtual void ResetScrollItemContainerOffset()
    {
        // Only the coordinate along the strip is taken over. With the reference at zero, offset
        // and position agree, so the next drag starts without a jump.
        for (int i = 0; i < m_ItemContainers.Count; i++)
            m_ScrollItemContainersOffset[i] = WithAlong(m_ScrollItemContainersOffset[i], Along(m_ItemContainers[i].Transform.Position));
        m_ScrollBehaviour?.ResetScrollPreviousPosition(Vector2.Zero);
    }

    /// <summary>The room that the containers take along the strip.</summary>
    public virtual float GetTotalColliderSpace()
    {
        float space = 0f;
        for (int i = 0; i < m_ItemContainers.Count; i++)
            if (m_ItemContainers[i].Get<ItemContainer>() is { ScrollDataItem.ShowInTray: true })
                space += Along(BoundsOf(i).Size);
        return space;
    }

    /// <summary>How long the whole content is.</summary>
    public virtual float CalculateScrollerDistance()
    {
        // Here the padding came from the strip length itself, so the sum exceeds the strip only
        // when the padding is negative: three containers of 4 in a strip of 10 give 12 - 2 × 0.67
        // = 10.67.
        if (!m_UseFixedSpacing)
            return GetTotalColliderSpace() + m_PaddingPerItem * (GetVisibleCount() - 1);
        float distance = 0f;
        // Counts entries rather than containers, as the containers may show just some of them.
        // Five entries of length 2 with padding 1 make 15.
        for (int i = 0; i < EntryCount; i++)
        {
            var entry = m_ScrollData!.ComponentList[i];
            Vector3 size = default, center = default;
            GetScrollDataItemColliderInfo(entry, entry.m_ToBeDisplayed, ref size, ref center);
            // The collider's own scale turns its size into world length; without a collider the
            // size is used as it is.
            float scale = entry.m_ItemCollider.Exists() ? Along(entry.m_ItemCollider.Transform.LossyScale) : 1f;
            distance += m_PaddingPerItem + scale * Along(size);
        }
        return distance;
    }

    public int GetVisibleCount()
    {
        int count = 0;
        for (int i = 0; i < EntryCount; i++)
            if (m_ScrollData!.ComponentList[i].ShowInTray)
                count++;
        return count;
    }

    /// <summary>How far the entry stands from the strip's middle line.</summary>
    public float GetScrollItemContainerAdjustment(SceneObject? itemContainer)
    {
        if (itemContainer?.Get<ItemContainer>() is not { ScrollDataItem: { } entry } || itemContainer.Get<BoxCollider>() is not { } box)
            return 0f;
        // Half the box plus the padding puts its near side that padding away from the middle line:
        // half width 2 and padding 1 give 3, or -3 for the opposite alignment.
        float edge = Across(box.Bounds.Extents) + entry.m_AlignmentPadding;
        return entry.m_Alignment switch
        {
            ScrollDataItem.eAlignment.LEFT_OR_BOTTOM => edge,
            ScrollDataItem.eAlignment.RIGHT_OR_TOP => -edge,
            _ => 0f,
        };
    }

    /// <summary>Puts a recycled container beside the row's last or first one.</summary>
    internal void PlaceBeside(int container, int neighbour, bool isAfter)
    {
        var bounds = BoundsOf(neighbour);
        // This is the neighbour's edge facing the new place. In a horizontal menu, a neighbour at
        // 10 with half length 1, padding 1 and a container of half length 2 give 11 + 3 = 14 after
        // it, or 9 - 3 = 6 before it.
        float edge = Along(bounds.Center) + (isAfter ? 1f : -1f) * Forwards(Along(bounds.Extents));
        if (isAfter)
            PlaceAfter(container, edge);
        else
            Place(container, edge - Forwards(m_PaddingPerItem + Along(BoundsOf(container).Extents)));
    }

    /// <summary>
    /// Each container must carry a BoxCollider; the layout measures by its bounds, not by the
    /// displayed object.
    /// </summary>
    internal Bounds BoundsOf(int container) => m_ItemContainers[container].Get<BoxCollider>()!.Bounds;

    internal float Along(Vector3 vector) => m_IsVertical ? vector.Y : vector.X;

    internal float Across(Vector3 vector) => m_IsVertical ? vector.X : vector.Y;

    internal Vector3 WithAlong(Vector3 vector, float value) => m_IsVertical ? vector with { Y = value } : vector with { X = value };

    /// <summary>Later entries lie to the right, or further down.</summary>
    internal float Forwards(float distance) => m_IsVertical ? -distance : distance;

    /// <summary>Answers the container's far edge.</summary>
    private float PlaceAfter(int container, float edge)
    {
        float extent = Along(BoundsOf(container).Extents);
        // The container's middle lies one padding and half its length past the edge. Starting from
        // 0 with padding 1 and half length 1, the middle is 2 and the returned edge 3, so the next
        // middle is 5.
        Place(container, edge + Forwards(m_PaddingPerItem + extent));
        return edge + Forwards(m_PaddingPerItem + 2f * extent);
    }

    private void Place(int container, float middle)
    {
        var place = m_ItemContainers[container].Transform;
        // The collider's centre may lie off the object's pivot; this difference is added back so
        // that the centre, not the pivot, lands on the wanted spot.
        var fromMiddle = place.Position - BoundsOf(container).Center;
        place.Position = WithAlong(place.Position, middle + Along(fromMiddle));

        float across = GetScrollItemContainerAdjustment(m_ItemContainers[container]) + Across(fromMiddle);
        // Across the strip the place is local, so it counts from the parent's middle line and
        // overrides what the world position held there.
        place.LocalPosition = m_IsVertical ? place.LocalPosition with { X = across } : place.LocalPosition with { Y = across };
    }

    private Vector3 AtAxis(float value) => WithAlong(Vector3.Zero, value);

    /// <summary>
    /// A missing clipping point gives length 0, so content of any positive length then counts as
    /// scrollable.
    /// </summary>
    private float GetStripLength()
        => m_BeginClippingPoint == null || m_EndClippingPoint == null ? 0f : Vector3.Distance(m_BeginClippingPoint.Position, m_EndClippingPoint.Position);
}
