/*
 * Plays the whole game against a server that both hands out the configuration documents and
 * collects the reports. A test publishes documents such as "Amplitude", starts a game that fetches
 * them, logs or plays something, calls Flush and reads what the server lists. Starting a second
 * game on the same Home plays a restart, with the documents and records that the first one left
 * there. What is published must be in place before the start, because the game asks for it then.
 */
using System.Text.Json.Nodes;
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>What an operator sees of the whole game, and that nobody sees anything without one.</summary>
public sealed class AnalyticsTests : IDisposable
{
    private readonly TestServer m_Server = new(usesSamples: false);

    private string Home => Path.Combine(m_Server.Folder, "game");

    public void Dispose() => m_Server.Dispose();

    /// <summary>
    /// The extra members follow the last fixed one directly, so the text in more has to begin with
    /// a comma.
    /// </summary>
    private string Document(string more = "")
        => $$"""{"Enabled": true, "TelemetryEnabled": true, "DebugLogging": true, "ApiKey": "{{AnalyticsServer.KEY}}", "ServerUrlOverride": "{{m_Server.Address}}/analytics" {{more}}}""";

    private TestGame Start()
    {
        var game = new TestGame(Home, m_Server.Servers);
        // Gives the answers of the data server time to arrive and be applied before the test goes
        // on.
        game.RunOnline(3);
        return game;
    }

    /// <summary>Leaving the window sends what waits.</summary>
    private static void Flush(TestGame game)
    {
        // Leaves the window twice, with half a second in between, so that records which were not
        // yet waiting at the first time still go out with the second.
        Engine.Current.SetFocus(false);
        game.RunOnline(0.1);
        Engine.Current.SetFocus(true);
        game.RunOnline(0.5);
        Engine.Current.SetFocus(false);
        game.RunOnline(0.1);
        Engine.Current.SetFocus(true);
    }

    private static void Play(TestGame game)
    {
        game.GoToDressUp();
        game.Tap("Save");
        // The prompt appears after saving, so the caller goes on only when the photo has been
        // dealt with.
        game.StepUntil(() => game.Has("DialogPrompt"));
    }

    [Fact]
    public void As_shipped_a_whole_game_keeps_no_report_and_asks_nobody()
    {
        using (var game = new TestGame(Home))
        {
            using var watcher = new NetworkWatcher(Engine.Current);
            // With a network present, the silence checked below cannot come from being offline.
            Network.Kind = NetworkKind.Local;
            Play(game);
            Flush(game);
            Assert.False(AmplitudeWrapper.Initialized);
            // Having no data server to ask is not a failed answer, so the player stays eligible
            // for tests.
            Assert.True(ABTest.Configuration!.IsUserEligible);
            Assert.Equal(0, watcher.Count);
        }
        Assert.False(Directory.Exists(Path.Combine(Home, "Analytics")));
        // Checked after the game is disposed, so that files written at shutdown are searched too.
        Assert.DoesNotContain(Directory.EnumerateFiles(Home, "*", SearchOption.AllDirectories), file => File.ReadAllText(file).Contains("Play.Tapped"));
    }

    [Fact]
    public void An_operator_sees_a_first_game_with_its_properties_and_its_group()
    {
        // Publishes the documents from the repository with debug logging spliced in, so the search
        // for the key and the device's UUID also covers the extra lines. If "TrackSession" were
        // missing from a document, Replace would change nothing and raise no error.
        foreach (string key in (string[])["Amplitude", "ABTest"])
            m_Server.Publish(key, File.ReadAllText(Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "documents", key + ".json")).Replace("\"TrackSession\"", "\"DebugLogging\": true, \"TrackSession\""));
        using (var game = Start())
        {
            Play(game);
            Flush(game);
            Assert.DoesNotContain(game.Lines.Concat(m_Server.Lines), line => line.Contains(AnalyticsServer.KEY) || line.Contains(HardwareManager.Instance.UUID));
        }
        string[] story = ["Session.Start", "FirstLaunch", "ABTest_DetailsUpdated", "NewInstall", "Play.Tapped", "Photo.Saved"];
        // Other events may lie in between, but the filter keeps repeats, so each of these must
        // arrive exactly once and in this order.
        Assert.Equal(story, m_Server.EventNames.Where(story.Contains));
        Assert.Contains("analytics: FirstLaunch FIRST_LAUNCH_DATE=01/06/2026", m_Server.Lines);
        var properties = m_Server.Events.Single(entry => $"{entry["name"]}" == "Photo.Saved")["properties"]!;
        string[] keys = ["INSTALL_DATE", "TOTAL_NB_SESSIONS", "IS_MUSIC_ENABLED", "PLATFORM", "ABTEST_NAME", "ABTEST_VARIANT", "ABTEST_DEVICE_LOCATION", "CONFIG_AMPLITUDE"];
        Assert.Equal(["01/06/2026", "1", "True", "Google", "SampleTest", "B", "US", "dataServer"], keys.Select(key => $"{properties[key]}"));
        Assert.Equal(8, properties.AsObject().Count(property => property.Key.StartsWith("MODULE_")));
        Assert.All(m_Server.Batches, batch => Assert.True((bool)batch["coppa"]! && batch["tracking"]!.AsObject().Count(option => (bool)option.Value!) == 8));

        using (var game = Start())
            Flush(game);
        // The counter goes on from the first run, while FirstLaunch is not reported a second time.
        Assert.Equal("2", $"{m_Server.Properties["TOTAL_NB_SESSIONS"]}");
        Assert.Single(m_Server.EventNames, "FirstLaunch");
        // The group travels in the "ab" parameter of the query: the first request has none to
        // name, and the last one names the group that an earlier answer assigned.
        var groups = m_Server.Requests.Where(request => request.Path == "/query").Select(request => JsonNode.Parse(request.Query["ab"])!["UserGroups"]!.AsArray()).ToList();
        Assert.Empty(groups[0]);
        Assert.Equal("SampleTest", $"{groups[^1].Single()!["Name"]}");
    }

    /// <summary>
    /// The four events meet a working server, one that is down, one that answers 500, and the end
    /// of the game. Each must arrive once and in the order of logging, although the later ones were
    /// held back at different stages.
    /// </summary>
    [Fact]
    public void What_is_played_while_the_server_fails_arrives_once_after_a_restart()
    {
        m_Server.Publish("Amplitude", Document());
        using (var game = Start())
        {
            KorvoTelemetry.LogEvent("Seen", null);
            Flush(game);
            m_Server.IsDown = true;
            KorvoTelemetry.LogEvent("Down", null);
            Flush(game);
            m_Server.IsDown = false;
            m_Server.Order("/analytics", 500);
            KorvoTelemetry.LogEvent("Failing", null);
            // Counted after the server is up again, so the next batch is the one that gets the
            // 500.
            int tries = m_Server.Batches.Count;
            game.RunOnlineUntil(() => m_Server.Batches.Count > tries);
            // Logged just before the game ends and without a flush, so it has to reach the next
            // run through the file.
            KorvoTelemetry.LogEvent("Last", null);
        }
        m_Server.Order("/analytics");
        using (var game = Start())
            Flush(game);
        string[] story = ["FirstLaunch", "Seen", "Down", "Failing", "Last"];
        Assert.Equal(story, m_Server.EventNames.Where(story.Contains));
    }

    /// <summary>
    /// The first run leaves an enabled document in Home. It may start reporting again only without
    /// a network; a server that is down while there is a network does not count as that, and a
    /// fresh answer replaces the kept document even when it is empty.
    /// </summary>
    [Theory]
    [InlineData("answers", true)]
    [InlineData("switched off", false)]
    [InlineData("emptied", false)]
    [InlineData("down", false)]
    [InlineData("no network", true)]
    public void A_document_from_the_last_run_counts_only_when_no_answer_can_come(string server, bool expected)
    {
        m_Server.Publish("Amplitude", Document());
        Start().Dispose();
        if (server is "switched off" or "emptied")
            m_Server.Publish("Amplitude", server == "emptied" ? "{}" : """{"Enabled": false}""");
        m_Server.IsDown = server == "down";

        // the system takes its time to tell whether there is a network
        using var game = new TestEngine(new EngineOptions { DataFolder = Home });
        var start = GameStart.With(m_Server.Servers);
        // The waiting step is added behind the game's own steps, so the start is held until the
        // network kind is set below.
        game.Engine.Start(start with { BeforeFirstScene = [.. start.BeforeFirstScene, Network.AwaitSystem] });
        game.RunOnline(0.5);
        Network.Kind = server == "no network" ? NetworkKind.None : NetworkKind.Local;
        game.RunOnline(4);
        Assert.Equal(expected, AmplitudeWrapper.Initialized);
    }

    [Fact]
    public void Reporting_that_began_without_a_network_ends_when_the_server_takes_its_document_back()
    {
        m_Server.Publish("Amplitude", Document());
        Start().Dispose();
        m_Server.Publish("Amplitude", "{}");
        var start = GameStart.With(m_Server.Servers);
        // The network is taken away in the last step before the first scene, so the kept document
        // is what starts reporting.
        using var game = new TestGame(Home, start: start with { BeforeFirstScene = [.. start.BeforeFirstScene, () => Network.Kind = NetworkKind.None] });
        game.RunOnline(0.5);
        Assert.True(AmplitudeWrapper.Initialized);

        Network.Kind = NetworkKind.Local;
        // With the network back, the request is answered by the empty document, which switches
        // reporting off in the running game.
        game.RunOnlineUntil(() => !AmplitudeWrapper.Configuration.Enabled);
        KorvoTelemetry.LogEvent("Late", null);
        Flush(game);

        Assert.DoesNotContain("Late", m_Server.EventNames);
    }

    /// <summary>
    /// The game has already had its answer when the new document is published, so it goes on
    /// reporting, and the collecting side still accepts what it sends.
    /// </summary>
    [Fact]
    public void What_a_running_game_reports_arrives_after_reporting_was_switched_off()
    {
        m_Server.Publish("Amplitude", Document());
        using var game = Start();
        m_Server.Publish("Amplitude", """{"Enabled": false}""");
        KorvoTelemetry.LogEvent("Late", null);
        Flush(game);
        Assert.Contains("Late", m_Server.EventNames);
    }

    [Fact]
    public void A_game_that_ships_an_address_needs_no_data_server_and_loses_no_first_launch()
    {
        m_Server.Publish("Amplitude", Document());
        using var game = new TestGame(Home);
        game.Run(1);
        // The game has run for a second without an address before this, so the first launch has to
        // be remembered until the client can start.
        AmplitudeWrapper.Configuration.LoadFromJsonString(Document(""", "UseID": false, "TrackingOptions": {"disableCity": false}"""));
        Network.Kind = NetworkKind.Local;
        Flush(game);
        // Intersect drops repeats but keeps the order of arrival, so this proves that both came
        // and which was first, not how often.
        Assert.Equal(["FirstLaunch", "NewInstall"], m_Server.EventNames.Intersect(["FirstLaunch", "NewInstall"]));
        // With UseID off, the batch must carry some other user than the device's UUID.
        Assert.NotEqual(HardwareManager.Instance.UUID, $"{m_Server.Batches[0]["user"]}");
        Assert.Equal(["disableCity"], m_Server.Batches[0]["tracking"]!.AsObject().Where(option => !(bool)option.Value!).Select(option => option.Key));
    }

    /// <summary>
    /// A list that is absent or null is reset, so all names but blocked ones pass. A whitelist
    /// compares case and admits nothing else, and the blacklist wins where both name an event. A
    /// value of the wrong kind leaves the earlier lists standing, even when the other list is
    /// valid, as in the last row.
    /// </summary>
    [Theory]
    [InlineData("", "Play.Tapped play.tapped DEBUG Home")]
    [InlineData(""", "TelemetryWhitelist": ["Play.Tapped"]""", "Play.Tapped")]
    [InlineData(""", "TelemetryWhitelist": null, "TelemetryBlacklist": ["DEBUG"]""", "Play.Tapped play.tapped Home")]
    [InlineData(""", "TelemetryWhitelist": ["Play.Tapped", "DEBUG"], "TelemetryBlacklist": ["DEBUG"]""", "Play.Tapped")]
    [InlineData(""", "TelemetryWhitelist": [null]""", "")]
    [InlineData(", \"TelemetryWhitelist\": \"Play.Tapped\"", "Home")]
    [InlineData(""", "TelemetryWhitelist": [], "TelemetryBlacklist": {"DEBUG": true}""", "Home")]
    public void The_lists_choose_the_events_and_a_list_that_is_none_changes_nothing(string lists, string expected)
    {
        using var engine = new TestEngine();
        // Sets an earlier state that differs from the other results, so "Home" alone shows that
        // the second document did not change the lists.
        AmplitudeWrapper.Configuration.LoadFromJsonString("""{"TelemetryWhitelist": ["Home"]}""");
        AmplitudeWrapper.Configuration.LoadFromJsonString($$"""{"Enabled": false {{lists}}}""");
        var service = TelemetryServiceManager.GetService<AmplitudeTelemetryService>()!;
        Assert.Equal(expected, string.Join(' ', "Play.Tapped play.tapped DEBUG Home".Split(' ').Where(service.CanLogEvent)));
    }

    /// <summary>
    /// The empty list holds back events but not properties, and it is kept for the next run like
    /// other documents.
    /// </summary>
    [Fact]
    public void An_empty_list_of_services_lets_no_event_out_until_it_is_taken_back()
    {
        m_Server.Publish("Amplitude", Document());
        m_Server.Publish("Telemetry", """{"ListOfServices": []}""");
        using (var game = Start())
            Flush(game);

        // no answer comes, and the kept "Amplitude" document starts the client
        using (var game = new TestGame(Home, m_Server.Servers with { Configurations = "" }))
        {
            game.RunOnline(3);
            Flush(game);
        }
        // The count of 2 proves that the client did run and send in the second game, so the
        // missing events were held back by the list and not by a client that never started.
        Assert.Equal("2", $"{m_Server.Properties["TOTAL_NB_SESSIONS"]}");
        Assert.Empty(m_Server.Events);

        m_Server.Publish("Telemetry", "{}");
        using (var game = Start())
        {
            KorvoTelemetry.LogEvent("Seen", null);
            Flush(game);
        }
        Assert.Contains("Seen", m_Server.EventNames);
    }

    [Fact]
    public void With_events_switched_off_only_properties_are_sent()
    {
        // Replace needs the exact text from Document, including the space after the colon;
        // otherwise events would stay switched on.
        m_Server.Publish("Amplitude", Document().Replace("\"TelemetryEnabled\": true", "\"TelemetryEnabled\": false"));
        using var game = Start();
        KorvoTelemetry.LogEvent("Play.Tapped", null);
        Flush(game);
        Assert.Empty(m_Server.Events);
        Assert.Equal("1", $"{m_Server.Properties["TOTAL_NB_SESSIONS"]}");
    }
}
