namespace KorvoStudios.DataServerClientModule;

/// <summary>Where the data server is reached.</summary>
public sealed class DataServerClientConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "DataServerClient";

    public override string Key => CONFIG_FILENAME;

    public override bool IsCacheEnabled => false;

    public string ProductionURL { get; private set; } = Defaults.PRODUCTION_URL;

    public string DevelopmentURL { get; private set; } = Defaults.DEVELOPMENT_URL;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        ProductionURL = jsonFile.Values.GetValue(Keys.PRODUCTION_URL, Defaults.PRODUCTION_URL);
        DevelopmentURL = jsonFile.Values.GetValue(Keys.DEVELOPMENT_URL, Defaults.DEVELOPMENT_URL);
    }

    public static class Keys
    {
        public const string PRODUCTION_URL = "ProductionURL";
        public const string DEVELOPMENT_URL = "DevelopmentURL";
    }

    /// <summary>Names that lead nowhere until the game has a server of its own.</summary>
    public static class Defaults
    {
        public const string PRODUCTION_URL = "https://configurations.invalid/";
        public const string DEVELOPMENT_URL = "https://configurations-staging.invalid/";
    }
}
