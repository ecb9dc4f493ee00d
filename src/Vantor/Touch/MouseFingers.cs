namespace Vantor;

/// <summary>
/// Makes fingers of a mouse. The left button is the first finger. While it holds something, the wheel and the right
/// button make a second one, far outside the screen, so that it touches nothing: its distance from the first says
/// how large, its direction how far turned. Whatever can be pinched and turned by two fingers thus obeys a mouse.
/// </summary>
internal sealed class MouseFingers(TouchList touches)
{
    private const int FIRST = 0;

    // longer than the screen's diagonal: outside, wherever the first finger is
    private const float START_DISTANCE = 1600f;
    private const float GROWTH_PER_NOTCH = 1.1f;
    private const float DEGREES_PER_NOTCH = 10f;
    private const float DEGREES_PER_PIXEL = 0.5f;

    // a wheel moves in steps, a finger doesn't
    private const float FOLLOW_PER_SECOND = 25f;

    // The next notch after this pause begins a new pinch. Without it, turning back after going past the largest
    // size would do nothing at first.
    private const float QUIET_SECONDS = 0.2f;

    private Vector2 m_Position;
    private int? m_Second;
    private float m_Growth, m_WantedGrowth;
    private float m_StartDegrees, m_Degrees, m_WantedDegrees;
    private float m_QuietSeconds;

    /// <summary>The left button is down, and the game knows of it.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Between <see cref="BeginTurn"/> and <see cref="EndTurn"/>: the first finger stays where it is.</summary>
    public bool IsTurning { get; private set; }

    public void Press(Vector2 position)
    {
        // a real finger has that number: the mouse would tear its thing away
        if (!IsHeld && touches.IsHeld(FIRST))
            return;

        LiftSecond();
        m_Position = position;
        IsHeld = true;
        touches.Press(FIRST, position, isMouse: true);
    }

    /// <param name="way">In screen pixels; counts while turning, when the pointer itself stands still.</param>
    public void Move(Vector2 position, Vector2 way)
    {
        if (!IsHeld)
            return;

        if (IsTurning)
        {
            m_WantedDegrees -= way.X * DEGREES_PER_PIXEL;
            m_QuietSeconds = 0f;
            return;
        }
        m_Position = position;
        touches.Move(FIRST, position);
    }

    public void Release(Vector2 position)
    {
        if (!IsHeld)
            return;

        LiftSecond();
        IsHeld = false;
        touches.Release(FIRST, IsTurning ? m_Position : position);
        IsTurning = false;
    }

    /// <summary>The window lost the mouse; it may never hear of the release.</summary>
    public void Cancel()
    {
        LiftSecond();
        touches.Cancel(FIRST);
        IsHeld = IsTurning = false;
    }

    /// <param name="notches">Away from the user is bigger.</param>
    public void Resize(float notches)
    {
        if (!TakeSecond())
            return;
        m_WantedGrowth *= MathF.Pow(GROWTH_PER_NOTCH, notches);
    }

    /// <param name="notches">Away from the user is counter-clockwise.</param>
    public void Turn(float notches)
    {
        if (!TakeSecond())
            return;
        m_WantedDegrees += notches * DEGREES_PER_NOTCH;
    }

    public bool BeginTurn() => IsTurning = TakeSecond();

    public void EndTurn() => IsTurning = false;

    /// <summary>To be called once a frame, after the events and before the touches are shown.</summary>
    public void Step(float seconds)
    {
        if (m_Second is not int second)
            return;

        float part = 1f - MathF.Exp(-FOLLOW_PER_SECOND * seconds);
        m_Growth += (m_WantedGrowth - m_Growth) * part;
        m_Degrees += (m_WantedDegrees - m_Degrees) * part;
        m_QuietSeconds += seconds;

        if (m_QuietSeconds > QUIET_SECONDS && !IsTurning)
            LiftSecond();
        else
            touches.Move(second, SecondPosition);
    }

    private Vector2 SecondPosition
    {
        get
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(m_StartDegrees + m_Degrees));
            return m_Position + new Vector2(cos, sin) * START_DISTANCE * m_Growth;
        }
    }

    private bool TakeSecond()
    {
        if (!IsHeld)
            return false;

        m_QuietSeconds = 0f;
        if (m_Second is null)
        {
            (m_Growth, m_WantedGrowth, m_Degrees, m_WantedDegrees) = (1f, 1f, 0f, 0f);

            // away from the middle, so that the screen never lies between the two
            m_StartDegrees = m_Position.X < ScreenFit.WIDTH / 2f ? 180f : 0f;
            m_Second = touches.FreeFinger();
            touches.Press(m_Second.Value, SecondPosition, isMouse: true);
        }
        return true;
    }

    private void LiftSecond()
    {
        if (m_Second is int second)
            touches.Release(second, SecondPosition);
        m_Second = null;
    }
}
