/*
 * Drives the analytics client with engine time against a local server and compares what arrives
 * with what was logged. A test calls Start to give the client its key and address, logs records,
 * lets seconds pass with RunOnline or Away, and then reads the batches and events that the server
 * lists. Restart swaps the engine but keeps the server and the data folder inside it, so waiting
 * records must come back from the file.
 */
namespace Game;

/// <summary>The client alone, against the development server.</summary>
public sealed class AnalyticsClientTests : IDisposable
{
    private readonly TestServer m_Server = new();
    private TestEngine m_Engine;

    public AnalyticsClientTests() => m_Engine = NewEngine();

    /// <summary>
    /// Looked up on each use, so no test holds on to an instance from before a restart.
    /// </summary>
    private static AnalyticsClient Client => AnalyticsClient.Instance;

    public void Dispose()
    {
        m_Engine.Dispose();
        m_Server.Dispose();
    }

    private TestEngine NewEngine()
    {
        var engine = new TestEngine(new EngineOptions { DataFolder = Path.Combine(m_Server.Folder, "game"), WindowSize = (3, 4) });
        Network.Kind = NetworkKind.Local;
        return engine;
    }

    private void Start(string key = AnalyticsServer.KEY, string user = "user")
    {
        Client.Initialize(key, user);
        Client.SetServerUrl(m_Server.Address + AnalyticsServer.PATH);
    }

    private void Restart(string user = "user")
    {
        m_Engine.Dispose();
        m_Engine = NewEngine();
        Start(user: user);
    }

    /// <summary>The first record has the client read its file, on another thread.</summary>
    private void Log(params IEnumerable<string> names)
    {
        foreach (string name in names)
            Client.LogEvent(name);
        // Without this wait, the seconds that a test runs next could pass before the client is
        // ready to send.
        m_Engine.WaitUntil(() => Client.IsReady);
    }

    /// <summary>
    /// Pausing makes the client send what waits, unless it is waiting after a failure. The short
    /// run afterwards lets the return take effect.
    /// </summary>
    private void Away(double seconds)
    {
        m_Engine.Engine.SetPaused(true);
        m_Engine.RunOnline(seconds);
        m_Engine.Engine.SetPaused(false);
        m_Engine.RunOnline(0.1);
    }

    private static string[] Numbers(int from, int count) => [.. Enumerable.Range(from, count).Select(number => $"{number}")];

    /// <summary>
    /// The rows are a missing key, a missing address, plain http to a host that is not local, a
    /// scheme other than http, and text that is no address.
    /// </summary>
    [Theory]
    [InlineData("", "http://127.0.0.1:9/analytics")]
    [InlineData("key", "")]
    [InlineData("key", "http://analytics.invalid/")]
    [InlineData("key", "file:///analytics")]
    [InlineData("key", "no address")]
    public void Without_a_key_and_a_safe_address_nothing_is_kept(string key, string address)
    {
        Client.Initialize(key);
        Client.SetServerUrl(address);
        Client.LogEvent("Play.Tapped");
        Client.AddUserProperty("SESSIONS", 1);
        Away(1);
        // The path is read while the engine lives, but the folder is checked after Dispose, so a
        // save at shutdown would be caught too.
        string folder = Path.GetDirectoryName(AnalyticsClient.FilePath)!;
        m_Engine.Dispose();
        Assert.False(Directory.Exists(folder));
    }

    /// <summary>
    /// The 29 records are too few to go at once and leave when the half minute is over. Of the next
    /// 131, a full batch of 100 goes first, and the 31 left are still enough to follow directly.
    /// The single "last" leaves only through the pause.
    /// </summary>
    [Fact]
    public void Records_go_in_batches_when_enough_wait_after_half_a_minute_and_on_pause()
    {
        Start();
        Log(Numbers(0, 29));
        m_Engine.RunOnline(29);
        Assert.Empty(m_Server.Batches);
        m_Engine.RunOnline(2);
        Log(Numbers(29, 131));
        m_Engine.RunOnline(1);
        Log("last");
        Away(1);
        Assert.Equal([29, 100, 31, 1], m_Server.Batches.Select(batch => batch["records"]!.AsArray().Count));
        Assert.Equal([.. Numbers(0, 160), "last"], m_Server.EventNames);
        // Once nothing waits, stepping the engine must not allocate.
        Assert.Equal(0, Garbage.Of(() => m_Engine.Step(10)));
    }

    [Fact]
    public void Properties_are_recorded_when_they_change_and_the_server_applies_them()
    {
        Start();
        var values = new Dictionary<string, object?> { ["A"] = "1", ["B"] = 2.5 };
        // Two rounds with A first "1" and then "3": FIRST keeps 0, RUNS becomes 1 + 1 = 2, and
        // SUMS adds up to 1 + 3 = 4 for A and 2.5 + 2.5 = 5 for B.
        for (int i = 0; i < 2; i++)
        {
            Client.SetOnceUserProperty("FIRST", i);
            Client.AddUserProperty("RUNS", 1);
            Client.AddUserProperty("SUMS", values);
            Client.AppendUserProperty("LIST", values);
            Client.SetUserProperties(values);
            Client.SetUserProperties(values);
            Client.LogEvent("Event", values);
            // The same dictionary is changed after it was handed over, so the client must have
            // taken the values during the calls; otherwise LIST and the first event would show "3"
            // twice.
            values["A"] = "3";
        }
        Away(1);
        Assert.Equal("""{"A":"3","B":"2.5","FIRST":"0","LIST":[{"A":"1","B":"2.5"},{"A":"3","B":"2.5"}],"RUNS":"2","SUMS":{"A":"4","B":"5"}}""", m_Server.Properties.ToJsonString());
        Assert.Equal([("1", "1"), ("3", "3")], m_Server.Events.Select(entry => ($"{entry["parameters"]!["A"]}", $"{entry["properties"]!["A"]}")));
        var sets = m_Server.Batches.Single()["records"]!.AsArray().Where(record => $"{record!["kind"]}" == "set");
        // Repeating equal values makes no record. The first round sets A and B, the second only
        // the changed A, hence 2 and 1.
        Assert.Equal([2, 1], sets.Select(record => record!["values"]!.AsObject().Count));
    }

    [Fact]
    public void No_value_can_break_a_call_or_block_the_records_behind_it()
    {
        Start();
        Client.LogEvent(null!);
        Client.SetOnceUserProperty(null!, null);
        // The exception from ToString must not reach the caller; this event is lost, and those
        // after it are not.
        Client.LogEvent("Throws", new Dictionary<string, object?> { ["bad"] = new Unspeakable() });
        // Half a surrogate pair is no valid text, and the line break and quote would split a line
        // of the file if they were not escaped. The restart below sends this record through that
        // file.
        Client.LogEvent("Odd", new Dictionary<string, object?> { ["half \ud83d"] = "half \ud83d\n\"", ["none"] = null });
        Restart();
        Log("Next");
        Away(1);
        Assert.Equal(["Odd", "Next"], m_Server.EventNames);
    }

    private sealed class Unspeakable
    {
        public override string ToString() => throw new NotSupportedException();
    }

    /// <summary>
    /// Status 0 stands for a server that is down. The wait doubles from 60 to 480 seconds, and the
    /// next step would be 960 but stops at 600.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(429)]
    [InlineData(500)]
    public void After_each_failure_the_client_waits_twice_as_long_up_to_ten_minutes(int status)
    {
        Start();
        m_Server.IsDown = status == 0;
        m_Server.Order(AnalyticsServer.PATH, status);
        Log(Numbers(0, 40));
        m_Engine.RunOnline(1);
        int tries = 1;
        foreach (int seconds in (int[])[60, 120, 240, 480, 600, 600])
        {
            // Ends three seconds before the next try is due. The pause inside Away must not cut
            // the wait short, so the count stays the same.
            Away(seconds - 3);
            Assert.Equal(tries, m_Server.Batches.Count);
            m_Engine.RunOnlineUntil(() => m_Server.Batches.Count > tries);
            Assert.Equal(++tries, m_Server.Batches.Count);
            m_Engine.RunOnline(0.1);
        }
        m_Server.IsDown = false;
        m_Server.Order(AnalyticsServer.PATH);
        // No wait is longer than 600 seconds, so the next try falls within this time.
        Away(600);
        Assert.Equal(Numbers(0, 40), m_Server.EventNames);
    }

    /// <summary>
    /// After 301, 302 or 303 the HTTP client repeats a POST as a GET without its body, so even a
    /// successful answer does not mean that the records arrived. A 308 keeps method and body.
    /// </summary>
    [Theory]
    [InlineData(301, "/analytics/events")]
    [InlineData(302, "/missing")]
    [InlineData(303, "http://127.0.0.1:1/")]
    public void A_redirect_that_drops_the_records_keeps_them_waiting_with_one_warning(int status, string to)
    {
        Start();
        Client.SetServerUrl(m_Server.Address + "/old");
        m_Server.Redirect("/old", status, to);
        Log(Numbers(0, 40));
        // The tries come at about 0, 60 and 180 seconds, so two fall within 170, and the 20
        // seconds run further below reach the third.
        m_Engine.RunOnline(170);
        Assert.Equal(2, m_Server.Requests.Count(request => request.Path == "/old"));
        Assert.Contains("redirects", Assert.Single(m_Engine.Lines, line => line.StartsWith("Warning")));

        m_Server.Redirect("/old", 308, AnalyticsServer.PATH);
        m_Engine.RunOnline(20);
        Assert.Equal(Numbers(0, 40), m_Server.EventNames);
    }

    /// <summary>
    /// The statuses come as two refusals and two server failures. The second of each pair adds no
    /// warning, which leaves one for 404 and one for 500.
    /// </summary>
    [Fact]
    public void Refusals_and_failures_are_each_told_once_without_the_addresss_secrets()
    {
        Start();
        Client.SetServerUrl(m_Server.Address + AnalyticsServer.PATH + "?token=secret");
        foreach (int status in (int[])[404, 403, 500, 503])
        {
            m_Server.Order(AnalyticsServer.PATH, status);
            Log($"{status}");
            m_Engine.RunOnline(61);
        }
        var warnings = m_Engine.Lines.Where(line => line.StartsWith("Warning")).ToList();
        Assert.Equal(4, m_Server.Batches.Count);
        Assert.Collection(warnings, line => Assert.Contains("HTTP 404", line), line => Assert.Contains("HTTP 500", line));
        // The space after the path belongs to the check: if the query were printed, a question
        // mark would stand there.
        Assert.All(warnings, line => Assert.Contains($"{m_Server.Address}{AnalyticsServer.PATH} ", line));
    }

    [Fact]
    public void A_batch_with_a_wrong_key_is_dropped_with_one_warning()
    {
        Start("wrong-key");
        Client.Logging = true;
        var properties = new Dictionary<string, object?> { ["A"] = "1" };
        Client.SetUserProperties(properties);
        Log("Refused");
        m_Engine.RunOnline(70);
        Assert.Single(m_Engine.Lines, line => line.StartsWith("Warning"));
        Assert.DoesNotContain(m_Engine.Lines.Concat(m_Server.Lines), line => line.Contains("wrong-key"));

        // what the dropped batch has set is not taken for known
        Start();
        Client.SetUserProperties(properties);
        Log("Taken");
        Away(1);
        // "Refused" must not turn up once the key is right, since its batch was dropped and not
        // kept waiting.
        Assert.Equal(["Taken"], m_Server.EventNames);
        Assert.Equal("1", $"{m_Server.Properties["A"]}");
    }

    [Fact]
    public void Without_a_network_the_newest_thousand_wait_in_the_file_and_a_damaged_line_costs_only_itself()
    {
        Network.Kind = NetworkKind.None;
        Start(user: "");
        Log(Numbers(0, 1200));
        m_Engine.Run(1);
        string path = AnalyticsClient.FilePath;
        m_Engine.WaitUntil(() => File.Exists(path));
        m_Engine.Dispose();
        Assert.Empty(m_Server.Requests);
        Assert.DoesNotContain(AnalyticsServer.KEY, File.ReadAllText(path));

        // One line is cut off, one is valid JSON of the wrong kind, and one is an object without
        // members.
        string[] lines = File.ReadAllLines(path);
        (lines[1], lines[2], lines[3]) = (lines[1][..20], "[]", "{}");
        File.WriteAllLines(path, lines);
        Restart(user: "");
        Log("new");
        m_Engine.RunOnline(1);
        Restart(user: "");
        Log("newer");
        Away(1);
        Assert.Equal([.. Numbers(203, 997), "new", "newer"], m_Server.EventNames);
        // No user was given in any of the runs, yet the events must share one identity across the
        // restarts.
        Assert.Single(m_Server.Events.DistinctBy(entry => $"{entry["user"]}"));
    }

    [Fact]
    public void Quitting_waits_for_no_answer_and_what_is_sent_again_counts_once()
    {
        Start();
        Log("Once");
        var answer = new TaskCompletionSource();
        // The server receives the batch but holds its answer back, so the client ends without
        // knowing whether the record was taken.
        m_Server.Order(AnalyticsServer.PATH, delay: answer.Task);
        m_Engine.Engine.PutAway();
        m_Engine.WaitUntil(() => m_Server.Batches.Count == 1);
        Restart();
        answer.SetResult();
        // The first delivery must be counted before the second is sent, or the test would not show
        // that the server recognises the repeat.
        m_Engine.WaitUntil(() => m_Server.Lines.Contains("analytics: Once"));

        Log("Later");
        Away(1);
        Assert.Equal(2, m_Server.Batches[1]["records"]!.AsArray().Count);
        Assert.Equal(["Once", "Later"], m_Server.EventNames);
    }

    [Fact]
    public void A_session_ends_after_five_minutes_away()
    {
        // Set before Start, so that the first session start is recorded as well.
        Client.TrackSessionEvents = true;
        Start();
        Log("A");
        Away(290);
        Log("B");
        Away(310);
        Log("C");
        // No pause follows "C", so the half-minute timer has to send it.
        m_Engine.RunOnline(31);
        var events = m_Server.Events;
        Assert.Equal(["Session.Start", "A", "B", "Session.End", "Session.Start", "C"], m_Server.EventNames);
        // Being away for 290 seconds stays below the limit of 300, so the first session has its
        // start, A, B and its end; the second has its start and C.
        Assert.Equal([4, 2], events.CountBy(entry => $"{entry["session"]}").Select(session => session.Value));
        // The end of a session is dated to the moment of leaving, not of returning, so the two
        // events lie about 310 seconds apart.
        Assert.InRange(((DateTime)events[4]["time"]! - (DateTime)events[3]["time"]!).TotalSeconds, 309, 311);
    }
}
