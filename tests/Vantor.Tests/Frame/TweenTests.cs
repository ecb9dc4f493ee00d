/*
 * Checks how tweens step, finish, stop and pause by driving a test engine frame by frame. Start
 * launches a tween from 0 to 10 that writes its values and a final "done" into m_Calls, and the
 * tests compare that list with what a known number of frames must yield. Lengths are counted in
 * frames of TestEngine.FRAME, so a linear tween over four frames moves by 2.5 a frame.
 */
namespace Vantor;

public sealed class TweenTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly List<string> m_Calls = [];

    [Theory]
    [InlineData(Ease.Linear, "0 2.5 5 7.5 10 done")]
    [InlineData(Ease.QuadIn, "0 0.6 2.5 5.6 10 done")]
    [InlineData(Ease.QuadOut, "0 4.4 7.5 9.4 10 done")]
    public void A_value_arrives_exactly_and_completes_once(Ease ease, string expected)
    {
        // Begun inside an update, the tween is stepped in that same frame at time zero, hence the
        // leading 0; begun between frames, its first value is already 2.5. QuadIn after a quarter
        // of the time gives 10 * 0.25 * 0.25 = 0.625, written as 0.6.
        new SceneObject("Starter").Add(new Starter { Begin = () => Start(4, ease) });
        m_Test.Step(8);
        Assert.Equal(expected, string.Join(' ', m_Calls));
    }

    [Fact]
    public void Without_duration_it_steps_and_completes_in_the_same_frame()
    {
        Start(0);
        m_Test.Step();
        Assert.Equal(["10", "done"], m_Calls);
    }

    [Fact]
    public void Stopped_by_its_owner_it_neither_steps_nor_completes()
    {
        Start(4);
        m_Test.Step(2);
        Tweens.StopAll(this);
        m_Test.Step(8);
        Assert.Equal(2, m_Calls.Count);
    }

    [Fact]
    public void The_tweens_of_a_destroyed_owner_end()
    {
        var owner = new SceneObject("Owner");
        Tweens.Start(0f, 1f, 1f, _ => m_Calls.Add("step"), owner: owner);
        m_Test.Step();
        owner.Destroy();
        m_Test.Step(2);
        Assert.Single(m_Calls);
    }

    [Fact]
    public void It_stands_still_with_game_time_and_in_a_pause()
    {
        Start(4);
        m_Test.Step(2);
        Time.Scale = 0f;
        // At scale 0 the callback still runs and repeats 5 three times, whereas the nine paused
        // frames add nothing.
        m_Test.Step(3);
        Time.Scale = 1f;
        Tweens.PauseAll();
        m_Test.Step(9);
        Tweens.ResumeAll();
        m_Test.Step(4);
        Assert.Equal("2.5 5 5 5 5 7.5 10 done", string.Join(' ', m_Calls));
    }

    [Fact]
    public void One_callback_that_fails_leaves_the_others_running()
    {
        Tweens.Start(0f, 1f, 1f, _ => throw new InvalidOperationException("broken step"));
        Start(1);
        m_Test.Step(2);
        Assert.Equal("done", m_Calls[^1]);
        // The failing tween lasts a second, yet two frames leave a single line.
        Assert.Contains("broken step", Assert.Single(m_Test.Lines));
    }

    [Fact]
    public void A_punched_object_swings_to_both_sides_and_comes_to_rest_in_its_place()
    {
        var target = new SceneObject("Frame").Transform;
        target.Position = new Vector3(100f, 50f, -4f);
        Tweens.PunchPosition(target, new Vector3(30f, 0f, 0f), 0.7f, vibrato: 10, elasticity: 0.3f);
        var places = new List<float>();
        while (places.Count < 60)
        {
            m_Test.Step();
            places.Add(target.Position.X);
        }
        // The full punch reaches at most 100 + 30; the swing back is damped by the elasticity to
        // at most 30 * 0.3 = 9, so it stays above 91.
        Assert.InRange(places.Max(), 120f, 130f);
        Assert.InRange(places.Min(), 91f, 97f);
        Assert.Equal(new Vector3(100f, 50f, -4f), target.Position);
    }

    public void Dispose() => m_Test.Dispose();

    private void Start(int frames, Ease ease = Ease.Linear)
        => Tweens.Start(0f, 10f, frames * (float)TestEngine.FRAME, v => m_Calls.Add(FormattableString.Invariant($"{v:0.#}")), ease,
            () => m_Calls.Add("done"), this);

    private sealed class Starter : Component
    {
        public required Action Begin { get; init; }

        protected internal override void OnUpdate()
        {
            Begin();
            Enabled = false;
        }
    }
}
