using KorvoStudios.Telemetry.Services;
using KorvoStudios.Videos.Views;
using static Vantor.TestFilms;
using Controls = KorvoStudios.Videos.VideoResources.VideoResource.eUIControlFlags;

namespace Game;

/// <summary>The opening film and the screen of "PLAY_VIDEO", in the whole game.</summary>
public sealed class VideoViewTests : IDisposable
{
    private const Controls USUAL = Controls.FullscreenButton | Controls.SkipButton;
    private const string COMPLETED = "Intro.Korvo_Completed(result=not skipped)", SKIPPED = "Intro.Korvo_Completed(result=skipped)";

    private readonly TestGame m_Game = new(showsFilm: true);
    private readonly VideoResource m_Film = Resources.Load<VideoResource>(OpeningFilm.RESOURCE_PATH)!;

    private static FilmPlayer Player => SceneObject.FindFirst<FilmPlayer>()!;

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_opening_film_comes_out_of_the_start_picture_and_goes_back_into_it(bool isMusicOn)
    {
        m_Game.StepUntil(() => CurrentView == "SPLASH");
        AudioManager.Instance!.MuteMusic(!isMusicOn);
        var start = m_Game.Picture();
        m_Game.StepUntil(() => SceneObject.FindFirst<FilmPlayer>()?.Frame == 0);
        Assert.InRange(Difference(start, m_Game.Picture()), 0f, 0.003f);
        Assert.True(Screen.NeverSleeps);

        Assert.Equal(isMusicOn, Record(() => m_Game.Run(1.5)).Max() > 0.03f);
        Assert.InRange(Difference(start, m_Game.Picture()), 0.1f, 1f);
        m_Game.StepUntil(() => Player.Frame == 74);
        Assert.InRange(Difference(start, m_Game.Picture()), 0f, 0.003f);

        m_Game.Run(0.2);
        Assert.Equal(("LANDING_PAGE", 1, false), (CurrentView, m_Film.ViewCount, Screen.NeverSleeps));
        Assert.DoesNotContain(m_Game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal) || line.Contains("Can't trigger"));

        static float Difference(Texture a, Texture b) => a.GetPixels().Zip(b.GetPixels(), (x, y) => Math.Abs(x.R - y.R) + Math.Abs(x.G - y.G) + Math.Abs(x.B - y.B)).Average() / 3f;
    }

    [Theory]
    [InlineData(0, USUAL, "tap tap button tap", false)]
    [InlineData(0, USUAL, "arrow enter arrow enter", false)]
    [InlineData(0, USUAL, "escape", true)]
    [InlineData(1, USUAL, "tap", false)]
    [InlineData(1, USUAL, "button", false)]
    [InlineData(1, USUAL, "tap button", true)]
    [InlineData(1, USUAL, "tap tap", true)]
    [InlineData(1, Controls.FullscreenButton, "tap", true)]
    [InlineData(1, Controls.SkipButton, "tap tap", false)]
    [InlineData(1, Controls.SkipButton, "tap button", true)]
    [InlineData(1, Controls.None, "tap button", false)]
    [InlineData(1, Controls.None, "escape", true)]
    public void Only_a_film_that_was_seen_can_be_tapped_away(int viewings, Controls mask, string input, bool isSkipped)
    {
        UseColours();
        (m_Film.ViewCount, m_Film.UIControlsMask) = (viewings, mask);
        m_Game.StepUntil(() => CurrentView == "VIDEO_PLAYER");
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        m_Game.Run(0.2);
        foreach (string step in input.Split(' '))
        {
            if (step is "tap" or "button")
                m_Game.Tap(step == "tap" ? 0f : 312f, 440f);
            else
                Hit(step switch { "arrow" => Key.Right, "enter" => Key.Enter, _ => Key.Escape });
            m_Game.Run(0.4);
            Assert.True(viewings > 0 || isSkipped || SceneObject.Find("Skip")!.Get<KUIImage>()!.Color.A == 0f);
        }
        Assert.Equal(isSkipped ? "LANDING_PAGE" : "VIDEO_PLAYER", CurrentView);
        m_Game.Run(3);
        Assert.Equal(("LANDING_PAGE", viewings + (isSkipped ? 0 : 1)), (CurrentView, m_Film.ViewCount));
        Assert.Equal(["Intro.Korvo_Started", isSkipped ? SKIPPED : COMPLETED], listener.Heard.Where(name => name.StartsWith("Intro", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("no clip")]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("cut")]
    [InlineData("playlist")]
    [InlineData("cut mp4")]
    [InlineData("bad frame")]
    [InlineData("wide.mkv")]
    [InlineData("frames out of order")]
    [InlineData("tone.mp3")]
    public void A_bad_film_never_holds_the_start(string kind)
    {
        var whole = Read("colours.mkv");
        if (kind == "bad frame")
            whole[whole.AsSpan().LastIndexOf((byte[])[0xFF, 0xD8, 0xFF])] = 0;
        if (kind == "frames out of order")
            whole[whole.AsSpan().LastIndexOf((byte[])[0xFF, 0xD8, 0xFF]) - 3] = 0xF0;
        m_Film.Clip = kind switch
        {
            "no clip" => null,
            "missing" => new FilmClip(PathOf("missing.mkv")),
            "empty" => new(kind, []),
            "cut" => new(kind, whole[..(whole.Length / 2)]),
            "playlist" => new(kind, System.Text.Encoding.UTF8.GetBytes($"ffconcat version 1.0\nfile '{PathOf("colours.mkv")}'\n")),
            "cut mp4" => new(kind, Read("colours.mp4")[..5000]),
            "bad frame" or "frames out of order" => new(kind, whole),
            _ => new FilmClip(PathOf(kind)),
        };
        m_Game.Run(3.6);
        Assert.Equal(("LANDING_PAGE", 0), (CurrentView, m_Film.ViewCount));
        Assert.Contains("cannot be played", Assert.Single(m_Game.Errors));
    }

    [Theory]
    [InlineData("film", "prepared frame started completed")]
    [InlineData("skipped at its end", "prepared frame started completed")]
    [InlineData("nothing", "error")]
    public void Any_screen_can_play_a_film_and_is_there_again_afterwards(string kind, string expected)
    {
        GoToTitlePage();
        var told = new List<string>();
        KorvoVideoPlayer.TriggerVideoView(kind == "nothing" ? null : new() { Clip = Colours, BackgroundColor = Color.Black }, new()
        {
            PrepareCompleted = _ => told.Add("prepared"),
            FrameReady = (_, _) => told.Add("frame"),
            PlaybackStarted = _ => told.Add("started"),
            PlaybackSkipped = _ => told.Add("skipped"),
            ErrorReceived = (_, _) => told.Add("error"),
            PlaybackCompleted = film =>
            {
                told.Add(film!.ViewCount == 1 ? "completed" : "not counted");
                if (kind == "skipped at its end")
                    SceneObject.FindFirst<VideoPlayerView>()!.Skip();
            },
        });
        m_Game.Run(0.5);
        if (kind != "nothing")
        {
            Assert.Null(SceneObject.FindFirst<OpeningTitle>());
            Assert.Equal(("red", "black"), (Seen(), Seen(0f, 300f)));
            m_Game.Tap("ContinueButton");
        }
        m_Game.Run(3);
        Assert.Equal((expected, "LANDING_PAGE", false), (string.Join(' ', told), CurrentView, m_Game.Has("VideoPlayer")));
        m_Game.Tap("ContinueButton");
        m_Game.Run(1.5);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void Whoever_taps_on_where_the_film_shows_the_button_gets_past_the_title_page()
    {
        for (int i = 0; i < 60 && CurrentView != "MAIN_MENU"; i++)
        {
            m_Game.Tap(0f, -400f);
            m_Game.Run(0.3);
        }
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void The_controls_come_and_go_pause_and_seek()
    {
        GoToTitlePage();
        KorvoVideoPlayer.TriggerVideoView(new() { Clip = Colours, IsLooping = true, UIControlsMask = Controls.PauseButton | Controls.Slider, IsUIVisibleOnPlaybackStart = true }, null);
        m_Game.Run(2.9);
        var pause = SceneObject.Find("Pause")!.Get<KUIImage>()!;
        Assert.Equal(0f, pause.Color.A);
        m_Game.Run(0.6);

        m_Game.Press(0, new(-312f, -440f));
        m_Game.Step();
        Assert.Equal("pause-down", pause.Sprite!.Name);
        m_Game.Release(0);
        m_Game.Step(2);
        Assert.Equal(("play-up", "red", 0), (pause.Sprite.Name, Seen(), Pitch(() => m_Game.Run(1))));
        m_Game.Drag(new(-150f, -440f), new(250f, -440f));
        m_Game.Step(2);
        Assert.Equal(("blue", true), (Seen(), Player.IsPaused));

        m_Game.Tap(-312f, -440f);
        m_Game.Drag(new(250f, -440f), new(0f, -440f));
        m_Game.Step(2);
        Assert.Equal(("pause-up", "green", 440), (pause.Sprite.Name, Seen(), Pitch(() => m_Game.Run(0.4))));
        m_Game.Run(2);
        Assert.Equal(0f, pause.Color.A);
    }

    private void UseColours()
    {
        string name = m_Film.Name;
        m_Film.Clip = Colours;
        m_Film.Name = name;
    }

    private void GoToTitlePage()
    {
        UseColours();
        m_Game.StepUntil(() => CurrentView == "VIDEO_PLAYER");
        Hit(Key.Escape);
        m_Game.Run(1);
        AudioManager.Instance!.StopAllAudio();
    }

    private void Hit(Key key)
    {
        Keys.Press(key);
        m_Game.Step();
        Keys.Release(key);
        m_Game.Step();
    }
}
