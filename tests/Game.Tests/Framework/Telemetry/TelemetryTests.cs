/*
 * Checks the telemetry facade, its services, properties, contexts and the reports of single
 * features through what a TelemetryListener hears. Most tests create the listener, drive a static
 * class and compare the recorded lines exactly, so an additional event fails them as surely as a
 * missing one. Where other events may come in between, the lines are filtered first. Tests of the
 * queue and of the properties create the listener late, to see what is handed to a service that
 * comes afterwards.
 */
using Korvo.Core.Metadata;
using KorvoStudios.SaveManagerModule.Telemetry;
using KorvoStudios.Telemetry.Services;
using UserPreferences = KorvoStudios.Settings.Configurations.UserPreferences;

namespace Game;

public sealed class TelemetryTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each has its own engine. The
    /// asserted lists and totals come from static classes, so nothing may carry over from one case
    /// to the next.
    /// </summary>
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>
    /// Records like its base class but is disabled from its constructor on, so it can't hear an
    /// event before a test wakes it.
    /// </summary>
    private sealed class SleepyTelemetryService : TelemetryListener
    {
        public SleepyTelemetryService() => SetEnabled(false);
    }

    [Fact]
    public void Buttons_report_what_was_done_and_what_will_come_of_it()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        var toggle = new SceneObject("Toggle").Add(new KUIToggle());
        toggle.Owner.Add(new TelemetryButtonEffect { m_EventName = "Music", m_LogSelectedEvent = true, m_LogReleasedEvent = true });
        // With only the release flag set, the selection is not logged for this effect, and without
        // the user type its name lacks the "Paid." in front.
        toggle.Owner.Add(new TelemetryButtonEffect { m_EventName = "Plain", m_LogReleasedEvent = true, m_PrependUserType = false });
        toggle.OnSelect();
        toggle.OnSubmit();
        Assert.Equal(["Paid.Music_Selected(Toggled=True)", "Paid.Music_Released(Toggled=False)", "Plain_Released(Toggled=False)"], listener.Heard);
    }

    [Theory]
    [InlineData("Play..Tapped", "Play.UNKNOWN.Tapped")]
    [InlineData("..x", "UNKNOWN.UNKNOWN.x")]
    [InlineData("a..", "a.UNKNOWN.UNKNOWN")]
    [InlineData(".a.", ".a.")]
    [InlineData("", "")]
    public void Gaps_in_a_name_are_filled(string name, string expected)
    {
        // Two dots in a row set off the filling, and then each empty part becomes UNKNOWN: "a.."
        // splits into "a" and two empty parts and gives "a.UNKNOWN.UNKNOWN". A name like ".a." has
        // no such pair and stays as it is, though its ends are empty too.
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        KorvoTelemetry.LogEvent(name, null);
        Assert.Equal([expected], listener.Heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_happened_before_a_service_came_reaches_it_as_it_was(bool isInitializedFirst)
    {
        // not a first start, which would be reported too
        Preferences.SetInt("FirstLaunch", 0);
        var parameters = new Dictionary<string, string> { ["n"] = "1" };
        KorvoTelemetry.LogEvent("First", parameters);
        // The queued event must keep n=1, so the queue may not hold on to the caller's dictionary.
        parameters["n"] = "2";
        KorvoTelemetry.LogEvent("Secret", null);
        KorvoTelemetry.LogDebug("Kind", null);
        // A TYPE given by the caller wins over the one that LogDebug makes from its first
        // argument.
        KorvoTelemetry.LogDebug("Kind", new() { ["TYPE"] = "own" });
        // Together with the four events before, this overfills the queue. The oldest are kept and
        // the rest is dropped, which is why "First" still leads the list.
        for (int i = 0; i < 200; i++)
            KorvoTelemetry.LogEvent("Many", null);

        // Both orders must give the same result: a service that comes after initialization gets
        // the backlog too.
        if (isInitializedFirst)
            KorvoTelemetry.Initialize();
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        KorvoTelemetry.Initialize();
        Assert.Equal(["First(n=1)", "DEBUG(TYPE=Kind)", "DEBUG(TYPE=own)", "Many"], listener.Heard.Take(4));
        // One less than the limit, because "Secret" took a place in the queue and was then refused
        // by the listener's CanLogEvent.
        Assert.Equal(KorvoTelemetry.MAX_QUEUED_EVENTS - 1, listener.Heard.Count);

        // With the backlog delivered, an event goes through at once and is not held back by the
        // limit that was reached.
        KorvoTelemetry.LogEvent("Late", null);
        Assert.Equal("Late", listener.Heard[^1]);
    }

    [Fact]
    public void Developers_can_collect_the_names_of_all_events()
    {
        // Logged before collection is switched on, so it must not count.
        KorvoTelemetry.LogEvent("Unseen", null);
        KorvoTelemetry.Configuration.IsEventNameCollectionEnabled = true;
        KorvoTelemetry.LogEvent("Play.Tapped", null);
        KorvoTelemetry.StartTimedEvent("Play.Timer", null);
        KorvoTelemetry.EndTimedEvent("Play.Timer", null);
        // Three calls but two names: the start and the end of a timer share one.
        Assert.Equal(2, KorvoTelemetry.GetTotalEventCounts());

        // a document can't leave it switched on in the hands of players
        KorvoTelemetry.Configuration.LoadFromJsonString("""{"EnableEventNameCollection":true}""");
        KorvoTelemetry.LogEvent("Unseen", null);
        // Puts one more name into the saved file, as if left by an earlier run. Replace touches
        // each opening brace, so this works only while the file is one flat object.
        File.WriteAllText(KorvoTelemetry.GetTelemetryEventsFilePath(), File.ReadAllText(KorvoTelemetry.GetTelemetryEventsFilePath()).Replace("{", "{\"Older\":true, "));
        KorvoTelemetry.Initialize();
        // Initialization adds the names in the file to the known ones: the two from above and
        // "Older". "Unseen" is still missing, as the loaded document did not keep collection on.
        Assert.Equal(3, KorvoTelemetry.GetTotalEventCounts());
    }

    [Fact]
    public void A_service_that_sleeps_keeps_the_first_21_events()
    {
        var sleeper = TelemetryServiceManager.CreateService<SleepyTelemetryService>();
        // Nine more than the service keeps: 22 to 30 are dropped, not the oldest ones.
        for (int i = 1; i <= 30; i++)
            KorvoTelemetry.LogEvent($"{i}", null);
        // The service has to be enabled before the flush, which then hands over the events in
        // their order.
        sleeper.SetEnabled(true);
        sleeper.LogPendingEventAndFlush();
        Assert.Equal(21, sleeper.Heard.Count);
        Assert.Equal("21", sleeper.Heard[^1]);
        // Once flushed, the service takes no more events into its queue.
        Assert.False(sleeper.CanQueueEvents);
    }

    [Fact]
    public void Only_active_services_hear_events_but_all_hear_how_long_things_take()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        var sleeper = TelemetryServiceManager.CreateService<SleepyTelemetryService>();
        // There is one instance for each service type, so asking again must not make a second one
        // that would hear everything twice.
        Assert.Same(sleeper, TelemetryServiceManager.CreateService<SleepyTelemetryService>());
        TelemetryServiceManager.UpdateActiveServices(["Sleepy"], useAllServices: false);
        Assert.Equal([sleeper], TelemetryServiceManager.ListOfServices);

        // Nobody hears this one: the listener is no longer in the list, and the sleeper is in it
        // but disabled.
        KorvoTelemetry.LogEvent("Play.Tapped", null);
        KorvoTelemetry.StartTimedEvent("Play.Timer", null);
        KorvoTelemetry.EndTimedEvent("Play.Timer", null);
        KorvoTelemetry.AddUserProperty("coins", []);
        // Timed events go past both the list and the enabled state, whereas "add coins" reaches
        // only the service in the list.
        Assert.Equal(["start Play.Timer", "end Play.Timer"], listener.Heard);
        Assert.Equal(["start Play.Timer", "end Play.Timer", "add coins"], sleeper.Heard);
    }

    [Fact]
    public void Properties_are_sent_as_they_are_now_and_texts_count_more_than_functions()
    {
        int taps = 1;
        KorvoTelemetry.SetUserProperty("taps", () => $"{taps}");
        KorvoTelemetry.SetUserProperty("both", () => "function");
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        // Changed after the function was registered: the expected "2" shows that it is called at
        // the push and its result not kept from before.
        taps = 2;
        // Keys are compared without regard to case, so this is the same property as "both", and
        // the text hides the function.
        KorvoTelemetry.SetUserProperty("Both", "text");
        // A number is sent as text, and a null value is not sent at all.
        KorvoTelemetry.SetUserProperties(new Dictionary<string, object?> { ["size"] = 3, ["none"] = null });
        Assert.Equal(("2", "text", "3"), (listener.Properties["TAPS"], listener.Properties["BOTH"], listener.Properties["SIZE"]));
        // Has to take away the text and the function behind it, or "function" would show up at the
        // next push.
        TelemetryServiceManager.RemoveUserProperty("both");
        // The listener may hold default properties as well, so only the four keys of this test are
        // compared.
        Assert.Equal(["SIZE", "TAPS"], listener.Properties.Keys.Intersect(["BOTH", "NONE", "SIZE", "TAPS"]).Order());
        Assert.Equal(["properties", "properties"], listener.Heard);
    }

    [Theory]
    [InlineData(null, "0")]
    [InlineData("some day", "0")]
    [InlineData(3.5, "3")]
    public void The_days_since_the_last_start_are_counted_once_a_run(object? last, string expected)
    {
        const string key = "DefaultDynamicUserProperties.LastLaunchDate";
        // A number becomes a date that many days ago, a text is stored as it is, and null leaves
        // the preference unset like a first start.
        if (last != null)
            Preferences.SetText(key, last is double days ? Time.LocalNow.AddDays(-days).ToInvariantText() : (string)last);
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        UserPreferences.MusicEnabledKey = "Music";
        UserPreferences.MusicEnabled = false;
        KorvoTelemetry.UpdateUserProperties();
        // Only full days count, so 3.5 gives 3. A missing or unreadable date gives 0 and no
        // failure.
        Assert.Equal((expected, "False", "Unknown"), (listener.Properties["NB_DAYS_SINCE_LAST_LOGIN"], listener.Properties["IS_MUSIC_ENABLED"], listener.Properties["LANGUAGE"]));
        // The stored date moves on to now, so the next run counts from this one.
        Assert.Equal(Time.LocalNow.ToInvariantText(), Preferences.GetText(key));
    }

    [Fact]
    public void A_property_that_sets_others_while_it_is_read_breaks_no_push()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        KorvoTelemetry.SetUserProperty("outer", () =>
        {
            // This adds a property while the push is going through them. A .NET collection that
            // grows under foreach can throw, so the push must not walk the live one. The new
            // property has to arrive as well.
            KorvoTelemetry.SetUserProperty("inner", () => "2");
            return "1";
        });
        Assert.Equal(("1", "2"), (listener.Properties["OUTER"], listener.Properties["INNER"]));
    }

    [Theory]
    [InlineData("""{"ListOfServices": ["Amplitude"]}""", 1)]
    [InlineData("""{"ListOfServices": []}""", 0)]
    [InlineData("""{"TimerCutoff": 5}""", 2)]
    public void A_document_chooses_the_services(string document, int expected)
    {
        TelemetryServiceManager.CreateService<TelemetryListener>();
        // The choice has to be loaded before AmplitudeWrapper.Load, and it also applies to the
        // listener that already exists.
        KorvoTelemetry.Configuration.LoadFromJsonString(document);
        AmplitudeWrapper.Load();
        // A list admits only the services it names, and an empty one admits none. A document
        // without the list restricts nothing, so the listener and the service brought by Load both
        // count.
        Assert.Equal(expected, TelemetryServiceManager.ListOfServices.Count);
    }

    [Fact]
    public void The_versions_of_the_named_modules_become_properties()
    {
        // Has to be registered before ProjectMetadata.Instance is first read, as the next line
        // already needs it.
        Resources.Add("Metadata/ProjectMetadata", () => new ProjectMetadata());
        ProjectMetadata.Instance!.ModulesMetadata =
        [
            new("AgeGate", SerializableVersion.Parse("1.3.0")),
            new("Extra", SerializableVersion.Parse("1.3.0"), SerializableVersion.Parse("4.2")),
            new("Unnamed", SerializableVersion.Parse("1.0")),
        ];
        KorvoTelemetry.Configuration.LoadFromJsonString("""{"ModulesUserProperties": ["Extra", "", "Missing"]}""");
        new KorvoTelemetryWrapperPostInitializationAction().Invoke();
        // AgeGate appears without being in the document, so the document adds to a set of names
        // and does not replace it. "Unnamed" is in neither and "Missing" has no metadata, so both
        // are left out. Where a module has a second version, that one is written first: 4.2_1.3.0.
        Assert.Equal(["MODULE_AGEGATE=1.3.0", "MODULE_EXTRA=4.2_1.3.0"],
            TelemetryServiceManager.UserProperties.Where(pair => pair.Key.StartsWith("MODULE_")).Select(pair => $"{pair.Key}={pair.Value}"));
    }

    [Fact]
    public void A_failure_of_the_save_store_does_not_tell_who_the_user_is()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        // The message holds two paths that could give away a user name. The data folder must come
        // out as <data> even where it lies inside the home folder.
        SaveManagerTelemetry.SendException("Save", default, new IOException($"'{Folders.Data}/a' and '{home}/b' are locked."));
        // A home folder of one character, such as "/", can't be replaced sensibly, so there only
        // the data path is checked.
        Assert.Contains(home.Length > 1 ? "'<data>/a' and '<home>/b' are locked." : "'<data>/a'", listener.Heard[^1]);
    }

    [Fact]
    public void A_screen_logs_its_events_when_it_closes()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        var main = new TelemetryContext("Main", true);
        var popup = new TelemetryContext("Popup", true);
        KorvoTelemetry.StartContext(main);
        KorvoTelemetry.StartContext(popup);
        // Contexts are nested, and the full name runs from the outermost to the innermost with a
        // dot after each.
        Assert.Equal("Main.Popup.", KorvoTelemetry.GetFullContext());
        main.AddEvent(new TelemetryEvent("outer"));
        popup.AddEvent(new TelemetryEvent("lost"));
        // A unique event pushes out what its context had collected, so "lost" is not reported.
        popup.AddEvent(new TelemetryEvent("inner", isUniqueEvent: true));

        // Ends only the innermost context. "outer" belongs to Main and has to wait.
        KorvoTelemetry.EndContext();
        Assert.Equal(["inner()"], listener.Heard);
        Assert.Same(main, KorvoTelemetry.GetCurrentContext());
        // Clearing throws contexts away with their events, so "outer" is not logged, and ending a
        // context when none is open does nothing.
        KorvoTelemetry.ClearContext();
        KorvoTelemetry.EndContext();
        Assert.Equal(["inner()"], listener.Heard);
    }

    [Fact]
    public void The_first_start_and_the_installation_are_reported_once()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        KorvoTelemetry.Initialize();
        // Called twice on top of the initialization, and still each event may appear only once.
        listener.LogInitEvents();
        listener.LogInitEvents();
        // The expected dates are fixed, so this counts on the engine's clock and not on that of
        // the machine. Pushes of properties are filtered out, since their number is not the point
        // here.
        Assert.Equal(["FirstLaunch(FIRST_LAUNCH_DATE=01/06/2026)", "NewInstall(NEW_INSTALL_DATE=01/06/2026)"], listener.Heard.Where(line => line != "properties"));
    }

    [Fact]
    public void A_gate_reports_what_was_collected_around_it()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, AgeGateTelemetry.SETTINGS_NAME);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, "SHAPE");
        AgeGateTelemetry.AttemptAgeGate();
        // What nobody set is still reported with a default: "Unknown", "N/A", "NotCrossPromo" or
        // 0, depending on the property.
        Assert.Equal("AttemptGate(app_currently_installed=N/A, app_name=Settings, attempt_correct_answer=NotCrossPromo, attempt_images=NotCrossPromo, "
            + "attempt_result=Unknown, attempts=0, creative_name=NotCrossPromo, duration=Unknown, entry_point=Unknown, entry_point_details=N/A, "
            + "gate_type=SHAPE, hub_type=NotCrossPromo)", listener.Heard[^1]);

        // After clearing, the counts must be back at 0 and not be left out.
        AgeGateTelemetry.ClearAgeGateTelemetry();
        AgeGateTelemetry.CloseExitGate();
        Assert.Contains("attempts=0, ", listener.Heard[^1]);
        Assert.Contains("parent_position_number=0", listener.Heard[^1]);

        AgeGateTelemetry.OpenGate();
        m_Engine.Run(3.5);
        AgeGateTelemetry.CloseGate();
        // The 3.5 seconds since OpenGate are cut to 3. The comma in the expected text keeps 3.5 or
        // 35 from passing.
        Assert.Contains("duration=3,", listener.Heard[^1]);
    }

    [Fact]
    public void A_passed_gate_is_reported_twice_and_the_first_age_once()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        for (int i = 0; i < 2; i++)
            KorvoStudios.AgeGates.Telemetry.TelemetryEvents.LogResult("MyAgeGate", "", AgeGate.eChallengeType.AGE, AgeGate.eResult.SUCCESS, i, "Home");
        const string details = "(Age Gate Result=Success, Challenge Type=AGE, Failed Attempts=";
        // Each success is logged under a name with the place and the challenge and again as plain
        // "AgeGate". The MixedGate pair follows only the first success.
        Assert.Equal(["Home.AgeGate.AGE.Success" + details + "0)", "AgeGate" + details + "0)", "MixedGate.UnderAge", "MixedGate(IsUnderage=True)",
            "Home.AgeGate.AGE.Success" + details + "1)", "AgeGate" + details + "1)"],
            listener.Heard.Where(line => line.Contains("Gate")));
    }

    [Theory]
    [InlineData("korvosplashscreen", "Intro.Korvo_Started|Intro.Korvo_Completed(result=skipped)|Intro.Korvo_Completed(result=not skipped)")]
    [InlineData("Intro", "Intro.Game_Started|Intro.Game_Completed(result=skipped)|Intro.Game_Completed(result=not skipped)")]
    [InlineData("Other", "")]
    public void Opening_films_are_reported(string film, string expected)
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        // The name of the film picks the event name, and an unknown film is not reported at all.
        // Both endings are played one after the other to see both results.
        KorvoStudios.Videos.Views.Telemetry.VideoPlayerViewTelemetry.OnPlaybackStarted(film);
        KorvoStudios.Videos.Views.Telemetry.VideoPlayerViewTelemetry.OnPlaybackSkipped(film);
        KorvoStudios.Videos.Views.Telemetry.VideoPlayerViewTelemetry.OnPlaybackCompleted(film);
        Assert.Equal(expected, string.Join('|', listener.Heard));
    }
}
