using System.Security.Cryptography;
using System.Text;
using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class DynamicConfigurationTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    private sealed class Probe : FilterableConfiguration
    {
        public List<string> Heard { get; } = [];

        public string Colour { get; private set; } = "none";

        public override string Key => "Probe";

        protected override void LoadFromJsonFile(JSONFile jsonFile) => Colour = jsonFile.GetStringValue("Colour", "white")!;

        protected override void OnVersionChanged(Version previous, Version current) => Heard.Add($"{previous} to {current}");

        protected override void OnServerResponseError(DataServerRequest request) => Heard.Add(request.ErrorMessage);

        public static Probe Start(string? shipped)
        {
            if (shipped != null)
                Ship("Probe", shipped);
            var probe = Create<Probe>();
            probe.Updated += _ => probe.Heard.Add(probe.Colour);
            probe.ServerResponseReceived += _ => probe.Heard.Add("answered");
            probe.Load();
            return probe;
        }
    }

    private static void Ship(string key, string json) => TestContent.Add("Configs/" + key, json);

    internal static string Sign(string json, RSA key)
        => json + '\0' + Convert.ToBase64String(key.SignData(Encoding.ASCII.GetBytes(json), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));

    [Fact]
    public void New_content_is_announced_once()
    {
        var probe = Probe.Start("""{"Colour":"red", "Metadata":{"Version":"1.2"}}""");
        Assert.Equal(["red"], probe.Heard);

        DataServerClient.Instance.Initialize("1");
        probe.LoadFromJsonString("""{"Colour":"red", ":hash":"7f", "Metadata":{"Version":"1.2", ":hash":"8"}}""");
        probe.LoadFromJsonString("{}");
        probe.LoadFromJsonString("{");
        Assert.Equal(["red"], probe.Heard);

        probe.LoadFromJsonString("""{"Colour":"blue", "Metadata":{"Version":"1.3"}}""");
        Assert.Equal(["red", "1.2 to 1.3", "blue"], probe.Heard);
    }

    [Fact]
    public void An_answer_of_the_server_counts_and_an_error_changes_nothing()
    {
        var probe = Probe.Start("""{"Colour":"red"}""");
        probe.OnDataServerResponse(null);
        Assert.False(probe.DidReceiveServerResponse);
        Assert.Equal("local", TelemetryServiceManager.GetUserProperty("CONFIG_PROBE"));

        var failed = new DataServerRequest("Probe");
        failed.SetError(DataServerClient.eRequestError.SERVER_ERROR, "down");
        probe.OnDataServerResponse(failed);
        Assert.Equal(("Local", true), (probe.Location, probe.DidReceiveServerResponse));

        probe.OnDataServerResponse(new DataServerRequest("Probe") { Data = "{\"Colour\":\"blue\"}\0c2ln" });
        probe.OnDataServerResponse(new DataServerRequest("Probe") { Data = "{\"Colour\":\"blue\"}\0c2ln" });
        Assert.Equal(["red", "down", "blue", "answered", "answered"], probe.Heard);
        Assert.Equal(("DataServer", "dataServer"), (probe.Location, TelemetryServiceManager.GetUserProperty("CONFIG_PROBE")));
    }

    [Fact]
    public void A_document_that_cannot_be_read_is_refused_and_the_old_content_stays()
    {
        var probe = Probe.Start("""{"Colour":"red"}""");
        probe.LoadFromJsonString("""{"Colour":5}""");
        Assert.Equal("red", Assert.Single(probe.Heard));
        Assert.Equal("red", probe.Colour);
        Assert.Single(m_Engine.Lines, line => line.StartsWith("Error [DynamicConfiguration]") && line.Contains("\"Probe\""));

        probe.LoadFromJsonString("""{"Colour":"blue"}""");
        Assert.Equal("blue", probe.Colour);
    }

    [Theory]
    [InlineData(true, "green")]
    [InlineData(false, "red")]
    public void Only_a_proven_copy_takes_the_place_of_the_shipped_document(bool isOurs, string expected)
    {
        using var server = RSA.Create(1024);
        using var stranger = RSA.Create(1024);
        DataServerClient.Verifier = server;
        DataServerClient.Cache.Write("Probe", Sign("""{"Colour":"green"}""", isOurs ? server : stranger));

        var probe = Probe.Start("""{"Colour":"red"}""");
        Assert.Equal([expected], probe.Heard);

        // another version of the game starts with its own documents
        DataServerClient.Instance.Initialize("2");
        Assert.Equal("red", probe.Colour);
    }

    [Fact]
    public void Without_cache_the_defaults_hold_until_a_server_answers()
    {
        Ship("DataServerClient", """{"ProductionURL":"https://else.invalid/"}""");
        var client = DataServerClient.Instance;
        client.Initialize("1");
        Assert.Equal(DataServerClientConfiguration.Defaults.PRODUCTION_URL, client.ServerUrl);
        client.Initialize("1", "https://test.invalid");
        Assert.Equal("https://test.invalid/", client.ServerUrl);
    }

    [Fact]
    public void General_settings_are_read_by_name_and_announced()
    {
        Ship("Configurations", """{"UseMessageBox":true, "Filters":{"PaidUserFilter":{"Content":[{"Overrides":{"Coins":4}}]}}}""");
        int updates = 0;
        var general = DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
        general.Updated += _ => updates++;
        Assert.Equal(7, general.GetValue("Coins", 7));
        general.Load();
        Assert.Equal((true, 4, 1), (general.GetValue("UseMessageBox", false), general.GetValue("Coins", 7), updates));
    }

    [Fact]
    public void A_destroyed_configuration_hears_nothing_more()
    {
        var probe = Probe.Start(null);
        probe.DestroyNow();
        Ship("Probe", """{"Colour":"red"}""");
        DataServerClient.Instance.Initialize("1");
        Assert.Empty(probe.Heard);
    }

    [Theory]
    [InlineData("FR", "Île-de-France", "FR/Île-de-France")]
    [InlineData("../..", "a/b:c", "_____/a_b_c")]
    [InlineData("", "", "XX/XX")]
    public void Codes_from_outside_name_folders_only_in_a_safe_form(string country, string region, string folder)
    {
        var locale = new DataServerClientLocale { CountryCode = country, RegionCode = region };
        var cache = new DataServerClientCache(Path.Combine(Folders.Data, "cache"), locale);
        cache.Write("Key.part", "text");
        Assert.Equal(Path.Combine([Folders.Data, "cache", DeviceInfo.Version, "Key.part", .. folder.Split('/'), "Key.json"]), cache.GetFilePath("Key.part"));
        Assert.Equal("text", cache.Read("Key.part"));
        Assert.Equal([folder.Split('/')[0]], cache.GetUsedCountryCodes("Key.part"));
        Assert.Equal(country == "" ? "XX" : country, locale.CountryCode);
    }

    [Fact]
    public void The_country_is_remembered_and_decides_about_the_law()
    {
        Assert.True(DataServerClient.IsGdprComplianceRequired("Probe"));
        SaveManager.PrewarmInstance();
        new DataServerClientLocale().CountryCode = "US";
        Assert.Equal("US", DataServerClient.ClientCountryCode);
        Assert.False(DataServerClient.IsGdprComplianceRequired("Probe"));

        // a player who was once asked in France keeps the rights of France
        new DataServerClientCache(DataServerClient.CachePath, new DataServerClientLocale { CountryCode = "FR" }).Write("Probe", "text");
        Assert.True(DataServerClient.IsGdprComplianceRequired("Probe"));
    }

    [Theory]
    [InlineData("""{"a":[1, {":hash":"x"}]}""", """{":hash":"y", "a":[1, {}]}""", true)]
    [InlineData("""{"a":1}""", """{"a":"1"}""", false)]
    [InlineData("""{"a":null}""", """{"b":null}""", false)]
    [InlineData("""{"a":[1, 2]}""", """{"a":[1]}""", false)]
    [InlineData("""{"a":{}}""", """{"a":[]}""", false)]
    public void Documents_are_compared_by_what_they_say(string a, string b, bool areEqual)
    {
        Assert.Equal(areEqual, a.hashtableFromJson().IsEqualByValue(b.hashtableFromJson()));
        Assert.Equal(areEqual, b.hashtableFromJson().IsEqualByValue(a.hashtableFromJson()));
        Assert.True(a.hashtableFromJson().Clone<System.Collections.Hashtable>().IsEqualByValue(a.hashtableFromJson()));
    }

    [Theory]
    [InlineData("{\"Colour\":", false)]
    [InlineData("{}", true)]
    [InlineData("{\":hash\":\"7f\"}", true)]
    [InlineData("{\"Colour\":5}", false)]
    [InlineData("{\"Colour\":5}", true)]
    public void A_proven_copy_that_cannot_be_read_makes_way_for_the_shipped_document(string copy, bool isClientUp)
    {
        using var server = RSA.Create(1024);
        DataServerClient.Verifier = server;
        if (isClientUp)
            DataServerClient.Instance.Initialize("1");
        DataServerClient.Cache.Write("Probe", Sign(copy, server));
        Assert.Equal(["red"], Probe.Start("""{"Colour":"red"}""").Heard);
        Assert.Equal("", DataServerClient.Cache.Read("Probe"));
    }

    [Fact]
    public void A_refused_first_answer_leaves_nothing_behind_and_counts_as_an_error()
    {
        var addresses = DynamicConfiguration.Create<DataServerClientConfiguration>();
        addresses.LoadFromJsonString("""{"ProductionURL":"https://half/","DevelopmentURL":5}""");
        Assert.Equal(DataServerClientConfiguration.Defaults.PRODUCTION_URL, addresses.ProductionURL);

        var probe = Probe.Start(null);
        probe.OnDataServerResponse(new DataServerRequest("Probe") { Data = """{"Colour":5}""" });
        Assert.Contains("can't be read", Assert.Single(probe.Heard));
        Assert.Equal(("none", "Local"), (probe.Colour, probe.Location));
    }

    [Fact]
    public void Every_configuration_belongs_to_a_module()
    {
        var classes = typeof(DynamicConfiguration).GetSubclassTypes(includeAbstract: false).Where(type => type.Assembly != GetType().Assembly);
        Assert.Empty(classes.Select(type => type.Name).Except(KorvoStudios.Configurations.Metadata.TYPE_TO_MODULE_NAME_MAP.Keys));
    }

    [Fact]
    public void An_address_applies_by_its_key_or_for_all()
    {
        var both = """{"GOOGLEPLAY":"store", "DEFAULT":"all", "IOS":3}""".hashtableFromJson();
        Assert.Equal(("store", "all"), (new PlatformSpecificUrl(both).Url, new LocalizedUrl(both).Url));
        Assert.Equal(("", null), (new LocalizedUrl("""{"en":"u"}""".hashtableFromJson()).Url, new LocalizedUrl(both).GetValue("IOS")));
    }
}
