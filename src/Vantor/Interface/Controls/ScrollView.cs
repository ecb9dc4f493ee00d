namespace Vantor;

/// <summary>
/// Moves a content that is larger than the view. It follows the finger, runs on for a while when let go, and springs back when pulled past
/// its end. Put a mask on the view to hide the rest.
/// </summary>
public class ScrollView : InterfacePart, IDragTarget
{
    // what is left of the speed after a second
    private const float DRAG_PER_SECOND = 0.1f;
    private const float SPRING_PER_SECOND = 12f;
    private const float SLOWEST = 5f;
    private const float UNITS_PER_NOTCH = 90f;
    private const float PUSH_PER_SECOND = 15f;
    private const float REVEAL_MARGIN = 20f;

    private Vector2 m_Speed;
    private float m_Push;
    private Vector2 m_Grip;
    private bool m_IsDragged;

    /// <summary>A child of the view, larger than it.</summary>
    [Authored] public Rectangle? Content { get; set; }

    [Authored] public bool IsHorizontal { get; set; }

    [Authored] public bool IsVertical { get; set; } = true;

    /// <summary>Hidden while everything is seen.</summary>
    [Authored] public ScrollBar? VerticalBar { get; set; }

    /// <summary>1: the top is seen, 0: the bottom.</summary>
    public float VerticalPosition
    {
        get => PositionAlong(1);
        set => MoveTo(1, value);
    }

    /// <summary>0: the left end is seen, 1: the right one.</summary>
    public float HorizontalPosition
    {
        get => PositionAlong(0);
        set => MoveTo(0, value);
    }

    /// <summary>The content stops where it is.</summary>
    public void Stop() => (m_Speed, m_Push) = (default, 0f);

    /// <summary>Goes up or down until all of an area within the content is seen.</summary>
    public void Reveal(Rectangle area)
    {
        var (view, shown) = (Rectangle.Area, area.Area);
        float below = view.Bottom - YOf(shown.Bottom) + REVEAL_MARGIN, above = YOf(shown.Top) - view.Top + REVEAL_MARGIN;
        if (IsVertical)
            m_Push = above > 0f ? -above : Math.Max(0f, below);

        float YOf(float y) => Transform.ToLocal(area.Transform.ToWorld(new(0f, y, 0f))).Y;
    }

    public void OnGrab(PointerEvent pointer) => Stop();

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (Content is null)
            return;
        m_IsDragged = true;
        m_Grip = Place - At(pointer);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (Content is null || !m_IsDragged)
            return;
        var before = Place;
        var place = At(pointer) + m_Grip;
        var missing = Missing(place);
        // past its end it follows ever more slowly
        place += missing - new Vector2(Rubber(missing.X, Rectangle.Width), Rubber(missing.Y, Rectangle.Height));
        Place = new(IsHorizontal ? place.X : before.X, IsVertical ? place.Y : before.Y);
        if (Time.UnscaledDelta > 0f)
            m_Speed = Vector2.Lerp(m_Speed, (Place - before) / Time.UnscaledDelta, Math.Min(1f, Time.UnscaledDelta * 20f));
    }

    public virtual void OnEndDrag(PointerEvent pointer) => m_IsDragged = false;

    protected internal override void OnEnable()
    {
        if (VerticalBar is not null)
            VerticalBar.Moved += OnBarMoved;
    }

    protected internal override void OnLateUpdate()
    {
        if (Content is null)
            return;
        if (!m_IsDragged)
            Glide();
        ShowBar();
    }

    protected internal override void OnDisable()
    {
        m_IsDragged = false;
        Stop();
        if (VerticalBar is not null)
            VerticalBar.Moved -= OnBarMoved;
    }

    /// <summary>A turn of the mouse wheel; away from the user is up.</summary>
    internal void Push(float notches)
    {
        if (IsVertical)
            m_Push -= notches * UNITS_PER_NOTCH;
    }

    private void Glide()
    {
        if (m_Push != 0f)
            FollowPush();
        var place = Place;
        var missing = Missing(place);
        if (m_Speed == default && missing.Length() < 0.1f)
            return;
        float seconds = Time.UnscaledDelta;
        m_Speed *= MathF.Pow(DRAG_PER_SECOND, seconds);
        for (int axis = 0; axis < 2; axis++)
        {
            if (MathF.Abs(missing[axis]) > 0.1f)
                m_Speed[axis] = 0f;
        }
        if (m_Speed.Length() < SLOWEST)
            m_Speed = default;
        place += m_Speed * seconds + missing * (1f - MathF.Exp(-SPRING_PER_SECOND * seconds));
        Place = missing.Length() is > 0f and < 0.5f ? place + Missing(place) : place;
    }

    // a wheel moves in steps, the content doesn't
    private void FollowPush()
    {
        float step = MathF.Abs(m_Push) < 1f ? m_Push : m_Push * (1f - MathF.Exp(-PUSH_PER_SECOND * Time.UnscaledDelta));
        var place = Place + new Vector2(0f, step);
        var missing = Missing(place);
        Place = place + missing;
        m_Push = missing.Y != 0f ? 0f : m_Push - step;
    }

    private void ShowBar()
    {
        if (VerticalBar is null || !VerticalBar.Exists())
            return;
        float length = Content!.Height;
        bool isNeeded = length > Rectangle.Height + 0.5f;
        if (VerticalBar.Owner.IsActive != isNeeded)
            VerticalBar.Owner.IsActive = isNeeded;
        if (isNeeded)
            VerticalBar.Show(VerticalPosition, Rectangle.Height / length);
    }

    private void OnBarMoved(float value)
    {
        Stop();
        VerticalPosition = value;
    }

    // the content's lower left corner, in the view's own units
    private Vector2 Place
    {
        get
        {
            var local = Content!.Transform.LocalPosition;
            return new Vector2(local.X, local.Y) + Content.Area.Position;
        }
        set
        {
            var way = value - Place;
            if (way != default)
                Content!.Transform.LocalPosition += new Vector3(way, 0f);
        }
    }

    private Vector2 At(PointerEvent pointer)
    {
        var local = Transform.ToLocal(pointer.World);
        return new(local.X, local.Y);
    }

    // the way back to where the content covers the view; a short one lies at its upper left
    private Vector2 Missing(Vector2 place)
    {
        var view = Rectangle.Area;
        var size = Content!.Size;
        float x = size.X <= view.Width ? view.Left : Math.Clamp(place.X, view.Right - size.X, view.Left);
        float y = size.Y <= view.Height ? view.Top - size.Y : Math.Clamp(place.Y, view.Top - size.Y, view.Bottom);
        return new Vector2(IsHorizontal ? x : place.X, IsVertical ? y : place.Y) - place;
    }

    private static float Rubber(float distance, float length)
        => length <= 0f ? 0f : (1f - 1f / (MathF.Abs(distance) * 0.55f / length + 1f)) * length * MathF.Sign(distance);

    private float PositionAlong(int axis)
    {
        if (Content is null)
            return 0f;
        float spare = Content.Size[axis] - Rectangle.Size[axis];
        if (spare <= 0f)
            return axis;
        return Math.Clamp((Rectangle.Area.Position[axis] - Place[axis]) / spare, 0f, 1f);
    }

    private void MoveTo(int axis, float position)
    {
        if (Content is null)
            return;
        float spare = Math.Max(0f, Content.Size[axis] - Rectangle.Size[axis]);
        var place = Place;
        place[axis] = Rectangle.Area.Position[axis] - spare * Math.Clamp(position, 0f, 1f);
        if (spare > 0f)
            Place = place;
    }
}
