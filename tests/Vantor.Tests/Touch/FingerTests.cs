namespace Vantor;

public class FingerTests
{
    private readonly TouchList m_Touches = new();

    // what happens between two frames "|" against what the frames show, "-" for nothing
    [Theory]
    [InlineData("press", "Began Stationary Stationary")]
    [InlineData("press | move | release", "Began Moved Ended -")]
    [InlineData("press release", "Began Ended -")]
    [InlineData("press move move release", "Began Ended -")]
    [InlineData("press move | move", "Began Moved Stationary")]
    [InlineData("press release press release", "Began Ended Began Ended -")]
    [InlineData("press | press | release", "Began Canceled Began Ended -")]
    [InlineData("press | cancel | move release", "Began Canceled - -")]
    [InlineData("press cancel", "Began Canceled -")]
    [InlineData("move release", "- -")]
    public void Every_begin_and_end_is_seen_for_one_frame(string happenings, string seen)
    {
        var frames = happenings.Split(" | ");
        var shown = new List<string>();
        var position = new Vector2(100, 100);
        for (int i = 0; i < seen.Split(' ').Length; i++)
        {
            foreach (string happening in i < frames.Length ? frames[i].Split(' ') : [])
            {
                if (happening == "press")
                    m_Touches.Press(3, position);
                else if (happening == "move")
                    m_Touches.Move(3, position += Vector2.One);
                else if (happening == "release")
                    m_Touches.Release(3, position);
                else
                    m_Touches.CancelAll();
            }
            m_Touches.BeginFrame(0.02f);
            shown.Add(m_Touches.Touches.Length == 0 ? "-" : m_Touches.Touches[0].Phase.ToString());
        }
        Assert.Equal(seen, string.Join(' ', shown));
    }

    [Fact]
    public void A_touch_begins_where_it_was_pressed_and_then_tells_its_way()
    {
        m_Touches.Press(0, new(10, 20));
        m_Touches.Move(0, new(15, 20));
        m_Touches.BeginFrame(0.02f);
        Assert.Equal(new Touch(0, new(10, 20), new(0, 0), 0.02f, 1, TouchPhase.Began), m_Touches.Touches[0]);

        m_Touches.Move(0, new(18, 24));
        m_Touches.BeginFrame(0.03f);
        Assert.Equal(new Touch(0, new(18, 24), new(8, 4), 0.03f, 1, TouchPhase.Moved), m_Touches.Touches[0]);
    }

    [Theory]
    [InlineData(0.1f, 5f, 2)]
    [InlineData(0.6f, 5f, 1)]
    [InlineData(0.1f, 200f, 1)]
    public void Quick_taps_on_one_spot_are_counted(float pause, float distance, int count)
    {
        Tap(new(100, 100));
        m_Touches.BeginFrame(pause);
        Tap(new(100 + distance, 100));
        Assert.Equal(count, m_Touches.Touches[0].TapCount);
    }

    private void Tap(Vector2 position)
    {
        m_Touches.Press(0, position);
        m_Touches.Release(0, position);
        m_Touches.BeginFrame(0.02f);
        m_Touches.BeginFrame(0.02f);
    }

    [Fact]
    public void Limited_to_one_finger_the_others_are_canceled_or_never_begin()
    {
        using var test = new TestEngine();
        Touches.Press(0, 10f, 10f);
        Touches.Press(1, 20f, 20f);
        Assert.Equal("0 Began, 1 Began", Next());

        Touches.LimitToOneFinger("page");
        Touches.LimitToOneFinger("gate");
        Touches.Press(2, 30f, 30f);
        Assert.Equal("0 Stationary, 1 Canceled", Next());

        Touches.EndOneFingerLimit("page");
        Touches.Move(2, 35f, 35f);
        Touches.Release(0, 10f, 10f);
        Touches.Press(3, 40f, 40f);
        Assert.Equal(["0 Ended", "3 Began"], [Next(), Next()]);

        Touches.EndOneFingerLimit("gate");
        Touches.Press(4, 50f, 50f);
        Assert.Equal("3 Stationary, 4 Began", Next());

        string Next()
        {
            test.Step();
            return string.Join(", ", Touches.All.ToArray().Select(touch => $"{touch.FingerId} {touch.Phase}"));
        }
    }
}
