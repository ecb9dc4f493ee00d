using System.Net;
using System.Net.Sockets;
using static Vantor.TestFilms;

namespace Vantor;

public sealed class FilmPlayerTests : IDisposable
{
    private readonly TestEngine m_Game = new();
    private readonly List<string> m_Told = [];
    private readonly Camera m_Camera = new SceneObject("Camera").Add<Camera>();
    private readonly FilmPlayer m_Player;

    public FilmPlayerTests()
    {
        m_Player = new SceneObject("Film").Add(new FilmPlayer { Clip = Colours, TargetCamera = m_Camera, ControlledTrackCount = 2 });
        m_Player.Prepared += () => m_Told.Add("prepared");
        m_Player.Started += () => m_Told.Add("started");
        m_Player.LoopPointReached += () => m_Told.Add("end");
        m_Player.SeekCompleted += () => m_Told.Add("sought");
        m_Player.ClockResynced += _ => m_Told.Add("resynced");
        m_Player.FrameDropped += () => m_Told.Add("dropped");
        m_Player.ErrorReceived += m_Told.Add;
    }

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData("colours.mkv", 1)]
    [InlineData("colours.mp4", 2)]
    public void A_clip_knows_its_length_and_tracks(string file, int statedChannels)
    {
        var clip = new FilmClip(PathOf(file));
        Assert.Equal(3.0, clip.Seconds, 0.02);
        Assert.Equal([new("eng", 44100, statedChannels), new("ger", 22050, statedChannels)], clip.Tracks);
    }

    [Fact]
    public void It_plays_pauses_seeks_ends_and_begins_again()
    {
        m_Player.Play();
        Assert.Empty(m_Told);
        m_Game.Step(4);
        Assert.Equal(("red", 440), Watch(0.5));
        m_Player.Pause();
        m_Game.Step();
        Assert.Equal(("red", 0), Watch(3));
        m_Player.Play();
        Assert.Equal(("green", 440), Watch(0.6));

        m_Player.Pause();
        m_Player.Position = 2.25;
        m_Game.Step(2);
        Assert.Equal(("blue", 22), (Seen(), m_Player.Frame));
        m_Player.Play();
        Assert.Equal(("blue", 440), Watch(0.7));
        m_Game.Run(0.1);
        Assert.Equal(("blue", 0), Watch(3));
        Assert.Equal(["prepared", "started", "sought", "end"], m_Told);

        m_Player.Play();
        Assert.Equal(("red", 440), Watch(0.9));
    }

    [Theory]
    [InlineData(FilmClock.Sound, 2f, 1f, 0.0, 0.6, "green", 880)]
    [InlineData(FilmClock.Sound, 0.5f, 1f, 0.0, 1.8, "red", 220)]
    [InlineData(FilmClock.Sound, 1f, 1f, 2.0, 0.5, "blue", 440)]
    [InlineData(FilmClock.Sound, 1f, 0f, 0.0, 1.2, "green", 440)]
    [InlineData(FilmClock.Game, 1f, 0f, 0.0, 3.5, "red", 0)]
    [InlineData(FilmClock.Game, 1f, 2f, 0.0, 1.2, "blue", 880)]
    public void Speed_start_and_clock_move_picture_and_sound_alike(FilmClock clock, float speed, float timeScale, double start, double seconds, string colour, int pitch)
    {
        (m_Player.Clock, m_Player.Speed, m_Player.Position, Time.Scale) = (clock, speed, start, timeScale);
        Start();
        Assert.Equal((colour, pitch), Watch(seconds));
        Assert.Equal(["prepared", "started"], m_Told);
    }

    [Fact]
    public void A_loop_has_no_gap_no_drift_and_no_garbage()
    {
        m_Player.IsLooping = true;
        Start();
        var heard = Record(() => m_Game.Run(9.5));

        // no window of 5 ms is quiet
        Assert.All(heard.Chunk(220).SkipLast(1), window => Assert.True(window.Max() > 0.03f));
        Assert.Equal(["prepared", "started", "end", "end", "end"], m_Told);
        Assert.Equal(9.5 - 3 * m_Player.Seconds, m_Player.Position, 0.02);
        Assert.Equal("red", Seen());
        Assert.Equal(0, Garbage.Of(() => m_Game.Run(0.5)));
    }

    [Fact]
    public void A_hitch_leaves_frames_out_and_keeps_picture_and_sound_together()
    {
        m_Player.Clock = FilmClock.Game;
        Start();
        m_Game.Step(4);
        ((ManualClock)m_Game.Engine.Clock).Advance(5);
        m_Game.Step();
        Assert.Equal(["prepared", "started", "dropped"], m_Told);

        // the sound runs on at the speed that it knew
        ((ManualClock)m_Game.Engine.Clock).Advance(5);
        Time.Scale = 0.1f;
        m_Game.Step();
        Assert.Contains("resynced", m_Told);
        Assert.Equal(0.35, m_Player.Position, 0.03);
    }

    [Fact]
    public void A_track_follows_its_source_though_that_has_no_clip()
    {
        var source = m_Player.Owner.Add<SoundSource>();
        m_Player.SoundOutput = FilmSoundOutput.SoundSource;
        m_Player.SetTrackSource(1, source);
        Start();
        Assert.Equal(880, Watch(0.3).Pitch);
        float full = Loudness();
        source.Volume = 0.5f;
        Assert.Equal(full / 2f, Loudness(), 0.01f);
        source.Mute = true;
        Assert.Equal(0f, Loudness());

        source.Mute = false;
        source.Pause();
        double position = m_Player.Position;
        m_Game.Run(3);
        Assert.Equal((0f, position), (Loudness(), m_Player.Position));
        source.Unpause();
        m_Player.SetTrackSource(0, source);
        m_Game.Step(2);
        Assert.Equal(440, Watch(0.3).Pitch);
    }

    [Fact]
    public void Without_focus_or_switched_off_it_is_silent_and_goes_on_afterwards()
    {
        Start();
        m_Game.Engine.SetFocus(false);
        Assert.Equal(0f, Loudness());
        m_Game.Engine.SetFocus(true);
        m_Player.Owner.IsActive = false;
        m_Game.Run(2);
        Assert.Equal(0f, Loudness());
        m_Player.Owner.IsActive = true;
        Assert.Equal(("red", 440), Watch(0.8));
    }

    // The film is twice as wide as high. Seen: beside its own size, above it when it is as wide as the screen, and at the top.
    [Theory]
    [InlineData(FilmAspect.NoScaling, "black black black")]
    [InlineData(FilmAspect.FitHorizontally, "red black black")]
    [InlineData(FilmAspect.FitInside, "red black black")]
    [InlineData(FilmAspect.FitVertically, "red red red")]
    [InlineData(FilmAspect.FitOutside, "red red red")]
    [InlineData(FilmAspect.Stretch, "red red red")]
    public void The_picture_is_fitted_into_a_camera_and_into_a_texture(FilmAspect aspect, string expected)
    {
        m_Player.Aspect = aspect;
        Start();
        Assert.Equal("red " + expected, Look());

        (m_Player.RenderMode, m_Player.TargetTexture) = (FilmRenderMode.RenderTexture, new(Screen.Width, Screen.Height));
        m_Game.Step();
        Assert.Equal("black", Seen());
        new SceneObject("Screen").Add(new SpriteRenderer { Sprite = new(m_Player.TargetTexture) });
        m_Game.Step();
        Assert.Equal("red " + expected, Look());

        static string Look() => $"{Seen()} {Seen(370f, 170f)} {Seen(0f, 220f)} {Seen(0f, 500f)}";
    }

    [Theory]
    [InlineData(FilmRenderMode.CameraFarPlane, 1f, "white", "red")]
    [InlineData(FilmRenderMode.CameraNearPlane, 1f, "red", "red")]
    [InlineData(FilmRenderMode.CameraFarPlane, 0.5f, "white", "dark red")]
    [InlineData(FilmRenderMode.MaterialOverride, 1f, "red", "black")]
    public void The_picture_lies_behind_before_or_on_a_thing_until_the_film_stops(FilmRenderMode mode, float alpha, string onIt, string besideIt)
    {
        var thing = new SceneObject("Thing").Add(new MeshRenderer { Mesh = Mesh.Quad(100f, 100f) });
        (m_Player.RenderMode, m_Player.TargetCameraAlpha, m_Player.TargetRenderer) = (mode, alpha, thing);
        Start();
        Assert.Equal((onIt, besideIt), (Seen(), Seen(200f)));
        m_Player.Stop();
        m_Game.Step();
        Assert.Equal(("white", "black", 0f), (Seen(), Seen(200f), Loudness()));
    }

    [Fact]
    public void A_film_prepared_on_an_object_that_was_never_active_ends_with_it()
    {
        var panel = new SceneObject("Panel") { IsActive = false };
        var player = panel.Add(new FilmPlayer { Clip = Colours });
        player.Prepare();
        var thread = player.DecoderThread!;
        panel.DestroyNow();
        Assert.True(thread.Join(TimeSpan.FromSeconds(20)));
    }

    [Fact]
    public void Destroying_it_ends_thread_and_sound_and_leaves_a_texture_its_last_picture()
    {
        (m_Player.RenderMode, m_Player.TargetTexture) = (FilmRenderMode.RenderTexture, new(64, 32));
        Start();
        m_Game.Run(1.5);
        var (thread, picture) = (m_Player.DecoderThread!, m_Player.Texture);
        m_Player.Owner.DestroyNow();
        Assert.True(thread.Join(TimeSpan.FromMinutes(1)));
        Assert.Equal((0f, false, "green"), (Loudness(), picture.Exists(), NameOf(m_Player.TargetTexture.GetPixel(5, 5).ToSkia())));
    }

    [Theory]
    [InlineData("tone.mp3", 660)]
    [InlineData("tone.wav", 330)]
    public void A_separate_sound_takes_the_place_of_the_tracks(string file, int pitch)
    {
        m_Player.SoundFile = PathOf(file);
        Start();
        Assert.Equal(("red", pitch), Watch(0.9));
        m_Game.Run(2.2);
        Assert.Equal("end", m_Told[^1]);
    }

    [Fact]
    public void Another_format_is_converted_once_and_the_cache_stays_small()
    {
        NeedConverter();
        var cache = FilmCache.Current = FilmCache.Current with { Limit = 100_000 };
        string old = cache.Keep(new MemoryStream(new byte[99_000]));
        (m_Player.Source, m_Player.Url) = (FilmSource.Url, PathOf("colours.mp4"));
        m_Player.SetDirectVolume(1, 1f);
        Start();
        Assert.Equal(("green", 880), Watch(1.5));
        Assert.False(File.Exists(old));

        m_Player.Stop();
        FilmCache.Current = cache with { Converter = "none" };
        Start();
        Assert.Equal("red", Seen());
    }

    [Theory]
    [InlineData("none", FilmCache.MOST_BYTES, "ffmpeg, which is not installed")]
    [InlineData("ffmpeg", 10_000, "larger than")]
    public void A_conversion_that_cannot_be_made_says_why_and_leaves_nothing(string converter, long limit, string reason)
    {
        NeedConverter();
        var cache = FilmCache.Current = FilmCache.Current with { Converter = converter, Limit = limit };
        (m_Player.Source, m_Player.Url) = (FilmSource.Url, new Uri(PathOf("colours.mp4")).AbsoluteUri);
        Start();
        Assert.Contains(reason, Assert.Single(m_Told));
        Assert.Empty(Directory.GetFiles(cache.Folder));
    }

    [Fact]
    public void A_converter_in_the_current_folder_is_not_run()
    {
        if (OperatingSystem.IsWindows())
        {
            Assert.Skip("The false converter is a shell script.");
            return;
        }
        string name = $"converter-{Guid.NewGuid():N}";
        File.WriteAllText(name, "#!/bin/sh\necho it has run >&2; exit 1\n");
        File.SetUnixFileMode(name, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        FilmCache.Current = FilmCache.Current with { Converter = name };
        m_Player.Clip = new(PathOf("colours.mp4"));
        Start();
        File.Delete(name);
        Assert.Contains("not installed", Assert.Single(m_Told));
    }

    [Theory]
    [InlineData("music.mp4", true, 1, 64, 0.2f, 0.5f)]
    [InlineData("surround.mkv", true, 1, 64, 0.08f, 0.13f)]
    [InlineData("stream.webm", true, 1, 64, 0.1f, 0.2f)]
    [InlineData("oblong.mkv", true, 1, 128, 0f, 0f)]
    [InlineData("still.mkv", false, 4, 64, 0f, 0f)]
    [InlineData("outlasted.mkv", false, 3, 64, 0.1f, 0.2f)]
    [InlineData("large.mkv", true, 1, 2048, 0f, 0f)]
    [InlineData("unfinished.mp4", true, 1, 64, 0.1f, 0.2f)]
    public void Films_that_others_made_play_to_their_end(string file, bool isConverted, double seconds, int width, float leastLevel, float mostLevel)
    {
        if (isConverted)
            NeedConverter();
        m_Player.Clip = new(PathOf(file));
        Start();
        var heard = Record(() => m_Game.Run(seconds - 0.1));
        Assert.Equal(["prepared", "started"], m_Told);
        Assert.Equal(("red", width), (Seen(), m_Player.Texture!.Width));
        Assert.InRange(heard.DefaultIfEmpty().Max(), leastLevel, mostLevel);
        m_Game.Run(0.3);
        Assert.Equal("end", m_Told[^1]);
    }

    // The bytes are written that far from where the mark begins; without bytes the file is cut there.
    [Theory]
    [InlineData("colours.mkv", "03766F72626973", 7, "FFFFFF7F", "end")] // comments of 2 GB
    [InlineData("colours.mkv", "05766F72626973", 7, "00424356803E0000011F00C00000000000000000000000", "headers of its sound")] // a vast codebook
    [InlineData("colours.mkv", "05766F72626973", 16, "01", "headers of its sound", 3000)] // one without end
    [InlineData("colours.mkv", "448988", 3, "4250", "end")] // it claims years
    [InlineData("colours.mkv", "448988", 3, "4070", "times of its frames")] // and a quarter of a second
    [InlineData("colours.mkv", "820B60", 0, "", "end")] // the index lacks its end
    [InlineData("stream.webm", "1F43B675", 500, "", "cut off")]
    [InlineData("music.mp4", "6D646174", 2000, "", "cut off")]
    public void A_forged_film_plays_or_is_refused_and_leaves_no_thread(string file, string mark, int offset, string bytes, string told, int zeros = 0)
    {
        var film = Read(file);
        int at = film.AsSpan().IndexOf(Convert.FromHexString(mark)) + offset;
        byte[] forged = [.. Convert.FromHexString(bytes), .. new byte[zeros]];
        forged.CopyTo(film, at);
        m_Player.Clip = new("forged", bytes == "" ? film[..at] : film);
        m_Player.Play();
        var thread = m_Player.DecoderThread!;
        m_Game.Run(3.5);
        Assert.Contains(told, m_Told[^1]);
        m_Player.Owner.DestroyNow();
        Assert.True(thread.Join(TimeSpan.FromMinutes(1)));
    }

    [Theory]
    [InlineData("200 OK", "started")]
    [InlineData("404 Not Found", "404")]
    public void An_address_is_fetched_first(string status, string told)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Task.Run(() =>
        {
            using var client = server.AcceptTcpClient();
            var question = new StreamReader(client.GetStream());
            while (question.ReadLine() is { Length: > 0 })
            {
            }
            var film = Read("colours.mkv");
            client.GetStream().Write([.. System.Text.Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {film.Length}\r\n\r\n"), .. film]);
        }, TestContext.Current.CancellationToken);
        (m_Player.Source, m_Player.Url) = (FilmSource.Url, $"http://{server.LocalEndpoint}/film.mp4");
        Start();
        Assert.Contains(told, m_Told[^1]);
        Assert.Equal(status[0] == '2' ? "red" : "black", Seen());
    }

    [Fact]
    public void No_damage_makes_it_hang_or_throw()
    {
        FilmCache.Current = FilmCache.Current with { Converter = "none" };
        var dice = new Random(5);
        m_Player.Speed = 10f;
        for (int i = 0; i < 150; i++)
        {
            var film = Read("colours.mkv");
            for (int n = 0; n < 6; n++)
                film[dice.Next(i % 2 == 0 ? 600 : film.Length)] = (byte)dice.Next(256);
            m_Player.Clip = new("damaged", film);
            m_Player.Play();
            m_Game.Run(3);
            Assert.False(m_Player.IsPlaying, $"Film {i} goes on for ever.");
        }
        Assert.Empty(m_Game.Errors);
    }

    private void Start()
    {
        m_Told.Clear();
        m_Player.Play();
        m_Game.StepUntil(() => m_Told.Contains("started") || !m_Player.IsPlaying);
    }

    private (string Colour, int Pitch) Watch(double seconds)
    {
        int pitch = Pitch(() => m_Game.Run(seconds));
        return (Seen(), pitch);
    }

    // after what has just been changed has faded
    private float Loudness() => Record(() => m_Game.Step(8))[2048..].Max();
}
