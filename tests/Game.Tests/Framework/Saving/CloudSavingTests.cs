using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using KorvoStudios.Settings.Configurations;

namespace Game;

public sealed class CloudSavingTests : IDisposable
{
    private const string LOGIN = "/live/login";
    private const string MUSIC = "MusicEnabled";
    private const string LOCALE = "Korvo.Localization.Configurations.UserPreferences.PreferredLocale";
    private const double BATCH = 31;

    private readonly TestServer m_Server = new(usesSamples: false);
    private readonly List<string> m_Lines = [];
    private readonly HashSet<string> m_Secrets = [];
    private TestGame? m_Game;

    /// <summary>None: the game's own.</summary>
    private TableKey[]? m_Tables;

    public CloudSavingTests()
    {
        foreach (string key in new[] { "CloudSaving", "SaveManager" })
            m_Server.Publish(key, File.ReadAllText(Path.Combine(DevServer.ServerOptions.Repository, "tools/DevServer/documents", key + ".json")));
    }

    private static SaveManager Store => SaveManager.Instance;

    private static CloudSaving Service => (CloudSaving)CoreServices.Get<ICloudSaving>()!;

    private static ILocalizationService Texts => CoreServices.Get<ILocalizationService>()!;

    private KeyValuePair<string, JsonNode?> Account => JsonNode.Parse(File.ReadAllText(Path.Combine(m_Server.Folder, "accounts.json")))!.AsObject().Single();

    private int Updates => m_Server.Requests.Count(request => request.Path == LOGIN && request.Body.Contains("\"update\""));

    public void Dispose()
    {
        Quit();
        m_Server.Dispose();
        Assert.DoesNotContain(m_Lines.Concat(m_Server.Lines), line => m_Secrets.Any(secret => secret.Length > 0 && line.Contains(secret)));
    }

    /// <summary>Closes the game that runs, and starts one on that device.</summary>
    private TestGame Start(string device, double seconds = 3)
    {
        Quit();
        m_Game = new TestGame(Path.Combine(m_Server.Folder, device), m_Server.Servers);
        if (m_Tables != null)
            Resources.Load<CloudKeys>(CloudSaving.SAVE_KEYS_PATH)!.Keys = m_Tables;
        m_Game.RunOnline(seconds);
        return m_Game;
    }

    /// <summary>The answer of the validation is still to be delivered, so the next order meets the read.</summary>
    private TestGame StartUpToTheRead(string device)
    {
        int before = m_Server.Requests.Count;
        var game = Start(device, seconds: 0.5);
        game.RunOnlineUntil(() => m_Server.Requests.Skip(before).Any(request => request.Path == LOGIN));
        return game;
    }

    private void Quit()
    {
        if (m_Game == null)
            return;
        m_Secrets.UnionWith([PersistentData.PrivateId, PersistentData.PublicId]);
        m_Game.Dispose();
        m_Lines.AddRange(m_Game.Lines);
        m_Game = null;
    }

    /// <summary>A second device that has never run, and knows the account of the first.</summary>
    private void Introduce(string device)
    {
        Start(device, seconds: 0);
        Store.Save(PersistentData.PUBLIC_SAVE_KEY, Account.Key);
    }

    private string? InAccount(string key, string table = "Settings")
    {
        var entry = Account.Value!["Tables"]![table]?[key];
        return (string?)entry?["Type"] == "STRING" ? Encoding.UTF8.GetString(Convert.FromBase64String((string)entry!["Value"]!)) : (string?)entry?["Value"];
    }

    private static bool IsSent(string key) => Store.Load(key + "IsSent", true);

    private void ChooseGermanWithoutMusic(string device)
    {
        var game = Start(device);
        Texts.PreferredLocale = Locale.Parse("de");
        UserPreferences.MusicEnabled = false;
        game.RunOnline(BATCH);
    }

    [Fact]
    public void Language_and_switches_reach_the_account_and_from_there_a_second_device()
    {
        ChooseGermanWithoutMusic("tablet");
        Assert.Equal(("de", "0", null, true), (InAccount(LOCALE), InAccount(MUSIC), InAccount("VoiceoversEnabled"), IsSent(MUSIC)));

        Introduce("phone");
        Start("phone");
        Assert.Equal(("de", false, true), (Texts.Locale?.ID, UserPreferences.MusicEnabled, CloudSaving.IsReadComplete));
        Assert.True(AudioManager.Instance!.IsMusicMuted);

        // it has joined, so it may write; and the first device reads no more
        UserPreferences.MusicEnabled = true;
        m_Game!.RunOnline(BATCH);
        Start("tablet");
        Assert.Equal(("1", false), (InAccount(MUSIC), UserPreferences.MusicEnabled));
        Assert.DoesNotContain(m_Lines, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_change_that_waits_wins_over_the_read()
    {
        ChooseGermanWithoutMusic("tablet");
        Introduce("phone");
        var game = Start("phone", seconds: 0.5);
        game.RunOnlineUntil(() => Service.IsReading);
        UserPreferences.MusicEnabled = true;
        game.RunOnline(1);
        Assert.Equal(("de", true, false), (Texts.Locale?.ID, UserPreferences.MusicEnabled, IsSent(MUSIC)));
        game.RunOnline(BATCH);
        Assert.Equal("1", InAccount(MUSIC));
    }

    [Fact]
    public void A_change_before_the_first_validation_replaces_the_read_and_wipes_nothing()
    {
        ChooseGermanWithoutMusic("tablet");
        Introduce("phone");
        var game = Start("phone", seconds: 0.5);
        Texts.PreferredLocale = Locale.Parse("fr");
        UserPreferences.VoiceoversEnabled = false;
        UserPreferences.MusicEnabled = true;
        Store.Remove(MUSIC);
        Start("phone", BATCH);
        Assert.Equal(("fr", "0", "0"), (InAccount(LOCALE), InAccount("VoiceoversEnabled"), InAccount(MUSIC)));
        Assert.False(Store.ContainsKey(MUSIC));
    }

    [Theory]
    [InlineData(0, "", 2)]
    [InlineData(413, "", 2)]
    [InlineData(200, "<html>", 2)]
    [InlineData(200, "{}", 2)]
    [InlineData(503, "", 1)]
    public void A_failed_update_is_neither_repeated_at_once_nor_lost_in_a_restart(int status, string body, int tries)
    {
        m_Server.Publish("CloudSaving", """{"Enabled": true, "DistributeNewIDs": true, "BatchLimit": 1}""");
        var game = Start("tablet");
        int before = Updates;
        m_Server.Order(LOGIN, status, body: body);
        m_Server.IsDown = status == 0;
        UserPreferences.MusicEnabled = false;
        game.RunOnline(BATCH);
        Assert.Equal((tries, false), (Updates - before, IsSent(MUSIC)));

        UserPreferences.MusicEnabled = false;
        game.RunOnline(1);
        Assert.False(IsSent(MUSIC));

        Start("tablet");
        Assert.Null(InAccount(MUSIC));
        m_Server.Order(LOGIN);
        m_Server.IsDown = false;
        Start("tablet", BATCH);
        Assert.Equal(("0", true), (InAccount(MUSIC), IsSent(MUSIC)));
    }

    [Fact]
    public void An_update_that_fails_late_does_not_replace_a_newer_value()
    {
        var release = new TaskCompletionSource();
        var game = Start("tablet", BATCH);
        int before = Updates;
        m_Server.Order(LOGIN, 408, release.Task);
        Texts.PreferredLocale = Locale.Parse("de");
        Service.CurrentBatchCount = 5;
        game.WaitUntil(() => Updates > before);

        // back at what travels: nothing more to send, but nothing is confirmed either
        Texts.PreferredLocale = Locale.Parse("fr");
        Texts.PreferredLocale = Locale.Parse("de");
        Assert.Equal((0, false), (Service.CurrentBatchCount, IsSent(LOCALE)));

        Texts.PreferredLocale = Locale.Parse("es");
        m_Server.Order(LOGIN);
        release.SetResult();
        game.RunOnline(BATCH);
        Assert.Equal(("es", true), (InAccount(LOCALE), IsSent(LOCALE)));
    }

    [Fact]
    public void While_an_update_travels_the_next_one_waits_for_its_answer_and_then_goes_at_once()
    {
        var release = new TaskCompletionSource();
        var game = Start("tablet", BATCH);
        int before = Updates;
        m_Server.Order(LOGIN, delay: release.Task);
        Texts.PreferredLocale = Locale.Parse("de");
        Service.CurrentBatchCount = 5;
        game.WaitUntil(() => Updates > before);

        m_Server.Order(LOGIN);
        Texts.PreferredLocale = Locale.Parse("fr");
        Service.CurrentBatchCount = 5;
        game.Run(1);
        Assert.Equal((before + 1, false), (Updates, IsSent(LOCALE)));
        release.SetResult();
        game.RunOnline(1);
        Assert.Equal(("fr", true), (InAccount(LOCALE), IsSent(LOCALE)));
    }

    [Theory]
    [InlineData(408, false)]
    [InlineData(0, true)]
    public void A_repeated_read_does_not_undo_a_change_that_the_service_has_missed_or_still_writes(int status, bool isChangedBack)
    {
        ChooseGermanWithoutMusic("tablet");
        Introduce("phone");
        var game = StartUpToTheRead("phone");
        m_Server.Order(LOGIN, 408);
        game.RunOnline(1);

        var release = new TaskCompletionSource();
        int before = Updates;
        m_Server.Order(LOGIN, status, release.Task);
        UserPreferences.MusicEnabled = true;
        Service.CurrentBatchCount = 5;
        game.WaitUntil(() => Updates > before);
        m_Server.Order(LOGIN);
        UserPreferences.MusicEnabled = !isChangedBack;
        game.Run(5);
        game.WaitUntil(() => CloudSaving.IsReadComplete);
        release.SetResult();
        game.RunOnline(BATCH);
        Assert.Equal(("de", !isChangedBack, isChangedBack ? "0" : "1"), (Texts.Locale?.ID, UserPreferences.MusicEnabled, InAccount(MUSIC)));
    }

    [Theory]
    [InlineData(200, "<html>Back soon</html>")]
    [InlineData(200, """{"message":"busy"}""")]
    [InlineData(300, "Look elsewhere")]
    public void A_page_in_place_of_an_id_does_not_cost_the_account(int status, string body)
    {
        Start("tablet");
        m_Server.Order(LOGIN, status, body: body);
        Start("tablet");
        Assert.Equal(Account.Key, PersistentData.PublicId);
    }

    [Fact]
    public void What_is_changed_and_changed_back_is_not_sent_but_a_first_zero_is()
    {
        var game = Start("tablet", BATCH);
        var first = Texts.Locale;
        Texts.PreferredLocale = Locale.Parse("ko");
        Texts.PreferredLocale = first;
        Assert.Equal((0, true), (Service.CurrentBatchCount, IsSent(LOCALE)));

        Network.Kind = NetworkKind.None;
        UserPreferences.MusicEnabled = false;
        UserPreferences.MusicEnabled = false;
        game.RunOnline(BATCH);
        Assert.Equal((null, false), (InAccount(MUSIC), IsSent(MUSIC)));
        Network.Kind = NetworkKind.Local;
        game.RunOnline(0.1);
        Assert.Equal(("0", true), (InAccount(MUSIC), IsSent(MUSIC)));
    }

    [Theory]
    [InlineData("""{"Enabled": false, "DistributeNewIDs": true}""")]
    [InlineData("""{"Enabled": true}""")]
    public void The_service_is_not_asked_unless_the_document_allows_it(string document)
    {
        m_Server.Publish("CloudSaving", document);
        ChooseGermanWithoutMusic("tablet");
        Assert.DoesNotContain(m_Server.Requests, request => request.Path == LOGIN);
        Assert.False(IsSent(MUSIC));
    }

    [Fact]
    public void A_refused_validation_is_tried_again_ever_later_and_everybody_who_waits_hears_of_it()
    {
        m_Server.Order(LOGIN, 429);
        var game = Start("tablet", seconds: 0.5);
        var times = new List<float>();
        for (int i = 1; i <= 4; i++)
        {
            game.RunOnlineUntil(() => m_Server.Requests.Count(request => request.Path == LOGIN) == i);
            times.Add(Time.Now);
        }
        Assert.Equal([5, 10, 15], times.Zip(times.Skip(1), (a, b) => (int)MathF.Round(b - a)));

        m_Server.Order(LOGIN);
        game.RunOnline(1);
        var heard = new List<bool>();
        Service.ValidateUser(heard.Add);
        Service.ValidateUser(heard.Add);
        game.RunOnline(1);
        Assert.Equal([true, true], heard);
    }

    [Theory]
    [InlineData(NetworkKind.Local, 2)]
    [InlineData(NetworkKind.None, 0)]
    public void A_service_that_fails_and_then_refuses_is_named_once_for_each_but_not_when_the_network_has_gone(NetworkKind network, int warnings)
    {
        var answer = new TaskCompletionSource();
        m_Server.Order(LOGIN, 429, answer.Task);
        var game = Start("tablet", seconds: 0.5);
        game.StepUntil(() => m_Server.Requests.Any(request => request.Path == LOGIN));
        Network.Kind = network;
        answer.SetResult();
        game.RunOnline(6);
        m_Server.Order(LOGIN, 403);
        game.RunOnline(20);
        Assert.Equal(warnings, game.Complaints.Count(line => line.Contains($"accounts service {m_Server.Address}{LOGIN} ")));
    }

    [Theory]
    [InlineData("<p>Back soon</p>")]
    [InlineData("{}")]
    [InlineData("Hello")]
    [InlineData("")]
    public void A_service_that_answers_something_else_is_named_once(string body)
    {
        m_Server.Order(LOGIN, 200, body: body);
        var game = Start("tablet", seconds: 100);
        string told = Assert.Single(game.Complaints);
        Assert.Contains($"accounts service {m_Server.Address}{LOGIN} ", told);
    }

    [Fact]
    public void After_the_service_was_out_of_order_the_device_knows_better()
    {
        ChooseGermanWithoutMusic("tablet");
        Introduce("phone");
        m_Server.Order(LOGIN, 500);
        Start("phone");
        string? own = Texts.Locale?.ID;
        m_Server.Order(LOGIN);
        Start("phone", BATCH);
        Assert.Equal((own, own, "0"), (Texts.Locale?.ID, InAccount(LOCALE), InAccount(MUSIC)));
    }

    [Fact]
    public void Patterns_later_tables_and_secure_values_travel_in_every_culture()
    {
        m_Secrets.Add("Sésame 🔑");
        m_Tables =
        [
            new("Scores", [new() { KeyName = "Score*", Type = "FLOAT", IsWildcard = true }]),
            new("Words", [new() { KeyName = "Word", Type = "STRING", IsEncrypted = true }, new() { KeyName = "Unused", IsEncrypted = true }, new() { KeyName = "*Seen", IsWildcard = true }]),
        ];
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        Start("tablet", seconds: 0.5);
        Store.Save("ScoreA", 1.5f);
        Store.Save("ScoreB", 2f);
        Store.Save("Word", "Sésame 🔑");
        Store.Save("FilmSeen", true);
        Store.Save("Other", 1);
        Assert.Equal("Scores*ScoreA~ScoreB|Words*FilmSeen", Store.Load(CloudSaving.WILDCARD_KEYS_SAVE_KEY, ""));

        Start("tablet", BATCH);
        Assert.Equal(("1.5", "1", null), (InAccount("ScoreA", "Scores"), InAccount("FilmSeen", "Words"), InAccount("Unused", "Words")));
        Introduce("phone");
        Start("phone");
        Assert.Equal((1.5f, "Sésame 🔑", true), (Store.Load("ScoreA", 0f), Store.Load("Word", ""), Store.ContainsEncryptedKey("Word")));
    }

    [Fact]
    public void A_read_takes_what_it_can_understand_and_an_unreadable_one_blocks_nothing()
    {
        m_Tables = [new("T", [new() { KeyName = "Count" }, new() { KeyName = "Name*", Type = "STRING", IsWildcard = true }])];
        Start("tablet");
        Introduce("phone");
        Introduce("laptop");
        foreach (var (device, answer) in new[]
        {
            ("laptop", "nonsense"),
            ("laptop", """{"message": "busy"}"""),
            ("phone", """
                {"TableName": "T", "SaveKeys": [null, {"KeyName": "Count", "Value": 7}, {"KeyName": "Nothing", "Value": null},
                    {"KeyName": "NameA", "Type": "UNKNOWN", "Value": "TWlh"}, {"KeyName": "NameB", "Type": "UNKNOWN", "Value": "!"},
                    {"KeyName": "NameC", "Type": "STRING", "Value": "!"}]}
                """),
        })
        {
            var game = StartUpToTheRead(device);
            m_Server.Order(LOGIN, 200, body: answer);
            game.RunOnline(1);
            m_Server.Order(LOGIN);
            Assert.Equal((false, device == "phone"), (Service.IsReading, CloudSaving.IsReadComplete));
        }
        Assert.Equal((7, "Mia", "T*NameA"), (Store.Load("Count", 0), Store.Load("NameA", ""), Store.Load(CloudSaving.WILDCARD_KEYS_SAVE_KEY, "")));
        Assert.DoesNotContain(["Nothing", "NameB", "NameC"], Store.ContainsKey);
    }

    [Fact]
    public void The_service_knows_its_accounts_and_lets_no_stranger_write()
    {
        var game = Start("tablet");
        string url = m_Server.Address + LOGIN;
        var heard = new List<string>();
        void Failed(CloudRequestError error) => heard.Add($"{error.ResponseCode} {error.TableKeyUsed?.TableName}{(error.IsHttpError ? "" : error.ErrorMessage)}");
        CloudRequest.DoesIdExist(url, PersistentData.PublicId, "", exists => heard.Add($"ours {exists}"), Failed);
        CloudRequest.DoesIdExist(url, "a&b", "", exists => heard.Add($"other {exists}"), Failed);
        CloudRequest.Update(url, PersistentData.PublicId, "stranger", "", new("Settings", [new() { KeyName = MUSIC, Value = "0" }]), null, Failed);
        CloudRequest.GetWebRequest(url, "", "privateId=" + PersistentData.PrivateId, "validate", null, Failed);
        game.RunOnline(0.1);
        Assert.Equal(["0 Invalid customParameters", "403 Settings", "other False", "ours True"], heard.Order(StringComparer.Ordinal));
    }

    [Theory]
    [InlineData("Hat*", "HatRed", true)]
    [InlineData("Hat*", "RedHat", false)]
    [InlineData("*Hat", "RedHat", true)]
    [InlineData("*", "anything", true)]
    [InlineData("Red*Hat", "RedHat", false)]
    [InlineData("*Hat*", "RedHat", true)]
    [InlineData("*Hat*", "RedHats", false)]
    [InlineData("Hat", "Hat", false)]
    public void A_star_counts_at_either_end(string pattern, string key, bool matches) => Assert.Equal(matches, TableKey.IsKeyWildcardValid(pattern, key));
}
