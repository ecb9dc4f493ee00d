namespace Vantor;

/// <summary>With a clock for which the player doesn't wait for its decoder, as in the window.</summary>
public sealed class StalledFilmTests
{
    [Theory]
    [InlineData("colours.mkv", FilmSoundOutput.None)] // a frame is due
    [InlineData("outlasted.mkv", FilmSoundOutput.Direct)] // none is, but the sound runs dry
    public void A_film_whose_file_stops_answering_is_an_error(string file, FilmSoundOutput output)
    {
        var clock = new ImpatientClock();
        using var engine = new Engine(new EngineOptions { Clock = clock, ConsoleLevel = LogLevel.Error, WindowSize = (3, 4) });
        using var answers = new ManualResetEventSlim(true);
        var player = new SceneObject("Film").Add(new FilmPlayer { Clip = new(file, () => new Disk(TestFilms.Read(file), answers)), SoundOutput = output });
        string told = "";
        player.ErrorReceived += error => told = error;
        player.Play();
        var thread = player.DecoderThread!;
        Assert.True(SpinWait.SpinUntil(() => { engine.Step(); return player.Frame == 0; }, TimeSpan.FromMinutes(1)));

        answers.Reset();
        while ((clock.Seconds += TestEngine.FRAME) < 4)
            engine.Step();
        answers.Set();
        Assert.Contains("No new frame", told);
        Assert.True(thread.Join(TimeSpan.FromMinutes(1)));
    }

    private sealed class ImpatientClock : IClock
    {
        public double Seconds { get; set; }
        public DateTime UtcNow => DateTime.UnixEpoch.AddSeconds(Seconds);
        public TimeZoneInfo Zone => TimeZoneInfo.Utc;
    }

    private sealed class Disk(byte[] content, ManualResetEventSlim answers) : MemoryStream(content)
    {
        public override int Read(byte[] buffer, int offset, int count)
        {
            answers.Wait();
            return base.Read(buffer, offset, count);
        }
    }
}
