/*
 * Keeps a menu's settings, its containers, its content and the index of the selected entry.
 * Assigning ScrollData drives it: the menu is initialized if need be, the old content gets its
 * things back, and the containers are set up for the new one. OnCreate takes this path with the
 * authored content. The centre point and the containers' parent are made when first read.
 * Scrolling and snapping do nothing at this level; a derived menu overrides them.
 */
namespace Framework;

/// <summary>
/// A menu: it shows the entries of its content in containers and tells its observers what is done to them. This one
/// doesn't scroll: each container shows the entry of its own number.
/// </summary>
public partial class BaseItemController : SubjectObserver
{
    [Authored] public List<SoundClip> m_SFXSelectionItems = [];
    [Authored] public ScrollData? m_InitialScrollData;
    [Authored] public int m_NbItemContainer = 10;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Interface6;
    [Authored] public bool m_HandleMultipleTouch = true;
    [Authored] public bool m_AllowInputOnControllerMove;
    [Authored] public float m_MoveThreshold;

    /// <summary>The left end of a horizontal menu, the upper one of a vertical menu.</summary>
    [Authored] public Transform? m_BeginClippingPoint;
    [Authored] public Transform? m_EndClippingPoint;

    /// <summary>What is nearest to it is selected. None: halfway between the ends.</summary>
    [Authored] public Transform? m_CenterPoint;
    [Authored] public bool m_IsVertical;
    [Authored] public string m_LayerMask = "GUI";
    [Authored] public bool m_DetectsButtonsInItemContainer;
    [Authored] public bool m_LogButtonEvents;
    [Authored] public float m_FixedPadding = 50f;
    [Authored] public bool m_FirstItemAtBegin = true;

    /// <summary>Above 0 it takes the place of the entries' own size in that direction.</summary>
    [Authored] public Vector2 m_FixedColliderSize;

    protected readonly List<SceneObject> m_ItemContainers = [];
    /// <summary>
    /// -1 means that no selection has been looked for yet; GetSelectedComponent then calls
    /// FindSelectedComponent. Other values are checked against EntryCount there before use.
    /// </summary>
    protected int m_SelectedIndex = -1;
    protected ScrollData? m_ScrollData;
    protected bool m_IsInitialized;

    private SceneObject? m_ItemContainersParent;

    /// <summary>What observers are told besides touches.</summary>
    public enum eNotifyState
    {
        ITEM_SELECTED,
        ITEM_SNAPPED,
        SCROLL_FINISHED,
        SCROLL_STARTED,
    }

    public Transform? BeginClippingPoint
    {
        get => m_BeginClippingPoint;
        set => m_BeginClippingPoint = value;
    }

    public Transform? EndClippingPoint
    {
        get => m_EndClippingPoint;
        set => m_EndClippingPoint = value;
    }

    public Transform? CenterPoint
    {
        // Reading can create a scene object. The result is still null while no centre is set and
        // one of the clipping points is missing.
        get
        {
            CreateCenterPointIfNull();
            return m_CenterPoint;
        }
        set => m_CenterPoint = value;
    }

    public SceneObject ItemContainersParent
    {
        get
        {
            CreateItemContainerParentIfNull();
            return m_ItemContainersParent!;
        }
        set => m_ItemContainersParent = value;
    }

    public IReadOnlyList<SceneObject> ItemContainers => m_ItemContainers;

    public bool IsVertical
    {
        get => m_IsVertical;
        set => m_IsVertical = value;
    }

    public bool DetectButtonsInItemContainer
    {
        get => m_DetectsButtonsInItemContainer;
        set => m_DetectsButtonsInItemContainer = value;
    }

    public bool FirstItemAtBegin
    {
        get => m_FirstItemAtBegin;
        set => m_FirstItemAtBegin = value;
    }

    public Vector2 FixedColliderSize
    {
        get => m_FixedColliderSize;
        set => m_FixedColliderSize = value;
    }

    public string LayerMask
    {
        get => m_LayerMask;
        set
        {
            // Assigning the present mask again ends here, without a call to SetLayerMask.
            if (m_LayerMask == value)
                return;
            m_LayerMask = value;
            SetLayerMask();
        }
    }

    public int SelectedIndex => m_SelectedIndex;

    public TouchHandler.Priority TouchPriority => m_TouchPriority;

    /// <summary>Another content takes the place of the present one, whose entries get back what they display. None changes nothing.</summary>
    public virtual ScrollData? ScrollData
    {
        get => m_ScrollData;
        set
        {
            // This comes before the null check, so a menu without content still gets its
            // containers.
            Initialize(force: false);
            if (value == null)
                return;
            // This must run while m_ScrollData still refers to the old content, because it walks
            // that content's entries. After the next line their things could no longer be found
            // through it.
            ClearScrollController();
            m_ScrollData = value;
            value.Initialization(force: true);
            AdjustNbItemContainer(-1);
            InitContainers(0, isSnapping: false);
        }
    }

    public virtual float FixedPadding
    {
        get => m_FixedPadding;
        set => m_FixedPadding = value;
    }

    public virtual bool IsScrollingMomentum => false;

    /// <summary>The strip has moved; what touches its containers then is no tap.</summary>
    public virtual bool IsItemControllerMoved => false;

    public virtual bool AllowInputOnControllerMove => m_AllowInputOnControllerMove;

    public virtual bool IsItemContainerDragged => false;

    /// <summary>How many entries there are.</summary>
    protected internal int EntryCount => m_ScrollData.Exists() ? m_ScrollData.ComponentList.Count : 0;

    /// <summary>
    /// Goes through the property, not the field, so that the containers are made and filled as with
    /// any later content.
    /// </summary>
    protected override void OnCreate() => ScrollData = m_InitialScrollData;

    /// <summary>
    /// Drops the references and empties the lists; the scene objects themselves are not destroyed
    /// here. With both clipping points null, a later read of CenterPoint creates nothing.
    /// </summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_ItemContainers.Clear();
        m_SFXSelectionItems.Clear();
        m_ScrollData = null;
        m_ItemContainersParent = null;
        m_BeginClippingPoint = m_EndClippingPoint = m_CenterPoint = null;
    }

    /// <summary>
    /// Without force only the first call does anything. With force the things are put back and
    /// CreateItemContainers runs again, so an override has to bear being called more than once.
    /// </summary>
    public virtual void Initialize(bool force)
    {
        if (m_IsInitialized && !force)
            return;
        // Set before the work below, so that an unforced call made from within it returns at once
        // instead of starting over.
        m_IsInitialized = true;
        ClearScrollController();
        CreateItemContainers();
        if (m_ScrollData.Exists())
            m_ScrollData.Initialization(force: true);
    }

    /// <summary>Gives every entry back what it displays.</summary>
    public virtual void ClearScrollController()
    {
        // Entries come first and containers second: what is displayed goes back to its entry
        // before the containers are emptied. Entries with nothing to display and places without an
        // ItemContainer are passed over.
        if (m_ScrollData.Exists())
            foreach (var entry in m_ScrollData.ComponentList)
                if (entry.Exists() && entry.m_ToBeDisplayed.Exists())
                    PutBack(entry.m_ToBeDisplayed, entry);
        foreach (var place in m_ItemContainers)
            if (place.Get<ItemContainer>() is { } container)
                Empty(container);
    }

    /// <summary>The selected entry, or none.</summary>
    public virtual ScrollDataItem? GetSelectedComponent()
    {
        Initialize(force: false);
        // Searches only while the index is -1; a selection already found is kept.
        if (m_SelectedIndex == -1)
            FindSelectedComponent();
        // The range is checked because the index can lie outside the content. In an empty menu
        // FindSelectedComponent sets 0, and 0 < 0 fails, so the result is null; index 4 among 3
        // entries gives null as well.
        return m_SelectedIndex >= 0 && m_SelectedIndex < EntryCount ? m_ScrollData!.ComponentList[m_SelectedIndex] : null;
    }

    public virtual void FindSelectedComponent() => m_SelectedIndex = 0;

    /// <summary>0 when no entry has that id.</summary>
    public int GetItemIndexByItemId(string itemId) => Math.Max(m_ScrollData?.GetIndex(itemId) ?? 0, 0);

    /// <summary>
    /// Compares entry by entry and returns the first match. An entry that isn't in the content also
    /// gives 0, so 0 alone doesn't prove that it was found, and in an empty menu it is no valid
    /// index.
    /// </summary>
    public int GetItemIndexByScrollDataItem(ScrollDataItem item)
    {
        for (int i = 0; i < EntryCount; i++)
            if (m_ScrollData!.ComponentList[i] == item)
                return i;
        return 0;
    }

    public virtual void Scroll360Momentum()
    {
    }

    public virtual void SnapToItem(int index)
    {
    }

    public virtual void SnapToItem(string itemId)
    {
    }

    public virtual void PlayRandomSelectionSFX() => AudioManager.Instance?.PlayRandomSFX(m_SFXSelectionItems);

    private void CreateItemContainerParentIfNull()
    {
        if (!m_ItemContainersParent.Exists())
            m_ItemContainersParent = new SceneObject("ItemContainer", Owner);
    }

    private void CreateCenterPointIfNull()
    {
        // A centre that was set or made earlier is kept, so replacing a clipping point later
        // doesn't recompute it. When an end is missing nothing is made, and the next read tries
        // again.
        if (m_CenterPoint != null || m_BeginClippingPoint == null || m_EndClippingPoint == null)
            return;
        m_CenterPoint = new SceneObject("CenterPoint", m_BeginClippingPoint.Parent?.Owner).Transform;
        // The midpoint in world space: ends at X -300 and 100 put the centre at X -100. It is set
        // after the object has its parent, the one the beginning point has.
        m_CenterPoint.Position = (m_BeginClippingPoint.Position + m_EndClippingPoint.Position) / 2f;
    }
}
