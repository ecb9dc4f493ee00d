using System.Collections;

namespace Korvo.Advertisements.Configurations;

/// <summary>What one service may show, and where. Each service has a class of its own with its key.</summary>
public abstract class AdWrapperConfiguration : SwrveDynamicConfiguration
{
    /// <summary>How earlier documents spell "InterstitialsFirstRun".</summary>
    public const string INTERSITIALS_FIRST_RUN = "IntersitialsFirstRun";

    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; }
    public string SDKPrimaryID { get; private set; } = "";
    public string SDKSecondaryID { get; private set; } = "";
    public bool TestModeEnabled { get; private set; }
    public bool PreloadRequired { get; private set; } = true;
    public bool PreloadOnInitialize { get; private set; }

    /// <summary>Already in the first run after the installation.</summary>
    public bool InterstitialsFirstRun { get; private set; }
    public int MinutesBeforeFirstAd { get; private set; }
    public int SecondsBeforeFirstAdForSession { get; private set; }

    /// <summary>Seconds until a call without an answer is given up.</summary>
    public int AdHandlerWaitTime { get; private set; } = Defaults.AD_HANDLER_WAIT_TIME;
    public int AdHandlerCleanupTimer { get; private set; } = Defaults.AD_HANDLER_CLEANUP_TIMER;
    public new AdConfig.AdEntry[] Locations { get; private set; } = [AdConfig.AdEntry.Empty];
    public List<string> AlwaysShowLocations { get; private set; } = [];
    public List<string> IgnoreTimeLocations { get; private set; } = [];
    public List<string> IgnoreFrequencies { get; private set; } = [];
    public List<string> Parameters { get; private set; } = [];
    public bool UseAdvertisementButton { get; private set; }
    public bool ShowExitGate { get; private set; } = true;

    /// <summary>Adds the entry unless the place has one.</summary>
    public void AddLocation(AdConfig.AdEntry entry)
    {
        if (!Array.Exists(Locations, known => known.Location == entry.Location))
            Locations = [.. Locations, entry];
    }

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;
        Enabled = values.GetValue(Keys.ENABLED, false);
        SDKPrimaryID = values.GetValue(Keys.SDK_PRIMARY_ID, "");
        SDKSecondaryID = values.GetValue(Keys.SDK_SECONDARY_ID, "");
        TestModeEnabled = values.GetValue(Keys.TEST_MODE_ENABLED, false);
        PreloadRequired = values.GetValue(Keys.PRELOAD_REQUIRED, true);
        PreloadOnInitialize = values.GetValue(Keys.PRELOAD_ON_INITIALIZE, false);
        InterstitialsFirstRun = ReadInterstitialsFirstRun(values);
        MinutesBeforeFirstAd = values.GetValue(Keys.MINUTES_BEFORE_FIRST_AD, 0);
        SecondsBeforeFirstAdForSession = values.GetValue(Keys.SECONDS_BEFORE_FIRST_AD_FOR_SESSION, 0);
        AdHandlerWaitTime = values.GetValue(Keys.AD_HANDLER_WAIT_TIME, Defaults.AD_HANDLER_WAIT_TIME);
        AdHandlerCleanupTimer = values.GetValue(Keys.AD_HANDLER_CLEANUP_TIMER, Defaults.AD_HANDLER_CLEANUP_TIMER);
        UseAdvertisementButton = values.GetValue(Keys.USE_ADVERTISEMENT_BUTTON, false);
        ShowExitGate = values.GetValue(Keys.SHOW_EXIT_GATE, true);
        Locations = ReadLocations(values);
        AlwaysShowLocations = values.GetTexts(Keys.ALWAYS_SHOW_LOCATIONS) ?? AlwaysShowLocations;
        IgnoreTimeLocations = values.GetTexts(Keys.IGNORE_TIME_LOCATIONS) ?? IgnoreTimeLocations;
        IgnoreFrequencies = values.GetTexts(Keys.IGNORE_FREQUENCIES) ?? IgnoreFrequencies;
        Parameters = values.GetTexts(Keys.PARAMETERS) ?? Parameters;
    }

    private static bool ReadInterstitialsFirstRun(Hashtable values)
    {
        // the old name isn't asked for, or the log would offer it for other misspelt ones
        if (DocumentReading.FindName(values, INTERSITIALS_FIRST_RUN) is not { } oldName)
            return values.GetValue(Keys.INTERSTITIALS_FIRST_RUN, false);
        Dekorvo.LogWarningOnce(Dekorvo.DEFAULT_TAG, $"One of your AdWrapper configs is using the old, incorrect spelling of '{INTERSITIALS_FIRST_RUN}'. "
            + $"Please correct it to '{Keys.INTERSTITIALS_FIRST_RUN}'.");
        return values.GetValue(Keys.INTERSTITIALS_FIRST_RUN, values.GetValue(oldName, false));
    }

    private AdConfig.AdEntry[] ReadLocations(Hashtable values)
    {
        if (values.FindWithGaps<Hashtable>(Keys.LOCATIONS) is not { } tables)
        {
            // Without places this list is of no use. A mistake in it must not keep a document from switching the service off.
            values.Expect<List<string>>(Keys.SHOW_STATIC_INTERSTITIALS_ONLY);
            return values.ContainsKey(Keys.LOCATIONS) && values[Keys.LOCATIONS] == null ? [AdConfig.AdEntry.Empty] : Locations;
        }

        // some countries allow no films
        bool isStill = values.GetTexts(Keys.SHOW_STATIC_INTERSTITIALS_ONLY)?.Contains(DataServerClient.ClientCountryCode, StringComparer.OrdinalIgnoreCase) == true;
        return [.. tables.Select(table =>
        {
            var entry = AdConfig.AdEntry.FromHashtable(table);
            return entry with
            {
                ShowExitGate = ShowExitGate,
                EntryPoint = nameof(AdConfig.AdType.Interstitial),
                Type = isStill ? nameof(AdConfig.AdType.Interstitial) : entry.Type,
            };
        })];
    }

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string SDK_PRIMARY_ID = "SDKPrimaryID";
        public const string SDK_SECONDARY_ID = "SDKSecondaryID";
        public const string TEST_MODE_ENABLED = "TestModeEnabled";
        public const string PRELOAD_REQUIRED = "PreloadRequired";
        public const string PRELOAD_ON_INITIALIZE = "PreloadOnInitialize";
        public const string MINUTES_BEFORE_FIRST_AD = "MinutesBeforeFirstAd";
        public const string SECONDS_BEFORE_FIRST_AD_FOR_SESSION = "SecondsBeforeFirstAdForSession";
        public const string USE_ADVERTISEMENT_BUTTON = "UseAdvertisementButton";
        public const string SHOW_EXIT_GATE = "ShowExitGate";
        public const string INTERSTITIALS_FIRST_RUN = "InterstitialsFirstRun";
        public const string AD_HANDLER_WAIT_TIME = "AdHandlerWaitTime";
        public const string AD_HANDLER_CLEANUP_TIMER = "AdHandlerCleanupTimer";
        public const string SHOW_STATIC_INTERSTITIALS_ONLY = "ShowStaticInterstitialsOnly";
        public const string LOCATIONS = "Locations";
        public const string ALWAYS_SHOW_LOCATIONS = "AlwaysShowLocations";
        public const string IGNORE_TIME_LOCATIONS = "IgnoreTimeLocations";
        public const string IGNORE_FREQUENCIES = "IgnoreFrequencies";
        public const string PARAMETERS = "Parameters";
    }

    public static class Defaults
    {
        public const int AD_HANDLER_WAIT_TIME = 10;
        public const int AD_HANDLER_CLEANUP_TIMER = 30;
    }
}
