using KorvoStudios.Telemetry.Services;
using KorvoStudios.VideoResources;
using static Vantor.TestFilms;
using eScaleType = KorvoStudios.VideoResources.VideoResource.eScaleType;

namespace Game;

public sealed class NativeMovieTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Told = [];

    public NativeMovieTests()
    {
        m_Game.Run(1);
        AudioManager.Instance!.StopAllAudio();

        // whatever they are called, they are known by what is in them
        File.Copy(PathOf("colours.mkv"), Path.Combine(Folders.Data, "Intro.mov"));
        File.Copy(PathOf("tone.mp3"), Path.Combine(Folders.Data, "Voice.mp3"));
    }

    private static View View => FlowManager.Instance.CurrentView!;

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(0, 0f, false, "button escape tap", false)]
    [InlineData(1, 0f, false, "tap tap", false)]
    [InlineData(1, 0f, false, "button", true)]
    [InlineData(1, 0f, false, "escape", true)]
    [InlineData(1, 0f, true, "tap", true)]
    [InlineData(1, 1.2f, true, "button escape tap", false)]
    [InlineData(1, 1.2f, false, "tap tap tap escape", true)]
    public void A_movie_leads_to_its_action_completed_or_skipped(int viewings, float delay, bool skipsAnywhere, string input, bool isSkipped)
    {
        var movie = new AppDataVideoResource { ViewCount = viewings, SkipDelay = delay, UseFullScreenTransparentSkipButton = skipsAnywhere, OnSkipOrCompleteAction = "GO_TO_MAIN_MENU" };
        Play(movie);
        Assert.Equal(("red", "black"), (Seen(), Seen(0f, 300f)));
        foreach (string step in input.Split(' '))
        {
            if (step == "escape")
            {
                Keys.Press(Key.Escape);
                Keys.Release(Key.Escape);
            }
            else
                m_Game.Tap(step == "tap" ? 0f : 316f, step == "tap" ? -400f : 444f);
            m_Game.Run(0.35);
        }
        m_Game.Run(4.5);
        Assert.Equal(("MAIN_MENU", isSkipped, viewings + (isSkipped ? 0 : 1)), (View.Key, NativeMoviePlayer.LastMovieSkipped, movie.ViewCount));
        Assert.Equal(isSkipped, View.GetParameter("SKIPPED"));
        Assert.Equal(["ON_MOVIE_PLAYER_CLOSED"], m_Told);
    }

    [Theory]
    [InlineData("", false, 1f, 440)]
    [InlineData("", false, 0f, 0)]
    [InlineData("Voice", false, 1f, 660)]
    [InlineData("Voice", true, 1f, 0)]
    public void Its_sound_is_its_own_or_a_separate_one_and_ends_with_its_screen(string audio, bool isMuted, float volume, int pitch)
    {
        AudioManager.Instance!.MuteMusic(isMuted);
        Play(new AppDataVideoResource { AudioFileName = audio, Volume = volume, ScaleType = eScaleType.FULLSCREEN });
        Assert.Equal((pitch, "red"), (Pitch(() => m_Game.Run(0.5)), Seen(0f, 300f)));
        NativeMoviePlayer.Stop(triggerFlow: true);
        m_Game.Step(3);
        Assert.Equal((0, "LANDING_PAGE", false), (Pitch(() => m_Game.Run(0.5)), View.Key, m_Game.Has("MovieScreen")));
    }

    [Fact]
    public void The_plug_ins_own_buttons_pause_seek_and_act()
    {
        Play(new AppDataVideoResource { ViewCount = 1, UseNativeControls = true, UseActionButton = true });
        m_Game.Tap(-316f, -444f);
        m_Game.Run(2);
        Assert.Equal(("red", "white"), (Seen(), Seen(-316f, -444f)));
        m_Game.Drag(new(-200f, -444f), new(220f, -444f));
        Assert.Equal("blue", Seen());

        // the first tap only shows it
        NativeMoviePlayerView.OnActionButtonFire = () => m_Told.Add("action");
        for (int i = 0; i < 2; i++)
            m_Game.Tap(-316f, 444f);
        m_Game.Step();
        NativeMoviePlayerView.OnActionButtonFire = null;
        m_Game.Tap(-316f, 444f);
        m_Game.Step(3);
        Assert.Equal(["action", "ON_MOVIE_PLAYER_CLOSED"], m_Told);
    }

    [Fact]
    public void One_that_ends_under_a_popup_waits_until_that_has_closed()
    {
        Play(new AppDataVideoResource());
        FlowManager.Instance.TriggerAction("GO_TO_DIALOG_PROMPT");
        m_Game.Run(5);
        Assert.Equal("DIALOG_PROMPT", View.Key);
        FlowManager.Instance.TriggerAction("CLOSE");
        m_Game.Run(1);
        Assert.Equal("LANDING_PAGE", View.Key);
    }

    [Fact]
    public void Back_from_the_background_it_begins_again()
    {
        Play(new AppDataVideoResource());
        m_Game.Run(0.3);
        Engine.Current.SetPaused(true);
        m_Game.Run(5);
        Engine.Current.SetPaused(false);
        m_Game.Run(0.9);
        Assert.Equal("green", Seen());
        m_Game.Run(0.5);
        Assert.Equal("red", Seen());
    }

    [Fact]
    public void The_screens_own_controls_skip_when_their_time_has_come()
    {
        Play(new AppDataVideoResource());
        ((NativeMoviePlayerView)View).m_EditorControls!.Owner.IsActive = true;
        SceneObject.FindFirst<NativeMoviePlayerSkipComponent>()!.SkipTimer = 1f;
        m_Game.Step();
        m_Game.Tap(0f, 0f);
        var face = SceneObject.Find("SkipButton")!.Get<Renderer>()!.Material;
        m_Game.Press(0, new(300f, 428f));
        m_Game.Step();
        Assert.Equal("SkipButtonPushed_Big", face.MainTexture!.Name);
        m_Game.Release(0);
        m_Game.Run(1);
        Assert.Equal(("SkipButton_Big", true), (face.MainTexture.Name, NativeMoviePlayer.IsPlaying));
        m_Game.Tap("SkipButton");
        Assert.Equal(("LANDING_PAGE", true), (View.Key, NativeMoviePlayer.LastMovieSkipped));
    }

    [Theory]
    [InlineData("none", "You must pass a VideoResource")]
    [InlineData("text", "VideoResource is invalid.")]
    [InlineData("server", "Unsupported VideoResource type.")]
    [InlineData("missing", "cannot be played")]
    public void What_cannot_be_played_closes_the_screen(string kind, string error)
    {
        FlowManager.Instance.TriggerAction("PLAY_MOVIE", kind == "none" ? null : new()
        {
            ["VIDEO_RESOURCE"] = kind switch { "text" => kind, "server" => new ServerResource(), _ => new StreamingAssetsVideoResource() },
        });
        m_Game.Run(0.3);
        Assert.Equal("LANDING_PAGE", View.Key);
        Assert.Contains(error, Assert.Single(m_Game.Errors));
    }

    [Fact]
    public void A_step_of_the_flow_plays_its_movie_and_reports_the_first_viewing()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        Scenes.Register("MainMenu", () => new PassingScene(() => new VideoView()));
        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU", new() { ["VIDEO_RESOURCE"] = new AppDataVideoResource() });
        m_Game.Run(5);
        Assert.Equal(["FirstIntro(date=2026-06-01)", "Intro.Game_Started", "Intro.Game_Completed(result=not skipped)"], listener.Heard.Where(name => name.Contains("Intro")));
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("Intro.mp3 Intro_fr.mp3", "Intro.mp3")]
    [InlineData("Intro.mp3 Intro_en.mp3", "Intro_en.mp3")]
    [InlineData("Intro.mp3 Intro_en.mp3 Intro_de.mp3", "Intro_de.mp3")]
    [InlineData("Intro_de.mp3 Intro.wav", "Intro.wav")]
    public void The_sound_file_is_that_of_the_nearest_language_and_wav_wins(string files, string? expected)
    {
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("de");
        NativeMoviePlayerWorker_Android.MoviePlayer = new Shelf(files.Split(' '));
        Assert.Equal(expected is null ? null : "NativeMoviePlayer/" + expected, new StreamingAssetsVideoResource().AudioFilePath);
    }

    [Theory]
    [InlineData(true, 1.6f, eScaleType.FIT_BEST)]
    [InlineData(true, 4f / 3f, eScaleType.FIT_BEST)]
    [InlineData(true, 2f, eScaleType.FULLSCREEN)]
    [InlineData(true, 1f, eScaleType.FIT_WIDTH)]
    [InlineData(false, 2f, eScaleType.FIT_WIDTH)]
    public void The_scale_goes_by_the_screens_shape(bool isAdjustable, float ratio, eScaleType expected)
        => Assert.Equal(expected, NativeMoviePlayerView.ChooseScaleType(new AppDataVideoResource
        {
            IsUsingAdjustableScaling = isAdjustable,
            ScaleType = eScaleType.FIT_WIDTH,
            AspectRatioScales = [new(new(16f, 9f), eScaleType.FULLSCREEN), new(new(4f, 3f), eScaleType.FIT_BEST)],
        }, ratio));

    private void Play(AppDataVideoResource movie)
    {
        NativeMoviePlayer.Play(movie, m_Told.Add);
        m_Game.Run(0.15);
    }

    private sealed class ServerResource : HTTPVideoResource
    {
        public override string GetURL() => "http://127.0.0.1/film";
    }

    private sealed class Shelf(string[] files) : MoviePlayerController
    {
        public bool AssetExists(string path) => files.Any(file => path == "NativeMoviePlayer/" + file);

        public void SetVantorObjectName(string name) { }
        public void SetScale(int scaleType) { }
        public void SetVolume(float volume) { }
        public void SetDelayValue(int milliseconds) { }
        public void SetBooleanVariable(int index, bool value) { }
        public void PlayFromAsset(string videoPath, string? audioPath) { }
        public void PlayURL(string address) { }
    }
}
