using KorvoStudios.Settings.Initialization;

namespace Game;

/// <summary>Documents with the mistakes that one makes. None may take more than itself away, or pass for obeyed.</summary>
public sealed class OperatorMistakeTests
{
    /// <summary>The second start begins with the kept copies.</summary>
    [Theory]
    [InlineData("US")]
    [InlineData("DE")]
    public void The_shipped_documents_and_the_samples_give_nothing_to_complain_of(string country)
    {
        using var server = new TestServer(country);
        for (int start = 0; start < 2; start++)
        {
            using var game = new TestGame(Path.Combine(server.Folder, "game"), server.Servers);
            game.RunOnline(8);
            game.Tap("ContinueButton");
            game.RunOnline(5);
            Assert.Empty(game.Complaints);
        }
    }

    [Fact]
    public void A_mended_document_is_not_blamed_for_the_copy_that_was_kept_before()
    {
        using var server = new TestServer();
        foreach (var (json, complaints) in new[] { ("""{"FacebookURL": ""}""", 1), ("""{"FacebookURL": ""}""", 1), ("""{"FacebookUrl": ""}""", 0) })
        {
            server.Publish("Settings", json);
            using var game = new TestGame(Path.Combine(server.Folder, "game"), server.Servers);
            game.RunOnline(4);
            Assert.Equal(complaints, game.Complaints.Count());
        }
    }

    [Fact]
    public void Own_words_that_are_taken_back_while_a_parent_reads_them_stay_and_are_no_mistake()
    {
        using var server = new TestServer(usesSamples: false);
        server.Publish("LocalizationOverrides", """{"en": {"OUR_NOTICE": "Dear parents"}}""");
        server.Publish("LegalPopup", """{"Enabled": true, "MessageKey": "OUR_NOTICE"}""");
        for (int start = 0; start < 2; start++)
        {
            using var game = new TestGame(Path.Combine(server.Folder, "game"), server.Servers);
            game.RunOnline(4);
            Assert.Equal(start == 1, SceneObject.FindAll<KUIText>().Any(text => text.Text == "Dear parents"));
            Assert.Empty(game.Complaints);
            server.Publish("LocalizationOverrides", "{}");
            server.Publish("LegalPopup", "{}");
        }
    }

    [Fact]
    public void What_a_document_says_in_vain_is_named_in_the_log_and_the_rest_of_it_holds()
    {
        using var server = new TestServer("DE");
        server.Publish("KorvoNetworkDistribution", """
            {"APP_BRANDS": {"RAN": "Tessaly", "CAK": "Quenby", "BAY": "Olvine", "DRA": "Dravin", "SNO": ["Mirelle"], "OLD": "Dravin"},
             "BRAND_BLOCKED": {"Tessaly": "DE", "Quenby": 7, "Olvine": ["de", "Germany"], "Dravin": [{}, "DE"], "BAL": ["DE"]}}
            """);
        server.Publish("Settings", """
            {"DisabledSections": ["Credits", "RESET"], "PrivacyPolicyUrl": "https://127.0.0.1/privacy", "KorvoUrl": {"DEFAULT": "127.0.0.1/site"}, "YoutubeUrl": "videos"}
            """);
        server.Publish("PrivacyPolicy", """{"en": {"Content": "Everything is sent."}}""");
        server.Publish("ABTest", """{"UserGroups": [{"Name": "Posters", "Variant": "B", "Configs": "KorvoNetworkCreatives"}]}""");
        server.Publish("KorvoNetworkHub", """{"Enabled": false}""");
        server.Publish("KorvoNetworkCreatives", """{"Creatives": {"RAN": {}, "CAK": {}, "BAY": {}, "DRA": {}, "SNO": {}, "NEW": {"Brand": "Dravin"}, "ODD": {"IconURI": "odd.png"}}}""");
        server.PublishContent("prod/ranch.gif", "GIF89a"u8.ToArray());
        using var game = new TestGame(Path.Combine(server.Folder, "game"), server.Servers);
        game.RunOnline(6);
        bool isFetched = false;
        KorvoNetworkContentProvider.Download(["ranch.gif".BuildAssetURI(), "lost.png".BuildAssetURI()], () => isFetched = true, queueCleanup: false);
        game.RunOnlineUntil(() => isFetched);

        Assert.Equal(["BAY", "CAK", "NEW", "SNO"], KorvoNetworkCreativesConfiguration.AppNames().Select(app => app.Name).Where(KorvoNetworkDistributionUtility.IsAppAvailable).Order());
        Assert.True(SettingsInitializer.Configuration!.PrivacyPolicy.Length > 100);
        Assert.False(SettingsInitializer.Configuration.IsSectionEnabled("RESET"));
        string[] named =
        [
            "\"NEW\" is not barred", "\"OLD\" of", "\"SNO\" of", "\"BRAND_BLOCKED.Quenby\" must", "\"de\", where", "\"Germany\", where", "\"BRAND_BLOCKED.Dravin\" must", "\"BAL\" of",
            "\"Credits\" of", "\"PrivacyPolicyUrl\" must", "\"KorvoUrl.DEFAULT\" must", "\"YoutubeUrl\" must", "\"PrivacyPolicy\" is refused", "group \"Posters\"", "The app \"ODD\" is left out",
            "ranch.gif is left out", "lost.png is left out: HTTP 404",
        ];
        Assert.All(named, words => Assert.Single(game.Lines, line => line.Contains(words)));
        Assert.DoesNotContain(game.Lines, line => line.Contains("IntersitialsFirstRun"));
        Assert.Contains(server.Lines, line => line.StartsWith("query: yours: Settings, ") && line.Contains("; samples: AdvertisementHelper, "));
    }
}
