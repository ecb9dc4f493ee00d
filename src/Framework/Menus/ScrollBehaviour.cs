namespace Framework;

/// <summary>
/// How a menu's strip moves. Every container stands at the drag reference plus an offset of its own: the reference is
/// where the finger has pulled the strip to, or runs by itself.
/// </summary>
public partial class ScrollBehaviour
{
    protected ScrollItemController m_ScrollItemController;
    protected float m_PreviousTime;

    /// <summary>Time and drag reference of the step before the last: a fling's speed is measured from there.</summary>
    protected float m_ScrollStartTime;
    protected Vector3 m_ScrollStartPosition;

    /// <summary>The drag reference.</summary>
    protected Vector3 m_PreviousPosition;
    protected bool m_IsScrolling;
    protected bool m_IsScrollControllerMoved;
    protected bool m_ItemContainerTouched;
    protected bool m_IsItemContainerDragged;
    protected bool m_IsScrollLooping;
    protected bool m_IsWithinDragAngle;
    protected bool m_IgnoreScrollOnIndex;
    protected float m_CurrentVelocity;
    protected int m_ScrollingToIndex;

    /// <summary>1: towards greater coordinates. -1: towards smaller ones.</summary>
    protected float m_ScrollDirectionModifier = -1f;

    /// <summary>Where the finger on the strip began.</summary>
    protected Vector3 m_TouchStartPosition;

    private bool m_IsInitialized;
    private float m_ScrollVelocity;
    private float m_SnapSpeed;
    private int m_TopIndex;
    private int m_BottomIndex;
    private bool m_IsScrollable = true;
    private bool m_IsHandlingPauseManager;
    private bool m_IsStripTouched;
    private bool m_IsFollowingFinger;
    private Vector3? m_MenuPosition;

    /// <summary>So far the strip is behind the finger.</summary>
    private float m_Lag;

    public ScrollBehaviour(ScrollItemController controller)
    {
        m_ScrollItemController = controller;
        m_ScrollVelocity = m_CurrentVelocity = controller.ScrollVelocity;
        SnapSpeed = controller.SnapSpeed;
    }

    /// <summary>A scroll runs by itself.</summary>
    public bool IsScrolling => m_IsScrolling;

    public bool IsScrollControllerMoved => m_IsScrollControllerMoved;

    public bool IsInitialized => m_IsInitialized;

    /// <summary>The container nearest to the begin; the others follow it in a ring.</summary>
    public int TopIndex => m_TopIndex;

    public int BottomIndex => m_BottomIndex;

    /// <summary>A finger lies on the strip, moving or not.</summary>
    public bool IsStripTouched => m_IsStripTouched;

    public bool IsItemContainerTouched => m_ItemContainerTouched;

    public bool IsItemContainerDragged => m_IsItemContainerDragged;

    public bool IsScrollLooping => m_IsScrollLooping;

    public bool IsWinthinDragAngle => m_IsWithinDragAngle;

    public int ScrollToIndex => m_ScrollingToIndex;

    public float CurrentVelocity => m_CurrentVelocity;

    public int ScrollDirection => (int)m_ScrollDirectionModifier;

    /// <summary>How far a running scroll goes in this frame.</summary>
    public virtual float Displacement => m_ScrollDirectionModifier * Math.Abs(m_CurrentVelocity) * Time.Delta;

    public float ScrollVelocity
    {
        get => m_ScrollVelocity;
        set => m_ScrollVelocity = value;
    }

    public float SnapSpeed
    {
        get => m_SnapSpeed;
        set => m_SnapSpeed = Math.Max(value, 0f);
    }

    /// <summary>The content is longer than the strip.</summary>
    public virtual bool IsScrollable
    {
        get => m_IsScrollable;
        set => m_IsScrollable = value;
    }

    /// <summary>No scroll runs while the game is paused.</summary>
    public bool IsHandlingPauseManager
    {
        get => m_IsHandlingPauseManager;
        set => m_IsHandlingPauseManager = value;
    }

    protected bool HasSnap => m_SnapSpeed > 0f && m_ScrollItemController.SnapItems;

    public virtual void Initialize(ScrollItemController controller)
    {
        if (m_IsInitialized)
            return;
        m_ScrollItemController = controller;
        m_IsInitialized = true;
        ResetScrollState();
        m_TopIndex = controller.GetTopIndex();
        m_BottomIndex = controller.GetBottomIndex();
    }

    public virtual void Update()
    {
        if (m_IsScrolling && !(m_IsHandlingPauseManager && PauseManager.Instance.IsPaused))
            Scroll();
    }

    public virtual void ResetScrollState()
    {
        m_ItemContainerTouched = false;
        m_IsItemContainerDragged = false;
        m_IsScrolling = false;
        m_IsScrollControllerMoved = false;
        m_IsScrollLooping = false;
        m_IgnoreScrollOnIndex = false;
    }

    public virtual void ResetScrollPreviousPosition(Vector2 position) => m_PreviousPosition = new(position, 0f);

    public virtual void ResetBounds()
    {
        m_TopIndex = 0;
        m_BottomIndex = m_ScrollItemController.ItemContainers.Count - 1;
    }

    /// <summary>True claims the finger: there is something to scroll.</summary>
    public virtual bool OnScrollTouchStart(ScrollTouchController touch)
    {
        ResetScrollState();
        m_IsStripTouched = IsScrollable;
        m_IsFollowingFinger = false;
        m_PreviousPosition = m_ScrollStartPosition = m_TouchStartPosition = touch.DragPositionOffSet;
        RememberOffsets();
        m_PreviousTime = m_ScrollStartTime = Time.Now;
        m_ScrollItemController.NotifyObservers(touch);
        return IsScrollable;
    }

    public virtual void OnScrollTouchMoved(ScrollTouchController touch)
    {
        FollowMenu();
        var position = touch.DragPositionOffSet;
        m_IsWithinDragAngle = false;
        if (IsScrollable && touch.TouchSubState != ScrollTouchController.TouchSubStates.TouchFail)
        {
            // Small hands pull slowly and unevenly: until the strip follows, the whole way counts, not the last step.
            var way = position - (m_IsFollowingFinger ? m_PreviousPosition : m_TouchStartPosition);
            float along = m_ScrollItemController.Along(way);
            if (along != 0f && Math.Abs(m_ScrollItemController.Across(way) / along) < m_ScrollItemController.MaxScrollableAngleRatio)
            {
                if (!m_IsFollowingFinger)
                    SetOut(along, m_ScrollItemController.IsVertical ? touch.m_DragDeltaTolerance.Y : touch.m_DragDeltaTolerance.X);
                else if (m_Lag != 0f)
                    CatchUp(m_PreviousPosition, Math.Abs(along));
                Move(position, along);
                m_IsWithinDragAngle = m_IsFollowingFinger = true;
            }
        }
        (m_ScrollStartPosition, m_ScrollStartTime) = (m_PreviousPosition, m_PreviousTime);
        (m_PreviousPosition, m_PreviousTime) = (position, Time.Now);
        m_ScrollItemController.FindSelectedComponent();
        if (m_IsScrollControllerMoved)
            m_ScrollItemController.NotifyObservers(touch);
    }

    /// <summary>From where the strip stands: what the finger went before, while it might have been a tap, must not become one leap.</summary>
    private void SetOut(float along, float tolerance)
    {
        float start = m_ScrollItemController.Along(m_TouchStartPosition);
        float slack = Math.Max(tolerance, Math.Abs(m_ScrollItemController.Along(m_PreviousPosition) - start));
        m_Lag = Math.Clamp(along, -slack, slack);
        CatchUp(m_ScrollItemController.WithAlong(m_TouchStartPosition, start + m_Lag), Math.Abs(along - m_Lag));
    }

    /// <summary>At double speed, until the strip is where she holds it: a short flick takes it as far as a long one.</summary>
    private void CatchUp(Vector3 reference, float step)
    {
        float way = Math.Clamp(m_Lag, -step, step);
        m_Lag -= way;
        RememberOffsets(m_ScrollItemController.WithAlong(reference, m_ScrollItemController.Along(reference) - way));
    }

    public virtual void OnScrollTouchEnd(ScrollTouchController touch)
    {
        m_ScrollItemController.NotifyObservers(touch);
        if (HasSnap)
            ScrollTo(SnapSpeed, m_ScrollItemController.GetSelectedComponentIndex(), scrollToClosest: true, ignoreCurrentIndex: false);
        else
            OnScrollFinished();
    }

    /// <summary>The finger has left the strip, whatever became of it.</summary>
    internal void ForgetTouch()
    {
        m_IsStripTouched = false;
        if (!m_IsScrolling)
            m_IsScrollControllerMoved = false;
    }

    public virtual void OnItemContainerTouchStart(ItemContainer container)
    {
        m_ItemContainerTouched = true;
        m_ScrollItemController.NotifyObservers(container);
    }

    public virtual void OnItemContainerTouchMoved(ItemContainer container)
    {
        if (container.TouchSubState == ItemContainer.TouchSubStates.TouchDrag)
            m_IsItemContainerDragged = true;
        m_ScrollItemController.NotifyObservers(container);
    }

    public virtual void OnItemContainerTouchEnd(ItemContainer container)
    {
        m_ItemContainerTouched = false;
        m_IsItemContainerDragged = false;
        m_ScrollItemController.NotifyObservers(container);
    }
}
