namespace Game;

/// <summary>No road leads out of the game or into the parents' part without the gate. Each road has its test here.</summary>
public sealed class PromiseTests
{
    [Fact]
    public void The_settings_button()
    {
        using var game = new TestGame();
        var child = new WildVisitor(game, seed: 1);
        game.GoToMainMenu();
        child.Visit(6, GoToMenu, "Settings");
        child.VisitUntil("SETTINGS", GoToMenu, "Settings");

        void GoToMenu() => GoTo(game, "GO_TO_MAIN_MENU");
    }

    [Fact]
    public void The_drawer_of_the_title_page()
    {
        using var stage = new DrawerStage();
        stage.Start();
        var child = new WildVisitor(stage.Game, seed: 4);
        Assert.Contains(child.Visit(8, ShowDrawer, "AppIcon", "OpenTab"), opened => opened.EndsWith("utm_source=Drawer", StringComparison.Ordinal));

        void ShowDrawer()
        {
            GoTo(stage.Game, "GO_TO_MAIN_MENU");
            GoTo(stage.Game, "GO_TO_LANDING_PAGE");
            stage.MakeDrawer();
        }
    }

    [Fact]
    public void The_links_of_the_legal_notice()
    {
        using var game = new TestGame();
        TestContent.Add("Configs/LegalPopup", LegalNoticeTests.WITH_LINKS);
        Network.Kind = NetworkKind.Local;
        var child = new WildVisitor(game, seed: 2);
        game.RunOnlineUntil(() => game.Has("Link"));
        child.VisitUntil("/privacy", ShowNotice, "Link");
        child.VisitUntil("/logo", ShowNotice, "Gate/plain-badge");

        void ShowNotice()
        {
            GoTo(game, "GO_TO_LANDING_PAGE");
            SaveManager.Instance.Remove("LastShownConfigKey");
            GoTo(game, "GO_TO_LEGAL");
        }
    }

    [Theory]
    [InlineData("false")]
    [InlineData("true")]
    public void The_hub_button(string hasOwnGate)
    {
        using var stage = new HubButtonStage($$""" "Apps": ["RAN", "CAK"], "UseButtonAgeGate": {{hasOwnGate}} """);
        stage.Start();
        var child = new WildVisitor(stage.Game, seed: 3);
        Assert.Contains(child.Visit(12, CloseAll, "HubButtonFace", "Tile(Clone)"), IsAddress);
        CloseAll();
        stage.TapButton();
        Assert.True(Parent.IsGateOpen || AdvertisementHelper.IsAdBeingDisplayed);

        // by the player's own means, which must have been left working
        void CloseAll()
        {
            stage.Game.RunOnline(3);
            for (int tries = 0; Parent.IsGateOpen || AdvertisementHelper.IsAdBeingDisplayed; tries++)
            {
                Assert.True(tries < 6, "The hub can't be closed.");
                if (CurrentView == "USER_INTEREST_POPUP")
                    stage.Game.Tap("No");
                else
                    stage.Game.Hit(Key.Escape);
                stage.Game.RunOnline(3);
            }
            stage.GoTo("GO_TO_MAIN_MENU");
        }
    }

    [Theory]
    [InlineData("Launch", 1)]
    [InlineData("HomeButton", 3)]
    public void The_hubs_poster_and_film_which_also_never_leave_touches_off(string location, int seed)
    {
        using var hub = new HubGame();
        hub.GoToFirstAd();
        var child = new WildVisitor(hub.Game, seed);
        Assert.Contains(child.Visit(12, Reopen, "Poster", "Store", "Yes"), opened => opened.Contains("/store/"));
        Close();

        void Reopen()
        {
            Close();
            hub.Show(location);
        }

        void Close()
        {
            for (int i = 0; i < 10 && (HubGame.IsShowing || FlowManager.Instance.IsBusy || CurrentView is not ("MAIN_MENU" or "DRESS_UP")); i++)
            {
                hub.Game.RunOnline(1);
                if (CurrentView == "USER_INTEREST_POPUP")
                    hub.Tap("No");
                else if (Parent.IsGateOpen)
                    hub.Game.Hit(Key.Escape);
                else if (HubGame.IsShowing)
                    hub.Tap("CloseHub");
                else
                    FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
                hub.Game.RunOnline(3);
            }
            hub.AssertGone();
        }
    }

    [Fact]
    public void The_links_in_the_settings()
    {
        using var game = SettingsTests.StartWithAddresses();
        var child = new WildVisitor(game, seed: 3);
        game.GoToMainMenu();
        foreach (var (row, page) in SettingsTests.LinkRows.Zip(SettingsTests.PAGES.Split('|')))
            child.VisitUntil(page, EnterSettings, row);

        void EnterSettings()
        {
            // twice: who comes from play is asked for a rating
            GoTo(game, "GO_TO_MAIN_MENU");
            GoTo(game, "GO_TO_MAIN_MENU");
            game.Run(1.0);
            game.OpenSettings();
        }
    }

    [Fact]
    public void The_menus_privacy_button_and_the_question_for_a_rating()
    {
        using var game = SettingsTests.StartWithAddresses();
        var child = new WildVisitor(game, seed: 4);
        game.GoToMainMenu();
        child.VisitUntil("/privacy", () => GoTo(game, "GO_TO_MAIN_MENU"), "Privacy");
        child.VisitUntil("/store?id=vantor", Ask, "Confirm");

        void Ask()
        {
            GoTo(game, "GO_TO_MAIN_MENU");
            SaveManager.Instance.Remove(RateThisAppManager.SaveKeys.IS_APP_RATED);
            Assert.True(RateThisAppManager.Instance.TriggerPopup());
            game.Run(0.5);
        }
    }

    [Fact]
    public void No_shipped_document_switches_a_gate_off()
    {
        using var engine = new TestEngine();
        var documents = Resources.LoadAll<TextAsset>("Configs");
        Assert.Contains(documents, document => document.Text.Contains("UseAgeGate"));
        Assert.All(documents, document => Assert.DoesNotMatch("""AgeGate\\?"\s*:\s*false""", document.Text));
    }

    private static bool IsAddress(string opened) => opened.StartsWith("http", StringComparison.Ordinal);

    /// <summary>From wherever the game is, and whatever it is about to do.</summary>
    private static void GoTo(TestGame game, string action)
    {
        game.Run(3.0);
        game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
        Assert.True(FlowManager.Instance.TriggerAction(action));
        game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
        game.Run(0.5);
    }
}
