namespace Vantor;

/// <summary>
/// Turns what happened to one finger between two frames into one touch a frame. A frame shows either a begin or an
/// end, never both: what comes after it waits for the next frame.
/// </summary>
internal sealed class Finger(int id, Tapping tapping)
{
    private const float TAP_DISTANCE = 30f;
    private const float SECONDS_TO_NEXT_TAP = 0.35f;

    private enum Kind
    {
        Press,
        Move,
        Release,
        Cancel,
    }

    private readonly Queue<(Kind Kind, Vector2 Position)> m_Events = new();
    private float m_SecondsSincePress = float.PositiveInfinity;
    private bool m_IsMouse;

    /// <summary>Where it only taps on. It is shown if it turns out to be a stroke: that is meant.</summary>
    private Vector2? m_Withheld;

    public int Id => id;

    /// <summary>What the latest frame shows; only valid after a <see cref="Step"/> that answered true.</summary>
    public Touch Touch { get; private set; } = new(id, default, default, 0f, 0, TouchPhase.Ended);

    /// <summary>Its end has been shown and nothing waits: the number can be given to another finger.</summary>
    public bool IsFree => !IsDown && !IsHeld && m_Events.Count == 0;

    /// <summary>Pressed and not let go, whatever of it has been shown.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Pressed, and no frame has shown it yet.</summary>
    public bool IsNew
    {
        get
        {
            foreach (var next in m_Events)
                if (next.Kind == Kind.Press)
                    return true;
            return false;
        }
    }

    /// <summary>Its begin has been shown, and its end not yet.</summary>
    public bool IsDown => Touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled);

    /// <summary>The present one, or the last.</summary>
    public Press LastPress { get; private set; } = new(default, isMouse: false);

    public void Press(Vector2 position, bool isMouse)
    {
        m_IsMouse = isMouse;
        IsHeld = true;
        m_Events.Enqueue((Kind.Press, position));
    }

    public void Move(Vector2 position) => m_Events.Enqueue((Kind.Move, position));

    public void Release(Vector2 position)
    {
        IsHeld = false;
        m_Events.Enqueue((Kind.Release, position));
    }

    public void Cancel()
    {
        IsHeld = false;
        if (!IsFree)
            m_Events.Enqueue((Kind.Cancel, default));
    }

    /// <summary>What waits is never shown, and a touch that was shown is canceled.</summary>
    public void Dismiss()
    {
        m_Events.Clear();
        m_Withheld = null;
        if (IsDown)
            m_Events.Enqueue((Kind.Cancel, default));
    }

    /// <summary>One frame on. False when the finger is not on the screen.</summary>
    public bool Step(float seconds)
    {
        m_SecondsSincePress += seconds;
        return IsDown ? Continue(seconds) : Begin(seconds);
    }

    private bool Begin(float seconds)
    {
        while (m_Events.TryPeek(out var next))
        {
            // the move itself is shown in the next frame
            if (next.Kind == Kind.Move && m_Withheld is { } place && Vector2.Distance(next.Position, place) >= TAP_DISTANCE)
            {
                Begin(place, seconds);
                return true;
            }

            // moves and a release without a press are left over from a canceled touch
            m_Events.Dequeue();
            if (next.Kind == Kind.Move)
                continue;
            m_Withheld = null;
            if (next.Kind == Kind.Release)
                tapping.Touch(next.Position);
            if (next.Kind != Kind.Press)
                continue;
            LastPress = new(next.Position, m_IsMouse, tapping.IsTappingOn(next.Position), tapping.IsAmidTaps(next.Position));
            if (!tapping.Touch(next.Position))
            {
                Begin(next.Position, seconds);
                return true;
            }
            m_Withheld = next.Position;
        }
        return false;
    }

    private void Begin(Vector2 position, float seconds)
    {
        bool isNextTap = m_SecondsSincePress < SECONDS_TO_NEXT_TAP && Vector2.Distance(position, Touch.Position) < TAP_DISTANCE;
        m_SecondsSincePress = 0f;
        m_Withheld = null;
        Touch = new(id, position, Vector2.Zero, seconds, isNextTap ? Touch.TapCount + 1 : 1, TouchPhase.Began);
        LastPress.Follow(Touch);
    }

    private bool Continue(float seconds)
    {
        var position = Touch.Position;
        var phase = TouchPhase.Stationary;
        while (phase == TouchPhase.Stationary && m_Events.TryPeek(out var next))
        {
            // the release of the finger before got lost; its press waits for the next frame
            if (next.Kind == Kind.Press)
            {
                phase = TouchPhase.Canceled;
                break;
            }

            m_Events.Dequeue();
            if (next.Kind == Kind.Cancel)
                phase = TouchPhase.Canceled;
            else
                position = next.Position;
            if (next.Kind == Kind.Release)
            {
                tapping.Touch(position);
                phase = LastPress.IsIdle ? TouchPhase.Canceled : TouchPhase.Ended;
            }
        }

        if (phase == TouchPhase.Stationary && position != Touch.Position)
            phase = TouchPhase.Moved;
        Touch = new(id, position, position - Touch.Position, seconds, Touch.TapCount, phase);
        LastPress.Follow(Touch);
        return true;
    }
}
