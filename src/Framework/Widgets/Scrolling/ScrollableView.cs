/*
 * Turns finger travel into movement of the content and keeps its edges from coming inside the
 * window. OnStart measures both boxes, clips the renderers and lines the content up with the
 * window's start. Touches then call MoveWithDelta, which moves first and corrects afterwards
 * through the Snap methods; after a quick release OnUpdate calls it with a fading speed. OnUpdate
 * also measures the content each frame and calls Refresh when the view has moved or the content
 * has changed its size or its centre.
 */
namespace Framework;

/// <summary>
/// A window, its box collider, on a larger content that a finger drags along one axis and that coasts on when it is let go. Its observers
/// hear <see cref="TouchPhase"/> values; "moved" comes after every movement of the content.
/// </summary>
/// <remarks>
/// Clipping hides the content but doesn't cut its colliders: lay blockers beside the window. Buttons in it need a priority after the view's.
/// </remarks>
public class ScrollableView : Subject, ITouchable
{
    public const float kMaxSpeed = 300f;
    public const float kAutoMoveSpeedTrigger = 50f;
    public const float kMouvementTrigger = 10f;

    private const float DECELERATION = 400f;
    /// <summary>
    /// A finger that has lain still this long before it lifts leaves the content where it is,
    /// however fast it moved earlier.
    /// </summary>
    private const float RESTING_SECONDS = 0.1f;

    /// <summary>The content. Its box collider tells how large it is.</summary>
    [Authored] public SceneObject? m_ScrollingObject;
    [Authored] public List<UIButton> m_ButtonsToCancelOnMove = [];
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Interface6;
    [Authored] public bool m_IsVertical = true;

    /// <summary>The window is cut to the screen.</summary>
    [Authored] public bool m_IsClipBoxToScreen;

    /// <summary>For that, this counts as standing in the middle of the screen.</summary>
    [Authored] public Transform? m_ParentRoot;
    [Authored] public bool m_HandleMultiTouches = true;
    [Authored] public string m_VerticalClipShader = Shaders.CLIP_HEIGHT_ALPHA;
    [Authored] public string m_HorizontalClipShader = Shaders.CLIP_WIDTH_ALPHA;
    [Authored] public string m_VerticalTextClipShader = Shaders.CLIP_HEIGHT_TEXT;
    [Authored] public string m_HoriontalTextClipShader = Shaders.CLIP_WIDTH_TEXT;

    private TouchableComponent? m_TouchableComponent;
    private BoxCollider? m_BoxCollider;
    private Vector3 m_ScrollingObjectHalfSize;
    private Vector3 m_ScrollingObjectBoundCenter;
    /// <summary>
    /// Until a drag begins this stays where the finger came down, so small steps add up towards
    /// kMouvementTrigger.
    /// </summary>
    private Vector2 m_LastTouchPosition;
    private float m_LastTouchTime;
    private bool m_IsDragging;
    private float m_DragSpeed;
    private bool m_IsAutoMoving;
    private Vector3 m_LastPosition;

    private Vector3 Axis => m_IsVertical ? Vector3.UnitY : Vector3.UnitX;

    /// <summary>Along the axis, from the middle towards the top or the left.</summary>
    private float ToStart => m_IsVertical ? 1f : -1f;

    private Bounds Window => m_BoxCollider?.Bounds ?? new(Transform.Position, default);

    private Bounds Content => new((m_ScrollingObject?.Transform.Position ?? default) + m_ScrollingObjectBoundCenter, 2f * m_ScrollingObjectHalfSize);

    /// <summary>
    /// Content exactly as long as the window doesn't scroll, nor does anything before both boxes
    /// are known.
    /// </summary>
    private bool IsScrollable => Vector3.Dot(Content.Size - Window.Size, Axis) > 0f;

    protected override void OnStart()
    {
        m_TouchableComponent = new TouchableComponent(this, swallowsTouches: false);
        m_TouchableComponent.RegisterTouchComponent(m_TouchPriority, swallowsTouches: false, m_HandleMultiTouches);

        // it coasts on by itself, as fast as it was
        m_TouchableComponent.getTouchHandler().m_FollowsToTheEnd = false;

        m_BoxCollider = Get<BoxCollider>();
        // The snap below relies on the sizes measured here.
        Refresh();
        SnapTopOrLeft();
    }

    protected override void OnUpdate()
    {
        if (m_IsAutoMoving)
        {
            // The speed loses 400 a second but never changes its direction: from 300 it takes 0.75
            // seconds to stop, after about 112 units.
            m_DragSpeed = MathF.CopySign(Math.Max(Math.Abs(m_DragSpeed) - DECELERATION * Time.Delta, 0f), m_DragSpeed);
            m_IsAutoMoving = m_DragSpeed != 0f;
            if (m_IsAutoMoving)
                MoveWithDelta(Time.Delta * m_DragSpeed);
        }
        // The clip limits are positions in the world, so they must be set again when the view
        // itself moves.
        if (Transform.Position != m_LastPosition)
            Refresh();

        // as the content moves, rounding alone changes the last digits
        var (halfSize, center) = (m_ScrollingObjectHalfSize, m_ScrollingObjectBoundCenter);
        MeasureContent();
        // The old values were kept above because MeasureContent overwrites them; both differences
        // count, as content can grow on one side only.
        if (Vector3.Distance(halfSize, m_ScrollingObjectHalfSize) + Vector3.Distance(center, m_ScrollingObjectBoundCenter) > 0.01f)
        {
            Refresh();
            // A move by nothing still corrects the edges, for instance when the content became
            // shorter, and tells the observers.
            MoveWithDelta(0f);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_TouchableComponent?.UnregisterTouchComponent();
    }

    public static bool IsRunning4xResolution() => HardwareManager.Instance.IsRunning4xResolution();

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        // One finger at a time drags: while a touch is claimed, a further one is refused before it
        // can reset the running drag.
        if (m_TouchableComponent?.getTouchHandler().m_claimedTouches.Count > 0)
            return false;
        (m_IsDragging, m_IsAutoMoving, m_DragSpeed, m_LastTouchPosition) = (false, false, 0f, touch.position);
        NotifyObservers(TouchPhase.Began);
        // Observers have heard of the touch even when it is turned down here because the content
        // is too short.
        return IsScrollable;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        // At 4x resolution two pixels count as one, so a drag there begins after 20 pixels instead
        // of 10.
        float travel = Vector3.Dot(new(touch.position - m_LastTouchPosition, 0f), Axis) / (IsRunning4xResolution() ? 2f : 1f);
        if (!m_IsDragging && Math.Abs(travel) <= kMouvementTrigger)
            return;
        float seconds = Time.Now - m_LastTouchTime;
        (m_LastTouchPosition, m_LastTouchTime) = (touch.position, Time.Now);
        // The step that crosses the threshold only starts the drag. Its travel is dropped, so the
        // content doesn't jump by it, and the buttons let go of their press, so that a drag
        // doesn't end as a tap.
        if (!m_IsDragging)
        {
            m_IsDragging = true;
            foreach (var button in m_ButtonsToCancelOnMove)
            {
                if (button.Exists() && button.m_IsEnabled)
                    button.CancelButton();
            }
            return;
        }
        // Two moves at the same time give no speed; the former one stays, and dividing by zero is
        // avoided.
        if (seconds > 0f)
            m_DragSpeed = Math.Clamp(travel / seconds, -kMaxSpeed, kMaxSpeed);
        MoveWithDelta(travel);
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        // Both must hold: a last speed above 50 and a last move less than a tenth of a second ago.
        // A plain tap has speed 0 and never coasts.
        m_IsAutoMoving = Math.Abs(m_DragSpeed) > kAutoMoveSpeedTrigger && Time.Now - m_LastTouchTime < RESTING_SECONDS;
        m_IsDragging = false;
        NotifyObservers(TouchPhase.Ended);
    }

    /// <summary>Up and right are positive. The content never leaves a gap in the window, unless it is too short.</summary>
    public void MoveWithDelta(float delta)
    {
        m_ScrollingObject?.Transform.Move(Axis * delta);
        // ToStart turns the comparison round for the horizontal case, where the start has the
        // smaller coordinate. Window left at -100 and content left at -90 gives (-100 + 90) * -1 =
        // 10, a gap, so it snaps. Content that is too short always goes to the start.
        if (!IsScrollable || (GetScrollViewTopOrLeft() - GetScrollingObjectTopOrLeft()) * ToStart > 0f)
            SnapTopOrLeft();
        else if ((GetScrollingObjectBottomOrRight() - GetScrollViewBottomOrRight()) * ToStart > 0f)
            SnapBottomOrRight();
        NotifyObservers(TouchPhase.Moved);
    }

    public void SnapTopOrLeft() => Snap(GetScrollViewTopOrLeft() - GetScrollingObjectTopOrLeft());

    public void SnapBottomOrRight() => Snap(GetScrollViewBottomOrRight() - GetScrollingObjectBottomOrRight());

    public float GetScrollViewTopOrLeft() => Edge(Window, ToStart);

    public float GetScrollViewBottomOrRight() => Edge(Window, -ToStart);

    public float GetScrollingObjectTopOrLeft() => Edge(Content, ToStart);

    public float GetScrollingObjectBottomOrRight() => Edge(Content, -ToStart);

    /// <summary>Measures and clips anew: call when things were added to the content.</summary>
    public virtual void Refresh()
    {
        if (m_BoxCollider is null || m_ScrollingObject is null)
            return;
        UpdateBoundingBox();
        // Must follow UpdateBoundingBox, which may shrink the window whose edges are passed here.
        UpdateClipingShader(m_ScrollingObject.Transform, GetScrollViewTopOrLeft(), GetScrollViewBottomOrRight(),
            Shader.Find(m_IsVertical ? m_VerticalClipShader : m_HorizontalClipShader), Shader.Find(m_IsVertical ? m_VerticalTextClipShader : m_HoriontalTextClipShader));
        m_LastPosition = Transform.Position;
    }

    public virtual void UpdateBoundingBox()
    {
        if (m_IsClipBoxToScreen)
            ClipBoxToScreen();
        MeasureContent();
    }

    public virtual void ClipBoxToScreen()
    {
        if (m_BoxCollider is null || CameraManager.Instance.GUICamera is not { } camera)
            return;
        var half = camera.OrthographicSize * new Vector2(camera.Aspect, 1f);
        var center = (Transform.Position - (m_ParentRoot?.Position ?? default) + m_BoxCollider.Center).AsVector2();
        var extents = m_BoxCollider.Size.AsVector2() / 2f;
        // How far the box sticks out at the low and the high end of each axis, zero where it
        // doesn't. With a screen half of 160, a centre of 100 and extents of 100, above is 40: the
        // size drops from 200 to 160 and the centre moves to 80, so the far edge lands on 160 and
        // the near one stays at 0.
        var (below, above) = (Vector2.Max(extents - center - half, default), Vector2.Max(center + extents - half, default));
        m_BoxCollider.Size = Vector3.Max(m_BoxCollider.Size - new Vector3(below + above, 0f), default);
        m_BoxCollider.Center += new Vector3((below - above) / 2f, 0f);
    }

    public virtual void UpdateClipingShader(Transform thing, float topOrLeft, float bottomOrRight, Shader? clipShader, Shader? textClipShader)
    {
        // Text takes its own shader and falls back to the common one when there is none.
        if (thing.Owner.Get<Renderer>() is { } renderer)
            renderer.ClipBetween((renderer is TextMesh ? textClipShader : null) ?? clipShader, topOrLeft, bottomOrRight);
        foreach (var child in thing.Children)
            UpdateClipingShader(child, topOrLeft, bottomOrRight, clipShader, textClipShader);
    }

    private float Edge(Bounds box, float side) => Vector3.Dot(box.Center + side * box.Extents, Axis);

    private void MeasureContent()
    {
        // The centre is kept relative to the content's position, so Content stays right while it
        // moves between measurements. Without a collider the former values stay.
        if (m_ScrollingObject?.Get<BoxCollider>()?.Bounds is { } box)
            (m_ScrollingObjectHalfSize, m_ScrollingObjectBoundCenter) = (box.Extents, box.Center - m_ScrollingObject.Transform.Position);
    }

    private void Snap(float way)
    {
        if (m_BoxCollider is null || m_ScrollingObject is null)
            return;
        // Reaching an end also stops the coasting, since MoveWithDelta snaps there.
        m_IsAutoMoving = false;
        var place = m_ScrollingObject.Transform.Position + Axis * way;
        // Across the axis the content is lined up with the view's own position; its depth stays.
        m_ScrollingObject.Transform.Position = m_IsVertical ? place with { X = Transform.Position.X } : place with { Y = Transform.Position.Y };
    }
}
