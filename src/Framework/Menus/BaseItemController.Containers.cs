/*
 * Keeps a list of container objects, each with an ItemContainer and a box collider, and moves the
 * things of scroll entries in and out of them. InitContainers fills the pool by way of
 * UpdateContainerImage and ShowEntry, container i taking entry i. An entry's thing is only lent:
 * it hangs under the container while shown, and ReduceContainerSize gives it back before it
 * destroys the container. m_NbItemContainer is the configured number, while m_ItemContainers.Count
 * is how many there are now.
 */
namespace Framework;

/// <summary>The pool of containers, and how entries get into them.</summary>
public partial class BaseItemController
{
    public virtual void InitContainers(int startItemIndex, bool isSnapping)
    {
        EnableItemContainers(true);
        if (EntryCount == 0)
            return;
        m_SelectedIndex = -1;
        UpdateAllContainerImages(startItemIndex);
        AdjustItemContainerPosition();
        FindSelectedComponent();
    }

    public virtual void EnableItemContainers(bool enable)
    {
        foreach (var place in m_ItemContainers)
            place.IsActive = enable;
    }

    public virtual void UpdateAllContainerImages(int startItemIndex)
    {
        for (int i = 0; i < m_ItemContainers.Count; i++)
            UpdateContainerImage(i);
    }

    /// <summary>
    /// A container past the last entry is left as it is: with 5 entries, container 5 and those
    /// after it stay untouched.
    /// </summary>
    public virtual void UpdateContainerImage(int containerIndex)
    {
        if (containerIndex >= EntryCount)
            return;
        ShowEntry(m_ItemContainers[containerIndex], m_ScrollData!.ComponentList[containerIndex]);
        if (m_FixedColliderSize != Vector2.Zero)
            AdjustItemObjectsColliderSize(m_ItemContainers[containerIndex], m_ScrollData.ComponentList[containerIndex]);
    }

    /// <summary>
    /// Does nothing here: a place for subclasses to lay out the containers once they are filled and
    /// before the selection is looked up.
    /// </summary>
    public virtual void AdjustItemContainerPosition()
    {
    }

    public virtual void CreateItemContainers()
    {
        foreach (var place in m_ItemContainers)
            place.Destroy();
        // IncreaseContainerSize counts from the length of this list, so it must be empty for all
        // containers to be made anew.
        m_ItemContainers.Clear();
        m_NbItemContainer = Math.Max(m_NbItemContainer, 0);
        IncreaseContainerSize(m_NbItemContainer);
    }

    /// <summary>Fits the number of containers to the content, up to the configured one.</summary>
    /// <param name="newCount">-1: the configured number stays.</param>
    public virtual void AdjustNbItemContainer(int newCount)
    {
        if (!m_ScrollData.Exists())
            return;
        // With 8 configured, 5 entries shrink 8 containers to 5, and 20 entries grow them to 8
        // again. Only when neither is needed does newCount apply, and it then becomes the
        // configured number.
        int wanted = Math.Min(EntryCount, m_NbItemContainer);
        if (EntryCount < m_ItemContainers.Count)
            ReduceContainerSize(EntryCount);
        else if (m_ItemContainers.Count < wanted)
            IncreaseContainerSize(wanted);
        else if (newCount >= 0)
        {
            AdjustContainerSize(newCount);
            m_NbItemContainer = newCount;
        }
    }

    public virtual void AdjustContainerSize(int newCount)
    {
        if (newCount < m_ItemContainers.Count)
            ReduceContainerSize(newCount);
        else if (newCount > m_ItemContainers.Count)
            IncreaseContainerSize(newCount);
    }

    /// <summary>Gives the container's thing back to its entry.</summary>
    public virtual void RemoveScrollDataItem(ItemContainer? container)
    {
        if (container is not { ScrollDataItem: { } entry, Item: { } item })
            return;
        // The pattern above rules out only null; Exists also tells whether the object was
        // destroyed. If either was, nothing is moved and Empty clears up.
        if (entry.Exists() && item.Exists())
            PutBack(item, entry);
        Empty(container);
    }

    /// <summary>Hides the entry that was shown and puts the new one's thing into the container.</summary>
    public virtual void SwapItemContainerData(SceneObject itemContainerObject, ItemContainer container, ScrollDataItem? item)
    {
        if (item == null || m_ScrollData == null)
            return;
        // container.ScrollDataItem must still be the old entry here, so this has to run before
        // UpdateItemContainerData.
        m_ScrollData.SetComponentVisible(container.ScrollDataItem, isVisible: false);
        if (!item.m_ToBeDisplayed.Exists())
            return;
        item.m_ToBeDisplayed.Transform.SetParent(itemContainerObject.Transform, keepWorld: false);
        item.m_ToBeDisplayed.Transform.LocalPosition = Vector3.Zero;
        m_ScrollData.SetComponentVisible(item, item.ShowInTray);
    }

    public virtual void UpdateItemContainerData(ItemContainer? container, ScrollDataItem? item)
    {
        if (container == null)
            return;
        if (item == null)
        {
            Empty(container);
            return;
        }
        container.ScrollDataItem = item;
        container.Item = item.m_ToBeDisplayed;
        container.m_ItemId = item.ItemId;
        container.DetectButtons = m_DetectsButtonsInItemContainer;
        container.m_SFXTouchBegin = item.m_SFXTouchBegin;
        container.m_SFXTouchEnded = item.m_SFXTouchEnded;
        container.m_SFXTap = item.m_SFXTap;
    }

    /// <summary>How much room an entry takes. What it doesn't say stays as it was given.</summary>
    public virtual void GetScrollDataItemColliderInfo(ScrollDataItem? item, SceneObject? displayed, ref Vector3 size, ref Vector3 center)
    {
        // The entry's own collider goes first, then a box on the thing shown, then its renderers,
        // which settle only the size and leave the center.
        if (item != null && item.m_ItemCollider.Exists())
        {
            var bounds = item.m_ItemCollider.Bounds;
            size = ApplyFixedSize(bounds.Size);
            center = item.m_ItemCollider is BoxCollider volume ? volume.Center : bounds.Center;
        }
        else if (displayed.Exists() && displayed.Get<BoxCollider>() is { } box)
        {
            // Depth is not scaled: a box of 2, 3, 1 at scale 2, 2, 5 gives 4, 6, 1.
            size = ApplyFixedSize(box.Size * (displayed.Transform.LocalScale with { Z = 1f }));
            center = box.Center;
        }
        else if (displayed.Exists())
        {
            size = Vector3.Zero;
            // Takes the largest extent on each axis by itself: parts of 3 by 1 and 1 by 2 give 3
            // by 2.
            foreach (var part in displayed.GetAllInChildren<Renderer>(includeInactive: true))
                size = Vector3.Max(size, part.Bounds.Size with { Z = 0f });
            size = ApplyFixedSize(size);
        }
        // An entry that isn't shown in the tray takes no width or height, not even the fixed one.
        if (item is { ShowInTray: false })
            size = new(0f, 0f, size.Z);
    }

    /// <summary>The container can be touched where its entry is.</summary>
    public virtual void AdjustItemObjectsColliderSize(SceneObject itemContainerObject, ScrollDataItem item)
    {
        if (itemContainerObject.Get<BoxCollider>() is not { } box)
            return;
        var (size, center) = (box.Size, box.Center);
        GetScrollDataItemColliderInfo(item, item.m_ToBeDisplayed, ref size, ref center);
        // a written box is measured anew, and most entries are alike
        if (box.Size != size)
            box.Size = size;
        if (box.Center != center)
            box.Center = center;
    }

    public virtual void SetLayerMask()
    {
        int layer = Layers.Find(m_LayerMask);
        if (layer < 0)
            return;
        foreach (var place in m_ItemContainers)
            place.SetLayerOfTree(layer);
    }

    public virtual void ReduceContainerSize(int newCount)
    {
        // Runs backwards, so that RemoveAt shifts no index still to come. The entry gets its thing
        // back first, or that would be destroyed along with the container it hangs under.
        for (int i = m_ItemContainers.Count - 1; i >= newCount; i--)
        {
            RemoveScrollDataItem(m_ItemContainers[i].Get<ItemContainer>());
            m_ItemContainers[i].Destroy();
            m_ItemContainers.RemoveAt(i);
        }
    }

    public virtual void IncreaseContainerSize(int newCount)
    {
        for (int i = m_ItemContainers.Count; i < newCount; i++)
            CreateItemContainer($"ItemContainer{i}");
        // Covers the whole pool, the new containers included, and changes nothing if no layer is
        // found for m_LayerMask.
        SetLayerMask();
    }

    /// <summary>
    /// A subclass can override this to hand an ItemContainer of its own to AddItemContainer, which
    /// does the wiring.
    /// </summary>
    public virtual void CreateItemContainer(string name)
        => AddItemContainer(name, ItemContainersParent, new ItemContainer { MoveThreshold = m_MoveThreshold });

    protected void AddItemContainer(string name, SceneObject parent, ItemContainer container)
    {
        // Set before the container is added, so that whatever Add starts finds these values.
        container.m_IsVertical = m_IsVertical;
        container.ScrollController = this;
        container.TouchPriority = m_TouchPriority;
        container.HandleMultipleTouch = m_HandleMultipleTouch;

        var place = new SceneObject(name, parent);
        place.Add(container);
        place.Add<BoxCollider>();
        m_ItemContainers.Add(place);
    }

    /// <summary>Exchanges what a container shows.</summary>
    protected void ShowEntry(SceneObject place, ScrollDataItem entry)
    {
        if (place.Get<ItemContainer>() is not { } container)
            return;
        // The old entry must be dealt with while the container still names it;
        // UpdateItemContainerData comes last, since it overwrites that reference.
        container.AssignItemAsScrollDataItemChild();
        SwapItemContainerData(place, container, entry);
        UpdateItemContainerData(container, entry);
    }

    /// <summary>
    /// Width and height are fixed each by itself, 0 meaning not fixed: a fixed size of 100, 0 turns
    /// 40, 60, 5 into 100, 60, 5.
    /// </summary>
    private Vector3 ApplyFixedSize(Vector3 size)
        => new(m_FixedColliderSize.X > 0f ? m_FixedColliderSize.X : size.X, m_FixedColliderSize.Y > 0f ? m_FixedColliderSize.Y : size.Y, size.Z);

    private static void PutBack(SceneObject item, ScrollDataItem entry)
    {
        item.Transform.SetParent(entry.Transform, keepWorld: false);
        item.Transform.LocalPosition = Vector3.Zero;
        item.IsActive = false;
    }

    private static void Empty(ItemContainer container)
    {
        // its content was destroyed while it lay here, and nobody else would clear it away
        if (container is { ScrollDataItem: { } entry, Item: { } item } && !entry.Exists() && item.Exists())
            item.DestroyNow();
        container.ScrollDataItem = null;
        container.Item = null;
    }
}
