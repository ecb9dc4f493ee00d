namespace Game;

/// <summary>The flow description as the player walks through it.</summary>
public class FlowManagerTests
{
    private static FlowManager Flow => FlowManager.Instance;

    // the nearest view last, as they are seen
    private static string OpenViews => string.Join(" ", SceneObject.FindAll<View>().Where(v => v.Exists() && v.Key.Length > 0)
        .OrderByDescending(v => v.Transform.Position.Z).Select(v => v.Key));

    private static void Settle(TestGame game)
    {
        game.Step();
        for (int i = 0; i < 500 && Flow.IsBusy; i++)
            game.Step();
        game.Step();
        Assert.False(Flow.IsBusy);
    }

    /// <summary>Begins on the title page, or on the main menu behind it.</summary>
    private static TestGame Open(string view)
    {
        var game = new TestGame();
        game.Run(0.5);
        if (view == "MAIN_MENU")
            Flow.TriggerAction("NEXT_ACTION");
        Settle(game);
        Assert.Equal(view, OpenViews);
        return game;
    }

    [Fact]
    public void Actions_lead_from_screen_to_screen()
    {
        using var game = Open("LANDING_PAGE");
        foreach (var (action, open, from, hasOverlay) in new (string, string, string, bool)[]
        {
            ("CLOSE", "LANDING_PAGE", "LEGAL", false),
            ("GO_TO_DIALOG_PROMPT", "LANDING_PAGE DIALOG_PROMPT", "LANDING_PAGE", true),
            ("CLOSE", "LANDING_PAGE", "DIALOG_PROMPT", false),
            ("NEXT_ACTION", "MAIN_MENU", "LANDING_PAGE", false),
            ("CLOSE", "MAIN_MENU", "LANDING_PAGE", false),
            ("GO_TO_MAIN_MENU", "MAIN_MENU", "LANDING_PAGE", false),
            ("GO_TO_SETTINGS", "SETTINGS", "MAIN_MENU", false),
            ("CLOSE", "MAIN_MENU", "SETTINGS", false),
            ("GO_TO_DIALOG_PROMPT", "MAIN_MENU DIALOG_PROMPT", "MAIN_MENU", true),
            ("GO_TO_DIALOG_PROMPT", "MAIN_MENU DIALOG_PROMPT", "DIALOG_PROMPT", true),
            ("CLOSE", "MAIN_MENU", "DIALOG_PROMPT", false),
            ("GO_TO_USER_INTEREST_POPUP", "MAIN_MENU USER_INTEREST_POPUP", "MAIN_MENU", true),
            ("GO_TO_DIALOG_PROMPT", "MAIN_MENU USER_INTEREST_POPUP DIALOG_PROMPT", "USER_INTEREST_POPUP", true),
            ("CLOSE", "MAIN_MENU USER_INTEREST_POPUP", "DIALOG_PROMPT", true),
            ("GO_TO_DIALOG_PROMPT", "MAIN_MENU USER_INTEREST_POPUP DIALOG_PROMPT", "USER_INTEREST_POPUP", true),
            ("ACTION_GO_TO_DRESSUP", "DRESS_UP", "DIALOG_PROMPT", false),
            ("ACTION_GO_TO_MAIN_MENU", "MAIN_MENU", "DRESS_UP", false),
            ("PLAY_MOVIE", "MAIN_MENU NATIVE_MOVIE_PLAYER", "MAIN_MENU", false),
            ("CLOSE", "MAIN_MENU", "NATIVE_MOVIE_PLAYER", false),
            ("GO_TO_PHOTO_FUN", "PHOTO_FUN", "MAIN_MENU", false),
            ("ACTION_RELOAD_PHOTO_FUN", "PHOTO_FUN", "PHOTO_FUN", false),
        })
        {
            Assert.True(Flow.TriggerAction(action, FilmActions.ParametersFor(action)), action);
            Settle(game);
            string? shownFrom = Flow.CurrentView?.GetParameter("FROM") as string;
            Assert.Equal((action, open, from, hasOverlay), (action, OpenViews, shownFrom, game.Has("Overlay(Clone)")));
            Assert.Equal((View.eStateId.OPENED, true), (Flow.CurrentView!.State, TouchManager.Instance.IsHandlingTouches));
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_a_view_fires_when_it_is_loaded_runs_once_it_has_opened()
    {
        using var game = Open("MAIN_MENU");
        Scenes.Register("Settings", () => new PassingScene(() => new AskingView()));
        Flow.TriggerAction("GO_TO_SETTINGS");
        Settle(game);
        Assert.Equal("SETTINGS DIALOG_PROMPT", OpenViews);
    }

    [Fact]
    public void A_view_can_come_in_place_of_all_open_scenes()
    {
        using var game = Open("MAIN_MENU");
        Flow.TriggerAction("GO_TO_DIALOG_PROMPT", loadingMode: SceneLoadMode.Single);
        Settle(game);
        Assert.Equal(("DIALOG_PROMPT", false), (OpenViews, Flow.IsViewOnTheStack("MAIN_MENU")));
        Assert.Null(Scenes.Find(InitializationSceneLoader.INITIALIZATION_SCENE));
    }

    private sealed class AskingView : View
    {
        public override bool HandlesQueuedActions => false;

        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            base.OnViewLoaded(parameters);
            Assert.True(Flow.TriggerAction("GO_TO_DIALOG_PROMPT"));
        }
    }

    [Fact]
    public void The_start_leads_to_the_main_menu_and_play_and_home_lead_on()
    {
        using var game = new TestGame();
        game.Run(2.0);
        Assert.Equal("LANDING_PAGE", OpenViews);
        Assert.Equal("landing", AudioManager.Instance!.PlayingMusicClipName);

        game.Tap("ContinueButton");
        game.Run(2.0);
        Assert.Equal("MAIN_MENU", OpenViews);

        // a voice answers, then the screen changes; further taps do nothing
        game.Tap("Play");
        game.Tap("Play");
        game.Run(8.0);
        Assert.Equal("DRESS_UP", OpenViews);

        game.Tap("Home");
        game.Run(2.0);
        Assert.Equal("MAIN_MENU", OpenViews);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_back_key_leads_back_or_asks_before_leaving()
    {
        using var game = Open("LANDING_PAGE");
        foreach (var (action, afterBack) in new[]
        {
            ("", "LANDING_PAGE DIALOG_PROMPT"),
            ("", "LANDING_PAGE"),
            ("NEXT_ACTION", "MAIN_MENU DIALOG_PROMPT"),
            ("", "MAIN_MENU"),
            ("ACTION_GO_TO_DRESSUP", "MAIN_MENU"),
            ("GO_TO_PHOTO_FUN", "MAIN_MENU"),
            ("GO_TO_SETTINGS", "MAIN_MENU"),
            ("GO_TO_AGE_GATE", "MAIN_MENU"),
            ("GO_TO_MORE_APPS_BUTTON_VERIFICATION", "MAIN_MENU"),
            ("GO_TO_MIXED_AUDIENCE_AGE_GATE", "MAIN_MENU"),
            ("GO_TO_USER_INTEREST_POPUP", "MAIN_MENU USER_INTEREST_POPUP"),
        })
        {
            if (action.Length > 0)
                Flow.TriggerAction(action);
            Settle(game);
            PressBack(game);
            Assert.Equal((action, afterBack), (action, OpenViews));
        }
    }

    [Fact]
    public void Leaving_is_asked_and_the_game_hears_of_it_before_it_ends()
    {
        using var game = Open("MAIN_MENU");
        bool isPaused = false;
        Engine.Current.Paused += paused => isPaused = paused;

        PressBack(game);
        game.Tap("Cancel");
        game.Run(1.0);
        Assert.Equal("MAIN_MENU", OpenViews);
        Assert.False(Engine.Current.IsQuitting);

        PressBack(game);
        game.Tap("Confirm");
        game.Run(0.4);
        Assert.False(Engine.Current.IsQuitting);
        game.Run(0.3);
        Assert.True(Engine.Current.IsQuitting && isPaused);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_said_yes_to_leaving_may_look_elsewhere_at_once(bool isMinimised)
    {
        using var game = Open("MAIN_MENU");
        PressBack(game);
        game.Tap("Confirm");
        Assert.False(Engine.Current.IsQuitting);
        if (isMinimised)
            Engine.Current.SetPaused(true);
        else
            Engine.Current.SetFocus(false);
        Assert.True(Engine.Current is { IsQuitting: true, IsPaused: true });
    }

    [Fact]
    public void Actions_during_a_change_wait_only_when_they_are_marked_for_it()
    {
        using var game = Open("MAIN_MENU");
        Assert.True(Flow.TriggerAction("ACTION_GO_TO_DRESSUP"));
        Assert.False(Flow.TriggerAction("GO_TO_DIALOG_PROMPT"));
        Assert.False(Flow.TriggerAction("GO_TO_SETTINGS"));
        Settle(game);
        Settle(game);
        Assert.Equal("SETTINGS", OpenViews);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void The_flow_can_begin_anew_and_go_on_from_there(bool clearViews, bool isChanging)
    {
        using var game = Open("MAIN_MENU");
        Flow.TriggerAction("GO_TO_AGE_GATE");
        if (!isChanging)
            Settle(game);
        int displayed = 0;
        Flow.LaunchWithAction(FlowManager.DEFAULT_FLOW_RESOURCE_PATH, "LANDING_PAGE", clearViews, () => displayed++, "GO_TO_DIALOG_PROMPT", null);
        Settle(game);
        Settle(game);
        Assert.Equal(("LANDING_PAGE DIALOG_PROMPT", 1), (OpenViews, displayed));
    }

    [Theory]
    [InlineData("GO_TO_AGE_GATE", "AgeGate")]
    [InlineData("GO_TO_PHOTO_FUN", "PhotoFun")]
    public void A_view_that_fails_while_it_loads_is_gone_and_the_game_goes_on(string action, string scene)
    {
        using var game = Open("MAIN_MENU");
        Scenes.Register(scene, () => new FailingViewScene(scene));
        Flow.TriggerAction(action);
        Settle(game);
        Assert.Equal(("MAIN_MENU", View.eStateId.OPENED), (OpenViews, Flow.CurrentView!.State));
        Assert.Equal((true, false), (TouchManager.Instance.IsHandlingTouches, game.Has("Overlay(Clone)")));
    }

    [Fact]
    public void A_view_that_fails_when_it_is_loaded_again_gives_way_to_the_first_one()
    {
        using var game = Open("MAIN_MENU");
        Flow.TriggerAction("GO_TO_PHOTO_FUN");
        Settle(game);
        Scenes.Register("PhotoFun", () => new FailingScene());
        Flow.TriggerAction("ACTION_RELOAD_PHOTO_FUN");
        game.Run(1);
        Assert.Equal(("LANDING_PAGE", true), (OpenViews, TouchManager.Instance.IsHandlingTouches));
    }

    [Theory]
    [InlineData("CLOSE", "before", "MAIN_MENU")]
    [InlineData("CLOSE", "after", "MAIN_MENU")]
    [InlineData("GO_TO_DIALOG_PROMPT", "before", "SETTINGS DIALOG_PROMPT")]
    [InlineData("GO_TO_DIALOG_PROMPT", "after", "SETTINGS DIALOG_PROMPT")]
    [InlineData("CLOSE", "asked", "SETTINGS")]
    public void A_view_that_fails_while_it_is_left_keeps_nobody_waiting(string action, string moment, string expected)
    {
        using var game = Open("MAIN_MENU");
        Scenes.Register("Settings", () => new PassingScene(() => new StumblingView(moment)));
        Flow.TriggerAction("GO_TO_SETTINGS");
        Settle(game);
        Assert.Equal(moment != "asked", Flow.TriggerAction(action));
        Settle(game);
        Assert.Equal((expected, true), (OpenViews, TouchManager.Instance.IsHandlingTouches));
    }

    [Fact]
    public void A_back_handler_is_held_once()
    {
        using var game = Open("MAIN_MENU");
        int presses = 0;
        FlowManager.BackButtonPressed count = () => presses++;
        Flow.OnBackButtonPressed += count;
        Flow.OnBackButtonPressed += count;
        PressBack(game);
        Flow.OnBackButtonPressed -= count;
        Assert.Equal((1, null), (presses, Flow.OnBackButtonPressed));
    }

    [Fact]
    public void What_goes_wrong_with_a_screen_leaves_the_game_playable()
    {
        using var game = Open("MAIN_MENU");
        Assert.False(Flow.TriggerAction("GO_NOWHERE"));
        Assert.Contains(game.Lines, line => line.Contains("isn't defined in the view MAIN_MENU", StringComparison.Ordinal));

        // the answer of a popup that is gone already
        Assert.False(Flow.TriggerAction("SUCCESS"));
        Assert.Equal("MAIN_MENU", OpenViews);

        // neither a popup nor a whole screen that fails leaves the player before a dead one
        Scenes.Register("AgeGate", () => new FailingScene());
        Scenes.Register("PhotoFun", () => new FailingScene());
        foreach (var (action, missing) in new[] { ("GO_TO_AGE_GATE", "AgeGate"), ("GO_TO_PHOTO_FUN", "PhotoFun") })
        {
            Assert.True(Flow.TriggerAction(action));
            Settle(game);
            Assert.Contains(game.Lines, line => line.Contains($"No view named '{missing}'", StringComparison.Ordinal));
            Assert.Equal(("MAIN_MENU", View.eStateId.OPENED), (OpenViews, Flow.CurrentView!.State));
            Assert.True(TouchManager.Instance.IsHandlingTouches);
            Assert.False(game.Has("Overlay(Clone)"));
        }

        // a report that nobody waits for changes nothing
        Flow.OnViewClosedOrFocusLost(null);
        game.Step(5);
        Assert.Equal("MAIN_MENU", OpenViews);
    }

    private static void PressBack(TestGame game)
    {
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
        game.Step();
        Settle(game);
        game.Run(0.5);
    }

    private sealed class FailingScene : ISceneLayout
    {
        public void Build() => throw new InvalidOperationException("broken");
    }

    private sealed class FailingViewScene(string name) : ISceneLayout
    {
        public void Build() => new SceneObject(name).Add<FailingView>();
    }

    private sealed class FailingView : View
    {
        public override void OnViewLoading(Dictionary<string, object?>? parameters) => throw new InvalidOperationException("broken");
    }

    /// <summary>Throws before or after it has done what is asked of it, or already when it is asked whether it agrees.</summary>
    private sealed class StumblingView(string moment) : View
    {
        public override bool OnTriggerAction(string actionKey, Dictionary<string, object?>? parameters)
            => moment == "asked" ? throw new InvalidOperationException("broken") : true;

        public override void CloseView(Dictionary<string, object?>? parameters) => Stumble(() => base.CloseView(parameters));

        public override void LoseFocus(Dictionary<string, object?>? parameters) => Stumble(() => base.LoseFocus(parameters));

        private void Stumble(Action leave)
        {
            if (moment == "after")
                leave();
            throw new InvalidOperationException("broken");
        }
    }
}
