using static Game.HubButtonStage;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService.eKorvoNetworkHubButtonStatus;

namespace Game;

public sealed class HubButtonTests
{
    private const string THREE = """ "Apps": ["RAN", "CAK", "BAY"] """;
    private const string QUICK = """ "CycleStartDelayInSecs": 0, "AppCycleTimeInSecs": 1 """;
    private const string SPINNING = """ "ComplexAnimations": ["Icon_Spinner"] """;

    private static readonly string[] s_Animations = ["Icon_Sparkle", "Icon_Shine", "Icon_Spinner", "Icon_Punch", "Blurb_Wave", "Blurb_Balloon"];

    private static bool IsHubShown => AdvertisementHelper.IsAdBeingDisplayed;

    private static Vector2 Place => SceneObject.Find("HubButtonFace")!.Transform.Position is var at ? new(at.X, at.Y) : default;

    /// <summary>As at the next visit to the screen.</summary>
    private static void ShowAnew(HubButtonStage stage)
    {
        Manager.RemoveKorvoNetworkHubButton(clearCache: true);
        Manager.ShowHubButton("MainMenu");
        stage.Game.RunOnlineUntil(Manager.IsKorvoNetworkHubButtonVisible);
    }

    [Fact]
    public void An_icon_that_only_the_button_names_is_fetched_once()
    {
        using var stage = new HubButtonStage("\"Apps\": [\"CAK\"]");
        HubGame.PublishCampaign(stage.Server, "RAN");
        stage.Start();
        stage.Start();
        Assert.Single(stage.Server.Requests, request => request.Path.Contains("CAK_icon"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_button_opens_the_grid_and_only_a_passed_gate_the_store(bool hasOwnGate)
    {
        using var stage = new HubButtonStage($"{THREE}, \"UseButtonAgeGate\": {(hasOwnGate ? "true" : "false")}");
        stage.Start();
        var game = stage.Game;
        var events = new List<string>();
        Manager.OnKorvoNetworkHubButtonOpening += () => events.Add("opening");
        Manager.OnKorvoNetworkHubButtonFinished += () => events.Add("finished");
        Assert.Equal([WILL_DISPLAY, SLIDING_IN, DISPLAYED], stage.Statuses);
        Assert.Equal("DisplayKNButton(button_animation=Blurb_Wave, entry_point=LandingPage, list_icon_displayed=RAN,CAK,BAY, location=MainMenu, nb_icon_displayed=3)",
            stage.Heard("DisplayKNButton").Single());

        if (hasOwnGate)
        {
            stage.TapButton();
            game.Hit(Key.Escape);
            game.RunOnline(2);
            Assert.Equal((false, "finished"), (IsHubShown, events.Single()));
            events.Clear();
            stage.TapButton();
            game.PassGate();
            game.RunOnline(1);
        }
        else
        {
            stage.TapButton();
        }
        Assert.Equal((true, eHubTrigger.HUB_BUTTON_TAPPED), (IsHubShown, KorvoNetworkHubWrapper.HubTrigger));
        Assert.Single(stage.Heard("KorvoNetworkHubButton.RAN_Tapped"));

        game.Tap(150f, 240f);
        game.RunOnline(1);
        game.Hit(Key.Escape);
        game.RunOnline(1);
        Assert.Equal((true, 0), (IsHubShown, stage.Opened.Count));
        game.Tap(150f, 240f);
        game.RunOnline(1);
        game.PassGate();
        Assert.Matches(@"/store/apps/details\?id=com\.korvo\.quenbyscakeshop&utm_campaign=KN_MIR", stage.Opened.Single());

        game.Tap("CloseHub");
        game.RunOnline(2);
        Assert.Equal(["opening", "finished"], events);
        Assert.Equal((false, eHubTrigger.NONE, 0), (IsHubShown, KorvoNetworkHubWrapper.HubTrigger, KorvoNetworkService.User!.UserTelemetry.TotalAdsSeen));
        Assert.Contains(stage.Listener.Heard, line => line.StartsWith("Close", StringComparison.Ordinal) && line.Contains("icon_button_tapped=RAN") && line.Contains("button_animation=Blurb_Wave"));

        stage.TapButton();
        Assert.True(hasOwnGate ? Parent.IsGateOpen : IsHubShown);
        Assert.Empty(stage.Game.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_counts_for_the_app_that_she_saw_though_the_icons_go_on_changing(bool hasOwnGate)
    {
        using var stage = new HubButtonStage($"{THREE}, {SPINNING}, \"UseButtonAgeGate\": {(hasOwnGate ? "true" : "false")}", QUICK);
        stage.Start();
        stage.Game.StepUntil(() => Shown != HubButton!.GetCurrentImage());
        string? seen = Shown;
        stage.TapButton();
        if (hasOwnGate)
        {
            stage.Game.StepUntil(() => Shown != seen);
            stage.Game.PassGate();
        }
        Assert.Equal($"KorvoNetworkHubButton.{seen}_Tapped(location=MainMenu)", stage.Listener.Heard.Single(line => line.Contains("_Tapped(")));
    }

    [Fact]
    public void It_follows_the_screens_and_the_network()
    {
        using var stage = new HubButtonStage();
        stage.Start();
        Assert.Equal(new(-334f, 462f), Place);
        stage.GoTo("ACTION_GO_TO_DRESSUP");
        Assert.Equal(new(-334f, 226f), Place);
        Assert.Single(SceneObject.FindAll<KorvoNetworkHubButton>());
        var icon = HubButton!.m_ButtonRenderer!.SharedMaterial!.MainTexture;

        Network.Kind = NetworkKind.None;
        stage.Game.RunOnline(1);
        Assert.Equal((null, false), (HubButton, icon.Exists()));
        Network.Kind = NetworkKind.Local;
        stage.Game.RunOnlineUntil(Manager.IsKorvoNetworkHubButtonVisible);
        stage.TapButton();
        Assert.True(IsHubShown);
        stage.Game.Tap("CloseHub");
        stage.Game.RunOnline(1);

        // under a message the network goes and comes too
        stage.GoTo("GO_TO_PHOTO_FUN");
        stage.GoTo("GO_TO_DIALOG_PROMPT");
        foreach (var kind in new[] { NetworkKind.None, NetworkKind.Local })
        {
            Network.Kind = kind;
            stage.Game.RunOnline(1);
        }
        stage.Game.Hit(Key.Escape);
        stage.Game.RunOnline(2);
        Assert.True(Manager.IsKorvoNetworkHubButtonVisible());

        stage.GoTo("GO_TO_SETTINGS", awaitsButton: false);
        foreach (var kind in new[] { NetworkKind.None, NetworkKind.Local })
        {
            Network.Kind = kind;
            stage.Game.RunOnline(2);
            Assert.Null(HubButton);
        }
        Assert.Empty(stage.Game.Errors);
    }

    [Fact]
    public void A_poster_that_came_unasked_is_counted_and_leaves_the_button_working()
    {
        using var stage = new HubButtonStage();
        stage.Server.Publish("KorvoNetworkHub", """
            {"Enabled": true, "InterstitialsFirstRun": true, "Locations": [{"Enabled": true, "Location": "Launch", "Type": "Interstitial", "PaidFrequency": -1}]}
            """);
        stage.Start(awaitsButton: false);
        Assert.Equal((true, eHubTrigger.AUTOMATIC), (IsHubShown, KorvoNetworkHubWrapper.HubTrigger));
        stage.TapButton();
        Assert.Empty(stage.Heard("KorvoNetworkHubButton.ButtonTapped"));

        stage.Game.Tap("CloseHub");
        stage.Game.RunOnline(1);
        stage.TapButton();
        Assert.Equal((true, 1, 1), (IsHubShown, stage.Heard("OpenHub").Count, KorvoNetworkService.User!.UserTelemetry.TotalAdsSeen));
    }

    [Fact]
    public void Where_a_parent_has_switched_it_off_no_poster_that_may_come_all_the_same_brings_it_back()
    {
        using var stage = new HubButtonStage(THREE);
        stage.Server.Publish("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": ["KorvoNetworkHub"], "CanToggleAdvertisement": true}""");
        stage.Server.Publish("KorvoNetworkHub", """
            {"Enabled": true, "InterstitialsFirstRun": true, "Locations": [{"Enabled": true, "Location": "Activity", "Type": "Interstitial", "PaidFrequency": -1, "IsWhiteListed": true}]}
            """);
        stage.Start(awaitsButton: false, before: () => KorvoStudios.Settings.Configurations.UserPreferences.AdvertisementsEnabled = false);
        bool isReady = false;
        AdvertisementHelper.OnPreloadResult += (success, _) => isReady |= success;
        AdvertisementHelper.PreloadAdvertisement("Activity", true);
        stage.Game.RunOnlineUntil(() => isReady);
        stage.Game.RunOnline(1);
        Assert.Null(HubButton);
    }

    [Fact]
    public void A_popup_covers_it_and_a_saved_picture_lacks_it()
    {
        using var stage = new HubButtonStage(THREE);
        stage.Start();
        stage.GoTo("ACTION_GO_TO_DRESSUP");
        Assert.Equal(0, CameraManager.Instance.MainCamera!.LayerMask & (1 << HubButton!.m_ButtonRenderer!.Owner.Layer));
        stage.GoTo("GO_TO_AGE_GATE");
        stage.TapButton();
        Assert.Empty(stage.Heard("KorvoNetworkHubButton.ButtonTapped"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tap_that_came_to_nothing_does_not_open_the_hub_later(bool hasPreloadFailed)
    {
        using var stage = new HubButtonStage(THREE);
        stage.Start();
        if (hasPreloadFailed)
        {
            AdvertisementHelper.Configuration.ListOfDisabledLocations.Add("MainMenuHubButton");
            stage.TapButton();
            AdvertisementHelper.Configuration.ListOfDisabledLocations.Clear();
        }
        else
        {
            KorvoNetworkHubAdService.ClearHubButtonAdCache();
            Manager.OpenKorvoNetworkHub();
            Manager.RemoveKorvoNetworkHubButton(clearCache: true);
        }
        Assert.Equal(eHubTrigger.NONE, KorvoNetworkHubWrapper.HubTrigger);

        Manager.ShowHubButton("MainMenu");
        stage.Game.RunOnline(3);
        Assert.Equal((false, true), (IsHubShown, Manager.IsKorvoNetworkHubButtonVisible()));
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(144, false)]
    [InlineData(30, true)]
    public void Every_effect_changes_the_icon_once_a_turn_at_any_frame_rate(int framesPerSecond, bool isTimeStopped)
    {
        using var stage = new HubButtonStage($"\"Apps\": [\"RAN\", \"korvoicon\", \"CAK\"], \"ComplexAnimations\": [\"{string.Join("\", \"", s_Animations)}\"]", QUICK);
        stage.Server.Publish("KorvoNetworkCreatives", """
            {"Creatives": {"RAN": {"IconURI": [{"URI": "RAN_icon_square.png"}]}, "CAK": {"IconURI": [{"URI": "CAK_icon_square.png"}]},
                "korvoicon": {"IconURI": [{"URI": "BAY_icon_square.png"}]}}}
            """);
        stage.Start(before: () =>
        {
            var all = FrameworkSettings.Instance!;
            all.Settings = [.. all.Settings, new KorvoNetworkHubButtonSettings { UseUnscaledTime = isTimeStopped }];
        });

        foreach (string animation in s_Animations)
        {
            Assert.Equal((animation, "RAN"), (KorvoNetworkHubButtonManager.CurrentButtonAnimationName, Shown));
            var seen = new List<string?>();
            var icon = HubButton!.m_ButtonRenderer!.SharedMaterial!.MainTexture;
            Time.Scale = isTimeStopped ? 0f : 1f;
            for (int frame = 0; frame < 20 * framesPerSecond && seen.Count < 4; frame++)
            {
                ((ManualClock)Engine.Current.Clock).Advance(1.0 / framesPerSecond);
                Engine.Current.Step();
                if (icon.Exists())
                    continue;
                icon = HubButton.m_ButtonRenderer.SharedMaterial.MainTexture;
                seen.Add(Shown);
            }
            Time.Scale = 1f;
            Assert.Equal($"{animation}: BAY CAK RAN BAY", $"{animation}: {string.Join(' ', seen)}");
            ShowAnew(stage);
        }
        Assert.Empty(stage.Game.Errors);
    }

    [Fact]
    public void The_first_icon_stays_longer_and_the_next_start_goes_on_from_there()
    {
        using var stage = new HubButtonStage($"{THREE}, {SPINNING}, \"CycleType\": \"resumecycle\"", """ "CycleStartDelayInSecs": 6, "AppCycleTimeInSecs": 2 """);
        stage.Start();
        stage.Game.Run(6.5);
        Assert.Equal("RAN", Shown);
        stage.Game.Run(2);
        Assert.Equal("CAK", Shown);
        stage.Game.Run(2);
        Assert.Equal(("BAY", Vector3.One), (Shown, HubButton!.Transform.LocalScale));

        stage.Start();
        Assert.Equal("BAY", Shown);
        stage.Publish($"\"Apps\": [\"SNO\", \"RAN\"], \"CycleType\": \"ResumeCycle\"");
        stage.Start();
        Assert.Equal("SNO", Shown);
    }

    [Fact]
    public void Apps_whose_icons_are_missing_or_damaged_are_passed_over()
    {
        using var stage = new HubButtonStage($"\"Apps\": [\"NOBODY\", \"RAN\", \"CAK\", \"BAY\"], {SPINNING}", QUICK);
        stage.Server.PublishContent("prod/BAY_icon_square.png", [1, 2, 3]);
        stage.Start();
        var seen = new HashSet<string?>();
        for (int i = 0; i < 12; i++)
        {
            seen.Add(Shown);
            stage.Game.Run(0.5);
        }
        Assert.Equal(["RAN", "CAK"], seen);
    }

    [Theory]
    [InlineData(""" "Apps": [] """, "")]
    [InlineData(""" "Apps": ["NOBODY"], "ComplexAnimations": ["Icon_Punch"] """, "")]
    [InlineData(""" "Apps": ["RAN"], "ComplexAnimations": [] """, "Button Animation is not set")]
    [InlineData(""" "Apps": ["RAN"], "ComplexAnimations": ["Nothing"] """, "Failed to create KorvoNetworkHubButton button prefab (Prefabs/KorvoNetworkHubButton/Nothing).")]
    public void A_document_that_leaves_nothing_to_show_gives_no_button(string members, string error)
    {
        using var stage = new HubButtonStage(members);
        stage.Start(awaitsButton: false);
        Assert.True(!Manager.IsKorvoNetworkHubButtonVisible() && (HubButton == null || Place.X < -384f - 45f));
        Assert.Empty(stage.Heard("DisplayKNButton"));
        Assert.Equal(error != "", stage.Game.Errors.Any());
        Assert.All(stage.Game.Errors, line => Assert.EndsWith(error, line));
    }

    [Fact]
    public void Simple_and_complex_animations_take_turns_and_a_place_without_templates_gets_the_general_ones()
    {
        using var stage = new HubButtonStage();
        stage.Start();
        var names = new List<string>();
        for (int visit = 0; visit < 8; visit++, ShowAnew(stage))
            names.Add(KorvoNetworkHubButtonManager.CurrentButtonAnimationName);
        Assert.Equal(s_Animations[..4].Order(), names.Where((_, i) => i % 2 == 0).Order());
        Assert.Equal(["Blurb_Wave", "Blurb_Balloon", "Blurb_Wave", "Blurb_Balloon"], names.Where((_, i) => i % 2 == 1));

        Manager.RemoveKorvoNetworkHubButton(clearCache: true);
        Manager.Configuration!.Locations["Shop"] = Manager.Configuration.Locations["InGame"];
        Manager.ShowHubButton("Shop", new SceneObject("Shelf") { Transform = { Position = new(100f, -50f, 0f) } });
        stage.Game.RunOnlineUntil(Manager.IsKorvoNetworkHubButtonVisible);
        Assert.Equal((new(100f, -50f), 90f), (Place, Manager.KorvoNetworkHubButtonWidth));
    }

    [Theory]
    [InlineData("10,50", -300.6f, 231f)]
    [InlineData("10", -334f, 462f)]
    [InlineData("1,5,2", -334f, 462f)]
    [InlineData("NaN,x", -334f, 462f)]
    public void A_place_may_move_its_button_inward(string offset, float x, float y)
    {
        using var engine = new TestEngine();
        GameData.Register();
        var button = Resources.Load<Template>("Prefabs/KorvoNetworkHubButton/MainMenuIcon_Shine")!.Instantiate<KorvoNetworkHubButton>();
        button.InitializeButton(KorvoNetworkHubButtonConfig.LocationEntry.Empty with { ButtonOffsetPercentage = offset }, "MainMenu");

        // before its start
        button.HideImmediately();
        Assert.Equal(-474f, Place.X, 0.01f);
        button.KorvoNetworkHubButtonUIPanel.Show();
        engine.Run(1);
        Assert.True(Vector2.Distance(new(x, y), Place) < 0.01f, $"It stands at {Place}.");
    }

    [Theory]
    [InlineData("", "US", "CAK BAY DRA RAN_2")]
    [InlineData("", "DE", "CAK BAY RAN_2")]
    [InlineData(""" "IconCountToReprioritizeInstalledApps": 3, """, "US", "CAK BAY DRA")]
    [InlineData(""" "ReprioritizeInstalledApps": false, "MaxNbIconToShow": 2, """, "US", "RAN_2 CAK")]
    [InlineData(""" "MaxNbIconToShow": -1, """, "US", "")]
    [InlineData(""" "CycleType": "Sideways", "MaxNbIconToShow": 1, """, "US", "CAK")]
    public void The_apps_that_the_player_has_come_last_and_blocked_ones_never(string members, string country, string apps)
    {
        using var stage = new HubButtonStage(members + """ "Apps": ["RAN_2", "CAK", "BAY", "DRA"] """, country: country);
        stage.Start(awaitsButton: false, before: () => DeviceInfo.InstalledPackages = ["com.korvo.tessalysranch"]);
        Assert.Equal((apps, KorvoNetworkHubCycle.eType.NoCycle), (string.Join(' ', Manager.Configuration!.Apps), Manager.Configuration.CycleType));
        Assert.Equal(members.Contains("Sideways"), stage.Game.Lines.Exists(line => line.Contains("\"CycleType\" must be one of NoCycle")));
    }

    [Fact]
    public void A_later_document_may_take_the_button_away_but_an_unreadable_one_may_not()
    {
        using var stage = new HubButtonStage(THREE);
        stage.Start();
        Manager.Configuration!.LoadFromJsonString("""{"Locations": {"MainMenu": {"AppCycleTimeInSecs": "soon"}}}""");
        ShowAnew(stage);
        Manager.Configuration.LoadFromJsonString("""{"Locations": {}}""");
        stage.Game.Step();
        Assert.Null(HubButton);
    }

    [Fact]
    public void The_second_start_fetches_nothing_for_it()
    {
        using var stage = new HubButtonStage();
        stage.Start();
        int before = stage.Server.Requests.Count;
        stage.Start();
        Assert.NotNull(HubButton!.m_ButtonRenderer!.SharedMaterial!.GetTexture("_MaskTex"));
        Assert.DoesNotContain(stage.Server.Requests.Skip(before), request => request.Path.StartsWith("/content", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(KorvoNetworkHubButtonUIAnchorScale.eScreenPosition.BOTTOM_LEFT, 100f, 50f)]
    [InlineData(KorvoNetworkHubButtonUIAnchorScale.eScreenPosition.TOP_RIGHT, -100f, -50f)]
    [InlineData(KorvoNetworkHubButtonUIAnchorScale.eScreenPosition.TOP_EDGE, 0f, -50f)]
    public void An_anchor_pins_a_button_by_its_corner(KorvoNetworkHubButtonUIAnchorScale.eScreenPosition corner, float x, float y)
    {
        using var engine = new TestEngine();
        var anchor = new SceneObject("Anchor");
        var container = new SceneObject("Container", anchor) { Transform = { LocalPosition = new(7f) } };
        var square = new SceneObject("Square", container) { Transform = { LocalPosition = new(0f, 0f, -2f), LocalScale = new(200f, 100f, 1f) } };
        anchor.Add(new KorvoNetworkHubButtonUIAnchorScale
        {
            m_ScreenPosition = corner, m_KorvoNetworkHubButtonContainer = container.Transform, m_KorvoNetworkHubButtonTransform = square.Transform,
        });
        Assert.Equal(new(x, y, -2f), container.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pausing_silences_the_game_and_leaves_it_as_it_was(bool wasPaused)
    {
        using var game = new TestGame();
        game.GoToMainMenu();
        KorvoStudios.Settings.Configurations.UserPreferences.MusicEnabled = false;
        if (wasPaused)
            PauseManager.Instance.Pause();
        Manager.Pause(true);
        Assert.Equal((true, true), (PauseManager.Instance.IsPaused, AudioManager.Instance!.IsSFXMuted));
        Manager.Pause(false);
        Assert.Equal((wasPaused, false, true), (PauseManager.Instance.IsPaused, AudioManager.Instance.IsSFXMuted, AudioManager.Instance.IsMusicMuted));
    }
}
