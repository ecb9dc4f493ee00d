namespace Vantor;

/// <summary>Shows which part of a long content is seen, and moves it. Upright; its end is the top.</summary>
public class ScrollBar : Control, IDragTarget
{
    // a finger must find it
    private const float SHORTEST_HANDLE = 60f;

    // 0 at the bottom, 1 at the top
    private float m_Value = 1f;

    // how long the handle is
    private float m_Part = 1f;
    private float m_Grip;

    /// <summary>Moved by a finger, not by code.</summary>
    internal event Action<float>? Moved;

    /// <summary>Its parent is the way that it can go.</summary>
    [Authored] public Rectangle? Handle { get; set; }

    public bool FollowsAtOnce => true;

    /// <param name="value">0 at the bottom, 1 at the top.</param>
    /// <param name="part">How much of the content is seen.</param>
    public void Show(float value, float part)
    {
        m_Value = Math.Clamp(value, 0f, 1f);
        m_Part = Math.Min(1f, Math.Max(part, SHORTEST_HANDLE / Math.Max(1f, Way?.Height ?? 0f)));
        if (Handle is null || Way is not { Area: var way })
            return;

        // moved, not anchored anew: each change of a size has the whole screen laid out again
        if (Handle.AnchorMin.Y != 0f || Handle.AnchorMax.Y != m_Part)
            (Handle.AnchorMin, Handle.AnchorMax) = (Handle.AnchorMin with { Y = 0f }, Handle.AnchorMax with { Y = m_Part });
        float pivot = m_Value * (1f - m_Part) + m_Part * Handle.Pivot.Y;
        Handle.Transform.LocalPosition = Handle.Transform.LocalPosition with { Y = way.Bottom + pivot * way.Height };
    }

    public void OnGrab(PointerEvent pointer)
    {
        // beside the handle, it jumps to the finger
        float place = PlaceOf(pointer) - m_Value * (1f - m_Part);
        m_Grip = place >= 0f && place <= m_Part ? place : m_Part / 2f;
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsInteractable() || m_Part >= 1f)
            return;
        Show((PlaceOf(pointer) - m_Grip) / (1f - m_Part), m_Part);
        Moved?.Invoke(m_Value);
    }

    /// <summary>One screen up or down; at the end of the content the selection goes on.</summary>
    public override void OnMove(Vector2 way)
    {
        float place = m_Part < 1f ? Math.Clamp(m_Value + way.Y * m_Part / (1f - m_Part), 0f, 1f) : m_Value;
        if (place == m_Value)
        {
            base.OnMove(way);
            return;
        }
        Show(place, m_Part);
        Moved?.Invoke(m_Value);
    }

    private Rectangle? Way => Handle?.Transform.Parent?.Owner.Get<Rectangle>();

    private float PlaceOf(PointerEvent pointer)
        => Way is { Height: > 0f } way
            ? (way.Transform.ToLocal(pointer.World).Y - way.Area.Bottom) / way.Height
            : 0f;
}
