namespace Game;

public class MainMenuTests
{
    private static TestGame Open(string locale = "en")
    {
        var game = new TestGame();
        game.Run(0.5);
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
        FlowManager.Instance.TriggerAction("NEXT_ACTION");
        game.Run(1.5);
        Assert.Equal("MAIN_MENU", CurrentView);
        return game;
    }

    private static SoundSource Voice => SceneObject.FindAll<SoundSource>().Single(source => source.Clip?.Name.StartsWith("menu_", StringComparison.Ordinal) == true);

    [Theory]
    [InlineData("en", "title-en")]
    [InlineData("es-419", "title-es")]
    [InlineData("pt-BR", "title-pt")]
    [InlineData("ja", "title-ja")]
    [InlineData("nl", "title-nl")]
    public void The_title_speaks_the_players_language(string locale, string picture)
    {
        using var game = Open(locale);
        Assert.Equal(picture, SceneObject.Find("Title")!.Get<AnimatedSprite>()!.Sprite!.Name);
    }

    [Fact]
    public void It_greets_and_invites_again_after_a_while_of_silence()
    {
        using var game = Open();
        Assert.Equal("menu_welcome", Voice.Clip!.Name);
        game.Run(13);
        Assert.False(Voice.IsPlaying);
        for (int i = 0; i < 2; i++)
        {
            game.Run(2);
            Assert.StartsWith("menu_prompt", Voice.Clip!.Name, StringComparison.Ordinal);
            game.Run(13);
        }
    }

    [Fact]
    public void It_waits_with_its_invitation_while_a_parent_reads_the_privacy_text()
    {
        using var game = Open();
        game.Run(8);
        game.Tap("Privacy");
        game.Run(20);
        Assert.Equal("menu_welcome", Voice.Clip!.Name);
        game.Tap("Confirm");
        game.Run(14);
        Assert.Equal("menu_welcome", Voice.Clip.Name);
        game.Run(2);
        Assert.StartsWith("menu_prompt", Voice.Clip.Name, StringComparison.Ordinal);
    }

    [Fact]
    public void It_falls_silent_also_when_a_way_of_its_own_leads_elsewhere()
    {
        using var game = Open();
        Assert.True(Voice.IsPlaying);
        FlowManager.Instance.TriggerAction("GO_TO_STICKER_GAME");
        game.Run(0.2);
        Assert.DoesNotContain(SceneObject.FindAll<SoundSource>(), source => source is { IsPlaying: true, Clip.Name: "menu_welcome" });
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("a question", false)]
    [InlineData("a poster", false)]
    [InlineData("a keyboard", false)]
    public void The_hand_shows_what_to_press_only_to_a_child_that_hesitates(string front, bool isShown)
    {
        using var game = Open();
        game.Run(9);
        if (front == "a question")
            GenericFunctions.ShowNoInternetPopup();
        else if (front == "a poster")
            FlowManager.Instance.Cover = new SceneObject("Poster").Add<TextMesh>();
        else if (front == "a keyboard")
            ScreenKeyboard.Open();
        bool isSeen = false;
        for (int i = 0; i < 30; i++, game.Run(0.2))
            isSeen |= game.Has("Hand");
        Assert.Equal(isShown, isSeen);
    }

    [Fact]
    public void What_breathes_comes_to_rest_under_a_finger_without_a_jerk()
    {
        using var game = Open();
        var picture = SceneObject.Find("PlayPlace")!.Transform;
        game.RunUntil(() => picture.LocalScale.X > 1.03f);
        game.Press(0, new(-300f, 300f));
        for (float last = picture.LocalScale.X; picture.LocalScale.X > 1f; last = picture.LocalScale.X)
        {
            game.Step();
            Assert.InRange(last - picture.LocalScale.X, 0.0001f, 0.01f);
        }
    }

    [Fact]
    public void The_play_button_is_heard_beside_the_words_that_lead_on()
    {
        using var game = Open();
        game.Tap("Play");
        game.Run(0.1);
        Assert.Equal(["button_sound", "menu_dressup"], SceneObject.FindAll<SoundSource>().Where(source => source is { IsPlaying: true, Clip: not null })
            .Select(source => source.Clip!.Name).Where(name => name != "button_fire").Order());
    }

    [Theory]
    [InlineData("Settings", "AGE_GATE")]
    [InlineData("Privacy", "DIALOG_PROMPT")]
    public void What_she_opens_while_the_words_are_spoken_stays_and_the_way_leads_on_behind_it(string button, string opened)
    {
        using var game = Open();
        game.Tap("Play");
        game.Run(0.2);
        game.Tap(button);
        game.Run(6);
        Assert.Equal(opened, CurrentView);
        game.Hit(Key.Escape);
        game.Run(6);
        Assert.Equal("DRESS_UP", CurrentView);
    }

    [Fact]
    public void She_hears_here_too_that_the_picture_of_her_room_could_not_be_saved()
    {
        using var game = Open();
        var album = new SlowAlbum();
        NativeImageWorker_Android.Device = album;
        game.Tap("Play");
        game.Run(6.0);
        game.Tap("Save");
        game.StepUntil(() => album.Answer is not null);
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
        game.Run(5.0);
        Assert.Equal("MAIN_MENU", CurrentView);
        album.Answer!(false);
        game.Run(1.0);
        Assert.Contains("couldn’t be saved", Assert.IsType<DialogPromptView>(FlowManager.Instance.CurrentView).m_Message!.Value);
        game.Tap("Confirm");
        game.Run(1.0);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void When_the_way_was_barred_the_buttons_work_again()
    {
        using var game = Open();
        var barrier = FlowManager.Instance.CurrentView!.Owner.Add<Barrier>();
        FlowManager.Instance.CurrentView.InitViewComponents();
        game.Tap("Play");
        game.Run(6);
        Assert.Equal("MAIN_MENU", FlowManager.Instance.CurrentView.Key);

        barrier.IsOpen = true;
        game.Tap("Play");
        game.Run(6);
        Assert.Equal("DRESS_UP", FlowManager.Instance.CurrentView.Key);
    }

    [Theory]
    [InlineData(true, "GRANTED", "PHOTO_FUN")]
    [InlineData(false, "GRANTED", "PHOTO_FUN")]
    [InlineData(false, "DENIED", "DIALOG_PROMPT")]
    public void The_photo_screen_comes_once_the_camera_question_is_settled(bool isGranted, string answer, string view)
    {
        using var game = Open();
        Permissions.Device = new Answers(isGranted, answer);

        // shown together with the screen that it opens
        FlowManager.Instance.CurrentView!.GetAllInChildren<UIButton>(includeInactive: true).Single(button => button.Name == "Photo").Owner.IsActive = true;
        game.Tap("Photo");
        game.Run(6);
        Assert.Equal(view, CurrentView);
        if (view == "DIALOG_PROMPT")
        {
            game.Tap("Confirm");
            game.Run(6);
        }
        Assert.Equal("PHOTO_FUN", CurrentView);
    }

    private sealed class Answers(bool isGranted, string answer) : IDevicePermissions
    {
        public bool AreRequiredGranted => isGranted;

        public bool IsGranted(int mediaType) => isGranted;

        public void Request(int mediaType, string objectName, string methodName) => PluginMessages.Send(objectName, methodName, answer);
    }

    private sealed class Barrier : ViewComponent
    {
        public bool IsOpen { get; set; }

        public override bool OnTriggerAction(string actionKey, Dictionary<string, object?>? parameters) => IsOpen;
    }

    private sealed class SlowAlbum : IAlbum
    {
        public Action<bool>? Answer { get; private set; }

        public string? Folder => Folders.Album;

        public void Add(string path, Action<bool> answered) => Answer = answered;
    }
}
