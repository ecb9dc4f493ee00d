namespace Game;

public class ShellPartsTests
{
    [Fact]
    public void The_game_can_be_started_in_the_scene_of_any_view()
    {
        using var engine = new TestEngine();
        engine.Engine.Start(GameStart.List with { FirstScene = "DressUp" });
        engine.Run(2);
        Assert.Equal("DRESS_UP", CurrentView);
        Assert.Single(SceneObject.FindAll<View>());
    }

    [Fact]
    public void A_flow_that_cannot_be_read_keeps_the_game_from_beginning_and_says_why()
    {
        using var engine = new TestEngine();
        var flow = new FlowManagerInitializer();
        Resources.Add("Initialization/FrameworkSettings", () => new FrameworkSettings { Settings = [new FlowManagerSettings { FlowResourcePath = "Configs/PackData" }] });
        bool hasFailed = false;
        flow.Failed += _ => hasFailed = true;
        flow.Initialize();
        Assert.True(hasFailed && !flow.IsInitialized);
        Assert.Contains(engine.Errors, line => line.Contains("'Configs/PackData' can't be read", StringComparison.Ordinal));
    }

    [Fact]
    public void A_message_comes_down_and_its_button_sends_it_up_again_from_where_it_is()
    {
        using var engine = new TestEngine();
        var box = new SceneObject("Box") { Transform = { LocalPosition = new(0f, 511f, 0f) } };
        var button = new SceneObject("OK", box).Add(new UIButton());
        new SceneObject("Message").Add(new MessageBoxPopup { m_Container = box, m_OKButton = button, m_SubjectsList = [button], m_PopupMovingDuration = 1f });
        engine.Run(0.5);
        Assert.InRange(box.Transform.Position.Y, 100f, 400f);

        button.OnButtonFire();
        engine.Run(0.9);
        button.OnButtonFire();
        engine.Run(0.3);
        Assert.Equal(511f, box.Transform.Position.Y, 0.01f);
        Assert.Contains(engine.Lines, line => line.Contains("Can't trigger the action CLOSE", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(ScreenBufferLoadingScreen.eMode.CAMERA)]
    [InlineData(ScreenBufferLoadingScreen.eMode.RENDER_TEXTURE)]
    public void The_picture_seen_last_can_stand_while_screens_are_changed(ScreenBufferLoadingScreen.eMode mode)
    {
        using var game = new TestGame();
        game.Run(3);
        var cover = new SceneObject("Buffer").Add(new ScreenBufferLoadingScreen { Mode = mode, TextureSize = (384, 512) });
        FlowManager.Instance.LoadingScreen = cover;
        var before = game.Picture().GetPixel(20, 900);
        FlowManager.Instance.TriggerAction("NEXT_ACTION");
        bool wasNothingBehind = false;
        for (; FlowManager.Instance.IsBusy; game.Step())
        {
            Assert.Equal(before, game.Picture().GetPixel(20, 900));
            wasNothingBehind |= !game.Has("LandingPage") && CameraManager.Instance.MainCamera.Enabled != (mode == ScreenBufferLoadingScreen.eMode.CAMERA);
        }
        Assert.True(wasNothingBehind);
        Assert.NotEqual(before, game.Picture().GetPixel(20, 900));
        Assert.True(cover.Owner.IsActive && CameraManager.Instance.MainCamera.Enabled);
    }

    [Fact]
    public void The_cover_for_loading_a_photo_goes_by_itself_after_the_latest_time_given()
    {
        using var game = new TestGame();
        game.Run(0.5);
        int completed = 0;
        MirelleLanveyLoadingScreen.m_LoadingCompletedEvent += () => completed++;
        var cover = MirelleLanveyLoadingScreen.Instance;
        cover.Hide();
        cover.ShowWithTimeOut(1f);
        game.Run(0.5);
        cover.ShowWithTimeOut(2f);
        game.Run(1.8);
        Assert.Equal((true, 0), (cover.IsShowingLoadingScreen, completed));
        game.Run(0.3);
        Assert.Equal((false, 1), (cover.IsShowingLoadingScreen, completed));
    }

    [Theory]
    [InlineData(false, "menu_welcome")]
    [InlineData(true, null)]
    public void A_button_speaks_unless_it_has_a_sound_of_its_own(bool hasOwnSound, string? spoken)
    {
        using var game = new TestGame();
        game.Run(0.5);
        var button = new SceneObject("Button").Add(new ActionUIButtonWithAudioLoader
        {
            m_IsAudioLoadingSFX = false,
            m_AudioLoaderVOCategory = "mainmenu/welcome",
            m_ButtonFireSFX = hasOwnSound ? Resources.Load<SoundClip>("Audio/SFX/button_fire") : null,
        });
        button.OnButtonFire();
        Assert.Equal(spoken, SceneObject.FindAll<SoundSource>().Select(source => source.Clip?.Name).FirstOrDefault(name => name == "menu_welcome"));
    }

    [Theory]
    [InlineData("Sure?", null, "", "", "Sure?")]
    [InlineData(null, @"One\nTwo", "", "", "One\nTwo")]
    [InlineData("Sure?", "All goes.", "Sure?", "All goes.", "")]
    [InlineData(null, null, "", "", "")]
    public void A_question_shows_the_texts_that_it_was_opened_with(string? title, string? message, string shownTitle, string shownMessage, string shownAlone)
    {
        using var engine = new TestEngine();
        var texts = Enumerable.Range(0, 3).Select(_ => new SceneObject("Text").Add(new TextMesh { Text = "as drawn" }).Owner.Add(new BoundedText())).ToList();
        var dialog = new SceneObject("Dialog").Add(new DialogView { m_Title = texts[0], m_Message = texts[1], m_SingleMessage = texts[2] });
        dialog.OnViewLoaded(new() { ["TITLE"] = title, ["MESSAGE"] = message, ["YES_BUTTON"] = "Yes" });
        Assert.Equal([shownTitle, shownMessage, shownAlone], texts.Select(text => text.Get<TextMesh>()!.Text));
    }
}
