using static Game.HubGame;

namespace Game;

/// <summary>One thing is in front at a time: the hub, the popups and the writing keep out of each other's way.</summary>
public sealed class FrontTests
{
    private static MirelleUITextField? Written => SceneObject.FindAll<MirelleUITextField>().Find(text => text.IsEditingText);

    [Theory]
    [InlineData("GO_TO_AGE_GATE", "before")]
    [InlineData("GO_TO_AGE_GATE", "in the same frame")]
    [InlineData("GO_TO_DIALOG_PROMPT", "before")]
    [InlineData("GO_TO_DIALOG_PROMPT", "in the same frame")]
    [InlineData("GO_TO_STICKER_GAME", "in the same frame")]
    public void No_hub_opens_over_what_it_was_not_asked_for_on(string action, string when)
    {
        using var hub = InMainMenu();
        int failures = 0;
        AdvertisementHelper.OnAdFailure += () => failures++;
        Preload(hub, "Launch");
        if (when == "before")
            Go(hub, action);
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        if (when != "before")
            Go(hub, action);
        hub.Game.RunOnline(1);
        Assert.Equal((false, 1), (IsShowing, failures));
        hub.Game.Hit(Key.Escape);
        hub.Game.RunOnline(3);
        hub.AssertGone();
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void A_request_during_a_change_of_screens_waits_for_its_end()
    {
        using var hub = InMainMenu();
        Preload(hub, "Launch");
        FlowManager.Instance.TriggerAction("GO_TO_STICKER_GAME");
        hub.Game.RunOnlineUntil(() => CurrentView == "STICKER_GAME");
        Assert.True(FlowManager.Instance.IsBusy);
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        hub.Game.RunOnlineUntil(() => IsShowing);
        Assert.False(FlowManager.Instance.IsBusy);
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("the exit question", false)]
    [InlineData("the exit question, which goes again", false)]
    [InlineData("the poster, which goes again", false)]
    public void A_tap_that_waits_for_a_slow_server_is_forgotten_when_something_else_comes_first(string first, bool opensGrid)
    {
        var late = new TaskCompletionSource();
        using var hub = InMainMenu();
        hub.Server.Order("/content/", delay: late.Task);
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        if (first.Contains("poster"))
            AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        hub.Game.Tap("HubButtonFace");
        for (int hits = !first.Contains("question") ? 0 : first.EndsWith("again") ? 2 : 1; hits > 0; hits--)
        {
            hub.Game.Hit(Key.Escape);
            hub.Game.Run(0.5);
        }
        Assert.False(IsShowing);
        late.SetResult();
        hub.Game.RunOnline(1);
        if (first.Contains("poster"))
            hub.Tap("CloseHub");
        hub.Game.RunOnline(12);
        Assert.Equal(opensGrid, IsShowing);
    }

    [Fact]
    public void A_poster_that_cannot_be_had_does_not_keep_the_grid_waiting()
    {
        using var hub = InMainMenu();
        hub.Server.IsDown = true;
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        hub.Game.Tap("HubButtonFace");
        hub.Game.RunOnline(1);
        Assert.Equal(Whereabouts.GRID, Whereabouts.Now);
    }

    [Fact]
    public void Messages_wait_for_the_hub_and_for_each_other_and_each_comes_once()
    {
        using var hub = InMainMenu();
        hub.Show("Launch");
        GenericFunctions.ShowKorvoMessageBox("First");
        new DialogBuilder { MessageText = "Second" }.ShowDialog();
        new DialogBuilder { MessageText = "Second" }.ShowDialog();
        hub.Game.RunOnline(1);
        Assert.Equal("MAIN_MENU", CurrentView);
        foreach (string message in new[] { "First", "Second" })
        {
            hub.Game.Hit(Key.Escape);
            hub.Game.RunOnline(1);
            Assert.Equal(message, Assert.IsType<DialogPromptView>(FlowManager.Instance.CurrentView).m_Message!.Value);
        }
        hub.Game.Hit(Key.Escape);
        hub.Game.RunOnline(1);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void The_poster_that_is_due_leaves_a_failed_save_to_be_read()
    {
        using var hub = InMainMenu();
        Go(hub, "ACTION_GO_TO_DRESSUP");
        AwaitActivityPreload(hub);
        GenericFunctions.ShowSaveFailedPopup();
        hub.Game.RunOnline(3);
        Assert.Equal(("DIALOG_PROMPT", false), (CurrentView, IsShowing));
    }

    [Fact]
    public void The_main_menu_waits_for_the_film_that_came_on_her_way_home_and_has_its_music()
    {
        using var hub = InMainMenu();
        Go(hub, "ACTION_GO_TO_DRESSUP");
        hub.Game.Tap("Home");
        hub.Show("HomeButton");
        hub.Game.RunOnline(4);
        Assert.Equal((Whereabouts.FILM, "DRESS_UP"), (Whereabouts.Now, CurrentView));
        hub.Tap("CloseHub");
        hub.Game.RunOnline(3);
        Assert.Equal(("MAIN_MENU", true), (CurrentView, AudioManager.Instance!.IsPlayingMusic));
        hub.AssertGone();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_poster_waits_until_she_has_written(bool isOnItsWay)
    {
        using var hub = InMainMenu();
        Go(hub, "ACTION_GO_TO_DRESSUP");
        if (isOnItsWay)
            AwaitActivityPreload(hub);
        var text = BeginToWrite(hub.Game);
        hub.Game.RunOnline(50);

        // a tap on the bubble interrupts the writing for a moment
        hub.Game.Tap(text.Transform.Position.X, text.Transform.Position.Y);
        hub.Game.RunOnline(1);
        Assert.Equal((false, text), (IsShowing, Written));
        hub.Game.Hit(Key.Enter);
        hub.Game.RunOnline(1);
        Assert.Equal(Whereabouts.POSTER, Whereabouts.Now);
    }

    [Theory]
    [InlineData("hub")]
    [InlineData("GO_TO_PHOTO_ALBUM")]
    [InlineData("GO_TO_DIALOG_PROMPT")]
    public void Whatever_covers_the_stage_ends_the_writing(string cover)
    {
        using var hub = InMainMenu();
        PhotoGame.Put("photo.png", PhotoGame.Quarters(SkiaSharp.SKEncodedImageFormat.Png));
        Go(hub, "GO_TO_PHOTO_FUN");
        hub.Game.OpenAlbum();
        hub.Game.Pick();
        var text = BeginToWrite(hub.Game);
        if (cover == "hub")
            hub.Show("Launch");
        else
            Go(hub, cover);
        ScreenKeyboard.Type("xyz");
        hub.Game.Hit(Key.Escape);
        hub.Game.RunOnline(1);
        Assert.Equal(("Anna", "PHOTO_FUN", false), (text.Text, CurrentView, IsShowing));
    }

    /// <summary>With the hub's button, but before any poster has been fetched.</summary>
    private static HubGame InMainMenu()
    {
        var hub = new HubGame();
        AdvertisementHelper.PassAdvertisementWarning();
        AdvertisementHelper.Configuration.ListOfDisabledLocations.Add("Launch");
        Go(hub, "GO_TO_MAIN_MENU");
        hub.Game.RunOnline(2);
        AdvertisementHelper.Configuration.ListOfDisabledLocations.Clear();
        return hub;
    }

    private static void Go(HubGame hub, string action)
    {
        Assert.True(FlowManager.Instance.TriggerAction(action));
        hub.Game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
        hub.Game.RunOnline(0.2);
    }

    private static void Preload(HubGame hub, string location)
    {
        AdvertisementHelper.PreloadAdvertisement(location, true);
        hub.Game.RunOnlineUntil(() => AdvertisementHelper.CurrentProcessingAdService is null);
    }

    private static void AwaitActivityPreload(HubGame hub) => hub.Game.RunOnlineUntil(() => AdvertisementHelper.RequestedLocation == "Activity");

    private static MirelleUITextField BeginToWrite(TestGame game)
    {
        PlayStage.Send(GameMessageIds.Msg_AssetDragged, AssetsManager.AssetsSubCategories.TextBubbles, 1);
        game.Step(3);
        ScreenKeyboard.Type("Anna");
        game.Step();
        return Assert.IsType<MirelleUITextField>(Written);
    }
}
