namespace Vantor;

/// <summary>
/// A finger from its begin to its end: does it mean what it presses? Of small hands one holds the tablet, a palm lies on the glass, and
/// others drum on it. A mouse does none of that.
/// </summary>
/// <param name="isTappingOn">She only goes on tapping there.</param>
/// <param name="isAmidTaps">She was busy elsewhere just before.</param>
internal sealed class Press(Vector2 place, bool isMouse, bool isTappingOn = false, bool isAmidTaps = false)
{
    /// <summary>In seconds. A finger that only brushes the glass, beside one that presses, is gone by then.</summary>
    private const float LONGEST_BRUSH = 0.7f;

    /// <summary>In seconds. What lies longer is the thumb that holds the tablet.</summary>
    private const float LONGEST_PRESS = 3f;

    /// <summary>Across a button. Who goes farther strokes, and only happens to come back.</summary>
    private const float LONGEST_RUB = 90f;

    /// <summary>A hand that holds the tablet rolls less far.</summary>
    private const float STILL = 30f;

    private Touch m_Touch;
    private float m_Seconds;
    private bool m_IsMoving;
    private Vector2 m_LastPlace;

    /// <summary>When another one was first at play elsewhere, and when it last was. None: this one has been alone.</summary>
    private (float Since, float Until)? m_Company;

    /// <summary>It has gone farther than a press does.</summary>
    public bool IsStroke { get; private set; }

    /// <summary>It has only lain there while another one played: a palm, or the thumb that holds the tablet. As it lifts, it presses nothing.</summary>
    public bool IsIdle => IsInPlace && IsInTheWay;

    /// <summary>Another one has played, or waited for it, for longer than a brush takes, or it has lain there for longer than a press does.</summary>
    public bool IsInTheWay => !isMouse && m_Company is var (since, until) && (until - since > LONGEST_BRUSH || m_Seconds > LONGEST_PRESS);

    /// <inheritdoc cref="Touches.AreDeliberate"/>
    public bool IsDeliberate => !IsStroke && !isTappingOn && (isMouse || (!isAmidTaps && m_Company is null && m_Seconds <= LONGEST_PRESS));

    private bool IsInPlace => Vector2.Distance(m_Touch.Position, place) < STILL;

    /// <inheritdoc cref="Touches.IsResting"/>
    public bool IsResting(float seconds) => m_Seconds > seconds && IsInPlace;

    /// <summary>To be called with what each frame shows of it.</summary>
    public void Follow(Touch touch)
    {
        if (touch.Phase != TouchPhase.Began)
            m_Seconds += touch.DeltaTime;

        // small hands slip as they lift
        IsStroke |= touch.Phase != TouchPhase.Ended && Vector2.Distance(touch.Position, place) > LONGEST_RUB;
        m_IsMoving = Vector2.Distance(touch.Position, m_LastPlace) > STILL;
        if (m_IsMoving)
            m_LastPlace = touch.Position;
        m_Touch = touch;
    }

    /// <summary>That one is on the glass in the same frame. If it has lain there before, it is only the thumb that holds the tablet.</summary>
    public void Meet(Press other)
    {
        // two side by side press as one
        if ((other.m_IsMoving || other.m_Seconds < m_Seconds + Tapping.TOO_SOON) && !Tapping.IsSamePlace(m_Touch.Position, other.m_Touch.Position))
            NoteCompany();
    }

    public void NoteCompany() => m_Company = (m_Company?.Since ?? m_Seconds, m_Seconds);
}
