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

    /// <summary>The server that the operator has named: a document that names none must not lead away from it.</summary>
    public static class Defaults
    {
        public static string PRODUCTION_URL => DataServerClientSettings.Current.ServerUrl;

        public static string DEVELOPMENT_URL => PRODUCTION_URL;
    }
}
