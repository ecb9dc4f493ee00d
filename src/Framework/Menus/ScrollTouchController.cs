/*
 * Turns one finger's touch events into a drag position and a state that the menu's controller
 * reads back from this object. OnStart picks the camera and registers for touches; OnTouchBegan
 * then stores the start point and offsets on which each later move is reckoned. OnTouchMoved
 * updates the drag position and decides between scrolling and having left the strip, and
 * OnTouchEnded reports the outcome before it resets the state. While a container is being dragged,
 * the strip itself doesn't scroll.
 */
namespace Framework;

/// <summary>
/// The touchable area over a menu's strip. It lies in front of the containers and lets touches through to them, so that
/// one finger can scroll, tap or pull.
/// </summary>
public sealed class ScrollTouchController : BaseTouchable, ITouchable
{
    [Authored] public BaseItemController? m_ScrollItemController;

    /// <summary>A finger that leaves the strip sideways no longer scrolls.</summary>
    [Authored] public bool m_DraggingOutsideCancels = true;

    /// <summary>None: the interface's.</summary>
    [Authored] public Camera? m_AssignedCamera;
    [Authored] public bool m_HandleMutipleTouch = true;
    [Authored] public bool m_CancelPreviousTouches = true;

    /// <summary>How far a finger must go before it scrolls, in world units.</summary>
    [Authored] public Vector2 m_DragDeltaTolerance = new(10f, 10f);

    /// <summary>How far the strip goes for each unit of the finger.</summary>
    [Authored] public float m_TouchFactor = 1f;

    private Vector3 m_OffSet;
    private Vector3 m_ScreenPoint;
    /// <summary>
    /// Set only when a touch begins, so during the moves it is still the start point.
    /// </summary>
    private Vector3 m_LastTouchedPosition;
    private TouchableComponent? m_TouchComponent;
    private Vector3 m_DragPositionOffset;
    private TouchStates m_TouchState;
    private TouchSubStates m_TouchSubState;

    public enum TouchStates
    {
        TouchStart,
        TouchMove,
        TouchEnd,
        TouchFail,
    }

    public enum TouchSubStates
    {
        TouchFail,
        TouchScroll,
        TouchOutside,
    }

    /// <summary>Where this area would be if the finger dragged it.</summary>
    public Vector3 DragPositionOffSet
    {
        get => m_DragPositionOffset;
        set => m_DragPositionOffset = value;
    }

    public TouchStates TouchState => m_TouchState;

    public TouchSubStates TouchSubState => m_TouchSubState;

    protected override void OnCreate()
    {
        if (m_ScrollItemController != null)
            RegisterObserver(m_ScrollItemController);
    }

    protected override void OnStart()
    {
        // Has to be set before touches are registered, because OnTouchBegan uses the camera
        // without a null check.
        m_AssignedCamera ??= CameraManager.Instance.GUICamera;
        RegisterTouchComponent();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterTouchComponent();
        m_ScrollItemController = null;
        m_AssignedCamera = null;
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        // Refuses the touch while a container is being dragged or when there is nothing to scroll.
        if (m_ScrollItemController is { IsItemContainerDragged: true } or { ItemContainers.Count: 0 })
            return false;
        m_TouchState = TouchStates.TouchStart;
        // Stays so until a move passes the tolerance. A finger lifted before that is no scroll,
        // and ScrollItemController.OnTouchEnd then passes it to its observers instead of the
        // scroll behaviour.
        m_TouchSubState = TouchSubStates.TouchFail;
        m_LastTouchedPosition = ToWorld(touch, 0f);
        m_DragPositionOffset = Transform.Position;
        m_ScreenPoint = m_AssignedCamera!.WorldToScreen(Transform.Position);
        // Keeps the gap between the finger and this area's position, so that the area wouldn't
        // jump to the finger. It needs the depth from m_ScreenPoint, which is why that is set
        // first.
        m_OffSet = Transform.Position - ToWorld(touch, m_ScreenPoint.Z);
        return m_ScrollItemController != null && m_ScrollItemController.OnTouchStart(this);
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        if (m_ScrollItemController is { IsItemContainerDragged: true })
        {
            // Takes back a scroll that had already begun, so that lifting the finger now doesn't
            // end as one. The controller is still told of the move.
            m_TouchSubState = TouchSubStates.TouchFail;
            m_ScrollItemController.OnTouchMoved(this);
            return;
        }
        if (m_AssignedCamera == null)
            return;
        // Only the way from the start point is scaled. With the start at X 100, the area at X 0
        // and thus an offset of -100, a finger at 130 and a factor of 2 give 100 + 30 * 2 - 100 =
        // 60.
        var position = m_LastTouchedPosition + (ToWorld(touch, m_ScreenPoint.Z) - m_LastTouchedPosition) * m_TouchFactor + m_OffSet;
        m_DragPositionOffset = position with { Z = Transform.Position.Z };
        // A finger that has left the strip doesn't scroll again by coming back in. The drag
        // position above is still kept up to date.
        if (m_ScrollItemController == null || m_TouchSubState == TouchSubStates.TouchOutside)
            return;

        if (!m_DraggingOutsideCancels || IsTouchInsideCollider(touch))
        {
            // Small moves aren't reported, which leaves room for a tap on a container.
            if (!IsBeyondTolerance(touch))
                return;
            m_TouchState = TouchStates.TouchMove;
            m_TouchSubState = TouchSubStates.TouchScroll;
        }
        else
            m_TouchSubState = TouchSubStates.TouchOutside;
        // Also reached on the move that leaves the strip, so the controller hears of TouchOutside
        // once; later moves stop at the check above.
        m_ScrollItemController.OnTouchMoved(this);
    }

    /// <summary>Cancelled touches end here too.</summary>
    public void OnTouchEnded(TouchEvent touch)
    {
        m_TouchState = TouchStates.TouchEnd;
        // The controller reads TouchState and TouchSubState during this call, so both may be reset
        // only afterwards.
        m_ScrollItemController?.OnTouchEnd(this);
        m_TouchState = TouchStates.TouchFail;
        m_TouchSubState = TouchSubStates.TouchFail;
    }

    public void CancelTouches() => m_TouchComponent?.getTouchHandler().CancelAllTouches();

    /// <summary>Only across the menu: along it a finger may run past the ends.</summary>
    public bool IsTouchInsideCollider(TouchEvent touch)
    {
        // Without a collider there is no edge to cross, so the finger counts as inside.
        if (Get<Collider>() is not { } area || m_AssignedCamera == null)
            return true;
        var (min, max) = (m_AssignedCamera.WorldToScreen(area.Bounds.Min), m_AssignedCamera.WorldToScreen(area.Bounds.Max));
        // A vertical menu compares X only and a horizontal one Y only; the edges themselves belong
        // to the inside.
        return m_ScrollItemController is { IsVertical: true }
            ? touch.position.X >= min.X && touch.position.X <= max.X
            : touch.position.Y >= min.Y && touch.position.Y <= max.Y;
    }

    private bool IsBeyondTolerance(TouchEvent touch)
    {
        // The distance counts both directions, but there must be some movement along the menu. On
        // a vertical menu with a tolerance of 10, a way of (9, 5) is about 10.3 long and scrolls,
        // while (20, 0) doesn't.
        var way = ToWorld(touch, 0f) - m_LastTouchedPosition;
        float distance = new Vector2(way.X, way.Y).Length();
        return m_ScrollItemController!.IsVertical
            ? way.Y != 0f && distance > m_DragDeltaTolerance.Y
            : way.X != 0f && distance > m_DragDeltaTolerance.X;
    }

    private void RegisterTouchComponent()
    {
        m_TouchComponent = new TouchableComponent(this, swallowsTouches: false);
        // Without a controller there is no priority to take over, so Interface6 is used.
        m_TouchComponent.RegisterTouchComponent(m_ScrollItemController?.TouchPriority ?? TouchHandler.Priority.Interface6);
        var handler = m_TouchComponent.getTouchHandler();
        handler.m_HandleMultipleTouch = m_HandleMutipleTouch;
        handler.m_CancelPreviousTouches = m_CancelPreviousTouches;

        // the strip coasts on by itself, as fast as it was
        handler.m_FollowsToTheEnd = false;
    }

    private void UnregisterTouchComponent()
    {
        m_TouchComponent?.UnregisterTouchComponent();
        m_TouchComponent = null;
    }

    private Vector3 ToWorld(TouchEvent touch, float depth) => m_AssignedCamera!.ScreenToWorld(new(touch.position, depth));
}
