namespace Framework;

/// <summary>
/// A menu that scrolls any number of entries through a few containers: one that leaves the strip on one side comes back
/// on the other with the next entry. How it moves is the matter of its <see cref="ScrollBehaviour"/>. "Forward" brings
/// later entries in; the strip then runs towards its begin point.
/// </summary>
public partial class ScrollItemController : BaseItemController
{
    /// <summary>A finger that moves more across than this doesn't scroll.</summary>
    [Authored] public float m_MaxScrollableAngleInDegrees = 30f;
    [Authored] public bool m_IsLoopable;

    /// <summary>After a scroll the selected entry moves onto the centre point.</summary>
    [Authored] public bool m_SnapItems;
    [Authored] public eScrollBehaviour m_ScrollBehaviourType;
    [Authored] public bool m_ForceAlignToCenter;

    /// <summary>Of scrolls that code asks for, in units a second.</summary>
    [Authored] private float m_ScrollVelocity = 1136f;
    [Authored] private float m_SnapSpeed;
    [Authored] private float m_Decceleration = 5000f;
    [Authored] private bool m_IgnoreTapOnScrollingMomentum;
    [Authored] private bool m_AreLimitItemsCentered;
    [Authored] private float m_VelocityThreshold = 1136f;
    [Authored] private float m_ScrollThreshold = 0.25f;

    /// <summary>Entries take their own size with the fixed padding between them, else they are spread evenly.</summary>
    [Authored] private bool m_UseFixedSpacing = true;
    [Authored] private bool m_EvenlySpaceNonScrollable = true;

    private ScrollBehaviour? m_ScrollBehaviour;
    private int m_PreviousDataItemIndex;
    private int m_CurrentDataItemIndex;
    private float m_MaxScrollableAngleRatio;
    private int[] m_ScrollItemReferenceIndex = [];
    private float m_PaddingPerItem;
    private Vector3[] m_ScrollItemContainersOffset = [];

    public enum eScrollBehaviour
    {
        STANDARD,
        MOMENTUM,
        ONESLIDE,
        CUSTOM,
    }

    public bool ForceAlignToCenter
    {
        get => m_ForceAlignToCenter;
        set => m_ForceAlignToCenter = value;
    }

    public bool EvenlySpaceNonScrollable
    {
        get => m_EvenlySpaceNonScrollable;
        set => m_EvenlySpaceNonScrollable = value;
    }

    public bool UseFixedSpacing
    {
        get => m_UseFixedSpacing;
        set => m_UseFixedSpacing = value;
    }

    public bool IsLoopable
    {
        get => m_IsLoopable;
        set => m_IsLoopable = value;
    }

    public bool SnapItems
    {
        get => m_SnapItems;
        set => m_SnapItems = value;
    }

    public eScrollBehaviour ScrollBehaviourType
    {
        get => m_ScrollBehaviourType;
        set => m_ScrollBehaviourType = value;
    }

    public bool AreLimitItemsCentered
    {
        get => m_AreLimitItemsCentered;
        set => m_AreLimitItemsCentered = value;
    }

    public float ScrollVelocity
    {
        get => m_ScrollVelocity;
        set
        {
            m_ScrollVelocity = Math.Abs(value);
            m_ScrollBehaviour?.ScrollVelocity = m_ScrollVelocity;
        }
    }

    /// <summary>0: nothing snaps after a release.</summary>
    public float SnapSpeed
    {
        get => m_SnapSpeed;
        set
        {
            m_SnapSpeed = Math.Max(value, 0f);
            m_ScrollBehaviour?.SnapSpeed = m_SnapSpeed;
        }
    }

    /// <summary>How fast a release must be to count as a flick.</summary>
    public float VelocityThreshold
    {
        get => m_VelocityThreshold;
        set
        {
            m_VelocityThreshold = Math.Abs(value);
            (m_ScrollBehaviour as OneSlideScrollBehaviour)?.VelocityThreshold = m_VelocityThreshold;
        }
    }

    /// <summary>The part of an entry's room that a slow pull must cover.</summary>
    public float ScrollThreshold
    {
        get => m_ScrollThreshold;
        set
        {
            m_ScrollThreshold = Math.Clamp(value, OneSlideScrollBehaviour.MIN_SCROLL_THRESHOLD, OneSlideScrollBehaviour.MAX_SCROLL_THRESHOLD);
            (m_ScrollBehaviour as OneSlideScrollBehaviour)?.ScrollThreshold = m_ScrollThreshold;
        }
    }

    /// <summary>Units a second that a fling loses each second.</summary>
    public float Decceleration
    {
        get => m_Decceleration;
        set
        {
            m_Decceleration = Math.Abs(value);
            (m_ScrollBehaviour as MomentumScrollBehaviour)?.Decceleration = m_Decceleration;
        }
    }

    /// <summary>A tap that stops a fling does nothing else.</summary>
    public bool IgnoreTapOnScrollingMomentum
    {
        get => m_IgnoreTapOnScrollingMomentum;
        set
        {
            m_IgnoreTapOnScrollingMomentum = value;
            (m_ScrollBehaviour as MomentumScrollBehaviour)?.IgnoreTapOnScrollingMomentum = value;
        }
    }

    public ScrollBehaviour? ScrollBehaviour
    {
        get => m_ScrollBehaviour;
        set
        {
            m_ScrollBehaviour = value;
            m_ScrollBehaviourType = eScrollBehaviour.CUSTOM;
            if (m_IsInitialized)
                InitBehaviour();
        }
    }

    public override bool IsScrollingMomentum => m_ScrollBehaviour is MomentumScrollBehaviour { IsScrollingMomentum: true };

    public override bool IsItemControllerMoved => m_ScrollBehaviour is { IsScrollControllerMoved: true };

    public override bool IsItemContainerDragged => m_ScrollBehaviour is { IsItemContainerDragged: true };

    public bool IsScrolling => m_ScrollBehaviour is { IsScrolling: true };

    public bool IsScrollable => m_ScrollBehaviour is { IsScrollable: true };

    public int PreviousDataItemIndex => m_PreviousDataItemIndex;

    public int CurrentDataItemIndex => m_CurrentDataItemIndex;

    /// <summary>The tangent of the largest angle.</summary>
    public float MaxScrollableAngleRatio => m_MaxScrollableAngleRatio;

    /// <summary>For each container the number of its entry.</summary>
    public int[] ScrollItemReferenceIndex => m_ScrollItemReferenceIndex;

    public float PaddingPerItem => m_PaddingPerItem;

    /// <summary>For each container its place relative to the drag reference.</summary>
    public Vector3[] ScrollItemContainersOffset => m_ScrollItemContainersOffset;

    protected override void OnUpdate() => m_ScrollBehaviour?.Update();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_InitialScrollData = null;
        m_ScrollItemReferenceIndex = [];
        m_ScrollItemContainersOffset = [];
        m_ScrollBehaviour = null;
    }

    // a container that was pulled out has left the pool and still reports here
    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (subject is ItemContainer container)
            HandleItemContainerTouchEvents(container, args);
    }

    public override void Initialize(bool force)
    {
        if (m_IsInitialized && !force)
            return;
        base.Initialize(force);
        InitBehaviour();
        m_MaxScrollableAngleRatio = MathF.Tan(float.DegreesToRadians(m_MaxScrollableAngleInDegrees));
    }

    public virtual void InitBehaviour()
    {
        switch (m_ScrollBehaviourType)
        {
            case eScrollBehaviour.STANDARD:
                m_ScrollBehaviour = new ScrollBehaviour(this);
                break;
            case eScrollBehaviour.MOMENTUM:
                m_ScrollBehaviour = new MomentumScrollBehaviour(this);
                break;
            case eScrollBehaviour.ONESLIDE:
                m_ScrollBehaviour = new OneSlideScrollBehaviour(this);
                break;
            case eScrollBehaviour.CUSTOM:
                m_ScrollBehaviour?.Initialize(this);
                break;
        }
    }

    public override void ClearScrollController()
    {
        m_ScrollBehaviour?.ResetScrollState();
        base.ClearScrollController();
    }

    /// <summary>Shows the content anew from its first entry on.</summary>
    public virtual void ResetScrollController()
    {
        Initialize(force: false);
        if (!m_ScrollData.Exists())
            return;
        ClearScrollController();
        AdjustNbItemContainer(-1);
        InitContainers(0, isSnapping: false);
    }

    /// <summary>Another container takes the place of one that has left.</summary>
    public virtual void UpdateItemContainersList(SceneObject newItemContainer, SceneObject oldItemContainer)
    {
        Initialize(force: false);
        for (int i = 0; i < m_ItemContainers.Count; i++)
            if (m_ItemContainers[i] == oldItemContainer)
                m_ItemContainers[i] = newItemContainer;
    }

    public override void OnItemContainerTouchStart(ItemContainer container) => m_ScrollBehaviour?.OnItemContainerTouchStart(container);

    public override void OnItemContainerTouchMoved(ItemContainer container) => m_ScrollBehaviour?.OnItemContainerTouchMoved(container);

    public override void OnItemContainerTouchEnd(ItemContainer container) => m_ScrollBehaviour?.OnItemContainerTouchEnd(container);

    public override bool OnTouchStart(ScrollTouchController touch) => m_ScrollBehaviour != null && m_ScrollBehaviour.OnScrollTouchStart(touch);

    public override void OnTouchMoved(ScrollTouchController touch) => m_ScrollBehaviour?.OnScrollTouchMoved(touch);

    public override void OnTouchEnd(ScrollTouchController touch)
    {
        if (touch.TouchSubState == ScrollTouchController.TouchSubStates.TouchScroll && m_ScrollBehaviour != null)
            m_ScrollBehaviour.OnScrollTouchEnd(touch);
        else
            NotifyObservers(touch);
        m_ScrollBehaviour?.ForgetTouch();
    }
}
