using Korvo.Advertisements.Security;
using Korvo.Advertisements.Telemetry;
using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;
using KorvoStudios.Telemetry.Services;
using static Game.ProbeService;
using static Korvo.Advertisements.AdWrapper.eShowInterstitialResult;
using static Korvo.Advertisements.Services.AdRewardInfo;

namespace Game;

public sealed class AdServiceTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly TelemetryListener m_Events;
    private readonly List<string> m_Heard = [];

    public AdServiceTests()
    {
        Network.Kind = NetworkKind.Local;
        m_Game.StepUntil(() => !FlowManager.IsInstanceNull && FlowManager.Instance is { IsBusy: false, CurrentView.Key: "LANDING_PAGE" });
        m_Game.Step();
        m_Events = TelemetryServiceManager.CreateService<TelemetryListener>();
        m_Events.LogPendingEventAndFlush();
        AdvertisementHelper.OnAdSuccess += () => m_Heard.Add("success");
        AdvertisementHelper.OnAdFailure += () => m_Heard.Add("failure");
        AdvertisementHelper.OnPreloadResult += (isReady, location) => m_Heard.Add($"{location} {isReady}");
        TakeEvents();
    }

    public void Dispose() => m_Game.Dispose();

    private List<string> TakeEvents()
    {
        var events = m_Events.Heard.Where(line => line != "properties").ToList();
        m_Events.Heard.Clear();
        return events;
    }

    private void Show(string location = "Launch")
    {
        AdvertisementHelper.PreloadAdvertisement(location, false);
        AdvertisementHelper.ShowAdvertisement(location, 0f, "", false);
        m_Game.Step(8);
    }

    [Theory]
    [InlineData("", "", "", SUCCESS)]
    [InlineData("", "'Enabled':false, 'MinutesBeforeFirstAd':3,", "", ADVERTISEMENT_DISABLED | SHOW_MINUTES_BEFORE_FIRST_AD_FAILED)]
    [InlineData("", "'MinutesBeforeFirstAd':2,", "", SUCCESS)]
    [InlineData("", "'InterstitialsFirstRun':false,", "", FIRST_LAUNCH_CHECK_FAILED)]
    [InlineData("", "'InterstitialsFirstRun':false,", "'Type':'HubButton'", SUCCESS)]
    [InlineData("", "'SecondsBeforeFirstAdForSession':5,", "'PaidFrequency':0", SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED | FREQUENCY_CHECK_FAILED)]
    [InlineData("", "", "'Enabled':false", NO_ADS_IN_LOCATION_ENABLED)]
    [InlineData("", "", "'LocationPrefix':'StartTimedEvent', 'PaidFrequency':0", LOCATION_PREFIX_UNDEFINED)]
    [InlineData("", "", "'LocationPrefix':'LogEvent'", SUCCESS)]
    [InlineData("'CanToggleAdvertisement':true", "", "", PROMO_TOGGLE_DISABLED)]
    [InlineData("'CanToggleAdvertisement':true", "", "'IsWhiteListed':true", SUCCESS)]
    [InlineData("'CanToggleAdvertisement':true, 'ChallengeType':'AGE'", "", "", PROMO_TOGGLE_DISABLED)]
    [InlineData("", "", "'PaidFrequency':3", FREQUENCY_CHECK_FAILED)]
    [InlineData("", "", "'PaidFrequency':2", SUCCESS)]
    [InlineData("", "", "'RequiredKeys':{'Three':'3', 'Word':'hat', 'Yes':true, 'Half':0.5}", SUCCESS)]
    [InlineData("", "", "'RequiredKeys':{'Three':3, 'Yes':false}", REQUIRED_KEY_CHECK_FAILED)]
    [InlineData("", "", "'RequiredKeys':{'Missing':false}", REQUIRED_KEY_CHECK_FAILED)]
    [InlineData("", "", "'RequiredKeys':{'Three':[3]}", REQUIRED_KEY_CHECK_FAILED)]
    [InlineData("", "", "'Type':'Reward', 'MaxAdsPerDay':3", MAX_ADS_SHOWN_TODAY)]
    [InlineData("", "", "'Type':'Reward', 'MaxAdsPerDay':4", SUCCESS)]
    [InlineData("", "", "'Type':'4', 'MaxAdsPerDay':3", SUCCESS)]
    public void Documents_and_saved_values_decide_what_may_be_shown(string manager, string service, string entry, AdWrapper.eShowInterstitialResult expected)
    {
        var store = SaveManager.Instance;
        store.Save("TotalPlayTime", 2);
        store.Save("AdsShownTodayCount", 3);
        store.Save("Three", 3);
        store.Save("Word", "hat");
        store.Save("Yes", true);
        store.Save("Half", 0.5f);

        // a parent's No holds also where the settings have no such switch
        UserPreferences.AdvertisementsEnabled = false;
        SettingsInitializer.Configuration!.LoadFromJsonString("""{"DisabledSections": ["ADVERTISEMENTS"]}""");

        // as after a show: what was shown last doesn't matter
        AdvertisementHelper.CurrentAdType = AdConfig.AdType.None;
        var probe = Start(manager, service + Entries("Launch", "good", more: "'PaidFrequency':-1" + (entry.Length > 0 ? "," : "") + entry));
        Assert.Equal(expected, probe.CanShowInterstitial("Launch", "LogEvent", 4, false));
    }

    [Theory]
    [InlineData("'CooldownIntervals':{'0':20}", "", "Other", 1)]
    [InlineData("", "", "Launch", 1)]
    [InlineData("", "'IgnoreTimeLocations':['Launch'],", "Launch", 2)]
    [InlineData("", "", "Other", 2)]
    [InlineData("'ConditionalLocations':[{'LocationsCheckedForCondition':['Launch'], 'SkipDisplayForTheseLocations':['Other'], 'ServicesToCheck':[]}]", "", "Other", 1)]
    [InlineData("'ConditionalLocations':[{'LocationsCheckedForCondition':['Launch'], 'SkipDisplayForTheseLocations':['Other']}]", "", "Other", 2)]
    public void One_show_holds_the_next_one_back(string manager, string service, string second, int shows)
    {
        const string ENTRY = "'Enabled':true, 'Id':'good', 'Type':'Interstitial', 'PaidFrequency':-1, 'SecondsBetweenInterstitials':20";
        var probe = Start(manager, $"{service} 'Locations':[{{'Location':'Launch', {ENTRY}}}, {{'Location':'Other', {ENTRY}}}]");
        foreach (string location in new[] { "Launch", second })
        {
            Show(location);
            if (AdvertisementHelper.IsAdBeingDisplayed)
                probe.Close();
            m_Game.Run(2);
        }
        Assert.Equal(shows, m_Heard.Count(heard => heard == "success"));
        m_Game.Run(20);
        Assert.True(AdvertisementHelper.CanShowAdvertisement("Launch", false));
    }

    [Fact]
    public void A_show_that_times_out_goes_on_with_the_next_entry_and_tells_every_step()
    {
        var probe = Start("", "'AdHandlerWaitTime':2," + Entries("Launch", "mute good"));
        probe.IsLoaded = true;
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", false);
        m_Game.Run(1.9);
        Assert.Equal(["mute"], probe.Asked);
        TakeEvents();
        m_Game.Run(5);
        probe.Close();
        Assert.Empty(m_Heard);
        m_Game.Step();

        const string DATA = "location_name=Launch, provider=PROBE, view=LandingPage)";
        var events = TakeEvents();
        Assert.Equal(
            [
                "ADFAILED", "ADDISPLAYREQUEST.INTERSTITIAL.LAUNCH.PROBE", "ADDISPLAYREQUEST",
                "StartAd.INTERSTITIAL.LAUNCH.PROBE", "StartAd.PROBE", "StartAd",
                "ADIMPRESSION.INTERSTITIAL.LAUNCH.PROBE", "ADIMPRESSION.PROBE", "ADIMPRESSION",
                "CompleteAd.INTERSTITIAL.LAUNCH.PROBE", "CompleteAd.PROBE", "CompleteAd",
            ],
            events.Select(line => line.Split('(')[0]));
        Assert.Equal("ADFAILED(ad_type=INTERSTITIAL, custom=True, error_code=AD_DISPLAY_TIME_OUT, " + DATA, events[0]);
        Assert.Contains("previous_network=FIRST_IMPRESSION", events[8]);
        Assert.Matches("duration=[45],", events[11]);
        Assert.Equal(["success"], m_Heard);
        Assert.Equal(1, SaveManager.Instance.Load("INTERSTITIAL_WATCHED_COUNT", 0));
        Assert.False(m_Game.Has("PROBEAdHandler"));
    }

    [Theory]
    [InlineData("next throws mute good", "next throws mute good", true)]
    [InlineData("status good", "status", true)]
    [InlineData("next mute", "next mute", false)]
    [InlineData("again good", "again again again again again again again again again again again good", true)]
    public void A_preload_walks_until_an_entry_is_ready(string ids, string asked, bool isReady)
    {
        var probe = Start("", "'AdHandlerWaitTime':1," + Entries("Launch", ids));
        AdvertisementHelper.PreloadAdvertisement("Launch", false);
        for (int frame = 1; m_Heard.Count == 0 && frame < 200; frame++)
        {
            m_Game.Step();
            Assert.True(probe.Asked.Count <= frame);
        }
        Assert.Equal(asked, string.Join(' ', probe.Asked));
        Assert.Equal([$"Launch {isReady}"], m_Heard);
        Assert.Equal(isReady ? probe.Asked[^1] : "", probe.CachedAd.Id);
        Assert.Contains("ADCACHERESULT.LAUNCH.PROBE.AD_CACHE_REQUESTED", TakeEvents());
        Assert.False(m_Game.Has("PROBEAdHandler"));
    }

    [Fact]
    public void A_service_that_throws_has_failed_and_the_manager_goes_on()
    {
        var probe = Start("", Entries("Launch", "good"));
        probe.IsThrowing = true;
        Show();
        Assert.Equal(["Launch False", "failure"], m_Heard);
        Assert.False(AdvertisementHelper.IsAttemptingToShowAd);
        probe.IsThrowing = false;
        Show();
        Assert.True(AdvertisementHelper.IsAdBeingDisplayed);
    }

    [Theory]
    [InlineData(true, false, false, "")]
    [InlineData(false, false, false, "good good")]
    // a parent switches it off before it is loaded
    [InlineData(false, true, false, "good")]
    [InlineData(false, true, true, "good good")]
    public void A_show_needs_a_preload_or_makes_its_own(bool isRequired, bool isSwitchedOff, bool ignoresRules, string asked)
    {
        var probe = Start("'CanToggleAdvertisement':true", $"'PreloadRequired':{(isRequired ? "true" : "false")},"
            + Entries("Launch", "good", more: "'PaidFrequency':-1, 'SecondsBetweenInterstitials':20"));
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", ignoresRules);
        UserPreferences.AdvertisementsEnabled = !isSwitchedOff;
        m_Game.Step(5);
        Assert.Equal(asked, string.Join(' ', probe.Asked));
        Assert.Equal(isRequired, TakeEvents().Exists(line => line.Contains("NO_AD_CACHED")));
        Assert.Equal(asked == "good good", AdvertisementHelper.IsAdBeingDisplayed);
    }

    [Theory]
    [InlineData("StartAd", true, 2)]
    [InlineData("ADDISPLAYREQUEST", false, 0)]
    public void A_place_named_like_a_shows_own_event_waits_and_does_not_ask_for_itself(string place, bool isLoaded, int shows)
    {
        var probe = Start($"'ListOfEnabledTelemetryLocations':['{place}', 'Tapped']",
            Entries(place, "good")[..^1] + "," + Entries("Tapped", "good").Split('[')[1]);
        probe.IsLoaded = isLoaded;
        KorvoTelemetry.LogEvent("Tapped", null);
        for (int i = 0; i < 5; i++)
        {
            m_Game.Step(3);
            if (AdvertisementHelper.IsAdBeingDisplayed)
                probe.Close();
        }
        Assert.Equal((2, shows), (m_Heard.Count, probe.Asked.Count));
    }

    [Fact]
    public void A_preload_beside_the_queue_ends_by_its_own_time_out()
    {
        var probe = Start("", "'AdHandlerWaitTime':1," + Entries("Launch", "mute mute"));
        AdvertisementHelper.PreloadService("Probe", isReady => m_Heard.Add($"all {isReady}"));
        m_Game.Run(1.5);
        Assert.Equal(["mute"], probe.Asked);
        Assert.Equal(["all False"], m_Heard);
    }

    [Fact]
    public void A_preload_beside_the_queue_keeps_its_time_out_when_a_show_is_refused_meanwhile()
    {
        Start("", "'AdHandlerWaitTime':1," + Entries("Launch", "mute"));
        AdvertisementHelper.PreloadService("Probe", isReady => m_Heard.Add($"all {isReady}"));
        m_Game.Step(2);
        AdvertisementHelper.ShowAdvertisement("Elsewhere", 0f, "", false);
        m_Game.Run(1.5);
        Assert.Equal(["failure", "all False"], m_Heard);
    }

    [Fact]
    public void A_request_keeps_its_time_out_when_a_preload_beside_it_ends()
    {
        Start("", "'AdHandlerWaitTime':1," + Entries("Other", "good").TrimEnd(']') + "," + Entries("Launch", "mute").Split('[')[1]);
        AdvertisementHelper.PreloadAdvertisement("Launch", false);
        m_Game.Step(2);
        AdvertisementHelper.PreloadService("Probe", isReady => m_Heard.Add($"all {isReady}"));
        m_Game.Run(1.5);
        Assert.Equal(["all True", "Launch False"], m_Heard);
    }

    [Fact]
    public void A_show_during_a_preload_beside_the_queue_counts_once()
    {
        var probe = Start("", Entries("Other", "mute").TrimEnd(']') + "," + Entries("Launch", "good").Split('[')[1]);
        AdvertisementHelper.PreloadService("Probe", isReady => m_Heard.Add($"all {isReady}"));
        m_Game.Step(2);
        probe.IsLoaded = true;
        Show();
        probe.Close();
        m_Game.Step(2);
        Assert.Equal(["all False", "Launch True", "success"], m_Heard.Order(StringComparer.OrdinalIgnoreCase));
        Assert.Equal(1, SaveManager.Instance.Load("INTERSTITIAL_WATCHED_COUNT", 0));
        Assert.Single(TakeEvents(), line => line.StartsWith("CompleteAd(", StringComparison.Ordinal));
    }

    [Fact]
    public void A_refresh_tries_every_entry_and_remembers_how_each_has_fared()
    {
        var probe = Start("", "'AdHandlerWaitTime':1," + Entries("Launch", "good next mute good"));
        AdvertisementHelper.RefreshCache();
        AdvertisementHelper.RefreshCache();
        Assert.True(AdvertisementHelper.IsCacheRefreshing);
        m_Game.Run(1.5);
        Assert.Equal(["good SUCCESS", "next FAILED", "mute FAILED"], probe.CacheMap.Select(pair => $"{pair.Key.Id} {pair.Value}"));
        Assert.Equal(3, probe.Asked.Count);
        Assert.False(AdvertisementHelper.IsCacheRefreshing);
    }

    [Fact]
    public void Rewards_are_given_up_to_the_daily_cap_and_again_on_the_next_day()
    {
        var probe = Start("", "'AdHandlerCleanupTimer':1,"
            + Entries("Reward", "good", "Reward", "'PaidFrequency':-1, 'MaxAdsPerDay':2, 'CurrencyValue':7, 'CurrencyType':'Coins'"));
        probe.IsThirdParty = true;
        var rewards = new List<eRewardResult>();
        AdvertisementHelper.OnAdRewardResult += (result, _) => rewards.Add(result);

        Watch(() => probe.Close(eRewardResult.REWARD_SUCCESS));
        Watch(probe.TriggerTimedCleanUp);
        Watch(() => Assert.False(AdvertisementHelper.IsAdBeingDisplayed));
        SaveManager.Instance.Save("FirstShownDailyAd", SaveManager.Instance.Load("FirstShownDailyAd", 0f) - 25 * 3600);
        Watch(() => probe.Close());

        Assert.Equal(["success", "success", "failure", "success"], m_Heard);
        Assert.Equal([eRewardResult.REWARD_SUCCESS, eRewardResult.REWARD_SUCCESS, eRewardResult.REWARD_FAILED], rewards);
        Assert.Equal(1, SaveManager.Instance.Load("AdsShownTodayCount", 0));
        Assert.Equal((7, "Coins"), (AdvertisementHelper.GetRewardCurrencyValue("Reward"), AdvertisementHelper.GetRewardCurrencyType("Reward")));
        Assert.Equal((0, "None"), (AdvertisementHelper.GetRewardCurrencyValue("Other"), AdvertisementHelper.GetRewardCurrencyType("Other")));

        void Watch(Action end)
        {
            AdvertisementHelper.PreloadRewardAdvertisement("Reward", false);
            AdvertisementHelper.ShowRewardAdvertisement("Reward", false);
            m_Game.Step(8);
            end();
            m_Game.Run(1.2);
        }
    }

    [Fact]
    public void A_rewarded_entry_that_cannot_be_shown_ends_the_walk()
    {
        var probe = Start("", Entries("Reward", "broken good", "Reward"));
        probe.IsLoaded = true;
        AdvertisementHelper.ShowRewardAdvertisement("Reward", false);
        m_Game.Step(5);
        Assert.Equal(["broken"], probe.Asked);
        Assert.Equal(["failure"], m_Heard);
    }

    [Fact]
    public void Minutes_of_play_are_counted()
    {
        m_Game.Run(121);
        Assert.Equal(2, SaveManager.Instance.Load("TotalPlayTime", 0));
    }

    [Fact]
    public void A_service_that_passes_on_anothers_show_is_named_beside_it_once()
    {
        AdvertisementHelper.OnAdPromptShown("launch");
        Assert.Equal(["ADPROMPT.UNKNOWN.LAUNCH.UNKNOWN(custom=True, view=LandingPage)"], TakeEvents());

        AdvertisementHelper.SecondaryAdService = "OTHER";
        var entry = AdConfig.AdEntry.Empty;
        Assert.Equal("E.VIDEO.DEFAULT.A.OTHER", AdvertisementTelemetry.GetTelemetryEvent(new("E", entry, "A", false)).EventName);
        var parameters = AdvertisementTelemetry.GetTelemetryEvent(new("E", entry, "A", true)).GetParameters;
        Assert.Equal(("A", "OTHER", ""), (parameters["mediationService"], parameters["provider"], AdvertisementHelper.SecondaryAdService));
    }

    [Theory]
    [InlineData("""{"ids":["a", "b"], "hash":"ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f"}""", true, true)]
    [InlineData("""{"ids":["a", "x"], "hash":"ddaf35a1"}""", true, false)]
    [InlineData("""{"ids":3}""", true, false)]
    [InlineData("no JSON", false, false)]
    [InlineData(null, false, false)]
    public void A_key_file_matches_only_its_own_hash(string? text, bool isSupported, bool matches)
    {
        if (text is not null)
            Resources.Add("MasterKeys/probe", () => new TextAsset(System.Text.Encoding.UTF8.GetBytes(text)));
        var key = new MasterKey("MasterKeys/probe");
        key.Load("c");
        Assert.Equal((isSupported, matches), (key.IsSupported, key.SecuritySignMatch()));
    }
}
