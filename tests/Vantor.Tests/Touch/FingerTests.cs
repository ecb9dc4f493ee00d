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

    // seconds since the last tap, units from it, and how far the finger goes while it is down
    [Theory]
    [InlineData(0.3f, 0f, 0f, "")]
    [InlineData(0.3f, 40f, 12f, "")]
    [InlineData(0.7f, 0f, 0f, "Began Ended")]
    [InlineData(0.3f, 80f, 0f, "Began Ended")]
    [InlineData(0.3f, 0f, 50f, "Began Ended")]
    public void Who_taps_on_after_a_change_is_not_heard_until_she_pauses_taps_elsewhere_or_strokes(float pause, float distance, float way, string seen)
    {
        Tap(new(100, 100));
        Tap(new(500, 100));
        m_Touches.Tapping.AwaitPause(isCostly: false);
        var place = new Vector2(100, 100);
        for (int i = 0; i < 4; i++)
        {
            m_Touches.BeginFrame(pause);
            place.X += distance;
            m_Touches.Press(i % 2, place);
            var shown = new List<TouchPhase>();
            Show(shown);
            m_Touches.Move(i % 2, place + new Vector2(way, 0f));
            Show(shown);
            m_Touches.Release(i % 2, place + new Vector2(way, 0f));
            Show(shown);
            Show(shown);
            Assert.Equal(seen, string.Join(' ', shown.Where(phase => phase != TouchPhase.Stationary)));
            if (way > 0f && seen.Length > 0)
                break;
        }

        void Show(List<TouchPhase> shown)
        {
            m_Touches.BeginFrame(0.02f);
            shown.AddRange(m_Touches.Touches.ToArray().Select(touch => touch.Phase));
        }
    }

    [Theory]
    [InlineData(0.3f, false, false)]
    [InlineData(1f, true, false)]
    [InlineData(1f, true, false, true)]
    [InlineData(1.4f, true, true)]
    public void Who_taps_on_calmly_is_heard_but_not_where_it_costs_her_dearly(float pause, bool isHeard, bool isMeant, bool isMouse = false)
    {
        Tap(new(100, 100));
        m_Touches.Tapping.AwaitPause(isCostly: true);
        m_Touches.Tapping.AwaitPause(isCostly: false);
        for (int i = 0; i < 5; i++)
        {
            m_Touches.BeginFrame(pause);
            Tap(new(100, 100), isMouse);
            Assert.Equal((isHeard, isMeant), (m_Touches.Touches.Length > 0, m_Touches.Touches.Length > 0 && m_Touches.AreDeliberate));
        }
    }

    [Theory]
    [InlineData(0.2f, 120f, false)]
    [InlineData(0.2f, 300f, true)]
    [InlineData(0.5f, 120f, true)]
    public void Nobody_means_what_she_cannot_have_seen_where_she_tapped_last(float seconds, float place, bool isHeard)
    {
        Tap(new(100, 100));
        m_Touches.BeginFrame(3f);
        m_Touches.Tapping.AwaitPause(isCostly: false);
        m_Touches.BeginFrame(seconds);
        m_Touches.Press(0, new(place, 100));
        m_Touches.BeginFrame(0.02f);
        Assert.Equal(isHeard, m_Touches.Touches.Length > 0);
    }

    [Theory]
    [InlineData(0.4f, 300f, true)]
    [InlineData(0.2f, 300f, false)]
    [InlineData(0.4f, 500f, false)]
    public void Where_it_costs_her_dearly_the_second_try_counts_and_drumming_doesnt(float seconds, float place, bool isMeant)
    {
        Tap(new(100, 100));
        m_Touches.Tapping.AwaitPause(isCostly: true);
        m_Touches.BeginFrame(0.4f);
        Tap(new(300, 100));
        m_Touches.BeginFrame(seconds);
        m_Touches.Press(0, new(place, 100));
        m_Touches.Release(0, new(place, 100));
        m_Touches.BeginFrame(0.02f);
        m_Touches.BeginFrame(0.02f);
        Assert.Equal(isMeant, m_Touches.AreDeliberate);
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

    private void Tap(Vector2 position, bool isMouse = false)
    {
        m_Touches.Press(0, position, isMouse);
        m_Touches.Release(0, position);
        m_Touches.BeginFrame(0.02f);
        m_Touches.BeginFrame(0.02f);
    }

    // the first one strokes on, or has slid a little and rests
    [Theory]
    [InlineData(500f, "")]
    [InlineData(40f, "Began Ended")]
    public void Limited_to_one_finger_a_tap_counts_within_a_second_or_never(float way, string seen)
    {
        var shown = new List<TouchPhase>();
        m_Touches.Press(0, new(100, 100));
        for (int i = 1; i <= 100; i++)
        {
            m_Touches.Move(0, new(100, 100 + Math.Min(5 * i, way)));
            if (i == 20)
                m_Touches.Press(1, new(500, 500));
            if (i == 25)
                m_Touches.Release(1, new(500, 500));
            if (i == 95)
                m_Touches.Release(0, new(100, 100 + way));
            m_Touches.BeginFrame(0.05f, isMultiTouchEnabled: false);
            shown.AddRange(m_Touches.Touches.ToArray().Where(touch => touch.FingerId == 1).Select(touch => touch.Phase));
            if (i is 40 or 100)
                Assert.Equal(seen, string.Join(' ', shown));
        }
    }

    [Fact]
    public void Limited_to_one_finger_the_others_are_canceled_or_wait()
    {
        using var test = new TestEngine();
        Touches.Press(0, 10f, 10f);
        Touches.Press(1, 20f, 20f);
        Assert.Equal("0 Began, 1 Began", Next());

        Touches.LimitToOneFinger("page");
        Touches.LimitToOneFinger("gate");
        Touches.Press(2, 30f, 30f);
        Touches.Move(0, 50f, 10f);
        Assert.Equal("0 Moved, 1 Canceled", Next());

        Touches.EndOneFingerLimit("page");
        Touches.Move(2, 35f, 35f);
        Touches.Release(0, 10f, 10f);
        Touches.Press(3, 40f, 40f);
        Assert.Equal(["0 Ended", "2 Began"], [Next(), Next()]);
        Touches.Release(2, 35f, 35f);
        Assert.Equal(["2 Ended", "3 Began"], [Next(), Next()]);

        // slow hands are heard, but what only rests gives way to another finger, and presses nothing as it lifts
        test.Run(3.1);
        Assert.Equal("3 Stationary", Next());
        Touches.Press(4, 300f, 300f);
        Assert.Equal(["3 Stationary", "3 Canceled", "4 Began"], [Next(), Next(), Next()]);
        Touches.Release(3, 40f, 40f);
        Assert.Equal("4 Stationary", Next());

        Touches.EndOneFingerLimit("gate");
        Touches.Press(5, 50f, 50f);
        Assert.Equal("4 Stationary, 5 Began", Next());

        string Next()
        {
            test.Step();
            return string.Join(", ", Touches.All.ToArray().Select(touch => $"{touch.FingerId} {touch.Phase}"));
        }
    }
}
