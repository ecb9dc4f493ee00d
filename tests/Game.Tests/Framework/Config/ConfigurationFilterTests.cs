namespace Game;

public sealed class ConfigurationFilterTests : IDisposable
{
    // the clock starts on 1 June 2026 at noon
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    private sealed class Probe : FilterableConfiguration
    {
        public string Values { get; private set; } = "";

        public override string Key => "Probe";

        protected override void LoadFromJsonFile(JSONFile jsonFile) => Values = $"{jsonFile.Values["a"]} {jsonFile.Values["b"]}";
    }

    private static Probe Load(string filters)
    {
        var probe = DynamicConfiguration.Create<Probe>();
        probe.LoadFromJsonString("""{"a":0, "b":0, "Filters":{""" + filters + "}}");
        return probe;
    }

    [Theory]
    [InlineData("DateTimeFilter", "", true)]
    [InlineData("DateTimeFilter", """ "StartTime":"06/01/2026 11:59:59" """, true)]
    [InlineData("DateTimeFilter", """ "StartTime":"06/01/2026 12:00:01" """, false)]
    [InlineData("DateTimeFilter", """ "EndTime":"05/31/2026 12:00:00" """, false)]
    [InlineData("DateTimeFilter", """ "StartTime":"soon", "EndTime":"12/31/2026 00:00:00" """, true)]
    [InlineData("InternalDeviceFilter", "", false)]
    [InlineData("OSVersionFilter", "", true)]
    [InlineData("OSVersionFilter", """ "AnyOSVersion":["8.1.0"] """, false)]
    [InlineData("OSVersionFilter", """ "GreaterThan":"" """, false)]
    [InlineData("OSVersionFilter", """ "GreaterThan":"1", "LessThan":"999.1" """, true)]
    [InlineData("OSVersionFilter", """ "GreaterThanOrEqual":"999" """, false)]
    [InlineData("PackUnlockedFilter", """ "AnyPack":["Winter"] """, true)]
    [InlineData("PackUnlockedFilter", """ "AnyPack":[], "AllPacks":["Winter", "Beach"] """, true)]
    [InlineData("PackUnlockedFilter", """ "AnyPack":[] """, false)]
    [InlineData("ProductPurchasedFilter", """ "AllProducts":["all"] """, true)]
    [InlineData("ProductPurchasedFilter", "", false)]
    [InlineData("PaidUserFilter", "", true)]
    [InlineData("RegionFilter", "", false)]
    [InlineData("RegionFilter", """ "Countries":["US", "FR"] """, true)]
    [InlineData("RegionFilter", """ "Countries":["US"] """, false)]
    [InlineData("RegionFilter", """ "Countries":["FR"], "Regions":["Corse"] """, true)]
    [InlineData("RegionFilter", """ "Countries":["FR"], "Regions":["Bretagne"] """, false)]
    [InlineData("RegionFilter", """ "Countries":["FR"], "Regions":["*"] """, true)]
    [InlineData("RegionFilter", """ "Countries":["*"], "Regions":["Bretagne"] """, true)]
    [InlineData("SaveManagerFilter", """ "AnyKeyValuePairs":[{"Key":"coins", "ExpectedValue":3}, {"Key":"coins", "ExpectedValue":5}] """, true)]
    [InlineData("SaveManagerFilter", """ "AllKeyValuePairs":[{"Key":"coins", "ExpectedValue":3}, {"Key":"coins", "ExpectedValue":5}] """, false)]
    [InlineData("SaveManagerFilter", """ "AllKeyValuePairs":[{"Key":"coins", "ExpectedValue":5}, {"Key":"name", "ValueType":"STRING", "ExpectedValue":"Zoe"}] """, true)]
    [InlineData("SaveManagerFilter", """ "AnyKeyValuePairs":[{"Key":"size", "ValueType":1, "ExpectedValue":0.5}], "AllKeyValuePairs":[{"Key":"open", "ValueType":"BOOL", "ExpectedValue":true}] """, true)]
    [InlineData("SaveManagerFilter", """ "AnyKeyValuePairs":[{"Key":"name", "ValueType":"STRING"}] """, false)]
    [InlineData("SaveManagerFilter", """ "AnyKeyValuePairs":[{"Key":"never saved", "ExpectedValue":0}] """, false)]
    [InlineData("SaveManagerFilter", """ "AllKeyValuePairs":["coins"] """, false)]
    public void A_value_is_replaced_where_the_conditions_hold(string filter, string conditions, bool isMet)
    {
        var store = SaveManager.Instance;
        store.Save("LastKnownCountryCode", "FR");
        store.Save("LastKnownRegionCode", "Corse");
        store.Save("coins", 5);
        store.Save("name", "Zoe");
        store.Save("size", 0.5f);
        store.Save("open", true);

        string entry = "{" + conditions + """, "Overrides":{"a":1}}""";
        Assert.Equal(isMet ? "1 0" : "0 0", Load($$""" "{{filter}}":{"Content":[{{entry}}]}""").Values);
    }

    [Fact]
    public void A_version_is_the_same_with_and_without_a_zero_at_its_end()
        => Assert.Equal("1 0", Load($$""" "OSVersionFilter":{"Content":[{"GreaterThanOrEqual":"{{DeviceInfo.OperatingSystemVersion}}.0", "Overrides":{"a":1} }]}""").Values);

    [Theory]
    [InlineData("""
        "PaidUserFilter":{"Priority":2, "Content":[{"Overrides":{"a":1}}, {"Overrides":{"a":2}}]}, "DateTimeFilter":{"Priority":1, "Content":[{"Overrides":{"a":3, "b":4}}]}
        """, "2 4")]
    [InlineData("""
        "PaidUserFilter":{"Content":[{"Overrides":{"a":1}}]}, "DateTimeFilter":{"Content":[{"Overrides":{"a":3}}]}
        """, "1 0")]
    [InlineData("""
        "PaidUserFilter":[{"Overrides":{"a":1}}], "DateTimeFilter":"nonsense"
        """, "1 0")]
    [InlineData("""
        "System.IO.FileInfo":{"Content":[]}, "PaidUserFilter":{"Content":[{"Overrides":{"a":1}}, 7]}
        """, "1 0")]
    public void The_higher_priority_and_the_later_entry_have_the_last_word(string filters, string expected) => Assert.Equal(expected, Load(filters).Values);

    [Fact]
    public void Filters_can_be_asked_again()
    {
        SaveManager.Instance.Save("coins", 5);
        int updates = 0;
        var probe = Load("""
            "SaveManagerFilter":{"Content":[{"AnyKeyValuePairs":[{"Key":"coins", "ExpectedValue":6}], "Overrides":{"a":1}}]}
            """);
        probe.Updated += _ => updates++;
        SaveManager.Instance.Save("coins", 6);
        KorvoStudios.Configurations.Filtering.FilterStatusHandler.UpdateFilterStatuses();
        Assert.Equal(("1 0", 0), (probe.Values, updates));
    }
}
