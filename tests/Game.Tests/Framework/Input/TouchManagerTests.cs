namespace Game;

public class TouchManagerTests
{
    [Theory]
    // nearer first, and a handler that takes the touch hides those behind
    [InlineData("near:9:swallows far:9:swallows", "0+(0,0) 0>(10,0) 0-", "near began, near moved, near ended")]
    // priority before nearness
    [InlineData("near:12:swallows far:3:swallows", "0+(0,0) 0-", "far began, far ended")]
    // one that lets touches through, and the latest claim served first
    [InlineData("near:0 far:12:swallows", "0+(0,0) 0>(10,0) 0-", "near began, far began, far moved, near moved, far ended, near ended")]
    // a refusal hides nobody
    [InlineData("near:9:swallows:refuses far:9:swallows", "0+(0,0) 0-", "near refused, far began, far ended")]
    // one finger at a time, and the next one in the frame in which the last lifts
    [InlineData("near:9:swallows", "0+(0,0) 1+(0,0) 0-/1- .", "near began, near ended")]
    [InlineData("near:9:swallows", "0+(0,0) 0-/1+(0,0) 1- .", "near began, near ended, near began, near ended")]
    [InlineData("near:9:swallows:multi:latest", "0+(0,0) 1+(10,0) 0- 1-", "near began, near canceled, near began, near ended")]
    // beside everything, and outside the screen
    [InlineData("near:9:swallows", "0+(200,0) 0>(0,0) 0-", "")]
    [InlineData("near:9:swallows:wide", "0+(400,0) 0>(0,0) 0-", "")]
    public void Fingers_reach_those_who_claim_them(string handlers, string gesture, string calls)
    {
        using var stage = new TouchStage();
        float z = 0f;
        foreach (string handler in handlers.Split(' '))
            Toucher.Make(stage, handler.Split(':'), z += 10f);
        stage.Play(gesture);
        Assert.Equal(calls, string.Join(", ", stage.Calls));
    }

    [Fact]
    public void Switching_touches_off_cancels_once_and_what_is_held_then_reaches_nobody()
    {
        using var stage = new TouchStage();
        Toucher.Make(stage, ["a", "9", "swallows"], 0f);
        stage.Play("0+(0,0)");
        TouchManager.Instance.IsHandlingTouches = false;
        TouchManager.Instance.IsHandlingTouches = false;
        stage.Play("0>(5,0)");
        TouchManager.Instance.IsHandlingTouches = true;
        stage.Play("0>(6,0) 0-");
        Assert.Equal(["a began", "a canceled"], stage.Calls);
    }

    [Fact]
    public void Allowed_handlers_shut_the_others_out_and_a_handler_may_come_back_while_held()
    {
        using var stage = new TouchStage();
        var near = Toucher.Make(stage, ["near", "1", "swallows"], 0f);
        var far = Toucher.Make(stage, ["far", "9", "swallows"], 10f);
        TouchManager.Instance.AddToAllowableTouches(far.Handler);
        stage.Play("0+(0,0) 0-");
        Assert.Equal(["far began", "far ended"], stage.Calls);

        TouchManager.Instance.ClearAllowableTouches();
        stage.Calls.Clear();
        stage.Play("0+(0,0)");
        near.OnMove = () =>
        {
            TouchManager.Instance.RemoveTouchHandler(near.Handler);
            TouchManager.Instance.AddTouchHandler(near.Handler);
        };
        stage.Play("0>(5,0) 0>(6,0) 0-");
        Assert.Equal(["near began", "near moved", "near moved", "near ended"], stage.Calls);

        TouchManager.Instance.AddTouchHandler(near.Handler);
        Assert.Contains(stage.Lines, l => l.Contains("Didn't add touch handler on gameobject near"));
    }

    [Fact]
    public void A_handler_that_left_while_held_takes_the_same_finger_when_it_is_back()
    {
        using var stage = new TouchStage();
        var thing = Toucher.Make(stage, ["a", "9", "swallows"], 0f);
        stage.Play("0+(0,0)");
        TouchManager.Instance.RemoveTouchHandler(thing.Handler);
        stage.Play("0>(5,0) 0-");
        TouchManager.Instance.AddTouchHandler(thing.Handler);
        stage.Calls.Clear();
        stage.Play("0+(0,0) 0-");
        Assert.Equal(["a began", "a ended"], stage.Calls);
    }

    [Fact]
    public void A_finger_that_lifted_while_no_touches_were_read_is_cancelled_when_it_comes_again()
    {
        using var stage = new TouchStage();
        Toucher.Make(stage, ["a", "9", "swallows"], 0f);
        stage.Play("0+(0,0)");
        TouchManager.Instance.Enabled = false;
        stage.Play("0-");
        TouchManager.Instance.Enabled = true;
        stage.Play("0+(0,0) 0-");
        Assert.Equal(["a began", "a canceled", "a began", "a ended"], stage.Calls);
    }

    [Fact]
    public void A_thing_that_fails_spoils_neither_its_own_next_touch_nor_that_of_others()
    {
        using var stage = new TouchStage();
        Toucher.Make(stage, ["other", "0"], 0f);
        Toucher.Make(stage, ["broken", "9"], 0f).OnEnd = () => throw new InvalidOperationException("out of order");
        stage.Play("0+(0,0) 0- 0+(0,0) 0-");
        Assert.Equal(["other began", "broken began", "broken ended", "other ended", "other began", "broken began", "broken ended", "other ended"], stage.Calls);
        Assert.Equal(2, stage.Lines.Count(l => l.Contains("'broken' failed")));
    }

    [Fact]
    public void Polygons_and_what_is_seen_through_a_texture_are_touched_too()
    {
        using var stage = new TouchStage();
        var flat = Toucher.Make(stage, ["flat", "9", "swallows"], 5f);
        flat.Get<BoxCollider>()!.DestroyNow();
        flat.Owner.Add(new PolygonCollider { Points = [new(-50f, -50f), new(50f, -50f), new(0f, 50f)] });
        Toucher.Make(stage, ["behind", "9", "swallows"], 10f);
        stage.Play("0+(0,0) 0- 0+(-45,45) 0-");
        Assert.Equal(["flat began", "flat ended", "behind began", "behind ended"], stage.Calls);

        // a window into another place, shown half as large
        stage.Calls.Clear();
        var eye = new SceneObject("Eye").Add(new Camera { OrthographicSize = 1024f, TargetTexture = new Texture(76, 102) });
        eye.Transform.Position = new(5000f, 0f, -10f);
        TouchManager.Instance.AddCamera(eye);
        Toucher.Make(stage, ["far away", "9", "swallows"], 0f).Transform.Position = new(5400f, 0f, 0f);
        stage.Play("0+(200,0) 0- 0+(300,0) 0-");
        Assert.Equal(["far away began", "far away ended"], stage.Calls);
    }

    [Fact]
    public void A_destroyed_thing_hears_nothing_of_its_finger()
    {
        using var stage = new TouchStage();
        var thing = Toucher.Make(stage, ["a", "9", "swallows"], 0f);
        stage.Play("0+(0,0)");
        thing.Owner.Destroy();
        stage.Play("0>(5,0) 0-");
        Assert.Equal(["a began"], stage.Calls);
    }

    private sealed class Toucher : Component, ITouchable
    {
        private TouchStage m_Stage = null!;
        private TouchableComponent m_Touch = null!;
        private bool m_Refuses;

        public Action? OnMove;
        public Action? OnEnd;

        public TouchHandler Handler => m_Touch.getTouchHandler();

        public static Toucher Make(TouchStage stage, string[] words, float z)
        {
            var toucher = TouchStage.Thing(words[0], 0f, 0f, z, words.Contains("wide") ? 2000f : 100f).Add(new Toucher { m_Stage = stage, m_Refuses = words.Contains("refuses") });
            toucher.m_Touch = new TouchableComponent(toucher, words.Contains("swallows"));
            toucher.Handler.m_HandleMultipleTouch = words.Contains("multi");
            toucher.Handler.m_CancelPreviousTouches = words.Contains("latest");
            toucher.m_Touch.RegisterTouchComponent((TouchHandler.Priority)int.Parse(words[1]));
            return toucher;
        }

        public bool OnTouchBegan(TouchEvent touch)
        {
            Note(m_Refuses ? "refused" : "began");
            return !m_Refuses;
        }

        public void OnTouchMoved(TouchEvent touch)
        {
            Note("moved");
            OnMove?.Invoke();
        }

        public void OnTouchEnded(TouchEvent touch)
        {
            Note(touch.phase == TouchPhase.Canceled ? "canceled" : "ended");
            OnEnd?.Invoke();
        }

        private void Note(string what) => m_Stage.Calls.Add($"{Name} {what}");
    }
}
