using Korvo.Advertisements.Configurations;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Game;

public sealed class AdvertisementTests : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly List<string> m_Heard = [];

    public AdvertisementTests()
    {
        UpdateRunner.CreateInstance();
        AdvertisementHelper.OnAdSuccess += () => m_Heard.Add("success");
        AdvertisementHelper.OnAdFailure += () => m_Heard.Add("failure");
        AdvertisementHelper.OnAdResult += () => m_Heard.Add("result");
        AdvertisementHelper.OnPreloadResult += (isReady, location) => m_Heard.Add($"{location} {isReady}");
    }

    public void Dispose() => m_Engine.Dispose();

    private sealed class Service(string name, List<string> heard) : AdWrapper
    {
        public Action<bool>? Answer;

        public override bool Initialized => true;

        public override void Initialize()
        {
        }

        public override eShowInterstitialResult CanShowInterstitial(string location, string locationPrefix, int frequency, bool ignoreTimers) => eShowInterstitialResult.SUCCESS;

        public override void ShowAd(string location, float reward, Action<bool> callback) => Begin("shows", location, callback);

        public override void ShowInterstitial(string location, string locationPrefix, float reward, int frequency, Action<bool> callback, bool ignoreTimers)
            => Begin($"shows {frequency}", location, callback);

        public override void PreloadAdvertisement(string location, string locationPrefix, int frequency, Action<bool> callback) => Begin("preloads", location, callback);

        public override void UpdateMaxAdsTimeStamp(AdConfig.AdType type)
        {
        }

        public override void CleanHandlerInstance() => Answer = null;

        private void Begin(string what, string location, Action<bool> callback)
        {
            heard.Add($"{name} {what} {location}");
            Answer = callback;
        }
    }

    private static void Configure(string json)
        => AdvertisementHelper.Configuration.OnDataServerResponse(new DataServerRequest("AdvertisementHelper") { Data = json });

    private Service Register(string name)
    {
        var service = new Service(name, m_Heard);
        AdvertisementHelper.RegisterAdvertisement(service, name);
        return service;
    }

    [Fact]
    public void Without_a_configuration_every_request_is_refused_at_once()
    {
        AdvertisementHelper.Initialize();
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        KorvoTelemetry.LogEvent("Launch", null);
        Assert.Equal(["failure", "result", "Launch False"], m_Heard);
        Assert.Equal((14, true, false, 0), (AdvertisementHelper.AdulthoodAge, AdvertisementHelper.IsUnderage, AdvertisementHelper.CanToggleAdvertisement,
            AdvertisementHelper.Configuration.SecondsBetweenInterstitials));
        Assert.False(SaveManager.Instance.ContainsKey("Launch"));
        Assert.False(AdvertisementHelper.Initialized);
    }

    [Fact]
    public void A_request_out_of_a_handler_waits_for_its_turn()
    {
        int left = 2;
        AdvertisementHelper.OnAdFailure += () =>
        {
            if (left-- > 0)
                AdvertisementHelper.ShowAdvertisement("Again", 0f, "", false);
        };
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", false);
        Assert.Equal(["failure", "result", "failure", "result", "failure", "result"], m_Heard);
    }

    [Fact]
    public void Services_are_asked_one_after_the_other_while_later_requests_wait()
    {
        Configure("""{"Enabled":true, "ListOfAdServices":["a", "missing", "b"], "ListOfDisabledLocations":["Parent"]}""");
        var a = Register("A");
        var b = Register("B");
        AdvertisementHelper.PreloadAdvertisement("Launch", false);
        AdvertisementHelper.PreloadAdvertisement("Parent", false);
        a.Answer!(false);
        b.Answer!(true);
        Assert.Equal(["A preloads Launch", "B preloads Launch", "Launch False", "Launch False", "Parent False", "Launch True"], m_Heard);
        Assert.Null(AdvertisementHelper.CurrentProcessingAdService);
    }

    [Fact]
    public void A_screen_that_was_left_gets_nothing_any_more()
    {
        Network.Kind = NetworkKind.Local;
        KorvoInternetReachability.PrewarmInstance();
        m_Engine.Engine.Start(GameStart.List.WithoutFilm());
        m_Engine.Run(2);
        m_Heard.Clear();
        Configure("""{"Enabled":true, "ListOfAdServices":["A", "B"], "PriorityType":"CYCLE"}""");
        var a = Register("A");
        var b = Register("B");

        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", false);
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        a.Answer!(false);
        b.Answer!(true);
        Assert.Equal(("B", 2), (AdvertisementHelper.LastServedService, SaveManager.Instance.Load("Launch", 0)));

        FlowManager.Instance.TriggerAction("NEXT_ACTION");
        m_Engine.Run(2);
        a.Answer!(false);

        // the main menu has asked for something of its own meanwhile
        Assert.Equal(["A shows 1 Launch", "B shows 1 Launch", "success", "result", "A shows Launch", "failure", "result", "A preloads Launch"], m_Heard);
    }

    [Fact]
    public void A_reset_ends_what_is_going_on_and_forgets_the_configuration()
    {
        Configure("""{"Enabled":true, "ListOfAdServices":["A"]}""");
        var service = Register("A");
        var rewards = new List<string>();
        AdvertisementHelper.OnAdRewardResult += (result, info) => rewards.Add($"{result} {info.Amount}");
        AdvertisementHelper.AdRewardResult(Korvo.Advertisements.Services.AdRewardInfo.eRewardResult.REWARD_FAILED);
        AdvertisementHelper.PreloadAdvertisement("Launch", false);
        AdvertisementHelper.AdRewardResult(Korvo.Advertisements.Services.AdRewardInfo.eRewardResult.REWARD_SUCCESS);
        Assert.Equal(["REWARD_SUCCESS 0"], rewards);

        var late = service.Answer!;
        AdvertisementHelper.ResetAll();
        late(true);
        Assert.Equal(["A preloads Launch", "result"], m_Heard);
        Assert.Null(AdvertisementHelper.CurrentProcessingAdService);
        Assert.False(AdvertisementHelper.IsAdvertisementEnabled);
    }

    [Fact]
    public void Whoever_comes_late_still_hears_that_all_services_are_up()
    {
        int calls = 0;
        Action ready = () => calls++;
        AdvertisementHelper.AdvertisementsReady += ready;
        Assert.Equal(0, calls);
        AdvertisementHelper.UpdateReadyStatus();
        Assert.Equal(1, calls);
        AdvertisementHelper.AdvertisementsReady += () => calls += 10;
        Assert.Equal(11, calls);
    }

    [Fact]
    public void Some_time_after_a_show_the_next_thing_is_made_ready()
    {
        Configure("""{"Enabled":true, "ListOfAdServices":["A"], "BaseTimedAdCooldown":5}""");
        var service = Register("A");
        AdvertisementHelper.UpdateReadyStatus();
        var listener = AdvertisementHelper.GetAdServiceFromName("A")!.Listener;
        listener.SendServiceStatus(AD_DISMISSED);
        m_Engine.Run(4);
        Assert.Empty(m_Heard);
        m_Engine.Run(1.1);
        Assert.Equal(["A preloads TimedAd"], m_Heard);
        service.Answer!(true);

        listener.SendServiceStatus(AD_DISPLAYED);
        m_Engine.Run(20);
        Assert.Equal(["A preloads TimedAd", "TimedAd True"], m_Heard);
    }

    [Theory]
    [InlineData(13, true)]
    [InlineData(14, false)]
    public void The_year_of_birth_tells_who_is_under_age(int age, bool isUnderage)
    {
        SaveManager.Instance.Save("BIRTHYEAR", 2026 - age);
        Assert.Equal(isUnderage, AdvertisementHelper.IsUnderage);
    }

    [Fact]
    public void In_another_country_the_player_is_asked_anew_but_only_once()
    {
        var store = SaveManager.Instance;
        store.Save("BIRTHYEAR", 1990);
        AdvertisementHelper.CheckCountryChange("XX");
        AdvertisementHelper.CheckCountryChange("US");
        Assert.True(store.ContainsKey("BIRTHYEAR"));
        AdvertisementHelper.CheckCountryChange("FR");
        Assert.False(store.ContainsKey("BIRTHYEAR"));
        store.Save("BIRTHYEAR", 1990);
        AdvertisementHelper.CheckCountryChange("FR");
        Assert.True(store.ContainsKey("BIRTHYEAR"));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(""" "EnabledMixedAudienceAgeGate":{"Countries":["US"]} """, false)]
    [InlineData(""" "DisabledMixedAudienceAgeGate":{"Countries":["US"]} """, true)]
    [InlineData(""" "DisabledMixedAudienceAgeGate":{"Countries":["FR"]} """, false)]
    public void Countries_have_their_own_gates(string actions, bool isEnabled)
    {
        SaveManager.Instance.Save("LastKnownCountryCode", "FR");
        Configure("""{"FilterActions":{""" + actions + "}}");
        Assert.Equal(isEnabled, AdvertisementHelper.IsAdvertisementMixedAudienceGateEnabledByCountry);
    }

    /// <param name="members">Between bars: what a later document says.</param>
    [Theory]
    [InlineData("", "1111111")]
    [InlineData("""'AdvertisementWarningFrequency':0""", "0000000")]
    [InlineData("""'AdvertisementWarningFrequency':3""", "1001001")]
    [InlineData("""'AdvertisementWarningShowOnce':true""", "1000000")]
    [InlineData("""'WarningViewAction':'NONE'""", "0000000")]
    [InlineData("""'WarningViewAction':'message_box'""", "1111111")]
    [InlineData("""'AdvertisementWarningEnabled':false""", "0000000")]
    [InlineData("""'AdvertisementWarningFrequency':0|'AdvertisementWarningShowOnce':true""", "000|1000")]
    [InlineData("""'AdvertisementWarningEnabled':null""", "1111111")]
    public void Parents_are_told_at_the_first_start_and_then_as_often_as_configured(string members, string starts)
    {
        foreach (var (changes, expected) in members.Split('|').Zip(starts.Split('|')))
        {
            var document = "{'AdvertisementWarningEnabled':true, 'WarningViewAction':'MESSAGE_BOX'}".Replace('\'', '"').hashtableFromJson();
            foreach (System.Collections.DictionaryEntry member in $"{{{changes.Replace('\'', '"')}}}".hashtableFromJson())
                document[member.Key] = member.Value;
            Configure(document.toJson()!);
            Assert.Equal(expected, string.Concat(expected.Select(_ =>
            {
                bool isDue = AdvertisementHelper.ShouldShowAdvertisementWarning();
                AdvertisementHelper.PassAdvertisementWarning();
                return isDue ? '1' : '0';
            })));
        }
    }

    [Fact]
    public void What_a_document_leaves_out_has_its_default()
    {
        Configure("""{"Enabled":true, "PriorityType":"cycle"}""");
        var configuration = AdvertisementHelper.Configuration;
        Assert.Equal(["DEFAULTSERVICE"], configuration.AdServices);
        Assert.Equal((6, 14, 60), (configuration.ListOfDisabledLocations.Count, configuration.AdulthoodAge, configuration.TimedAdInterval));
        Assert.Equal(AdvertisementHelperConfiguration.PriorityType.CYCLE, configuration.AdPriorityType);

        Configure("""{"PriorityType":"odd", "ConditionalLocations":[{"ServicesToCheck":["hub"]}, 1]}""");
        Assert.Equal(AdvertisementHelperConfiguration.PriorityType.WATERFALL, configuration.AdPriorityType);
        Assert.Equal(["HUB", "DefaultService1"], configuration.ConditionalLocations.Select(rule => rule.ServicesToCheck[0]));
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(1, 60)]
    [InlineData(7, 120)]
    [InlineData(10, 30)]
    public void The_pause_between_shows_follows_the_number_of_starts(int launches, int? seconds)
        => Assert.Equal(seconds, AdvertisementHelperConfiguration.ChooseCooldown("""{"1":60, "5":"120", "10":30}""".hashtableFromJson(), launches));

    private sealed class ServiceConfiguration : AdWrapperConfiguration
    {
        public override string Key => "Probe";
    }

    [Fact]
    public void A_service_has_an_entry_for_each_place()
    {
        SaveManager.Instance.Save("LastKnownCountryCode", "FR");
        var configuration = DynamicConfiguration.Create<ServiceConfiguration>();
        configuration.LoadFromJsonString("""
            {"ShowExitGate":false, "ShowStaticInterstitialsOnly":["fr"], "InterstitialsFirstRun":true,
             "Locations":[{"Location":"Launch", "Type":"Reward", "Priority":"", "PaidFrequency":"-1", "Enabled":true}, "odd"]}
            """);
        var entry = configuration.Locations[0];
        Assert.Equal(("Launch", AdConfig.AdType.Interstitial, 0, -1, true, false, 5),
            (entry.Location, entry.AdType(), entry.Priority, entry.PaidFrequency, entry.Enabled, entry.ShowExitGate, entry.CloseButtonTimer));
        Assert.Equal(entry with { ShowExitGate = true, EntryPoint = "Default" }, AdConfig.AdEntry.FromHashtable(entry.ToHashtable()));

        configuration.AddLocation(entry with { Id = "other" });
        configuration.AddLocation(entry with { Location = "MenuHubButton" });
        Assert.Equal(["Launch", "Default", "MenuHubButton"], configuration.Locations.Select(location => location.Location));
        Assert.Contains("\"Locations\" must be a list of objects", Assert.Single(m_Engine.Lines, line => line.StartsWith("Warning")));
    }
}
