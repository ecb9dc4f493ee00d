using Korvo.Advertisements.Services;
using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class NetworkProfileTests : IDisposable
{
    private const string RESTORED = """{"KorvoID": "kept", "TotalNbInstall": 1, "TotalNbLaunch": 7, "FirstTimeInstallDate": "2026-05-01", "InitialInstallDate": "unknown"}""";

    private readonly string m_Home = Directory.CreateTempSubdirectory("profile").FullName;
    private TelemetryListener m_Listener = null!;

    private static KorvoNetworkTracking Saved => JsonConvert.Deserialize<KorvoNetworkTracking>(SaveManager.Instance.Load(KorvoNetworkUser.SAVE_KEY, "")!)!;

    public void Dispose() => Directory.Delete(m_Home, recursive: true);

    /// <param name="before">Runs when the save store is up and the network's module isn't yet.</param>
    /// <param name="seconds">The launch is reported after two.</param>
    private TestGame Start(Action? before = null, double seconds = 3)
    {
        var game = new TestGame(m_Home);
        game.StepUntil(() => !SaveManager.IsInstanceNull);
        m_Listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        m_Listener.LogPendingEventAndFlush();
        Assert.Null(KorvoNetworkService.User);
        before?.Invoke();
        game.Run(seconds);
        return game;
    }

    private List<string> Heard(params string[] names) => m_Listener.Heard.FindAll(line => names.Contains(line.Split('(')[0]));

    private static void AssertHas(string heard, string parameters) => Assert.All(parameters.Split(' '), pair => Assert.Matches($"[( ]{pair}[,)]", heard));

    [Theory]
    [InlineData("fresh", "1 1 2026-06-01  0", "FirstInstall", "reinstall=false total_nb_install=1", "launch_from_first_install=true launch_from_reinstall=false total_nb_launch=1")]
    [InlineData("second", "1 2 2026-06-01  0", null, "", "launch_from_first_install=false launch_from_reinstall=false total_nb_launch=2")]
    [InlineData("restored", "2 8 2026-05-01 2026-06-01 31", "Reinstall", "reinstall=true total_nb_install=2 korvoID=kept", "launch_from_first_install=false launch_from_reinstall=true")]
    [InlineData("only the name restored", "1 1 2026-06-01  0", "Reinstall", "reinstall=true total_nb_install=2", "launch_from_reinstall=true total_nb_install=2")]
    [InlineData("damaged", "1 1 2026-06-01  0", "FirstInstall", "reinstall=false", "total_nb_launch=1")]
    public void A_start_counts_installations_and_launches(string history, string profile, string? installEvent, string install, string launch)
    {
        if (history == "second")
            Start().Dispose();
        using var game = Start(history switch
        {
            "restored" => () => PersistentData.SaveString(KorvoNetworkUser.SAVE_KEY, RESTORED),
            "only the name restored" => () => PersistentData.SaveString(PersistentData.PRIVATE_SAVE_KEY, "kept"),
            "damaged" => () => PersistentData.SaveString(KorvoNetworkUser.SAVE_KEY, "{\"TotalNbLaunch\": 4"),
            _ => null,
        });

        var saved = Saved;
        Assert.Equal(profile, $"{saved.TotalNbInstall} {saved.TotalNbLaunch} {saved.FirstTimeInstallDate} {saved.ReInstallDate} {saved.NbDaysSinceInitialInstall}");
        Assert.Equal(("MIR", PersistentData.PrivateId, "2026-06-01", history != "restored"), (saved.ProjectID, saved.KorvoID, saved.InitialInstallDate, saved.RewardedAdsEligible));
        var heard = Heard("FirstInstall", "Reinstall", "Launch");
        Assert.Equal(new[] { installEvent, "Launch" }.OfType<string>(), heard.Select(line => line.Split('(')[0]));
        if (installEvent != null)
            AssertHas(heard[0], install + " projectID=MIR install_date=2026-06-01 connection_status=offline");
        AssertHas(heard[^1], launch + " initial_launch_date=2026-06-01");
        Assert.Equal(("4:3", "Portrait"), (TelemetryServiceManager.GetUserProperty("DEVICE_ASPECTRATIO"), TelemetryServiceManager.GetUserProperty("app_orientation")));
        Assert.Equal(history == "damaged", game.Lines.Exists(line => line.Contains("The saved profile cannot be read")));
        Assert.DoesNotContain(game.Lines, line => line.Contains(PersistentData.PrivateId));
    }

    [Theory]
    [InlineData(3599, null)]
    [InlineData(3600, "60")]
    [InlineData(3620, "60.33")]
    public void Coming_back_after_an_hour_is_reported(int secondsAway, string? minutes)
    {
        using var game = Start();
        game.GoToDressUp();
        Engine.Current.SetPaused(true);
        ((ManualClock)Engine.Current.Clock).Advance(secondsAway);
        Engine.Current.SetPaused(false);

        var heard = Heard("ResumeLaunch");
        Assert.Equal(minutes == null ? 0 : 1, heard.Count);
        Assert.All(heard, line => AssertHas(line, $"duration_minimized={minutes} resume_entry_point=GameLoop total_nb_launch=1"));
    }

    [Fact]
    public void A_pause_that_began_before_anybody_listened_is_not_fifty_years_long()
    {
        using var game = Start(seconds: 1);
        Engine.Current.SetPaused(true);
        ResumeLaunch.Init();
        Engine.Current.SetPaused(false);
        Assert.Empty(Heard("ResumeLaunch"));
    }

    [Fact]
    public void Installed_apps_are_known_by_their_codes_as_soon_as_a_document_names_them()
    {
        using var game = Start(() => DeviceInfo.InstalledPackages = ["x.ranch", "x.bay", "x.ranch.free", "x.stranger", "x.empty"]);
        Assert.False(AppFilter.IsAppInstalled("RAN"));

        KorvoNetworkService.Configuration!.LoadFromJsonString("""{"PackageIdMap": {"x.ranch": "RAN", "x.ranch.free": "RAN", "x.bay": "BAY", "x.empty": ""}}""");
        Assert.Equal("RAN,BAY", KorvoNetworkService.User!.UserTelemetry.ListOfInstalledApps);
        Assert.Equal([true, false, false, false], new[] { "BAY", "bay", "BA", "" }.Select(AppFilter.IsAppInstalled));
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, "BAY");
        AgeGateTelemetry.OpenExitGate();
        AssertHas(Heard("OpenExitGate").Single(), "app_currently_installed=true");
    }

    [Fact]
    public void The_pause_between_ads_goes_by_the_number_of_launches()
    {
        foreach (int seconds in new[] { 90, 45 })
        {
            using var game = Start();
            AdvertisementHelper.Configuration.LoadFromJsonString("""{"CooldownIntervals": {"1": 90, "2": 45, "3": 10}}""");
            Assert.Equal(seconds, AdvertisementHelper.Configuration.SecondsBetweenInterstitials);
        }
    }

    [Fact]
    public void Rewards_and_hubs_that_came_unasked_are_counted_in_the_saved_profile()
    {
        using var game = Start();
        RewardAdsTelemetry.TapRewardedAdButton("Shop", "Hats", 5);
        RewardAdsTelemetry.CloseRewardedAd(AdRewardInfo.eRewardResult.REWARD_SUCCESS, 12.9, isSkippable: true);
        RewardAdsTelemetry.CloseRewardedAd(AdRewardInfo.eRewardResult.REWARD_SUCCESS, 1, isSkippable: false);
        RewardAdsTelemetry.CloseRewardedAd(AdRewardInfo.eRewardResult.REWARD_FAILED, 1, isSkippable: false);
        RewardAdsTelemetry.UpdateTotalCurrencyFromRewardedAds(5);
        RewardAdsTelemetry.UpdateTotalCurrencyFromRewardedAds(3);
        RewardAdsTelemetry.UpdateRewardedAdsEligibility(false);
        var hub = new AdStatusListener("HUB");
        hub.OnAdStatusReceived += KorvoNetworkService.User!.OnAdSeenByUser;
        foreach (var trigger in Enum.GetValues<eHubTrigger>())
        {
            KorvoNetworkHubWrapper.HubTrigger = trigger;
            hub.SendServiceStatus(AdStatusListener.eAdvertisementServiceStatus.AD_DISPLAYED);
            hub.SendServiceStatus(AdStatusListener.eAdvertisementServiceStatus.AD_DISMISSED);
        }

        var closed = Heard("CloseRewardedAd");
        AssertHas(closed[0], "entry_point=Shop entry_point_details=Hats currency_given_qty=5 total_duration=12 skippable_result=NotSkipped");
        AssertHas(closed[1], "skippable_result=NotSkippable");
        AssertHas(closed[2], "skippable_result=Skipped");
        Assert.Equal((1, 8, false, 1), (Saved.TotalRewardedAdButtonTaps, Saved.TotalCurrencyFromRewardedAds, Saved.RewardedAdsEligible, Saved.TotalAdsSeen));
        Assert.Equal(("8", "False"), (TelemetryServiceManager.GetUserProperty("AD_REWARDED_TOTAL_CURRENCY"), TelemetryServiceManager.GetUserProperty("AD_REWARDED_ELIGIBLE")));
    }

    [Theory]
    [InlineData("""{"Version3.1": {"iad-attribution": "true", "iad-keyword": "dolls", "iad-org-name": ""}}""", "dolls", true)]
    [InlineData("""{"Version3.1": {"iad-attribution": false, "iad-keyword": "dolls"}}""", "dolls", false)]
    [InlineData("""{"a": {"iad-keyword": "dolls"}, "b": {}}""", null, false)]
    [InlineData("""{"Version3.1": 5}""", null, false)]
    [InlineData("[", null, false)]
    public void The_device_tells_whether_a_search_ad_has_brought_the_player(string message, string? keyword, bool isIdentified)
    {
        using var game = Start();
        KorvoTelemetry.Configuration.LoadFromJsonString("""{"EnableSearchAdsAttributes": true}""");
        for (int i = 0; i < 2; i++)
            PluginMessages.Send(nameof(SearchAdAttributionDetailsListener), "AdAttributionDetailsJson", message);
        game.Step();

        Assert.Equal(keyword, TelemetryServiceManager.GetUserProperty("iad-keyword"));
        Assert.Null(TelemetryServiceManager.GetUserProperty("iad-org-name"));
        Assert.Equal((isIdentified ? 1 : 0, isIdentified), (Heard("IdentifySource").Count, Saved.SearchAdDataAvailable));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Without_a_project_id_there_is_no_profile_and_the_game_is_played_all_the_same()
    {
        using var game = Start(() => KorvoNetworkInitializer.Settings.ProjectID = "");
        RewardAdsTelemetry.TapRewardedAdButton("Shop", "Hats", 5);
        game.GoToDressUp();
        Assert.Null(KorvoNetworkService.User);
        Assert.Equal((false, ""), (AppFilter.IsAppInstalled("RAN"), "icon.png".BuildAssetURI()));
        Assert.Contains(game.Lines, line => line.Contains("Please set Project Id"));
    }

    [Theory]
    [InlineData(0f, "P00")]
    [InlineData(9.99f, "P01")]
    [InlineData(9.995f, "P00")]
    [InlineData(10f, "P10")]
    [InlineData(29.99f, "P20")]
    [InlineData(4000f, "P30")]
    public void Spending_has_its_tiers(float spent, string tier) => Assert.Equal(tier, RevenueDefinition.GetPlayerSpendingTier(spent));

    [Theory]
    [InlineData("GB", "T1EN")]
    [InlineData("TW", "T1ZH")]
    [InlineData("ES", "TROW")]
    [InlineData("XX", "TROW")]
    [InlineData("", "T1US")]
    public void Countries_have_their_tiers(string country, string tier) => Assert.Equal(tier, PlayerDefinition.CountryTier(country));

    [Theory]
    [InlineData("", "Unknown")]
    [InlineData("Speaker", "Device")]
    [InlineData("Bluetooth Headphones", "Bluetooth")]
    [InlineData("Headphones", "Headphone")]
    [InlineData("HDMI", "HDMI")]
    public void Sound_outputs_have_their_names(string output, string name) => Assert.Equal(name, KorvoNetworkTelemetry.NameAudioOutput(output));

    [Theory]
    [InlineData(1080, 2340, "_1x2", "Others")]
    [InlineData(1080, 1920, "_9x16", "16:9")]
    [InlineData(768, 1024, "_3x4", "4:3")]
    [InlineData(2048, 1536, "_4x3", "4:3")]
    [InlineData(1280, 800, "_4x3", "16:10")]
    [InlineData(1280, 744, "_4x3", "160:93")]
    [InlineData(1920, 1080, "_16x9", "16:9")]
    [InlineData(2160, 1080, "_2x1", "2:1")]
    [InlineData(2280, 1080, "_2x1", "19:9")]
    [InlineData(900, 900, "_4x3", "Others")]
    public void Screens_have_their_classes(int width, int height, string aspect, string ratio)
        => Assert.Equal((aspect, ratio), (KorvoNetworkHardwareSettings.Classify(width, height).ToString(), KorvoNetworkHardwareSettings.Describe(width, height)));
}
