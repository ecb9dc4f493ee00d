using System.Collections;

namespace Vantor;

public class FrameOrderTests
{
    [Fact]
    public void A_frame_keeps_its_order_and_new_things_start_before_they_are_drawn()
    {
        using var test = new TestEngine();
        var parent = new SceneObject("parent");
        var notes = new List<string>();
        parent.Add(new Noter { Notes = notes });
        new SceneObject("child", parent).Add(new Noter { Notes = notes, MakesChildAtUpdate = true });
        Assert.Equal(["parent create", "parent enable", "child create", "child enable"], notes);

        notes.Clear();
        test.Engine.Layout += () => notes.Add("layout");
        test.Engine.FrameEnded += () => notes.Add("end");
        test.Step();

        Assert.Equal(
        [
            "parent start", "child start", "parent update", "child update", "new create", "new enable",
            "parent late", "child late", "layout", "new start", "end",
        ], notes);
    }

    [Fact]
    public void What_is_switched_off_gets_no_steps_and_an_inactive_object_is_created_with_its_first_activation()
    {
        using var test = new TestEngine();
        var notes = new List<string>();
        var root = new SceneObject("root") { IsActive = false };
        var noter = root.Add(new Noter { Notes = notes });
        test.Step();
        Assert.Empty(notes);

        root.IsActive = true;
        Assert.Equal(["root create", "root enable"], notes);
        noter.Enabled = false;
        test.Step();
        Assert.Equal(["root create", "root enable", "root disable"], notes);

        noter.Enabled = true;
        test.Step();
        root.IsActive = false;
        Assert.Equal(["root enable", "root start", "root update", "root late", "root disable"], notes[3..]);
    }

    [Fact]
    public void A_failing_step_is_logged_and_the_others_go_on()
    {
        using var test = new TestEngine();
        var notes = new List<string>();
        new SceneObject("bad").Add(new Thrower());
        new SceneObject("good").Add(new Noter { Notes = notes });
        test.Step();
        Assert.Contains("good update", notes);
        Assert.Contains(test.Lines, l => l.Contains("Thrower on 'bad' failed"));
    }

    [Fact]
    public void Routines_wait_for_frames_seconds_each_other_and_the_frames_end()
    {
        using var test = new TestEngine();
        var notes = new List<string>();
        var owner = new SceneObject("owner").Add(new Noter { Notes = [] });

        IEnumerator Inner()
        {
            notes.Add("inner");
            yield return null;
            notes.Add("inner done");
        }

        IEnumerator Steps()
        {
            notes.Add("begin");
            yield return null;
            notes.Add("frame");
            yield return Inner();
            yield return Wait.Seconds(0.5f);
            notes.Add("seconds");
            yield return owner.StartRoutine(Inner());
            yield return Wait.EndOfFrame;
            notes.Add("end of frame");
        }

        var routine = owner.StartRoutine(Steps());
        Assert.Equal(["begin"], notes);
        test.Step();
        Assert.Equal(["begin", "frame", "inner"], notes);
        test.Step();
        Assert.Equal("inner done", notes[^1]);
        test.Run(0.48);
        Assert.Equal("inner done", notes[^1]);
        test.Run(0.05);
        Assert.Equal(["seconds", "inner", "inner done", "end of frame"], notes[4..]);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Routines_end_with_their_objects_activity_and_clean_up()
    {
        using var test = new TestEngine();
        int cleaned = 0, steps = 0;
        var owner = new SceneObject("owner").Add(new Noter { Notes = [] });

        IEnumerator Forever()
        {
            try
            {
                while (true)
                {
                    steps++;
                    yield return null;
                }
            }
            finally
            {
                cleaned++;
            }
        }

        IEnumerator Restarts()
        {
            yield return null;
            owner.StopAllRoutines();
            owner.StartRoutine(Forever());
        }

        owner.StartRoutine(Forever());
        owner.Enabled = false;
        test.Step();
        Assert.Equal(2, steps);

        owner.StartRoutine(Restarts());
        test.Step();
        Assert.Equal(1, cleaned);
        owner.Owner.IsActive = false;
        Assert.Equal(2, cleaned);
        int before = steps;
        test.Step(3);
        Assert.Equal(before, steps);
    }

    [Fact]
    public void All_who_wait_for_a_routine_go_on_whatever_fails_at_its_end()
    {
        using var test = new TestEngine();
        var notes = new List<string>();
        var owner = new SceneObject("owner").Add(new Noter { Notes = [] });

        IEnumerator Awaited()
        {
            try
            {
                yield return null;
            }
            finally
            {
                throw new InvalidOperationException("no");
            }
        }

        IEnumerator Waiting(Routine routine, string note)
        {
            yield return routine;
            notes.Add(note);
        }

        var awaited = owner.StartRoutine(Awaited());
        awaited.Completed += () => throw new InvalidOperationException("no");
        owner.StartRoutine(Waiting(awaited, "first"));
        owner.StartRoutine(Waiting(awaited, "second"));
        test.Step();
        Assert.Equal(["first", "second"], notes);
        Assert.Equal(2, test.Errors.Count());
    }

    [Theory]
    // who starts the inner routine again and again, how that ends, and the rounds afterwards: the one at once and one a frame
    [InlineData("same", "off", 0)]
    [InlineData("same", "stopped", 0)]
    [InlineData("same", "destroyed", 0)]
    [InlineData("child", "off", 0)]
    [InlineData("child", "stopped", 1)]
    [InlineData("other", "off", 4)]
    [InlineData("other", "stopped", 1)]
    [InlineData("other", "destroyed", 4)]
    public void A_routine_that_starts_another_without_end_freezes_nothing(string who, string end, int expected)
    {
        using var test = new TestEngine();
        int rounds = 0;
        var inner = new SceneObject("inner").Add(new Noter { Notes = [] });
        var outer = who == "same" ? inner : new SceneObject("outer", who == "child" ? inner.Owner : null).Add(new Noter { Notes = [] });
        outer.StartRoutine(Loop());
        test.Step();
        rounds = 0;

        if (end == "off")
            inner.Owner.IsActive = false;
        else if (end == "stopped")
            inner.StopAllRoutines();
        else
            inner.DestroyNow();
        test.Step(3);
        Assert.Equal(expected, rounds);

        IEnumerator Loop()
        {
            while (rounds++ < 1000)
                yield return inner.StartRoutine(Blink());
        }

        static IEnumerator Blink()
        {
            yield return Wait.Seconds(1f);
        }
    }

    [Fact]
    public void Without_focus_the_game_stands_still()
    {
        using var test = new TestEngine();
        test.Step();
        float now = Time.Now;
        test.Engine.SetFocus(false);
        test.Step(10);
        test.Engine.SetFocus(true);
        test.Step();
        Assert.Equal(now + (float)TestEngine.FRAME, Time.Now, 5);
    }

    private sealed class Thrower : Component
    {
        protected internal override void OnUpdate() => throw new InvalidOperationException("no");
    }

    private sealed class Noter : Component
    {
        public required List<string> Notes;
        public bool MakesChildAtUpdate;

        protected internal override void OnCreate() => Note("create");
        protected internal override void OnEnable() => Note("enable");
        protected internal override void OnStart() => Note("start");
        protected internal override void OnDisable() => Note("disable");
        protected internal override void OnLateUpdate() => Note("late");

        protected internal override void OnUpdate()
        {
            Note("update");
            if (MakesChildAtUpdate)
                new SceneObject("new").Add(new Noter { Notes = Notes });
            MakesChildAtUpdate = false;
        }

        private void Note(string what) => Notes.Add($"{Name} {what}");
    }
}
