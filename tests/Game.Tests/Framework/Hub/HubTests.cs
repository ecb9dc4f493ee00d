using static Game.HubGame;

namespace Game;

public sealed class HubTests
{
    private static void PublishPlace(TestServer server, string entry) => server.Publish("KorvoNetworkHub",
        $"{{'Enabled': true, 'InterstitialsFirstRun': true, 'Locations': [{{'Enabled': true, 'PaidFrequency': -1, 'Location': {entry}}}]}}".Replace('\'', '"'));

    [Fact]
    public void The_first_start_brings_a_poster_whose_store_page_opens_only_behind_the_gate()
    {
        using var hub = new HubGame();
        var game = hub.Game;
        hub.GoToFirstAd();
        var poster = Hub.CachedAd!.Image.Texture!;
        string creative = Path.GetFileNameWithoutExtension(poster.Name);
        Assert.Same(poster, Hub.GetInChildren<MoreKorvoImagePopupView>()!.m_StaticImage!.Sprite!.Texture);
        Assert.True(AudioManager.Instance!.IsPlayingMusic);

        // the play button lies behind
        hub.Tap("Poster");
        Assert.False(Hub.HubCamera!.Enabled);
        game.Hit(Key.Escape);
        Assert.Equal((true, true, 0, "MAIN_MENU"), (IsShowing, Hub.HubCamera.Enabled, hub.Opened.Count, CurrentView));
        Assert.Contains("close_reason=CANCELLED", hub.Reported("CloseExitGate"));

        game.Run(0.4);
        hub.Tap("Store");
        game.PassGate();
        string token = $"KN_MIR_{KorvoNetworkService.User!.PlayerTierByLocale}_P00_Img_Int_Interstitial";
        Assert.Equal([$"{hub.Server.Address}/store/apps/details?id=com.korvo.tessalysranch&utm_campaign={token}&utm_medium=Img&utm_source=HubInterstitial"], hub.Opened);

        hub.Tap("CloseHub");
        hub.AssertGone();
        Assert.False(poster.Exists());
        Assert.All(
            [
                $"campaign_name={token},", "close_reason=Play", $"creative_format={creative.Split('_')[2]}.png", "entry_point_details=Launch", "hub_type=ImagePopup",
                "list_creatives_displayed=RAN_poster,", "list_download_tapped=RAN", "loaded_from_cache=False", "nb_download_tapped=2", "position_number_session=1",
            ],
            part => Assert.Contains(part, hub.Reported("CloseInterstitial")));
        game.RunOnline(5);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void The_second_start_brings_the_intro_film_which_has_screen_and_sound_to_itself()
    {
        using var hub = new HubGame();
        hub.GoToFirstAd();
        hub.Restart();
        hub.GoToFirstAd();
        var game = hub.Game;
        var player = Hub.GetInChildren<KorvoVideoPlayer>()!;
        game.StepUntil(() => player.Frame > 0);
        Assert.Equal(("AD_INTRO", "CAK"), (CurrentView, Hub.CachedAd!.App!.Name));
        Assert.False(AudioManager.Instance!.IsPlayingMusic || CameraManager.Instance.GUICamera!.Enabled || game.Has("CloseHub"));
        game.Hit(Key.Escape);
        Assert.True(IsShowing);

        // the gate needs the game's own camera
        hub.Tap("Store");
        Assert.Equal((true, true), (CameraManager.Instance.GUICamera!.Enabled, player.IsPaused));
        game.FailGate();
        game.Run(3);
        Assert.Equal((false, true), (CameraManager.Instance.GUICamera!.Enabled, player.VideoPlaying));

        hub.Tap("CloseHub");
        Assert.True(AudioManager.Instance.IsPlayingMusic);
        game.RunOnline(4);
        hub.AssertGone();
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Matches("creative_format=360.mkv, .*entry_point_details=IntroVideo, hub_type=VideoPopup", hub.Reported("CloseInterstitial"));
    }

    [Fact]
    public void Every_second_time_is_meant_at_every_place_over_all_starts_and_nothing_is_fetched_at_the_others()
    {
        using var hub = new HubGame(server =>
        {
            server.Publish("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": ["KorvoNetworkHub"], "CooldownIntervals": {"0": 0}}""");
            server.Publish("KorvoNetworkHub", """
                {"Enabled": true, "InterstitialsFirstRun": true, "Locations": [
                    {"Enabled": true, "Location": "HomeButton", "Type": "Interstitial", "PaidFrequency": 2},
                    {"Enabled": true, "Location": "IntroVideo", "Type": "Video", "PaidFrequency": 2},
                    {"Enabled": true, "Location": "IntroVideo", "Type": "Interstitial", "PaidFrequency": 3, "Priority": 1}]}
                """);
        });
        var seen = new List<string>();
        for (int start = 1; start <= 3; start++)
        {
            if (start > 1)
                hub.Restart();
            hub.Game.Tap("ContinueButton");
            Look();
            for (int visit = 0; visit < 3; visit++)
            {
                FlowManager.Instance.TriggerAction("ACTION_GO_TO_DRESSUP");
                hub.Game.RunOnlineUntil(() => CurrentView == "DRESS_UP" && !FlowManager.Instance.IsBusy);
                hub.Game.Run(1);
                hub.Game.Tap("Home");
                hub.Game.RunOnlineUntil(() => CurrentView == "MAIN_MENU");
                Look();
            }
        }
        Assert.Equal("- - poster - film poster - poster poster - poster -", string.Join(' ', seen));

        void Look()
        {
            int before = hub.Server.Requests.Count;
            hub.Game.RunOnline(3);
            bool isFetched = hub.Server.Requests.Skip(before).Any(request => request.Path.Contains("poster") || request.Path.Contains("film"));
            seen.Add(Whereabouts.Now switch { Whereabouts.FILM => "film", Whereabouts.POSTER => "poster", _ => isFetched ? "fetched" : "-" });
            if (!IsShowing)
                return;
            hub.Game.RunOnline(3);
            hub.Tap("CloseHub");
            hub.Game.RunOnlineUntil(() => CurrentView == "MAIN_MENU" && !FlowManager.Instance.IsBusy);
        }
    }

    [Fact]
    public void A_film_waits_for_the_question_above_it()
    {
        using var hub = new HubGame(server => PublishCampaign(server, "BAL"));
        hub.Show("HomeButton");
        var player = Hub.GetInChildren<KorvoVideoPlayer>()!;
        hub.Game.StepUntil(() => player.Frame > 0);
        hub.Tap("Store");
        Assert.True(player.IsPaused);
        Engine.Current.SetFocus(false);
        Engine.Current.SetFocus(true);
        hub.Game.Step();
        Assert.True(player.IsPaused);
        hub.Tap("Yes");
        hub.Game.Run(3);
        Assert.True(player.VideoPlaying);
    }

    [Fact]
    public void A_film_can_be_closed_after_half_a_minute_whatever_its_document_says()
    {
        using var hub = new HubGame(server => PublishPlace(server, "'HomeButton', 'Type': 'Video', 'CloseButtonTimer': 3000"));
        hub.Show("HomeButton");
        hub.Game.Run(31);
        hub.Tap("CloseHub");
        hub.AssertGone();
    }

    [Fact]
    public void A_place_that_no_campaign_lists_costs_no_wait()
    {
        using var hub = new HubGame(server =>
        {
            PublishCampaign(server, "RAN");
            PublishPlace(server, "'IntroVideo', 'Type': 'Video'");
        });
        hub.Tap("ContinueButton");
        hub.Tap("Confirm");
        hub.Game.RunOnline(1.5);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void A_film_that_is_damaged_further_on_can_still_be_closed_and_is_fetched_anew()
    {
        using var hub = new HubGame(server =>
        {
            byte[] film = File.ReadAllBytes(Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "content", "prod", "RAN_film_360.mkv"));
            film.AsSpan(film.AsSpan().LastIndexOf((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]), 3).Clear();
            server.PublishContent("prod/RAN_film_360.mkv", film);
        });
        hub.Show("HomeButton");
        hub.Game.StepUntil(() => !File.Exists(Hub.CachedAd!.Video.Path));
        hub.Game.RunOnline(4);
        hub.Tap("CloseHub");
        hub.AssertGone();
    }

    [Theory]
    [InlineData("cut off", 2)]
    [InlineData("no converter", 1)]
    [InlineData("converter", 1)]
    public void The_next_app_has_its_turn_when_a_film_cannot_be_played_here_and_only_a_damaged_one_is_fetched_anew(string film, int downloads)
    {
        if (film == "converter")
            TestFilms.NeedConverter();
        using var hub = new HubGame(server =>
        {
            server.Publish("KorvoNetworkCreatives", """
                {"Creatives": {
                    "RAN": {"VideoURI": [{"URI": "RAN.mp4"}], "IconURI": [{"URI": "RAN_icon_square.png"}]},
                    "CAK": {"VideoURI": [{"URI": "CAK_film_360.mkv"}], "IconURI": [{"URI": "CAK_icon_square.png"}]}}}
                """);
            server.PublishContent("prod/RAN.mp4", film == "cut off" ? TestFilms.Read("colours.mp4")[..^50] : TestFilms.Read("colours.mp4"));
            PublishCampaign(server, "RAN CAK");
        });
        if (film != "converter")
            FilmCache.Current = FilmCache.Current with { Converter = "none" };
        for (int i = 0; i < 2; i++)
        {
            hub.Show("HomeButton");
            Assert.Equal(film == "converter" && i == 0 ? "RAN" : "CAK", Hub.CachedAd!.App!.Name);
            hub.Game.StepUntil(() => Hub.GetInChildren<KorvoVideoPlayer>()!.Frame > 0);
            hub.Game.RunOnline(4);
            hub.Tap("CloseHub");
            hub.AssertGone();
        }
        Assert.Equal(downloads, hub.Server.Requests.Count(request => request.Path.EndsWith("RAN.mp4")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_no_film_is_neither_shown_nor_kept(bool liesOnTheDisk)
    {
        const string ERROR = """{"error": "quota"}""";
        using var hub = new HubGame(server => PublishCampaign(server, "RAN"));
        string file = Path.Combine(KorvoNetworkContentProvider.CacheFolder, "RAN_film_360.mkv");
        hub.Server.Order("/content/prod/RAN_film", 200, body: ERROR);
        if (liesOnTheDisk)
            SafeFile.Write(file, ERROR);
        AdvertisementHelper.PassAdvertisementWarning();
        AdvertisementHelper.PreloadAdvertisement("HomeButton", true);
        AdvertisementHelper.ShowAdvertisement("HomeButton", 0f, "", true);
        hub.Game.RunOnline(11);
        hub.AssertGone();
        Assert.False(File.Exists(file));
    }

    [Fact]
    public void Each_tile_of_the_grid_leads_to_its_own_app_and_a_missing_icon_keeps_its_number()
    {
        using var hub = new HubGame(server =>
        {
            PublishCampaign(server, "SNO CAK BAY RAN", "'SuppressExitGateOnSuccess': false,");
            server.Order("/content/prod/CAK_icon", 404);
        });
        hub.Show("TestHubButton");
        Assert.Equal(3, Hub.GetAllInChildren<UIIcon>().Count);
        hub.TapTile(1);
        hub.Game.PassGate();
        hub.TapTile(0);
        hub.Game.PassGate();
        Assert.Contains("id=com.korvo.olvinesbay&utm_campaign=KN_MIR_", hub.Opened[0]);
        Assert.EndsWith("_Ico_But_HubButton&utm_medium=Ico&utm_source=Hub", hub.Opened[0]);
        Assert.Equal(KorvoNetworkCreativesConfiguration.GetAppMetadata("SNO")!.Url, hub.Opened[1]);

        hub.Game.Hit(Key.Escape);
        hub.AssertGone();
        Assert.Matches("campaign_name=KN_MIR_[^,]*,DD_MIR_.*entry_point_details=Test,.*list_games_displayed=SNO,BAY,RAN,.*position_game_tapped=3,1,", hub.Reported("CloseHub"));
    }

    [Theory]
    [InlineData("'EndCardText': 'Ponies', 'AppNameLine1': 'Little',", "To download / Ponies")]
    [InlineData("'AppNameLine1': 'Little', 'AppNameLine2': 'Ponies',", "To download / Little Ponies")]
    [InlineData("", "To continue,")]
    public void The_gate_names_the_app_and_leaves_no_hole_without_a_name(string names, string beginning)
    {
        using var hub = new HubGame(server => server.Publish("KorvoNetworkCreatives",
            ("{'Creatives': {'RAN': {" + names + "'StoreKey': 'a', 'IconURI': [{'URI': 'RAN_icon_square.png'}]}}}").Replace('\'', '"')));
        hub.Show("TestHubButton");
        hub.TapTile(0);
        var lines = Parent.Gate.m_AgeGateViewUI!.ExitGateTitle!.GetAllInChildren<KUIText>().Select(line => line.Value);
        Assert.StartsWith(beginning + " / tap the picture / with the ", string.Join(" / ", lines));
    }

    // behind the gate the drawer comes out
    [Theory]
    [InlineData(0.25)]
    [InlineData(0.95)]
    public void Who_taps_on_at_a_poster_doesnt_even_guess_at_the_gate(double pause)
    {
        using var hub = new HubGame();
        hub.Show("Launch");
        for (int i = 0; i < 20; i++)
        {
            hub.Game.Tap(126f, -16f);
            hub.Game.Run(pause);
        }
        Assert.Equal(0, Parent.Gate.Challenge!.AttemptsCount);
    }

    [Fact]
    public void A_passed_gate_holds_for_further_taps_until_the_window_loses_the_focus()
    {
        using var hub = new HubGame(server => PublishCampaign(server, "RAN CAK"));
        hub.Show("TestHubButton");
        hub.TapTile(0);
        hub.Game.PassGate();
        hub.TapTile(1);
        Assert.Equal((2, false), (hub.Opened.Count, Parent.IsGateOpen));

        Engine.Current.SetFocus(false);
        Engine.Current.SetFocus(true);
        hub.TapTile(1);
        Assert.Equal((2, true), (hub.Opened.Count, Parent.IsGateOpen));
    }

    [Theory]
    [InlineData(404, "")]
    [InlineData(200, "no picture")]
    public void A_missing_poster_moves_on_to_the_next_app(int status, string body)
    {
        using var hub = new HubGame(server => server.Order("/content/prod/RAN_poster", status, body: body));
        hub.GoToFirstAd();
        Assert.Equal("CAK", Hub.CachedAd!.App!.Name);
        hub.Tap("CloseHub");
        hub.Show("Launch");
        Assert.Equal("BAY", Hub.CachedAd!.App!.Name);
    }

    [Fact]
    public void Where_no_app_of_the_campaign_has_an_icon_the_drawer_comes_but_no_button_to_an_empty_grid()
    {
        using var hub = new HubGame(server => PublishCampaign(server, "Unknown"));
        hub.Game.RunOnlineUntil(() => CrossPromoDrawer.Current is { IsReady: true });
        AdvertisementHelper.PassAdvertisementWarning();
        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
        hub.Game.RunOnline(5);
        Assert.Equal(("MAIN_MENU", false), (CurrentView, hub.Game.Has("HubButtonFace")));
        hub.AssertGone();
    }

    [Fact]
    public void Without_any_poster_nothing_shows_and_the_game_goes_on()
    {
        using var hub = new HubGame(server =>
        {
            PublishCampaign(server, "RAN Unknown");
            server.Order("/content/prod/RAN_poster", 404);
        });
        AdvertisementHelper.PassAdvertisementWarning();
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        hub.Game.RunOnline(11);
        hub.AssertGone();
        Assert.Empty(SceneObject.FindAll<KorvoNetworkHubMoreKorvo>(includeInactive: true));
    }

    [Fact]
    public void A_poster_waits_for_its_own_download_and_one_that_comes_too_late_is_not_shown()
    {
        var late = new TaskCompletionSource();
        using var hub = new HubGame(server => server.Order("/content/prod/RAN_poster", delay: late.Task));
        var heard = new List<bool>();
        AdvertisementHelper.OnPreloadResult += (isReady, _) => heard.Add(isReady);
        KorvoNetworkContentProvider.Download(["CAK_poster_wide.png".BuildAssetURI(), "missing.png".BuildAssetURI()], null, false);
        AdvertisementHelper.PassAdvertisementWarning();
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        hub.Game.WaitUntil(() => hub.Server.Requests.Any(request => request.Path.Contains("RAN_poster")));
        Assert.Empty(heard);

        hub.Game.Run(11);
        late.SetResult();
        hub.Game.RunOnline(1);
        Assert.Equal([false], heard);
        hub.Show("Launch");
        Assert.Equal("RAN", Hub.CachedAd!.App!.Name);
    }

    [Theory]
    [InlineData("", "RAN")]
    [InlineData("AGE_GATE", "RAN")]
    [InlineData("USER_INTEREST_POPUP", "BAL")]
    public void Losing_the_network_closes_the_hub_with_whatever_lies_above_it(string above, string app)
    {
        using var hub = new HubGame(server => PublishCampaign(server, app));
        hub.GoToFirstAd();
        if (above.Length > 0)
            hub.Tap("Poster");
        Assert.Equal(above.Length > 0 ? above : "MAIN_MENU", CurrentView);
        Network.Kind = NetworkKind.None;
        hub.AssertGone();
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Contains("connection_status=offline", hub.Reported("CloseInterstitial"));
    }

    [Fact]
    public void Putting_the_game_away_closes_the_hub()
    {
        using var hub = new HubGame();
        hub.GoToFirstAd();
        Engine.Current.SetPaused(true);
        Engine.Current.SetPaused(false);
        hub.AssertGone();
        Assert.Contains("close_reason=CloseApp", hub.Reported("CloseInterstitial"));
    }

    [Fact]
    public void A_tap_that_leads_nowhere_leaves_the_close_button_alive()
    {
        using var hub = new HubGame(server => server.Order("/content/prod/RAN_icon", 404));
        hub.GoToFirstAd();
        hub.Tap("Poster");
        Assert.Equal("MAIN_MENU", CurrentView);
        hub.Tap("CloseHub");
        hub.AssertGone();
    }

    [Theory]
    [InlineData("RAN")]
    [InlineData("BAL")]
    public void A_tap_while_the_screen_behind_changes_leaves_the_close_button_alive(string app)
    {
        using var hub = new HubGame(server => PublishCampaign(server, app));
        hub.GoToFirstAd();
        FlowManager.Instance.TriggerAction("ACTION_GO_TO_DRESSUP");
        hub.Game.Tap("Poster");
        hub.Game.RunOnline(5);
        Assert.Equal("DRESS_UP", CurrentView);
        hub.Tap("CloseHub");
        hub.AssertGone();
    }

    [Fact]
    public void An_app_that_is_only_an_idea_asks_above_the_hub_and_opens_nothing()
    {
        using var hub = new HubGame();
        hub.Show("TestHubButton");
        hub.TapTile(5);
        var question = Assert.IsType<KorvoNetworkHubUserInterestView>(FlowManager.Instance.CurrentView);
        Assert.Equal(Hub.Owner.Layer, question.m_YesButton!.Owner.Layer);
        hub.Game.Hit(Key.Escape);
        hub.Tap("No");
        hub.Game.Run(1.5);

        // one answer, one thank-you
        hub.Tap("Yes");
        Assert.Equal(("Your feedback is much appreciated!", "dislike"), (question.m_PayoffText!.Value, UserActivity.GetValueForKey("early_concept_response")));
        hub.Game.Run(1);
        Assert.Equal(("LANDING_PAGE", true, 0), (CurrentView, IsShowing, hub.Opened.Count));
        hub.Tap("CloseHub");
        hub.AssertGone();
    }

    [Fact]
    public void A_late_message_of_the_game_waits_until_the_hub_and_its_question_have_gone()
    {
        using var hub = new HubGame();
        hub.Show("TestHubButton");
        hub.TapTile(5);
        GenericFunctions.ShowKorvoMessageBox("Your picture is saved!");
        hub.Game.RunOnline(1);
        hub.Tap("No");
        hub.Game.RunOnline(3);
        hub.Tap("CloseHub");
        hub.Game.RunOnline(2);
        Assert.Equal(("DIALOG_PROMPT", false), (CurrentView, IsShowing));
    }

    [Theory]
    [InlineData("0+(-100,40) 0>(-85,45) 0-", true)]
    [InlineData("0+(-100,40) 0>(0,30) 0>(100,40) 0-", false)]
    [InlineData("0+(-100,40) 1+(-60,90) 2+(-130,100) 0- 1- 2-", false)]
    [InlineData("0+(-100,40) wait 0-", true)]
    [InlineData("0+(-100,40) wait 0>(-99,40) wait 0>(-100,40) wait 0>(-99,40) wait 0-", false)]
    [InlineData("0+(-100,40) wait 1+(-300,-400) 1- wait 0-", false)]
    [InlineData("1+(-300,-400) wait 0+(-100,40) 0-", true)]
    public void Only_a_tap_on_the_poster_leads_to_the_gate(string gesture, bool isTap)
    {
        using var hub = new HubGame();
        hub.GoToFirstAd();
        foreach (string part in gesture.Split(" wait "))
        {
            hub.Game.Play(part);
            hub.Game.RunOnline(1);
        }
        Assert.Equal(isTap, Parent.IsGateOpen);
    }

    [Fact]
    public void Nothing_behind_the_hub_reacts_and_a_held_button_is_let_go()
    {
        using var hub = new HubGame();
        hub.GoToFirstAd();
        hub.Tap("CloseHub");
        hub.Game.Press(1, SceneObject.Find("Settings")!.Transform.Position.AsVector2());
        hub.Game.Step();
        hub.Show("Launch");
        hub.Game.Release(1);
        hub.Game.Step();
        hub.Tap("Settings");
        Assert.Equal("MAIN_MENU", CurrentView);
        hub.Tap("CloseHub");
        hub.Tap("Settings");
        Assert.Equal("AGE_GATE", CurrentView);
    }
}
