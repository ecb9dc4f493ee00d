namespace Vantor;

public class MouseFingersTests
{
    private readonly TouchList m_Touches = new();
    private readonly MouseFingers m_Mouse;

    public MouseFingersTests() => m_Mouse = new(m_Touches);

    [Theory]
    [InlineData(100f)]
    [InlineData(700f)]
    public void The_wheel_pinches_what_the_mouse_holds(float x)
    {
        m_Mouse.Press(new(x, 500));
        Run(1);
        m_Mouse.Resize(3f);
        Run(1);
        var (first, second) = (m_Touches.Touches[0], m_Touches.Touches[1]);
        Assert.Equal(TouchPhase.Began, second.Phase);
        Assert.False(new Rect(0, 0, 768, 1024).Contains(second.Position));

        // dragging on meanwhile changes neither size nor angle
        m_Mouse.Move(new(400, 300), default);
        var before = second.Position - first.Position;
        Assert.Equal(Math.Pow(1.1, 3), RunToEnd().Length() / before.Length(), 0.02);
        Assert.Equal(new(400, 300), m_Touches.Touches[0].Position);
    }

    [Fact]
    public void The_right_button_turns_what_the_mouse_holds_while_it_stays_in_place()
    {
        m_Mouse.Press(new(600, 500));
        Run(1);
        Assert.True(m_Mouse.BeginTurn());
        Run(1);
        for (int i = 0; i < 90; i++)
        {
            m_Mouse.Move(new(600, 500), new(-2, 0));
            Run(1);
        }
        m_Mouse.EndTurn();
        var line = RunToEnd();
        Assert.Equal(90.0, float.RadiansToDegrees(MathF.Atan2(line.Y, line.X)), 1.0);
        Assert.Equal(new(600, 500), m_Touches.Touches[0].Position);
    }

    [Fact]
    public void A_click_is_meant_however_long_it_takes_and_whatever_the_wheel_does_meanwhile()
    {
        m_Mouse.Press(new(10, 10));
        Run(300);
        m_Mouse.Resize(3f);
        Run(5);
        m_Mouse.Release(new(10, 10));
        Run(1);
        Assert.Equal((TouchPhase.Ended, true), (m_Touches.Touches[0].Phase, m_Touches.AreDeliberate));
    }

    [Fact]
    public void Without_something_held_there_is_no_second_finger()
    {
        m_Mouse.Resize(1f);
        Assert.False(m_Mouse.BeginTurn());
        Run(1);
        Assert.Equal(0, m_Touches.Touches.Length);

        m_Mouse.Press(new(10, 10));
        m_Mouse.Resize(1f);
        Run(1);
        m_Mouse.Release(new(10, 10));
        Run(1);
        Assert.All(m_Touches.Touches.ToArray(), t => Assert.Equal(TouchPhase.Ended, t.Phase));
        Assert.Equal(2, m_Touches.Touches.Length);
        Run(1);
        Assert.Equal(0, m_Touches.Touches.Length);
    }

    [Fact]
    public void A_mouse_tears_nothing_from_a_real_finger()
    {
        m_Touches.Press(0, new(10, 10));
        Run(1);
        m_Mouse.Press(new(500, 500));
        m_Mouse.Release(new(500, 500));
        Run(1);
        Assert.Equal(TouchPhase.Stationary, Assert.Single(m_Touches.Touches.ToArray()).Phase);
    }

    [Fact]
    public void Two_clicks_within_one_slow_frame_both_count()
    {
        for (int i = 0; i < 2; i++)
        {
            m_Mouse.Press(new(10, 10));
            m_Mouse.Release(new(10, 10));
        }
        var phases = new List<TouchPhase>();
        for (int i = 0; i < 4; i++)
        {
            Run(1);
            phases.Add(Assert.Single(m_Touches.Touches.ToArray()).Phase);
        }
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended, TouchPhase.Began, TouchPhase.Ended], phases);
    }

    /// <summary>The line from the first to the second finger when that one leaves.</summary>
    private Vector2 RunToEnd()
    {
        for (int i = 0; i < 200; i++)
        {
            Run(1);
            if (m_Touches.Touches[1].Phase == TouchPhase.Ended)
                return m_Touches.Touches[1].Position - m_Touches.Touches[0].Position;
        }
        throw new TimeoutException("The second finger never left.");
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            m_Mouse.Step(1f / 60f);
            m_Touches.BeginFrame(1f / 60f);
        }
    }
}
