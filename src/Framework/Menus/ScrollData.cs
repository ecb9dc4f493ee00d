namespace Framework;

/// <summary>What a menu shows: the entries below this object, in order. A menu takes one content at a time.</summary>
public class ScrollData : Component
{
    /// <summary>The entries are looked for at each initialization.</summary>
    [Authored] public bool m_AutoFeedComponentList = true;
    [Authored] public bool m_SortComponentList = true;

    protected readonly List<ScrollDataItem> m_ComponentList = [];

    private string m_HighlightedItemId = "";
    private bool m_IsInitialized;

    public IReadOnlyList<ScrollDataItem> ComponentList => m_ComponentList;

    /// <summary>Empty: none.</summary>
    public string HighlightedItemId => m_HighlightedItemId;

    public bool IsInitialized => m_IsInitialized;

    protected override void OnCreate() => Initialization(force: false);

    protected override void OnDestroy() => m_ComponentList.Clear();

    /// <summary>Finds the entries and hides them all, until containers show them.</summary>
    public virtual void Initialization(bool force)
    {
        if (m_IsInitialized && !force)
            return;
        if (m_AutoFeedComponentList)
        {
            m_ComponentList.Clear();
            FeedComponentList();
        }
        foreach (var entry in m_ComponentList)
            SetComponentVisible(entry, isVisible: false);
        m_IsInitialized = true;
    }

    public virtual void FeedComponentList()
    {
        RefreshComponentList();
        if (m_SortComponentList)
            m_ComponentList.Sort(static (a, b) => a.CompareTo(b));
    }

    public virtual void RefreshComponentList()
    {
        m_ComponentList.Clear();
        Owner.GetAllInChildren(m_ComponentList, includeInactive: true);
    }

    /// <summary>-1 when no entry has that id.</summary>
    public virtual int GetIndex(string itemId)
    {
        for (int i = 0; i < m_ComponentList.Count; i++)
            if (m_ComponentList[i].ItemId == itemId)
                return i;
        return -1;
    }

    public ScrollDataItem? GetScrollDataItemItemByItemId(string itemId)
        => GetIndex(itemId) is >= 0 and var index ? m_ComponentList[index] : null;

    /// <summary>An entry that the list holds already is taken out instead.</summary>
    public virtual void InsertBefore(ScrollDataItem? item, ScrollDataItem? nextItem)
    {
        if (item == null || m_ComponentList.Remove(item))
            return;
        int place = nextItem == null ? -1 : GetIndex(nextItem.ItemId);
        m_ComponentList.Insert(place < 0 ? m_ComponentList.Count : place, item);
    }

    /// <summary>Without a previous entry it goes to the front.</summary>
    public virtual void InsertAfter(ScrollDataItem? item, ScrollDataItem? prevItem)
    {
        if (item == null)
            return;
        m_ComponentList.Remove(item);
        m_ComponentList.Insert(prevItem == null ? 0 : GetIndex(prevItem.ItemId) + 1, item);
    }

    /// <summary>Marks the entries of that id, and only them. Hidden ones follow when they are shown.</summary>
    public virtual void HighlightItem(string itemId)
    {
        if (string.IsNullOrEmpty(itemId) || itemId == m_HighlightedItemId)
            return;
        m_HighlightedItemId = itemId;
        foreach (var entry in m_ComponentList)
            if (IsShown(entry))
                RefreshHighlight(entry);
    }

    public virtual void UnHighlightItem()
    {
        if (m_HighlightedItemId.Length > 0)
            foreach (var entry in m_ComponentList)
                if (entry.ItemId == m_HighlightedItemId && IsShown(entry))
                    UnhighlightData(entry);
        m_HighlightedItemId = "";
    }

    public virtual void SetComponentVisible(ScrollDataItem? item, bool isVisible)
    {
        if (!item.Exists() || !item.m_ToBeDisplayed.Exists())
            return;
        item.m_ToBeDisplayed.IsActive = isVisible;
        RefreshHighlight(item);
    }

    public virtual void HighlightData(ScrollDataItem item) => item.HighlightItem(true);

    public virtual void UnhighlightData(ScrollDataItem item) => item.HighlightItem(false);

    private void RefreshHighlight(ScrollDataItem item)
    {
        if (m_HighlightedItemId.Length > 0 && item.ItemId == m_HighlightedItemId)
            HighlightData(item);
        else
            UnhighlightData(item);
    }

    private static bool IsShown(ScrollDataItem item) => item.m_ToBeDisplayed.Exists() && item.m_ToBeDisplayed.IsActiveInHierarchy;
}
