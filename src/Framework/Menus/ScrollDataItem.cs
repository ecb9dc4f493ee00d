namespace Framework;

/// <summary>One entry of a menu. What it displays stands in a container while that shows the entry, else under the entry.</summary>
public class ScrollDataItem : Component, IComparable
{
    [Authored] public SceneObject? m_ToBeDisplayed;

    /// <summary>Its size is the entry's. None: that of what is displayed.</summary>
    [Authored] public Collider? m_ItemCollider;
    [Authored] public SoundClip? m_SFXTouchBegin;
    [Authored] public SoundClip? m_SFXTouchEnded;
    [Authored] public SoundClip? m_SFXTap;
    [Authored] public eAlignment m_Alignment;
    [Authored] public float m_AlignmentPadding;
    [Authored] public SceneObject? m_HighlightItem;
    [Authored] private string m_ItemId = "";
    [Authored] private bool m_ShowInTray = true;

    private bool m_ItemIsHighlighted;

    /// <summary>Where an entry stands across the menu's direction.</summary>
    public enum eAlignment
    {
        CENTER,
        LEFT_OR_BOTTOM,
        RIGHT_OR_TOP,
    }

    public virtual string ItemId
    {
        get => m_ItemId;
        set => m_ItemId = value;
    }

    public bool ItemIsHighlighted => m_ItemIsHighlighted;

    /// <summary>Off: the entry keeps its place in the order but takes no room and is not seen.</summary>
    public bool ShowInTray
    {
        get => m_ShowInTray;
        set => m_ShowInTray = value;
    }

    /// <summary>By the names of their objects.</summary>
    public virtual int CompareTo(object? obj)
    {
        if (obj is ScrollDataItem other)
            return string.CompareOrdinal(Name, other.Name);
        if (obj != null)
            Dekorvo.LogWarning("CompareTo: Object is not an ScrollDataItem");
        return 0;
    }

    public SceneObject? GetHighlightItem() => m_HighlightItem;

    public virtual void HighlightItem(bool enable)
    {
        m_ItemIsHighlighted = enable;
        if (m_HighlightItem.Exists())
            m_HighlightItem.IsActive = enable;
    }
}
