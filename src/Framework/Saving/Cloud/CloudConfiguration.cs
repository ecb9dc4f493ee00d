namespace com.korvo.saving.cloud;

/// <summary>Cloud saving is off until the data server has switched it on in this very run.</summary>
public sealed class CloudConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "CloudSaving";

    public override string Key => CONFIG_FILENAME;

    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; } = Defaults.ENABLED;

    /// <summary>An installation without an account may be given one.</summary>
    public bool DistributeNewIDs { get; private set; } = Defaults.DISTRIBUTE_NEW_IDS;

    /// <summary>In seconds.</summary>
    public float BatchTime { get; private set; } = Defaults.BATCH_TIME;

    /// <summary>So many changes are sent without waiting.</summary>
    public int BatchLimit { get; private set; } = Defaults.BATCH_LIMIT;

    public string TargetUrl { get; private set; } = Defaults.TARGET_URL;

    public string TargetStagingUrl { get; private set; } = Defaults.TARGET_STAGING_URL;

    public string AccountTable { get; private set; } = Defaults.ACCOUNT_TABLE;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        var values = jsonFile.Values;
        Enabled = values.GetValue(Keys.ENABLED, Defaults.ENABLED);
        DistributeNewIDs = values.GetValue(Keys.DISTRIBUTE_NEW_IDS, Defaults.DISTRIBUTE_NEW_IDS);
        BatchTime = values.GetValue(Keys.BATCH_TIME, Defaults.BATCH_TIME);
        BatchLimit = values.GetValue(Keys.BATCH_LIMIT, Defaults.BATCH_LIMIT);
        TargetUrl = values.GetValue(Keys.TARGET_URL, Defaults.TARGET_URL);
        if (TargetUrl.Length > 0 && !WebRequest.IsAllowed(TargetUrl))
            Warn($"\"{Keys.TARGET_URL}\" must be an https address: no value reaches the account.");
        TargetStagingUrl = values.GetValue(Keys.TARGET_STAGING_URL, Defaults.TARGET_STAGING_URL);
        AccountTable = values.GetValue(Keys.ACCOUNT_TABLE, Defaults.ACCOUNT_TABLE);
    }

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string DISTRIBUTE_NEW_IDS = "DistributeNewIDs";
        public const string BATCH_TIME = "BatchTime";
        public const string BATCH_LIMIT = "BatchLimit";
        public const string TARGET_URL = "Url";
        public const string TARGET_STAGING_URL = "StagingUrl";
        public const string ACCOUNT_TABLE = "AccountTable";
    }

    public static class Defaults
    {
        public const bool ENABLED = false;
        public const bool DISTRIBUTE_NEW_IDS = false;
        public const float BATCH_TIME = 30f;
        public const int BATCH_LIMIT = 5;
        public const string ACCOUNT_TABLE = "KorvoAccountIDs";

        /// <summary>Empty, as the other address, where the operator has named no accounts service.</summary>
        public static string TARGET_URL => AtService("/live/login");

        public static string TARGET_STAGING_URL => AtService("/staging/login");

        private static string AtService(string path)
            => FrameworkSettings.Instance?.Get<CloudSettings>()?.ServerUrl is { Length: > 0 } server ? server.TrimEnd('/') + path : "";
    }
}
