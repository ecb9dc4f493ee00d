using System.IO.Compression;
using KorvoStudios.Videos.Output.Audio;
using KorvoStudios.Videos.Output.Video;
using KorvoStudios.Videos.Utilities;
using static Vantor.TestFilms;

namespace Game;

/// <summary>A player that a screen holds for itself, here in front of the title page.</summary>
public sealed class VideoPlayerTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly SceneObject m_Home;

    public VideoPlayerTests()
    {
        m_Game.Run(1);
        AudioManager.Instance!.StopAllAudio();
        m_Home = new SceneObject("Film") { Layer = Layers.Find("GUI"), Transform = { Position = new(0f, 0f, -50f) } };
    }

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData("de", "manager", 880)]
    [InlineData("de", "device", 880)]
    [InlineData("en", "source", 440)]
    [InlineData("ja", "device", 440)]
    public void The_track_is_that_of_the_players_language(string locale, string target, int pitch)
    {
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
        var player = AddPlayer(null, target switch
        {
            "manager" => new AudioManagerTarget(),
            "device" => new AudioDeviceTarget(),
            _ => new AudioSourceTarget { m_AudioSource = m_Home.Add<SoundSource>() },
        });
        player.Play(new() { Clip = Colours });
        m_Game.Run(0.2);
        Assert.Equal(pitch, Pitch(() => m_Game.Run(0.5)));
    }

    [Fact]
    public void A_clip_of_another_format_has_its_tracks_and_its_length()
    {
        NeedConverter();
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("de");
        var player = AddPlayer(null, new AudioDeviceTarget());
        player.Play(new() { Clip = new(PathOf("colours.mp4")) });
        m_Game.Run(0.2);
        Assert.Equal(880, Pitch(() => m_Game.Run(1.3)));
        Assert.Equal(0.5f, player.NormalizedTime, 0.03f);
    }

    [Fact]
    public void A_film_that_is_prepared_once_more_says_so_again()
    {
        var (player, film) = (AddPlayer(null, null), new VideoResource { Clip = Colours });
        int times = 0;
        player.PrepareCompleted += _ => times++;
        for (int i = 0; i < 2; i++)
        {
            player.Prepare(film);
            m_Game.Run(0.5);
        }
        Assert.Equal(2, times);
    }

    [Theory]
    [InlineData("camera")]
    [InlineData("texture")]
    [InlineData("mesh")]
    [InlineData("sprite")]
    public void Each_target_takes_the_films_shape(string kind)
    {
        var player = AddPlayer(MakeTarget(kind), null);
        player.Prepare(new() { Source = FilmSource.Url, Url = PathOf("colours.mkv"), SendFrameReadyEvents = true });
        player.PrepareCompleted += player.Play;
        m_Game.Run(1.5);
        Assert.Equal(("green", "green", 0f), (Seen(), Seen(370f, 170f), player.NormalizedTime));
        Assert.NotEqual("green", Seen(0f, 220f));
        Assert.Empty(m_Game.Errors);
    }

    [Fact]
    public void Each_round_counts_and_a_separate_sound_follows_seeks_and_the_focus()
    {
        var source = m_Home.Add<SoundSource>();
        var player = AddPlayer(null, new AudioSourceTarget { m_AudioSource = source });
        var film = new VideoResource { Clip = Colours, IsLooping = true, AudioClip = new("Silence", new float[6000], 1, 1000) };
        int rounds = 0;
        player.PlaybackLooped += _ => rounds++;
        player.PlaybackCompleted += _ => Assert.Fail("A loop has no end.");
        player.Play(film);
        m_Game.Run(6.5);
        Assert.Equal((2, 2), (rounds, new VideoResource { Clip = Colours }.ViewCount));

        player.NormalizedTime = 0.5f;
        m_Game.Step(2);
        Assert.Equal(3f, source.Position, 0.1f);
        Engine.Current.SetFocus(false);
        Assert.Equal((true, false), (player.IsPaused, source.IsPlaying));
        Engine.Current.SetFocus(true);
        Assert.Equal((true, true), (player.VideoPlaying, source.IsPlaying));
    }

    [Fact]
    public void A_film_comes_from_the_bundle_of_the_platform()
    {
        using (var bundle = ZipFile.Open(Path.Combine(Directory.CreateDirectory(Path.Combine(Folders.Data, "Android")).FullName, "films"), ZipArchiveMode.Create))
        {
            bundle.CreateEntryFromFile(PathOf("colours.mkv"), "a.mkv");
            using var list = new StreamWriter(bundle.CreateEntry(AssetBundle.LIST_FILE).Open());
            list.Write("""{"assets": [{"name": "Colours", "kind": "film", "file": "a.mkv"}]}""");
        }
        var film = new AssetBundleVideoResource { m_AssetBundlePath = "${Application.platform}/films", m_AssetKey = "Colours" };
        AddPlayer(MakeTarget("mesh"), new AudioDeviceTarget()).Play(film);
        m_Game.Run(0.2);
        Assert.Equal(("red", 440), (Seen(), Pitch(() => m_Game.Run(0.5))));
        Assert.Same(film.Clip, new AssetBundleVideoResource { m_AssetBundlePath = "elsewhere/FILMS", m_AssetKey = "Colours" }.Clip);
        Assert.Null(new AssetBundleVideoResource { m_AssetBundlePath = "none", m_AssetKey = "Colours" }.Clip);
        film.Dispose();
        Assert.Empty(AssetBundle.Loaded);
    }

    [Theory]
    [InlineData(FilmAspect.NoScaling, 1920f, 1080f, 1920f, 1080f)]
    [InlineData(FilmAspect.FitVertically, 1920f, 1080f, 1365.33f, 768f)]
    [InlineData(FilmAspect.FitHorizontally, 100f, 200f, 1024f, 2048f)]
    [InlineData(FilmAspect.FitInside, 1920f, 1080f, 1024f, 576f)]
    [InlineData(FilmAspect.FitInside, 100f, 200f, 384f, 768f)]
    [InlineData(FilmAspect.FitOutside, 1920f, 1080f, 1365.33f, 768f)]
    [InlineData(FilmAspect.FitOutside, 100f, 200f, 1024f, 2048f)]
    [InlineData(FilmAspect.Stretch, 1920f, 1080f, 1024f, 768f)]
    public void A_picture_is_scaled_into_1024_by_768(FilmAspect aspect, float width, float height, float scaledWidth, float scaledHeight)
    {
        Vector2 picture = new(width, height), room = new(1024f, 768f), expected = new(scaledWidth, scaledHeight);
        Assert.InRange(Vector2.Distance(expected, ScalingMethods.GetMethod(aspect)!(picture, room)), 0f, 0.01f);
        Assert.InRange(Vector2.Distance(expected, aspect.Fit(picture, new(0f, 0f, room.X, room.Y)).Size), 0f, 0.01f);
    }

    private KorvoVideoPlayer AddPlayer(VideoTarget? picture, AudioTarget? sound) => m_Home.Add(new KorvoVideoPlayer
    {
        m_Player = m_Home.Add<FilmPlayer>(),
        m_VideoTarget = picture is null ? null : m_Home.Add(picture),
        m_AudioTarget = sound is null ? null : m_Home.Add(sound),
    });

    private VideoTarget MakeTarget(string kind)
    {
        switch (kind)
        {
            case "camera":
                return new CameraVideoTarget { m_CameraPlane = CameraVideoTarget.eCameraPlane.NearClip };
            case "texture":
                var (target, shown) = (new RenderTextureVideoTarget { m_Texture = new(Screen.Width, Screen.Height) }, m_Home.Add<SpriteRenderer>());
                target.Modified += _ => shown.Sprite = new(target.TargetTexture!);
                return target;
            case "mesh":
                m_Home.Transform.LocalScale = new(Screen.Width, Screen.Height, 1f);
                return new MeshRendererVideoTarget { m_Renderer = m_Home.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 1f) }) };
            default:
                m_Home.Add(Rectangle.At(0f, 0f, Screen.Width, Screen.Height));
                return new SpriteRendererVideoTarget { m_Renderer = m_Home.Add<SpriteRenderer>() };
        }
    }
}
