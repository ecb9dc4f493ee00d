using static Game.DrawerStage;

namespace Game;

/// <summary>The drawer as a child and a parent meet it, against the development server.</summary>
public sealed class DrawerTests : IDisposable
{
    private const string WHOLE_ROW = "BAL RAN CAK BAY DRA SNO";

    private readonly DrawerStage m_Stage = new();

    private TestGame Game => m_Stage.Game;

    public void Dispose() => m_Stage.Dispose();

    private static float[] Places => [.. Icons.Select(icon => MathF.Round(icon.Transform.Position.X))];

    [Fact]
    public void Without_a_server_there_is_no_drawer_and_the_page_reports_that()
    {
        using var game = new TestGame();
        var listener = KorvoStudios.Telemetry.Services.TelemetryServiceManager.CreateService<TelemetryListener>();
        game.StepUntil(() => game.Has("ContinueButton"));
        Assert.Equal(-400f, SceneObject.Find("ContinueButton")!.Transform.Position.Y);
        game.GoToMainMenu();
        Assert.Equal(0, SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0));
        Assert.Contains("CloseLandingPage(campaign_name=NoTap, close_reason=Play, connection_status=offline, connection_type=No Connection, drawer_displayed=false, "
            + "duration=0, early_concept_response=N/A, entry_point=LandingPage, list_apps_owned=NoApps, list_icons_displayed=NoApps, list_icons_tapped=NoTap, "
            + "list_icons_tapped_details=NoTap, nb_apps_owned=0, nb_icons_displayed=0, nb_icons_tapped=0, nb_icons_tapped_owned=0, position_game_tapped=NoTap)", listener.Heard);
    }

    [Fact]
    public void With_the_samples_the_tray_comes_by_itself_and_begins_one_app_further_on_at_the_next_start()
    {
        using var server = new TestServer();
        foreach (string first in (string[])["RAN", "CAK"])
        {
            using var game = new TestGame(Path.Combine(server.Folder, "game"), server.Servers);
            game.RunOnlineUntil(() => Look == "open" && Icons.Count == 6);
            Assert.Equal(first, Icons[1].ParentScrollDataItem!.ItemId);
            Assert.Equal(-235f, SceneObject.Find("ContinueButton")!.Transform.Position.Y);
            Assert.Empty(game.Errors);
        }
    }

    [Theory]
    [InlineData("before the drawer", false)]
    [InlineData("before the drawer", true)]
    [InlineData("before the answer", false)]
    [InlineData("after both", true)]
    public void The_tray_comes_whenever_the_page_loads(string moment, bool hasIcons)
    {
        m_Stage.Publish(""" "AutoScrollingEnabled": false, "CycleType": "NoCycle", "CrossPromoSceneFadeInTime": 2 """);
        m_Stage.Start();
        if (hasIcons)
        {
            m_Stage.MakeDrawer();
            m_Stage.Start();
        }
        m_Stage.GoTo("GO_TO_MAIN_MENU");
        if (moment == "after both")
        {
            m_Stage.MakeDrawer();
            Assert.Equal("hidden", Look);
            Assert.Empty(Drawer.GetAllInChildren<Collider>());
        }
        else if (moment == "before the answer")
            CrossPromoDrawer.PrewarmInstance();
        m_Stage.GoTo("GO_TO_LANDING_PAGE");
        var page = SceneObject.FindFirst<CrossPromoView>()!;
        float fade = moment == "after both" ? 2f : 1f;
        Assert.Equal((fade, fade), (page.m_FadeDuration, page.m_Arrival!.m_Seconds));

        int launches = SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0);
        m_Stage.MakeDrawer();
        Game.RunOnline(2);
        Assert.Equal(("open", WHOLE_ROW), (Look, Row));
        Assert.Equal([-350f, -210f, -70f, 70f, 210f, 350f], Places);
        Assert.Equal(launches + (moment == "before the drawer" ? 1 : 0), SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0));
        Assert.Empty(Game.Complaints);
    }

    [Fact]
    public void A_tap_leads_to_the_store_only_through_the_gate_and_the_page_reports_the_visit()
    {
        m_Stage.Open();
        int backs = 0;
        FlowManager.Instance.OnBackButtonPressed = () => backs++;
        m_Stage.Tap("BAY");
        Assert.True(Parent.IsGateOpen);
        Game.Hit(Key.Escape);
        Game.RunOnline(0.5);
        m_Stage.Tap("RAN");
        Game.FailGate();
        Assert.Equal(("LANDING_PAGE", 0, 0), (CurrentView, m_Stage.Opened.Count, backs));

        m_Stage.Tap("BAY");
        Game.PassGate();
        string token = $"KN_MIR_{KorvoNetworkService.User!.PlayerTierByLocale}_P00_Ico_Dra_LandingPage";
        Assert.Equal([$"{m_Stage.Server.Address}/store/apps/details?id=com.korvo.olvinesbay&utm_campaign={token}&utm_medium=Ico&utm_source=Drawer"], m_Stage.Opened);
        Assert.Equal(["CANCELLED", "FAILED", "SUCCESS"], m_Stage.Heard("CloseExitGate").Select(line => line.Split("close_reason=")[1].Split(',')[0]));
        Assert.Equal("OpenExitGate(app_currently_installed=false, app_name=BAY, creative_name=BAY_icon_square.png, entry_point=Drawer, entry_point_details=LandingPage, hub_type=Drawer)",
            m_Stage.Heard("OpenExitGate")[^1]);
        Assert.Contains("app_name=BAY, app_name_details=BAY_icon_square.png, app_position=3", m_Stage.Heard("OpenKNPromptDrawer").Single());
        Game.Hit(Key.Escape);
        Assert.Equal(1, backs);

        var textures = Icons.Select(icon => icon.m_Image!.Material).SelectMany(material => new[] { material.MainTexture, material.GetTexture("_SrcTex") }).ToList();
        Assert.All(textures, texture => Assert.True(texture.Exists()));
        Game.Tap("ContinueButton");
        Game.RunOnline(2);
        Assert.Matches($"campaign_name={token}, close_reason=Play, connection_status=online, connection_type=wifi, drawer_displayed=true, duration=[1-9]\\d*, early_concept_response=N/A, "
            + "entry_point=LandingPage, list_apps_owned=NoApps, list_icons_displayed=RAN,CAK,BAY,DRA,SNO,BAL, list_icons_tapped=BAY, list_icons_tapped_details=BAY_icon_square.png, "
            + "nb_apps_owned=0, nb_icons_displayed=6, nb_icons_tapped=1, nb_icons_tapped_owned=0, position_game_tapped=3,1,3", m_Stage.Heard("CloseLandingPage").Single());
        Assert.EndsWith("location=LandingPage, nb_icon_displayed=6, nb_icon_tapped=3, open_reason=startOpen)", m_Stage.Heard("CloseCrossPromoDrawer").Single());
        Assert.Equal(("MAIN_MENU", true), (CurrentView, CrossPromoDrawer.IsInstanceNull));
        Assert.All(textures, texture => Assert.False(texture.Exists()));
        Assert.Empty(Game.Complaints);
    }

    [Fact]
    public void A_passed_gate_counts_only_until_the_window_loses_its_focus()
    {
        m_Stage.Open("\"SuppressExitGateOnSuccess\": true");
        m_Stage.Tap("RAN");
        Game.PassGate();
        m_Stage.Tap("CAK");
        Assert.Equal((2, false), (m_Stage.Opened.Count, Parent.IsGateOpen));
        Engine.Current.SetFocus(false);
        Engine.Current.SetFocus(true);
        m_Stage.Tap("CAK");
        Assert.Equal((2, true), (m_Stage.Opened.Count, Parent.IsGateOpen));
    }

    [Theory]
    [InlineData("\"TrayScaler\": 2")]
    [InlineData("\"TrayTargetAspectRatio\": 0.75")]
    public void A_document_that_exaggerates_keeps_nobody_in_the_gate_or_on_the_page(string size)
    {
        m_Stage.Open($"{size}, \"AgeGateMessageDisplayDelay\": 1000");
        m_Stage.Tap("CAK");
        Game.PassGate();
        Game.RunOnline(5);
        Assert.Equal(("LANDING_PAGE", 1), (CurrentView, m_Stage.Opened.Count));
        Game.Tap("ContinueButton");
        Game.RunOnline(2);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void A_document_without_the_gate_is_obeyed_with_one_warning()
    {
        m_Stage.Open("\"ShowAgeGate\": null");
        m_Stage.Tap("RAN");
        Assert.Single(m_Stage.Opened);
        Assert.Contains("ShowAgeGate", Assert.Single(Game.Complaints));
    }

    [Fact]
    public void A_tap_that_can_lead_nowhere_leaves_nothing_open()
    {
        m_Stage.Edit("KorvoNetworkCreatives", document => document["Creatives"]!["CAK"]!["StoreKey"] = "");
        m_Stage.Open();
        m_Stage.Tap("CAK");
        KorvoNetworkCreativesConfiguration.GetAppMetadata("BAY")!.IconURIInfo!.WeightSelectedURI = null;
        m_Stage.Tap("BAY");
        Assert.Equal((2, "LANDING_PAGE"), (Game.Errors.Count(), CurrentView));

        // the flow is busy with another popup
        FlowManager.Instance.OnBackButtonPressed = () => { };
        new DialogBuilder().ShowDialog();
        Icon("RAN").OnButtonFired();
        Assert.NotNull(FlowManager.Instance.OnBackButtonPressed);
        Assert.Empty(m_Stage.Heard("OpenExitGate").Concat(m_Stage.Opened));
    }

    [Fact]
    public void An_app_that_is_only_an_idea_asks_the_question_and_nothing_else()
    {
        m_Stage.Edit("KorvoNetworkCreatives", document => document["Creatives"]!["RAN"]!["CheckUserInterest"] = true);
        m_Stage.Open("\"ShowAgeGate\": false");
        m_Stage.Tap("RAN");
        Assert.Equal("USER_INTEREST_POPUP", CurrentView);
        Game.Tap("Yes");
        Game.RunOnline(3);
        Game.Tap("ContinueButton");
        Assert.Contains("early_concept_response=like", m_Stage.Heard("CloseLandingPage").Single());
        Assert.Empty(m_Stage.Opened);
    }

    [Fact]
    public void The_row_drifts_but_not_under_a_finger_and_a_push_is_no_tap()
    {
        m_Stage.Start();
        m_Stage.MakeDrawer();
        Game.RunOnline(3);
        float before = Icon("BAY").Transform.Position.X;
        Game.Run(1);
        Assert.Equal(-50f, Icon("BAY").Transform.Position.X - before, 1f);
        Assert.Equal(0, Garbage.Of(() => Game.Step(16)));

        var place = new Vector2(Icon("BAY").Transform.Position.X, ROW_Y);
        Game.Press(0, place);
        Game.Run(5);
        Assert.Equal(place.X, Icon("BAY").Transform.Position.X, 1f);
        Game.Move(0, place + new Vector2(100f, 0f));
        Game.Step();
        Game.Release(0);
        Game.Run(0.5);
        Assert.Equal(place.X + 100f, Icon("BAY").Transform.Position.X, 2f);

        // caught in full flight
        Game.Drag(new(100f, ROW_Y), new(-100f, ROW_Y));
        Game.Step(2);
        Game.Tap(Icons[3].Transform.Position.X, ROW_Y);
        var caught = Places;
        Game.Run(2.5);
        Assert.Equal(caught, Places);
        Assert.Empty(m_Stage.Heard("TapIconCrossPromoDrawer"));

        // once round, and never a gap in the window
        for (int i = 0; i < 40; i++)
        {
            Game.Run(0.5);
            Assert.InRange(Places[0], -421f, -279f);
            Assert.Equal(700f, Places[^1] - Places[0], 1f);
        }
        Assert.NotEqual(caught, Places);
        Game.Tap(Icons[3].Transform.Position.X, ROW_Y);
        Assert.Single(m_Stage.Heard("TapIconCrossPromoDrawer"));
    }

    [Fact]
    public void A_row_that_fits_stands_still_also_when_the_tray_was_open_before_its_icons_came()
    {
        m_Stage.Publish(""" "AppDetails": ["RAN", "CAK", "BAY", "SNO", "BAL"] """);
        m_Stage.Start();
        var icons = new TaskCompletionSource();
        m_Stage.Server.Order("/content/", delay: icons.Task);
        CrossPromoDrawer.PrewarmInstance();
        Game.Run(1.1);
        Game.WaitUntil(() => Drawer.IsActive);
        Game.Run(0.5);
        icons.SetResult();
        Game.WaitUntil(() => Icons.Count == 5);
        Game.RunOnline(6);
        Assert.Equal([-280f, -140f, 0f, 140f, 280f], Places);
    }

    [Theory]
    [InlineData("BOTTOM", -1f, 0.3)]
    [InlineData("TOP", 1f, 0.0)]
    public void A_child_closes_and_opens_the_tray_and_it_opens_by_itself_after_a_while(string edge, float side, double seconds)
    {
        m_Stage.Open(FormattableString.Invariant(
            $$""" "TrayPopUpTime": {{seconds}}, "Locations": {"LandingPage": {"TrayHiddenUntilCount": 0, "AllowTrayToClose": true, "TrayOrientation": "{{edge}}"} } """));
        var looks = new List<string>();
        foreach (var (x, y) in new[] { (330f, 360f), (200f, 470f), (200f, 310f) })
        {
            Game.Tap(x, side * y);
            Game.RunOnline(1);
            looks.Add(Look);
        }
        Game.RunOnline(13.5);
        looks.Add(Look);
        Game.RunOnline(1.5);
        Assert.Equal(["closed", "open", "closed", "closed", "open"], looks.Append(Look));
        Assert.Equal(["startOpen)", "player)", "automatic)"], m_Stage.Heard("DisplayCrossPromoDrawer").Select(line => line.Split('=')[^1]));
        Assert.Equal(2, m_Stage.Heard("CloseCrossPromoDrawer").Count(line => line.Contains("close_reason=player")));
        Assert.Empty(m_Stage.Heard("TapIconCrossPromoDrawer"));

        foreach (bool instant in new[] { true, false })
        {
            Drawer.SetVisible(visible: false, instant);
            Assert.Equal("hidden", Look);
            Drawer.SetVisible(visible: true, instant);
            Game.RunOnline(1);
            Assert.Equal(("open", WHOLE_ROW), (Look, Row));
        }
    }

    [Fact]
    public void A_missing_icon_leaves_no_gap_and_comes_when_the_network_is_back()
    {
        m_Stage.Server.Order("/content/prod/CAK_icon", 404);
        m_Stage.Open("\"CycleType\": \"SessionCycle\"");
        Assert.Equal("BAY DRA SNO BAL RAN", Row);
        Assert.Equal([-280f, -140f, 0f, 140f, 280f], Places);

        foreach (string expected in (string[])["BAY DRA SNO BAL RAN", "CAK BAY DRA SNO BAL RAN", "CAK BAY DRA SNO BAL RAN"])
        {
            Network.Kind = NetworkKind.None;
            Game.RunOnline(20);
            Assert.Equal("hidden", Look);
            Network.Kind = NetworkKind.Local;
            Game.RunOnline(3);
            Assert.Equal("closed", Look);
            Game.Tap("OpenTab");
            Game.RunOnline(1);
            Assert.Equal(("open", expected), (Look, Row));
            m_Stage.Server.Order("/content/prod/CAK_icon");
        }
        Assert.Equal(3, m_Stage.Heard("CloseCrossPromoDrawer").Count(line => line.Contains("close_reason=automatic")));
        Assert.Equal(6, Drawer.GetAllInChildren<ScrollDataItem>(includeInactive: true).Count);
    }

    [Fact]
    public void A_tray_that_hides_while_it_is_empty_shows_its_tab_with_the_first_icon()
    {
        m_Stage.Server.Order("/content/", 500);
        m_Stage.Open("\"HideTrayIfNoContent\": true, \"DisableAppButtonUntilLoaded\": true");
        Assert.Equal("hidden", Look);
        m_Stage.Server.Order("/content/");
        Network.Kind = NetworkKind.None;
        Game.RunOnline(1);
        Network.Kind = NetworkKind.Local;
        Game.RunOnline(1);
        Assert.Equal("closed", Look);
        Game.Tap("OpenTab");
        Game.RunOnline(1);
        m_Stage.Tap("BAY");
        Assert.True(Parent.IsGateOpen);
    }

    [Theory]
    [InlineData("/query")]
    [InlineData("/content/")]
    public void What_arrives_after_the_page_has_gone_makes_no_new_drawer(string path)
    {
        m_Stage.Start();
        var answer = new TaskCompletionSource();
        int requests = m_Stage.Server.Requests.Count;
        m_Stage.Server.Order(path, delay: answer.Task);
        CrossPromoDrawer.PrewarmInstance();
        Game.Run(1.1);
        Game.WaitUntil(() => m_Stage.Server.Requests.Skip(requests).Any(request => request.Path.StartsWith(path)));
        Game.Tap("ContinueButton");
        answer.SetResult();
        Game.RunOnline(4);
        Assert.Equal(("MAIN_MENU", true), (CurrentView, CrossPromoDrawer.IsInstanceNull));
        Assert.Equal(1, SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0));
        Assert.Empty(Game.Complaints);
    }

    [Theory]
    [InlineData("\"SkipLandingPage\": true")]
    [InlineData(""" "Locations": {"LandingPage": {"SkipUntilSessionCount": 2} } """)]
    public void A_skipped_page_leads_on_at_once(string members)
    {
        m_Stage.Publish(members);
        m_Stage.Start();
        m_Stage.GoTo("GO_TO_MAIN_MENU");
        m_Stage.MakeDrawer();
        m_Stage.Listener.Heard.Clear();
        m_Stage.GoTo("GO_TO_LANDING_PAGE");
        Assert.Equal(("MAIN_MENU", true), (CurrentView, CrossPromoDrawer.IsInstanceNull));
        Assert.Equal(["end CrossPromo.CrossPromoScene.TimeSpent"], m_Stage.Listener.Heard.Where(line => line.Contains("CrossPromo")));
        Assert.Single(m_Stage.Heard("CloseLandingPage"));
    }

    [Fact]
    public void Putting_the_window_away_ends_the_page_but_not_under_a_popup()
    {
        m_Stage.Open();
        m_Stage.Tap("RAN");
        PutAway();
        Assert.True(Parent.IsGateOpen);
        Game.Hit(Key.Escape);
        Game.RunOnline(0.5);
        Game.Tap("ContinueButton");
        Game.RunOnline(2);

        m_Stage.GoTo("GO_TO_LANDING_PAGE");
        PutAway();
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Equal(["Play", "CloseApp"], m_Stage.Heard("CloseLandingPage").Select(line => line.Split("close_reason=")[1].Split(',')[0]));
        Assert.Empty(Game.Complaints);

        void PutAway()
        {
            Engine.Current.SetPaused(true);
            Engine.Current.SetPaused(false);
            Game.RunOnline(2);
        }
    }
}
