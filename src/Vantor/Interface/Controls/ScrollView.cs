namespace Vantor;

/// <summary>
/// Moves a content up and down that is higher than the view. It follows the finger, runs on for a while when let go, and springs
/// back when pulled past its end. Put a mask on the view to hide the rest.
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

    private float m_Speed;
    private float m_Push;
    private float m_Grip;
    private bool m_IsDragged;
    private bool m_HasFingerMoved;

    /// <summary>A child of the view, higher than it.</summary>
    [Authored] public Rectangle? Content { get; set; }

    /// <summary>Hidden while everything is seen.</summary>
    [Authored] public ScrollBar? VerticalBar { get; set; }

    /// <summary>1: the top is seen, 0: the bottom.</summary>
    public float VerticalPosition
    {
        get => Spare > 0f ? Math.Clamp((Rectangle.Area.Bottom - Place) / Spare, 0f, 1f) : 1f;
        set
        {
            if (Spare > 0f)
                Place = Rectangle.Area.Bottom - Spare * Math.Clamp(value, 0f, 1f);
        }
    }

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
        else if (!m_HasFingerMoved)
            MeasureSpeed(0f);
        m_HasFingerMoved = false;
        ShowBar();
    }

    protected internal override void OnDisable()
    {
        m_IsDragged = false;
        Stop();
        if (VerticalBar is not null)
            VerticalBar.Moved -= OnBarMoved;
    }

    /// <summary>The content stops where it is.</summary>
    public void Stop() => m_Speed = m_Push = 0f;

    /// <summary>Goes up or down until all of an area within the content is seen.</summary>
    public void Reveal(Rectangle area)
    {
        var (view, shown) = (Rectangle.Area, area.Area);
        float below = view.Bottom - YOf(shown.Bottom) + REVEAL_MARGIN, above = YOf(shown.Top) - view.Top + REVEAL_MARGIN;
        m_Push = above > 0f ? -above : Math.Max(0f, below);

        float YOf(float y) => Transform.ToLocal(area.Transform.ToWorld(new(0f, y, 0f))).Y;
    }

    public void OnGrab(PointerEvent pointer) => Stop();

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (Content is null)
            return;
        m_IsDragged = true;

        // the finger holds the content and not its lower edge, which moves when the content grows or shrinks
        m_Grip = Content.Transform.LocalPosition.Y - HeightOf(pointer);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (Content is null || !m_IsDragged)
            return;
        float before = Place, place = HeightOf(pointer) + m_Grip + Content.Area.Bottom, missing = Missing(place);
        // past its end it follows ever more slowly
        Place = place + missing - Rubber(missing, Rectangle.Height);
        MeasureSpeed(Place - before);
        m_HasFingerMoved = true;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => m_IsDragged = false;

    /// <summary>A turn of the mouse wheel; away from the user is up.</summary>
    internal void Push(float notches) => m_Push -= notches * UNITS_PER_NOTCH;

    // how much of the content finds no room in the view
    private float Spare => Content is null ? 0f : Content.Height - Rectangle.Height;

    // the content's lower edge, in the view's own units
    private float Place
    {
        get => Content!.Transform.LocalPosition.Y + Content.Area.Bottom;
        set
        {
            float way = value - Place;
            if (way != 0f)
                Content!.Transform.LocalPosition += new Vector3(0f, way, 0f);
        }
    }

    private void MeasureSpeed(float way)
    {
        if (Time.UnscaledDelta > 0f)
            m_Speed = float.Lerp(m_Speed, way / Time.UnscaledDelta, Math.Min(1f, Time.UnscaledDelta * 20f));
    }

    private void Glide()
    {
        if (m_Push != 0f)
            FollowPush();
        float place = Place, missing = Missing(place);
        if (m_Speed == 0f && MathF.Abs(missing) < 0.1f)
            return;
        float seconds = Time.UnscaledDelta;
        m_Speed *= MathF.Pow(DRAG_PER_SECOND, seconds);
        if (MathF.Abs(missing) > 0.1f || MathF.Abs(m_Speed) < SLOWEST)
            m_Speed = 0f;
        place += m_Speed * seconds + missing * (1f - MathF.Exp(-SPRING_PER_SECOND * seconds));
        Place = MathF.Abs(missing) is > 0f and < 0.5f ? place + Missing(place) : place;
    }

    // a wheel moves in steps, the content doesn't
    private void FollowPush()
    {
        float step = MathF.Abs(m_Push) < 1f ? m_Push : m_Push * (1f - MathF.Exp(-PUSH_PER_SECOND * Time.UnscaledDelta));
        float place = Place + step, missing = Missing(place);
        Place = place + missing;
        m_Push = missing != 0f ? 0f : m_Push - step;
    }

    private void ShowBar()
    {
        if (VerticalBar is null || !VerticalBar.Exists())
            return;
        bool isNeeded = Spare > 0.5f;
        if (VerticalBar.Owner.IsActive != isNeeded)
            VerticalBar.Owner.IsActive = isNeeded;
        if (isNeeded)
            VerticalBar.Show(VerticalPosition, Rectangle.Height / Content!.Height);
    }

    private void OnBarMoved(float value)
    {
        Stop();
        VerticalPosition = value;
    }

    private float HeightOf(PointerEvent pointer) => Transform.ToLocal(pointer.World).Y;

    // the way back to where the content covers the view; a short one lies at its top
    private float Missing(float place)
    {
        var view = Rectangle.Area;
        float highest = view.Top - Content!.Height;
        return (highest >= view.Bottom ? highest : Math.Clamp(place, highest, view.Bottom)) - place;
    }

    private static float Rubber(float distance, float length)
        => length <= 0f ? 0f : (1f - 1f / (MathF.Abs(distance) * 0.55f / length + 1f)) * length * MathF.Sign(distance);
}
