/*
 * Turns presses, drags and sideways key moves into a number between two ends. Each goes through
 * the setter of Value, which stores the result, places the handle and fill by it, and only then
 * raises Changed. Pointers get there through Follow, which reads the place of the touch along the
 * parent of the handle.
 */
namespace Vantor;

/// <summary>Chooses a number by the place of a handle, from left to right.</summary>
public class Slider : Control, IDragTarget
{
    private const int KEY_STEPS = 10;

    [Authored] private float m_Value;

    public event Action<float>? Changed;

    [Authored] public float MinValue { get; set; }

    [Authored] public float MaxValue { get; set; } = 1f;

    [Authored] public bool TakesWholeNumbers { get; set; }

    /// <summary>Its parent is the way that it can go.</summary>
    [Authored] public Rectangle? Handle { get; set; }

    /// <summary>Reaches from the left end of its parent to the value.</summary>
    [Authored] public Rectangle? Fill { get; set; }

    /// <summary>Held between the ends.</summary>
    public float Value
    {
        get => m_Value;
        set
        {
            // Rounds before it clamps. MinValue must not exceed MaxValue, or Math.Clamp throws.
            value = Math.Clamp(TakesWholeNumbers ? MathF.Round(value) : value, MinValue, MaxValue);
            if (value == m_Value)
                return;
            m_Value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>0 to 1.</summary>
    public float Part => MaxValue > MinValue ? (m_Value - MinValue) / (MaxValue - MinValue) : 0f;

    /// <summary>
    /// Lets EventSystem begin the drag after 1 pixel instead of PixelDragThreshold.
    /// </summary>
    public bool FollowsAtOnce => true;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        // Places the handle for the authored value without raising Changed.
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public override void OnMove(Vector2 way)
    {
        if (way.X == 0f || !IsInteractable())
            base.OnMove(way);
        else
            Value += way.X * (TakesWholeNumbers ? 1f : (MaxValue - MinValue) / KEY_STEPS);
    }

    public virtual void OnBeginDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) => Follow(pointer);

    public virtual void OnEndDrag(PointerEvent pointer) { }

    private void Follow(PointerEvent pointer)
    {
        // Without a handle, the parent of the fill is the way; a width of 0 would divide by zero
        // below.
        if (!IsInteractable() || (Handle ?? Fill)?.Transform.Parent?.Owner.Get<Rectangle>() is not { } way || way.Width <= 0f)
            return;
        // With Left -100 and Width 200, a local X of 50 gives 0.75.
        float part = (way.Transform.ToLocal(pointer.World).X - way.Area.Left) / way.Width;
        Value = MinValue + (MaxValue - MinValue) * Math.Clamp(part, 0f, 1f);
    }

    private void Show()
    {
        if (Handle is not null)
            (Handle.AnchorMin, Handle.AnchorMax) = (Handle.AnchorMin with { X = Part }, Handle.AnchorMax with { X = Part });
        if (Fill is not null)
            Fill.AnchorMax = Fill.AnchorMax with { X = Part };
    }
}
