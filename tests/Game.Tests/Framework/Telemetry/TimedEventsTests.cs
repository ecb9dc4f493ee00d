/*
 * Checks that a timed event's seconds are reported once and not lost or doubled by pauses,
 * automatic flushes, thresholds or restarts. Short scripts of words drive the manager, whose
 * callbacks write into m_Heard. A restart disposes the engine and calls Start again on the same
 * data folder, so the folder and m_Heard outlive the engine and the manager.
 */
using KorvoStudios.Telemetry.Services;
using KorvoStudios.Telemetry.TimedEvents;

namespace Game;

public sealed class TimedEventsTests : IDisposable
{
    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("timers");
    private readonly List<string> m_Heard = [];
    private TestEngine m_Engine = null!;
    private TimedEventsManager m_Timers = null!;

    public TimedEventsTests() => Start();

    public void Dispose()
    {
        // The engine goes first, so that nothing still uses the folder when it is deleted.
        m_Engine.Dispose();
        m_Folder.Delete(recursive: true);
    }

    private void Start()
    {
        m_Engine = new TestEngine(new EngineOptions { DataFolder = m_Folder.FullName });
        UpdateRunner.CreateInstance();
        // The last character of the event ID is its running number, which tells a continued
        // measurement (#0 again) from a new one (#1).
        m_Timers = new TimedEventsManager("Timers", timer => m_Heard.Add($"{timer.EventName} {timer.AccumulatedTime:0} #{timer.EventId![^1]}"), () => m_Heard.Add("invalid"));
    }

    /// <param name="script">Numbers are seconds.</param>
    [Theory]
    [InlineData(0, "start 2 end start 3 end end", "Play 2 #0|Play 3 #1")]
    [InlineData(0, "start 2 start 1 end", "Play 2 #0|Play 1 #1")]
    [InlineData(0, "again start 2 end 3 end", "Play 2 #0|Play 3 #1")]
    [InlineData(0, "again again start 2 end 3 end", "Play 2 #0|Play 3 #2")]
    [InlineData(0, "again autoflush start 4 end", "Play 3 #0|Play 1 #1")]
    [InlineData(10, "start 4 end 20 start 9 end", "Play 10 #0")]
    [InlineData(0, "start 2 pause 7 resume 1 end", "Play 3 #0")]
    [InlineData(0, "autoflush start 7 end", "Play 3 #0|Play 3 #0|Play 1 #0")]
    [InlineData(0, "start 7 restart restart", "Play 5 #0")]
    [InlineData(0, "start 7 dispose 3 restart", "Play 7 #0")]
    [InlineData(0, "start 7 end restart", "Play 7 #0")]
    [InlineData(0, "start 7 edit restart restart", "invalid")]
    [InlineData(0, "start 7 remove restart", "")]
    [InlineData(0, "cutoff start 7 end restart", "")]
    public void Every_second_is_reported_once(float threshold, string script, string expected)
    {
        // Time adds up over several runs until the threshold is reached. With 10, "start 4 end 20
        // start 9 end" counts 4 + 9 seconds but not the 20 between them, and reports 10.
        m_Timers.FlushThreshold = threshold;
        m_Timers.IsHandlingPauseManager = true;
        // "restart" without "dispose" plays a crash: of 7 seconds the 5 last saved come back, and
        // a second restart reports nothing more. "dispose" saves all 7. "edit" alters the saved
        // text behind the manager's back, which must be noticed and reported once as invalid. Each
        // "again" adds a handler, so two of them start two events at an end and the later one is
        // #2.
        var deeds = new Dictionary<string, Action>
        {
            ["start"] = () => m_Timers.StartTimedEvent("Play", null),
            ["end"] = () => m_Timers.EndTimedEvent("Play", null),
            ["remove"] = () => m_Timers.RemoveTimedEvent("Play"),
            ["dispose"] = () => m_Timers.Dispose(),
            ["again"] = () => m_Timers.OnEventEnded += _ => m_Timers.StartTimedEvent("Play", null),
            ["pause"] = () => PauseManager.Instance.Pause(),
            ["resume"] = () => PauseManager.Instance.Resume(),
            ["autoflush"] = () => m_Timers.AutoFlushInterval = 3f,
            ["cutoff"] = () => KorvoTelemetry.Configuration.LoadFromJsonString("""{"TimerCutoff": 6}"""),
            ["edit"] = () => Preferences.SetText("Timers", Preferences.GetText("Timers").Replace("Play", "Work")),
            ["restart"] = () => { m_Engine.Dispose(); Start(); },
        };
        // A word that is no deed is read as whole seconds to run, so a misspelt one fails in
        // int.Parse and is not skipped.
        foreach (string word in script.Split(' '))
            deeds.GetValueOrDefault(word, () => m_Engine.Run(int.Parse(word)))();
        Assert.Equal(expected, string.Join('|', m_Heard));
    }

    [Fact]
    public void The_log_has_one_sound_line_for_each_measurement()
    {
        // Three measurements meet a limit of two lines, so the oldest has to give way.
        m_Timers.Logger.MaxLogLineCount = 2;
        foreach (string name in (string[])["First", "Second", "The \"third\""])
        {
            m_Timers.StartTimedEvent(name, new() { ["b"] = "5\" heels", ["a"] = "1,2" });
            m_Engine.Run(2);
            m_Timers.EndTimedEvent(name, null);
        }
        string[] lines = File.ReadAllLines(Path.Combine(Utils.PersistentDataPath(), "Timers.csv"));
        Assert.Equal(2, lines.Length);
        // Quotes are doubled as CSV requires, and the parameters are those of the start, sorted by
        // key. IDs count from 0, so the third ends in _2.
        Assert.EndsWith($",\"The \"\"third\"\"\",\"2\",\"{m_Timers.GetSessionId()}_2\",\"a: 1,2; b: 5\"\" heels\"", lines[1]);
    }

    [Fact]
    public void A_frame_of_more_than_a_second_is_reported_and_not_counted()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        var timer = new TelemetryTimer("Play", null);
        timer.Start(reset: true);
        timer.Update(1f);
        // A step of exactly 1 second still counted. This one of 2 is reported and left out, so the
        // total stays at 1.
        timer.Update(2f);
        Assert.Equal(1f, timer.AccumulatedTime);
        Assert.Equal(["DEBUG.Timer.DeltaTime(AccumulatedTime=1, EventName=Play, UnscaledDeltaTime=2)"], listener.Heard);
    }
}
