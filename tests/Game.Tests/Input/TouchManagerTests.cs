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

        public void OnTouchEnded(TouchEvent touch) => Note(touch.phase == TouchPhase.Canceled ? "canceled" : "ended");

        private void Note(string what) => m_Stage.Calls.Add($"{Name} {what}");
    }
}
