using KorvoStudios.RateThisApp;
using KorvoStudios.Telemetry.Services;
using Stores = Korvo.RateThisApp.Distribution;

namespace Game;

/// <summary>When a parent is asked for a rating, and what her yes opens.</summary>
public sealed class RatingTests : IDisposable
{
    private const string PAGE = """ "Url": { "DEFAULT": "http://127.0.0.1/page{0}" }, "UseAgeGate": true """;

    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("game-test-");
    private readonly List<string> m_Opened = [];

    public void Dispose() => m_Folder.Delete(recursive: true);

    private static RateThisAppManager Rating => RateThisAppManager.Instance;

    // one sign a loop, "?" where the question comes; a blank is a restart
    [Theory]
    [InlineData(PAGE, true, ".....?.. .?.")]
    [InlineData(PAGE, true, "... ..?")]
    [InlineData(PAGE, true, "..... .?")]
    [InlineData(PAGE, false, ".......")]
    [InlineData(PAGE + """, "MinLoopsLifetime": 2, "MaxPerSession": 2""", true, ".??.")]
    [InlineData(PAGE + """, "MaxPerSession": 0""", true, ".......")]
    [InlineData(PAGE + """, "ShowToPaid": false""", true, ".......")]
    [InlineData(null, true, ".......")]
    public void Loops_sessions_and_a_store_page_bring_the_question(string? document, bool isOnline, string expected)
    {
        int loops = 0;
        foreach (string session in expected.Split(' '))
        {
            using var game = Start(document, isOnline);
            foreach (char loop in session)
            {
                Assert.Equal(loop == '?', Rating.TriggerPopup());
                game.Step(3);
                Assert.Equal((loop == '?' ? "DIALOG_PROMPT" : "MAIN_MENU", ++loops), (CurrentView, Rating.GameLoopsCompletedLifetime));
                DialogPromptView.CloseView();
            }
        }
    }

    [Theory]
    [InlineData("pass", true)]
    [InlineData("fail", false)]
    [InlineData("cancel", false)]
    public void Coming_home_from_play_she_is_asked_and_her_yes_goes_through_the_gate(string gate, bool isRated)
    {
        using var game = Start(PAGE + """, "MinLoopsLifetime": 1, "MinLoopsSession": 1, "MaxPerSession": 9""");
        var reports = TelemetryServiceManager.CreateService<TelemetryListener>();
        foreach (string action in new[] { "ACTION_GO_TO_DRESSUP", "ACTION_GO_TO_MAIN_MENU" })
        {
            FlowManager.Instance.TriggerAction(action);
            game.Run(4.0);
        }
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        Answer(game, gate);
        reports.LogPendingEventAndFlush();
        Assert.Equal(("MAIN_MENU", isRated, isRated), (CurrentView, Rating.IsAppRated, reports.Heard.Contains("RateThisApp")));
        Assert.Equal(isRated ? ["http://127.0.0.1/page?id=vantor"] : [], m_Opened);
        Assert.Equal(!isRated, Rating.TriggerPopup());
    }

    [Theory]
    [InlineData("pass")]
    [InlineData("fail")]
    public void Over_the_settings_the_question_closes_only_itself(string gate)
    {
        using var game = Start(PAGE);
        game.OpenSettings();
        new Stores.AmazonAppStore("").TriggerRating();
        game.Run(0.5);
        Answer(game, gate);
        Assert.Equal("SETTINGS", CurrentView);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(PAGE, false)]
    [InlineData(""" "Url": { "DEFAULT": "market://details" } """, true)]
    public void Where_no_page_opens_nothing_counts_as_rated(string? document, bool hasBrowser)
    {
        using var game = Start(document);
        if (!hasBrowser)
            Browser.Opener = _ => false;
        var reports = TelemetryServiceManager.CreateService<TelemetryListener>();
        Rating.HandleRateItPressed();
        game.Run(0.5);
        reports.LogPendingEventAndFlush();
        Assert.Equal(hasBrowser ? "MAIN_MENU" : "DIALOG_PROMPT", CurrentView);
        Assert.False(Rating.IsAppRated || m_Opened.Count > 0 || reports.Heard.Contains("RateThisApp"));
    }

    [Fact]
    public void Each_store_has_its_own_address()
    {
        using var server = new TestServer(usesSamples: false);
        using var game = Start(null);
        new Stores.GooglePlay("http://127.0.0.1/store/apps/details").OpenProductPage("a.b", null);
        new Stores.AmazonAppStore("http://127.0.0.1/gp/mas/dl/android").OpenProductPage("a.b", new Dictionary<string, string> { ["ref"] = "1" });

        // a lookup without a number frees the page for the next try; while one is under way, a second is refused
        var apple = new Stores.AppleAppStore("itms-apps://127.0.0.1/app/id", server.Address);
        foreach (string answer in new[] { """{"results":[]}""", """{"results":[{"trackId":4711}]}""" })
        {
            server.Order("/lookup", 200, body: answer);
            apple.OpenProductPage("a.b", null);
            apple.OpenProductPage("a.b", null);
            game.RunOnline(1.0);
        }
        Assert.Equal(["http://127.0.0.1/store/apps/details?id=a.b", "http://127.0.0.1/gp/mas/dl/android?ref=1&p=a.b", "https://127.0.0.1/app/id4711?bundleId=a.b"], m_Opened);
        Assert.Equal(["a.b", "a.b"], server.Requests.Select(request => request.Query["bundleId"]));
        Assert.Equal(2, game.Lines.Count(line => line.Contains("Cannot open a.b product page")));
    }

    [Fact]
    public void Stars_are_hidden_and_the_message_takes_their_place()
    {
        using var game = Start(null);
        var star = new SceneObject().Add<KUIImage>();
        var stars = star.Owner.Add(new RateThisAppPromptStars { m_Images = [star] });
        stars.Style = new() { PrimaryColor = Color.Red };
        var view = new SceneObject().Add(new RateThisAppView { m_StarsContainer = new(), m_Message = new(), NewPosition = Vector3.One });
        Assert.Equal((false, Color.Red, false, Vector3.One), (star.Owner.IsActive, star.Tint, view.m_StarsContainer!.IsActive, view.m_Message!.Transform.Position));
    }

    private static void Answer(TestGame game, string gate)
    {
        game.Tap("Confirm");
        game.Run(0.5);
        if (gate == "pass")
            game.PassGate();
        else if (gate == "fail")
            game.FailGate();
        else
            game.Hit(Key.Escape);
        game.Run(3.0);
    }

    /// <param name="document">Its members. None: the one that the game ships.</param>
    private TestGame Start(string? document, bool isOnline = true)
    {
        var game = new TestGame(m_Folder.FullName);
        if (document is not null)
            TestContent.Add("Configs/RateThisApp", $"{{{document}}}");
        Browser.Opener = address => { m_Opened.Add(address); return true; };
        Network.Kind = isOnline ? NetworkKind.Local : NetworkKind.None;
        game.GoToMainMenu();
        return game;
    }
}
