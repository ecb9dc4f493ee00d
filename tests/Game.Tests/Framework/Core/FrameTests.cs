using System.Collections;

namespace Game;

public class FrameTests
{
    private sealed class Home : Component
    {
        public void Leave() => throw new InvalidOperationException("There is nothing left to leave.");
    }

    private sealed class Sleeper : IPausable
    {
        public readonly List<string> Heard = [];

        public void OnPause() => Heard.Add("sleep");

        public void OnResume() => Heard.Add("wake");
    }

    [Fact]
    public void Delayed_calls_run_in_their_frame_and_never_stop_each_other()
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        var heard = new List<string>();
        void Hear(string what) => heard.Add(what);

        DelayCall.ByOneFrame(() => throw new InvalidOperationException("broken"));
        DelayCall.ByOneFrame(() =>
        {
            Hear("frame");
            DelayCall.ByOneFrame(() => Hear("frame after"));
        });
        int lost = DelayCall.BySeconds(1f, () => Hear("lost"));
        DelayCall.BySeconds(1f, () => Hear("lost too"), "group");
        DelayCall.BySeconds(1f, () => throw new InvalidOperationException("broken"));
        DelayCall.BySeconds(1f, () => Hear("second"));
        Assert.True(DelayCall.CancelWithID(lost));
        Assert.False(DelayCall.CancelWithID(lost));
        Assert.True(DelayCall.CancelWithTag("group"));
        Assert.False(DelayCall.CancelWithTag(""));

        engine.Step();
        Assert.Empty(heard);
        engine.Step();
        Assert.Equal(["frame"], heard);
        engine.Step();
        Assert.Equal(["frame", "frame after"], heard);

        engine.Step(60);
        Assert.Equal(2, heard.Count);
        engine.Step();
        Assert.Equal("second", heard[^1]);
        Assert.Equal(2, engine.Lines.Count(line => line.Contains("broken")));
    }

    [Fact]
    public void A_call_that_cancels_its_group_can_begin_it_anew()
    {
        using var engine = new TestEngine();
        int rounds = 0;
        void Again()
        {
            rounds++;
            DelayCall.CancelWithTag("blink");
            DelayCall.BySeconds(0.5f, Again, "blink");
        }
        UpdateRunner.CreateInstance();
        Again();
        engine.Run(1.6);
        Assert.Equal(4, rounds);
    }

    [Fact]
    public void The_games_pause_holds_what_asks_for_it()
    {
        using var engine = new TestEngine();
        var home = new SceneObject("Home").Add<Home>();
        int steps = 0;
        IEnumerator Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
        var pausable = new StoppableCoroutine(home, Count());
        var timer = new Timer(1f) { IsHandlingPauseManager = true };
        var other = new Timer(1f);
        UpdateRunner.UpdateCallback += timer.Update;
        UpdateRunner.UpdateCallback += other.Update;
        UpdateRunner.CreateInstance();
        bool wasPausedInEvent = true;
        PauseManager.Paused += () => wasPausedInEvent = PauseManager.Instance.IsPaused;
        timer.Start();
        other.Start();
        engine.Run(0.5);
        int before = steps;

        PauseManager.Instance.Pause();
        PauseManager.Instance.Pause();
        engine.Run(0.75);
        Assert.False(wasPausedInEvent);
        Assert.Equal(before, steps);
        Assert.Equal((0.5f, true), (timer.Ratio, other.IsDone));

        PauseManager.Instance.Resume();
        engine.Run(0.5);
        Assert.Equal(before + 32, steps);
        Assert.True(timer.IsDone);

        pausable.Stop();
        engine.Run(0.5);
        Assert.Equal(before + 32, steps);
    }

    [Fact]
    public void A_call_to_something_destroyed_is_named()
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        var home = new SceneObject("Home").Add<Home>();
        DelayCall.ByOneFrame(home.Leave);
        home.Owner.Destroy();
        engine.Step(2);
        Assert.Contains("assigned to the callback'Home:Leave' Delayed call has been destroyed.", Assert.Single(engine.Lines));
    }

    [Fact]
    public void The_end_of_a_pause_can_be_waited_for()
    {
        using var engine = new TestEngine();
        var sleeper = new Sleeper();
        var link = new PausableComponent(sleeper);
        IEnumerator WaitForTheGame()
        {
            yield return new WaitIfPaused();
            sleeper.Heard.Add("go on");
        }

        PauseManager.Instance.Pause();
        new SceneObject("Home").Add<Home>().StartRoutine(WaitForTheGame());
        engine.Step(2);
        PauseManager.Instance.Resume();
        engine.Step();
        link.Unregister();
        PauseManager.Instance.Pause();
        Assert.Equal(["sleep", "wake", "go on"], sleeper.Heard);
    }

    [Fact]
    public void A_timer_may_start_again_in_its_own_callback()
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        int rounds = 0;
        var timer = new Timer();
        timer.m_OnDone = () =>
        {
            if (++rounds < 3)
                timer.Start(0.25f);
        };
        UpdateRunner.UpdateCallback += timer.Update;
        timer.Start();
        engine.Step();
        Assert.Equal(1, rounds);
        engine.Run(0.5);
        Assert.Equal((3, false, 1f), (rounds, timer.IsStarted, timer.Ratio));
    }
}
