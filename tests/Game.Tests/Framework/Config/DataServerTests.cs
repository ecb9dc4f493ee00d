using System.Collections;
using System.Security.Cryptography;
using System.Text.Json;
using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;
using static Framework.DataServerClient.eRequestError;

namespace Game;

public sealed class DataServerTests : IDisposable
{
    private const string ONE_PACK = """{"packs": [{"packName": "QuenbyPack", "isPurchasable": true, "isDownloadable": true, "collections": []}]}""";

    private readonly TestServer m_Server = new(usesSamples: false);
    private readonly List<DataServerClient.eRequestError> m_Heard = [];

    private string Home => Path.Combine(m_Server.Folder, "game");

    public void Dispose() => m_Server.Dispose();

    /// <summary>A game whose own questions have all been answered.</summary>
    private TestGame Start(Servers? servers = null)
    {
        var game = new TestGame(Home, servers ?? m_Server.Servers);
        game.RunOnline(3);
        return game;
    }

    private DataServerRequest Ask(string key)
    {
        var request = new DataServerRequest(key, answer => m_Heard.Add(answer.ErrorType));
        request.Send();
        return request;
    }

    private static string? Greeting => ConfigurationManager.Instance.GetStringValue("Greeting", "shipped");

    /// <summary>What the game makes of that key's document.</summary>
    private static string InForce(string key) => key switch
    {
        "ValidatedTime" => $"{Loaded<ValidatedTimeConfiguration>().RefreshInterval}",
        "Localization" => string.Join(' ', CoreServices.Get<ILocalizationService>()!.SupportedLocales!.Select(locale => locale!.ID)),
        "LocalizationOverrides" => $"{CoreServices.Get<ILocalizationService>()!.GetText("SETTINGS_HOW_TO_PLAY", null)}",
        "PackData" => string.Join(' ', DLCPacksManager.Instance.OrderedPacks),

        // the credits are a part that it got after its first document, and that must outlast them all
        "Settings" => SettingsInitializer.Configuration!.GetUrl(SettingsConfiguration.eUrlType.FACEBOOK) + SettingsInitializer.Configuration.Credits,
        _ => string.Join(' ', KUIInitializer.Configuration!.ButtonEffectsSettings.Keys),
    };

    private static T Loaded<T>() where T : DynamicConfiguration, new()
    {
        var configuration = DynamicConfiguration.Create<T>();
        configuration.Load();
        return configuration;
    }

    private static List<string> KeysOf(TestServer.Request query) => [.. ((ArrayList)KorvoJson.jsonDecode(query.Query["s"])!).Cast<string>()];

    [Fact]
    public void An_edited_document_is_in_force_at_the_next_start_and_stays_so_while_the_server_is_down()
    {
        m_Server.Publish("Configurations", """{"Greeting": "Grüß dich 🐱"}""");
        using (var game = Start())
        {
            Assert.Equal(("Grüß dich 🐱", "US"), (Greeting, DataServerClient.ClientCountryCode));
            var query = m_Server.Requests.First(request => request.Path == "/query").Query;
            Assert.Equal((DeviceInfo.Version, "Mirelle", "MirelleLanvey", "GooglePlay"), (query["v"], query["b"], query["a"], query["p"]));
            Assert.Equal(HardwareManager.Instance.UUID, query["uuid"]);
            Assert.DoesNotContain(game.Lines.Concat(m_Server.Lines), line => line.Contains(query["uuid"]));
            Assert.Empty(game.Errors);
        }

        m_Server.Publish("Configurations", """{"Greeting": "Hello"}""");
        using (Start())
            Assert.Equal("Hello", Greeting);

        m_Server.IsDown = true;
        using (Start())
            Assert.Equal("Hello", Greeting);
    }

    [Fact]
    public void What_the_game_has_kept_is_not_fetched_again()
    {
        Start().Dispose();
        int before = m_Server.Requests.Count;
        using (Start())
        {
            var asked = m_Server.Requests.Skip(before).Where(request => request.Path == "/query").SelectMany(KeysOf).ToList();
            Assert.Contains(asked, entry => entry.StartsWith("Settings:"));
            Assert.DoesNotContain(asked, entry => DataServerClient.Cache.Read(entry).Length > 0);
        }
    }

    [Theory]
    [InlineData("ValidatedTime", """{"RefreshInterval": 60}""", """{"RefreshInterval": "soon"}""", "60")]
    [InlineData("Localization", """{"SupportedLocales": ["en", "de"]}""", """{"DefaultLocale": "it", "SupportedLocales": ["de"]}""", "en de")]
    [InlineData("Localization", """{"SupportedLocales": ["en", "de"]}""", """{"SupportedLocales": []}""", "en de")]
    [InlineData("PackData", ONE_PACK, """{"packs": [{"packName": "Quenby"}]}""", "QuenbyPack")]
    public void A_mistake_of_the_operator_leaves_the_last_good_document(string key, string good, string mistaken, string expected)
    {
        m_Server.Publish(key, good);
        Start().Dispose();
        m_Server.Publish(key, mistaken);
        using (Start())
            Assert.Equal(expected, InForce(key));
        m_Server.IsDown = true;
        using (Start())
            Assert.Equal(expected, InForce(key));
    }

    [Theory]
    [InlineData("""{"Colour":""")]
    [InlineData("[]")]
    public void A_signed_text_that_is_no_document_is_an_error_and_leaves_the_copy(string text)
    {
        using var game = Start();
        using var key = RSA.Create(1024);
        DataServerClient.Verifier = key;
        string kept = DynamicConfigurationTests.Sign("""{"Colour":"red"}""", key);
        DataServerClient.Cache.Write("Probe", kept);
        m_Server.Order("/query", 200, body: JsonSerializer.Serialize(new { query = new { s = (string[])["Probe"] }, Probe = DynamicConfigurationTests.Sign(text, key) }));
        DataServerClient.GetJSONFileForKey("Probe", answer => m_Heard.Add(answer.ErrorType));
        game.RunOnline(2);
        Assert.Equal((INVALID, kept), (Assert.Single(m_Heard), DataServerClient.Cache.Read("Probe")));
    }

    [Theory]
    [InlineData("Localization", """{"SupportedLocales": ["en"]}""")]
    [InlineData("Settings", """{"FacebookUrl": "https://friends.invalid/"}""")]
    [InlineData("KorvoUI", """{"ButtonEffects": {"Home": {}}}""")]
    [InlineData("LocalizationOverrides", """{"en": {"SETTINGS_HOW_TO_PLAY": "Off we go"}}""")]
    public void A_kept_document_rules_without_a_server_and_an_empty_one_takes_it_back_at_once(string key, string served)
    {
        string shipped;
        using (Start())
            shipped = InForce(key);
        m_Server.Publish(key, served);
        using (Start())
            Assert.NotEqual(shipped, InForce(key));
        m_Server.IsDown = true;
        using (Start())
            Assert.NotEqual(shipped, InForce(key));

        m_Server.IsDown = false;
        m_Server.Publish(key, "{}");
        using var game = Start();
        Assert.Equal((shipped, ""), (InForce(key), DataServerClient.Cache.Read(key)));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_unchanged_copy_is_delivered_and_kept_although_the_same_answer_moves_the_player_abroad()
    {
        using var abroad = new TestServer("FR", usesSamples: false);
        m_Server.Publish("Probe", """{"Colour": "red"}""");
        abroad.Publish("Probe", """{"Colour": "red"}""");
        DataServerRequest? answer = null;
        using (var game = Start())
        {
            DataServerClient.GetJSONFileForKey("Probe", request => answer = request);
            game.RunOnlineUntil(() => answer != null);
            Assert.False(answer!.IsGdprComplianceRequired);
        }

        answer = null;
        using (var game = new TestGame(Home, abroad.Servers))
        {
            game.Step(3);

            // without a shipped default, the copy waits for the server's word
            Assert.Empty(DataServerClient.GetJSONFileForKey("Probe", request => answer = request).Values);
            game.RunOnlineUntil(() => answer != null);
            Assert.Contains($"Probe:{answer!.ProcessedJSONFile.GetHash()}", abroad.Requests.Where(request => request.Path == "/query").SelectMany(KeysOf));
            Assert.Equal(("red", true), (answer.ProcessedJSONFile.GetStringValue("Colour", ""), answer.IsGdprComplianceRequired));
            Assert.Equal(("FR", answer.Data), (DataServerClient.ClientCountryCode, DataServerClient.Cache.Read("Probe")));
        }
    }

    [Theory]
    [InlineData("key", "sends documents that the \"PublicKey\" doesn't prove")]
    [InlineData("refusal", "gives no documents: HTTP 403")]
    [InlineData("page", "gives no documents: its answer is no JSON object")]
    [InlineData("list", "gives no documents: its answer lists no keys")]
    [InlineData("down", "gives no documents: ")]
    [InlineData("silent", "doesn't answer within 10 seconds")]
    [InlineData("offline", "")]
    [InlineData("cut off", "")]
    public void A_server_that_gives_no_documents_is_named_once_and_without_the_players_id(string how, string expected)
    {
        using var ours = RSA.Create(1024);
        var release = new TaskCompletionSource();
        m_Server.IsDown = how is "down" or "offline";
        if (how is "refusal" or "page" or "list")
            m_Server.Order("/query", how == "refusal" ? 403 : 200, body: how == "list" ? "[]" : "<html>");
        if (how is "silent" or "cut off")
            m_Server.Order("/query", delay: release.Task);
        using var game = new TestGame(Home, how == "key" ? m_Server.Servers with { PublicKey = ours.ToXmlString(false) } : m_Server.Servers);
        Network.Kind = how == "offline" ? NetworkKind.None : NetworkKind.Local;
        if (how == "cut off")
        {
            game.StepUntil(() => m_Server.Requests.Count > 0);
            Network.Kind = NetworkKind.None;
        }
        if (how is "silent" or "cut off")
            game.Run(25);
        else
            game.RunOnline(6);
        release.SetResult();
        var lines = game.Complaints.Where(line => line.Contains("[DataServerClient]")).ToList();
        Assert.Equal(expected.Length == 0 ? 0 : 1, lines.Count);
        Assert.All(lines, line => Assert.Contains($"{m_Server.Address}/ {expected}", line));
        Assert.DoesNotContain(game.Lines, line => line.Contains(HardwareManager.Instance.UUID));
    }

    [Fact]
    public void What_a_stranger_has_signed_is_neither_used_nor_kept()
    {
        using var ours = RSA.Create(1024);
        m_Server.Publish("Configurations", """{"Greeting": "forged"}""");
        using var game = Start(m_Server.Servers with { PublicKey = ours.ToXmlString(false) });
        Ask("Configurations");
        game.RunOnline(2);
        Assert.Equal([VERIFICATION_ERROR], m_Heard);
        Assert.Equal(("shipped", ""), (Greeting, DataServerClient.Cache.Read("Configurations")));
    }

    [Fact]
    public void A_character_that_the_signature_cannot_see_is_refused()
    {
        m_Server.Publish("Probe", """{"Text": "Why?"}""");
        using var game = Start();
        var request = Ask("Probe");
        game.RunOnline(2);
        Assert.True(DataServerClient.VerifyData(request.Data));
        Assert.False(DataServerClient.VerifyData(request.Data.Replace('?', 'é')));
        Assert.False(DataServerClient.VerifyData(request.Data + "\0"));
    }

    [Fact]
    public void Many_keys_go_in_batches_and_a_callback_that_misbehaves_disturbs_no_other()
    {
        using var game = Start();
        int before = m_Server.Requests.Count;
        new DataServerRequest("Thrower", _ => throw new InvalidOperationException()).Send();
        new DataServerRequest("Asker", _ => Ask("Asker")).Send();
        string[] keys = [.. Enumerable.Range(0, 248).Select(i => $"A_key_as_long_as_one_with_its_hash_behind_it_{i}")];
        foreach (string key in keys)
            Ask(key);
        Ask(keys[0]);
        Ask("Unwanted").Cancel();
        Assert.Equal([DUPLICATE], m_Heard);

        game.RunOnline(4);
        var batches = m_Server.Requests.Skip(before).Where(request => request.Path == "/query").Select(KeysOf).ToList();
        Assert.Equal([200, 51], batches.Select(batch => batch.Count));
        Assert.Equal(["Thrower", "Asker", .. keys, "Asker"], batches.SelectMany(batch => batch));
        Assert.Equal(249, m_Heard.Count(error => error == INVALID));
    }

    [Fact]
    public void Documents_that_are_too_large_together_come_apart_and_one_that_is_so_alone_is_named()
    {
        using var game = Start();
        foreach (var (key, size) in new[] { ("Large", 300), ("Larger", 400), ("TooLarge", 600), ("Small", 1) })
        {
            m_Server.Publish(key, JsonSerializer.Serialize(new { Text = new string('x', size << 10) }));
            Ask(key);
        }
        game.RunOnline(2);
        Assert.Equal([OK, OK, INVALID, OK], m_Heard);
        Assert.Single(game.Errors, line => line.Contains("\"TooLarge\""));
    }

    [Theory]
    [InlineData(500, "")]
    [InlineData(200, "<html>")]
    public void A_failed_query_is_told_and_goes_again_with_the_next_batch(int status, string body)
    {
        using var game = Start();
        m_Server.Order("/query", status, body: body);
        Ask("Configurations");
        game.RunOnline(5);
        m_Server.Order("/query");
        Ask("Missing");
        game.RunOnline(2);
        Assert.Equal([SERVER_ERROR, OK, INVALID], m_Heard);
    }

    [Fact]
    public void A_silent_server_times_out_and_its_late_answer_still_counts()
    {
        var release = new TaskCompletionSource();
        using var game = Start();
        m_Server.Order("/query", delay: release.Task);
        var request = Ask("Configurations");
        game.Run(10.9);
        Assert.Empty(m_Heard);
        game.Run(0.3);
        Assert.Equal("DataServerClient: Request timeout:10", request.ErrorMessage);

        release.SetResult();
        game.WaitUntil(() => m_Heard.Count == 2);
        Assert.Equal([UNKNOWN, OK], m_Heard);
    }

    [Fact]
    public void Without_a_network_requests_fail_quietly_every_second_and_leave_when_it_is_back()
    {
        using var game = Start();
        Network.Kind = NetworkKind.None;
        game.Step(2);
        int lines = game.Lines.Count;
        Ask("Configurations");
        game.Run(3.5);
        Assert.Equal([NO_INTERNET, NO_INTERNET, NO_INTERNET], m_Heard);
        Assert.Equal(lines, game.Lines.Count);

        Network.Kind = NetworkKind.Local;
        game.WaitUntil(() => m_Heard.Count == 4);
        Assert.Equal(OK, m_Heard[^1]);
    }

    [Fact]
    public void In_additive_mode_two_askers_share_one_answer()
    {
        using var game = Start();
        DataServerClient.Instance.Initialize(new DataServerClientSettings(), callbackMode: DataServerClient.eDataServerCallbackMode.Additive);
        Ask("Configurations");
        Ask("Configurations");
        game.RunOnline(2);
        Assert.Equal([OK, OK], m_Heard);
    }
}
