using System.Collections;
using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class NetworkServerTests
{
    private const string ATTRIBUTION = "/live/v1/ios-search-ads-attribution";

    private static List<string> KeysAsked(TestServer server) => [.. server.Requests.Where(request => request.Path == "/query")
        .SelectMany(request => request.Query["s"].arrayListFromJson()!.Cast<string>()).Select(key => key.Split(':')[0])];

    private static TestGame Start(TestServer server, string home = "game")
    {
        var game = new TestGame(Path.Combine(server.Folder, home), server.Servers);
        game.RunOnline(6);
        return game;
    }

    [Theory]
    [InlineData("US", true)]
    [InlineData("DE", false)]
    public void The_apps_are_asked_for_with_their_distribution_and_each_is_offered_where_it_may_be(string country, bool hasDragon)
    {
        using var server = new TestServer(country);
        using var game = Start(server);

        string[] order = ["KorvoNetwork", "KorvoNetworkCreatives", "KorvoNetworkDistribution"];
        Assert.Equal(order, KeysAsked(server).Intersect(order));
        Assert.Equal(["BAL", "BAY", "CAK", "DRA", "RAN", "SNO"], KorvoNetworkCreativesConfiguration.AppNames().Select(app => app.Name));
        Assert.Equal((hasDragon, true), (KorvoNetworkDistributionUtility.IsAppAvailable("DRA"), KorvoNetworkDistributionUtility.IsAppAvailable("RAN")));
        Assert.StartsWith(server.Address + "/store/", KorvoNetworkCreativesConfiguration.GetAppMetadata("SNO")!.Url);
        Assert.Equal((10, 1), (KorvoNetworkService.Configuration!.ResumeLaunchInterval, KorvoNetworkService.User!.UserTelemetry.TotalNbLaunch));
    }

    [Theory]
    [InlineData("""{"APP_BRANDS": 5}""")]
    [InlineData("no JSON")]
    public void What_was_barred_stays_so_when_the_next_document_is_refused(string document)
    {
        using var server = new TestServer("DE");
        Start(server).Dispose();
        server.Publish("KorvoNetworkDistribution", document);
        using var game = Start(server);
        Assert.Equal((false, true), (KorvoNetworkDistributionUtility.IsAppAvailable("DRA"), KorvoNetworkDistributionUtility.IsAppAvailable("RAN")));
    }

    [Fact]
    public void The_apps_come_when_the_network_does()
    {
        using var server = new TestServer();
        using var game = new TestGame("", server.Servers);
        Network.Kind = NetworkKind.None;
        game.RunOnline(6);
        Assert.Empty(server.Requests);

        foreach (var kind in new[] { NetworkKind.Local, NetworkKind.None, NetworkKind.Carrier })
        {
            Network.Kind = kind;
            game.RunOnline(6);
            Assert.Equal(6, KorvoNetworkCreativesConfiguration.AppNames().Count);
        }
        Assert.Single(KeysAsked(server), "KorvoNetworkCreatives");
        Assert.Single(KeysAsked(server), "KorvoNetworkDistribution");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_modules_start_once_when_ads_and_apps_are_known_although_the_server_fails_again_and_again(bool areAdsReadyFirst)
    {
        using var server = new TestServer(usesSamples: false);
        server.Publish("KorvoNetworkCreatives", """{"Creatives": {"RAN": {}}}""");
        server.Order("/query", status: 500);
        using var game = new TestGame("", server.Servers);
        var module = new CountedModule();
        game.StepUntil(() => SceneObject.FindFirst<AppInitializer>() != null);
        SceneObject.FindFirst<AppInitializer>()!.m_ModuleInitializers.OfType<KorvoNetworkCrossPromotionInitializer>().Single().m_CrossPromoInitializers = [module];
        if (areAdsReadyFirst)
            AdvertisementHelper.UpdateReadyStatus();
        game.RunOnline(10);
        Assert.Equal(0, module.Starts);

        server.Order("/query");
        Network.Kind = NetworkKind.None;
        game.RunOnline(2);
        Network.Kind = NetworkKind.Local;
        game.RunOnlineUntil(() => KorvoNetworkCreativesConfiguration.AppNames().Count > 0);
        Assert.Equal(areAdsReadyFirst ? 1 : 0, module.Starts);
        AdvertisementHelper.UpdateReadyStatus();
        AdvertisementHelper.UpdateReadyStatus();
        Assert.Equal((1, 1), (module.Starts, KorvoNetworkService.User!.UserTelemetry.TotalNbLaunch));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_start_without_network_the_hub_waits_for_what_may_be_offered_however_late_that_comes(bool isSlow)
    {
        var late = new TaskCompletionSource();
        using var server = new TestServer("DE");
        using var game = new TestGame("", server.Servers);
        Network.Kind = NetworkKind.None;
        game.Run(3);
        bool isReady = false;
        AdvertisementHelper.AdvertisementsReady += () => isReady = true;
        Network.Kind = NetworkKind.Local;
        if (isSlow)
        {
            game.RunOnlineUntil(() => AdvertisementHelper.Initialized);
            server.Order("/query", delay: late.Task);
            game.StepUntil(() => KeysAsked(server).Contains("KorvoNetworkCreatives"));
            server.Order("/query");
            game.Run(4);
            late.SetResult();
        }
        game.RunOnlineUntil(() => isReady);
        Assert.Equal(["RAN", "CAK", "BAY", "SNO", "BAL"], Assert.Single(KorvoNetworkHubAdService.Configuration!.Locations!).Apps);
    }

    [Fact]
    public void Films_are_renamed_for_the_players_country_and_what_is_no_object_is_left_out()
    {
        using var server = new TestServer("CA", usesSamples: false);
        server.Publish("KorvoNetworkCreatives", """
            {"Tiers": {"Broken": 7, "High": {"Resolution": "1080", "Countries": ["CA"]}, "Low": {"Resolution": "240", "Countries": ["DE"]}},
             "Creatives": {"BAD": "text", "RAN": {"VideoURI": [{"URI": "720/ranch_720.mp4"}, {"URI": "plain"}, {"Weight": 1}],
                "ImageURI": [{"URI": "rare_720.png"}, {"URI": "often_720.png", "Weight": 300}]}}}
            """);
        using var game = Start(server);

        var app = Assert.Single(KorvoNetworkCreativesConfiguration.AppNames());
        Assert.Equal(["1080/ranch_1080.mp4", "plain", null], app.VideoURIInfo!.Creatives.Select(film => film.URI));
        Assert.Equal((null, null), (app.ImageURI, app.SetWeightSelectedURI(app.IconURIInfo)));
        Dice.State = 1;
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => app.SetWeightSelectedURI(app.ImageURIInfo) == "often_720.png"), 700, 800);
        Assert.Contains(game.Lines, line => line.Contains("\"Creatives.BAD\" must be an object"));
        Assert.Contains(game.Lines, line => line.Contains("\"Tiers.Broken\" must be an object"));
    }

    [Fact]
    public void User_properties_are_posted_with_the_key_once_a_document_has_brought_one()
    {
        using var server = new TestServer(usesSamples: false);
        using var game = Start(server);
        var api = new KorvoNetworkAPI();
        var answers = new List<object?>();
        api.Completed += answers.Add;
        var properties = new Dictionary<string, object> { ["level"] = 3 };

        api.RequestUserProperty(properties, "secret-id", "");
        Assert.Single(properties);
        api.RequestUserProperty(properties, "secret-id", "MIR");
        Assert.Equal(["{}", "{}"], answers);
        Assert.Contains(game.Lines, line => line.Contains("apiKey unassigned"));

        KorvoNetworkService.Configuration!.LoadFromJsonString("""{"ProdAPIKey": "secret-key"}""");
        api.RequestUserProperty(properties, "secret-id", "MIR");
        game.RunOnline(0.1);
        Assert.Equal("""{"is_dev":"false","level":3}""", ((Hashtable)answers[2]!).toJson(sortKeysAlphabetically: true)!.Replace(" ", ""));
        var posted = Assert.Single(server.Requests, request => request.Method == "POST");
        Assert.Equal(("MIR", "secret-id"), (posted.Query["app"], posted.Query["id"]));

        server.Order("/live", status: 500);
        api.RequestUserProperty(properties, "secret-id", "MIR");
        game.RunOnline(0.1);
        Assert.Equal("HTTP 500", answers[3]);
        Assert.DoesNotContain(game.Lines.Concat(server.Lines), line => line.Contains("secret"));
    }

    [Fact]
    public void An_attribution_token_is_posted_until_the_server_has_taken_one()
    {
        using var server = new TestServer(usesSamples: false);
        using var game = Start(server);
        foreach (int status in new[] { 503, 0, 0 })
        {
            server.Order(ATTRIBUTION, status);
            PluginMessages.Send(nameof(SearchAdAttributionDetailsListener), "AttributionTokenReceived", "ticket");
            game.RunOnline(0.1);
        }

        var posts = server.Requests.Where(request => request.Path == ATTRIBUTION).ToList();
        var report = posts[^1].Body.hashtableFromJson();
        string id = KorvoNetworkService.GetUserID();
        Assert.Equal((2, id, "ticket", id, "False", "false"), (posts.Count, posts[^1].Query["id"], report["token"], report["korvoID"], report["is_dev"], report["reinstall"]));
        Assert.Contains(server.Lines, line => line.StartsWith("network: search-ads attribution from MIR"));
        Assert.DoesNotContain(game.Lines.Concat(server.Lines), line => line.Contains(id));
    }

    [Fact]
    public void The_search_ad_properties_are_set_to_unknown_once_in_an_installations_life()
    {
        using var server = new TestServer(usesSamples: false);
        foreach (var (isEnabled, expected) in new[] { ("false", null), ("true", "Unknown"), ("true", null) })
        {
            server.Publish("Telemetry", $$"""{"EnableSearchAdsAttributes": {{isEnabled}}}""");
            using var game = Start(server);
            Assert.Equal(expected, TelemetryServiceManager.GetUserProperty("iad-conversion-type"));
        }
    }

    [Theory]
    [InlineData(typeof(GooglePlay), "/store/apps/details?id=com.korvo.ranch&utm_campaign=KN_MIR_a%20b&utm_medium=1.5&utm_source=hub")]
    [InlineData(typeof(AppleAppStore), "/app/id4711")]
    [InlineData(typeof(AmazonAppStore), null)]
    public void Each_store_has_its_address(Type store, string? path)
    {
        using var game = new TestGame("", new Servers { Store = "http://127.0.0.1:9/" });
        game.Run(1);
        var opened = new List<string>();
        Browser.Opener = address => { opened.Add(address); return true; };
        var distributor = (IAppDistributor)Activator.CreateInstance(store)!;
        var parameters = new Dictionary<string, object>
        {
            ["utm_campaign"] = KorvoNetworkService.Configuration!.CampaignTokenPrefix + "_a b", ["utm_medium"] = 1.5, ["utm_source"] = "hub", ["id"] = 4711,
        };

        distributor.PreloadProductPage("com.korvo.ranch", parameters);
        Assert.Equal(store == typeof(AppleAppStore), parameters.ContainsKey("mt") && parameters.ContainsKey("pt"));
        distributor.OpenPreloadedProductPage("com.korvo.ranch", parameters);
        if (path != null)
            Assert.Throws<KeyNotFoundException>(() => distributor.OpenProductPage("com.korvo.ranch", []));
        Assert.Equal(path == null ? [] : ["http://127.0.0.1:9" + path], opened);
    }

    [Fact]
    public async Task The_store_page_shows_its_query_as_text()
    {
        using var server = new TestServer();
        using var browser = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        string page = await browser.GetStringAsync(server.Address + "/store/apps/details?id=<script>", TestContext.Current.CancellationToken);
        Assert.Contains("&lt;script&gt;", page);
    }

    [Fact]
    public void Without_hosts_no_request_is_made_even_with_a_network_and_a_token()
    {
        using var game = new TestGame();
        Network.Kind = NetworkKind.Local;
        game.Run(3);
        var failed = new List<CachedDownloadRequest>();
        KorvoNetworkContentProvider.DownloadFailed += failed.Add;
        KorvoNetworkContentProvider.Download(["icon.png".BuildAssetURI()], null, queueCleanup: true);
        KorvoNetworkTelemetry.PostAttributionTokenEvent("ticket");

        Assert.Equal((0, -1L), (WebRequest.SentCount, failed.Single().ResponseCode));
    }

    private sealed class CountedModule : ModuleInitializer
    {
        public int Starts { get; private set; }

        protected override void InitializeModule() => Starts++;

        protected override bool IsModuleInitialized() => false;
    }
}
