using static Game.DrawerStage;

namespace Game;

/// <summary>How the tray begins, and which apps it holds.</summary>
public sealed class DrawerRulesTests : IDisposable
{
    private readonly DrawerStage m_Stage = new();

    public void Dispose() => m_Stage.Dispose();

    private void ShowPageAgain()
    {
        m_Stage.GoTo("GO_TO_MAIN_MENU");
        m_Stage.GoTo("GO_TO_LANDING_PAGE");
        m_Stage.Game.RunOnline(0.5);
    }

    /// <param name="expected">At the first launch, the second, and so on.</param>
    [Theory]
    [InlineData("", "hidden open open")]
    [InlineData(""" "TrayHiddenUntilCount": 0, "TrayClosedUntilCount": 3, "TrayOpenFrequency": 2 """, "closed closed open hidden open")]
    [InlineData(""" "TrayHiddenUntilCount": 0, "TrayOpenFrequency": 0 """, "hidden")]
    [InlineData(""" "TrayHiddenUntilCount": 0, "SkipUntilSessionCount": 2 """, "hidden open")]
    [InlineData(""" "TrayHiddenUntilCount": 0, "Enabled": false """, "hidden")]
    [InlineData(""" "TrayHiddenUntilCount": 1, "FrequencyCountType": "GAME_LOOPS" """, "hidden open")]
    public void The_count_of_launches_decides_how_the_tray_begins(string location, string expected)
    {
        m_Stage.Publish($$""" "Locations": {"LandingPage": { {{location}} }, "Other": 5} """);
        m_Stage.Start();
        var looks = new List<string>();
        foreach (string _ in expected.Split(' '))
        {
            // each new drawer counts a launch
            m_Stage.MakeDrawer();
            looks.Add(Look);
            CrossPromoDrawer.GameLoopCompleted();
            ShowPageAgain();
        }
        Assert.Equal(expected, string.Join(' ', looks));
    }

    [Theory]
    [InlineData("\"AllowTrayToClose\": false", "open open open")]
    [InlineData("\"MaxCountTrayOpenPerSession\": 1", "open hidden hidden")]
    [InlineData("\"MaxCountTrayAvailablePerSession\": 2", "open open hidden")]
    public void A_drawer_that_outlives_the_page_keeps_its_limits(string limit, string expected)
    {
        m_Stage.Open($$""" "DestroyCrossPromoOnDisable": false, "Locations": {"LandingPage": {"TrayHiddenUntilCount": 0, {{limit}} } } """);
        var looks = new List<string>();
        for (int i = 0; i < 3; i++)
        {
            looks.Add(Look);
            Assert.Equal(Look == "open", m_Stage.Game.Has("Blocker"));
            Assert.False(m_Stage.Game.Has("CloseDrawer"));
            ShowPageAgain();
        }
        Assert.Equal(expected, string.Join(' ', looks));
        Assert.Equal(1, SaveManager.Instance.Load(CrossPromoDrawer.LAUNCH_COUNT_KEY, 0));
    }

    [Fact]
    public void The_document_and_the_installed_apps_decide_the_order()
    {
        m_Stage.Start();
        KorvoNetworkService.User!.UserTelemetry.ListOfInstalledApps = "CAK";
        (string Apps, string More, string Pinned, string Expected)[] cases =
        [
            ("RAN CAK BAY RAN", "", "", "RAN BAY"),
            ("RAN CAK BAY", """, "ShowInstalledApps": true""", "", "RAN BAY CAK"),
            ("RAN CAK BAY", """, "ShowInstalledApps": true, "ReprioritizeInstalledApps": false""", "", "RAN CAK BAY"),
            ("NEW RAN BAY DRA SNO", """, "MaxNbIconToShow": 2""", "", "RAN BAY"),
            ("RAN BAY", """, "MaxNbIconToShow": -1""", "", ""),
            ("RAN BAY DRA SNO", """, "CycleType": "sessioncycle" """, "", "BAY DRA SNO RAN"),
            ("RAN BAY DRA SNO", """, "CycleType": "ResumeCycle" """, "", "SNO RAN BAY DRA"),
            ("RAN BAY DRA", """, "CycleType": "ResumeCycle" """, "", "RAN BAY DRA"),
            ("RAN BAY DRA", """, "CycleType": "Sometimes" """, "", "RAN BAY DRA"),
            ("RAN BAY DRA", """, "CycleType": "SessionCycle" """, "BAY", "DRA RAN BAY"),
            ("RAN BAY DRA SNO BAL CAK", """, "ShowInstalledApps": true""", "RAN", "BAY DRA SNO BAL RAN CAK"),
        ];
        SaveManager.Instance.Save(CrossPromoConfiguration.Keys.APP_POSITION_SAVE_KEY, 3);
        Assert.All(cases, row =>
        {
            KorvoNetworkInitializer.Settings.PinnedAppCode = row.Pinned;
            var configuration = DynamicConfiguration.Create<CrossPromoConfiguration>();
            configuration.LoadFromJsonString($$"""{"AppDetails": ["{{row.Apps.Replace(" ", "\", \"")}}"] {{row.More}} }""");
            Assert.Equal(row.Expected, string.Join(' ', configuration.AppDetails.Keys));
        });
        Assert.Contains(m_Stage.Game.Lines, line => line.StartsWith("Warning") && line.Contains("\"CycleType\" must be one of"));
    }

    [Fact]
    public void The_count_of_launches_starts_again_before_it_overflows()
    {
        using var engine = new TestEngine();
        SaveManager.Instance.Save("Count", int.MaxValue - 1);
        CrossPromoDrawer.IncrementAndSaveCounter("Count");
        Assert.Equal(0, SaveManager.Instance.Load("Count", -1));
    }
}
