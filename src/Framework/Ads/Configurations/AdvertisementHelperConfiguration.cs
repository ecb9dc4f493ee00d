using System.Collections;
using System.Globalization;

namespace Korvo.Advertisements.Configurations;

/// <summary>What may be shown in the game at all, where, and by whom.</summary>
public sealed class AdvertisementHelperConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "AdvertisementHelper";

    private string m_PriorityType = Defaults.PRIORITY_TYPE;

    /// <summary>In turns, or always from the first on.</summary>
    public enum PriorityType { NONE = 0, CYCLE = 1, WATERFALL = 2 }

    public override string Key => CONFIG_FILENAME;

    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; }

    /// <summary>By how often the game was started.</summary>
    public int SecondsBetweenInterstitials { get; private set; }

    /// <summary>In seconds.</summary>
    public int TimedAdInterval { get; private set; } = Defaults.BASE_TIMED_AD_COOLDOWN;

    public bool AdvertisementWarningEnabled { get; private set; }

    public bool AdvertisementWarningShowOnce { get; private set; }

    /// <summary>Every how many starts there is a warning.</summary>
    public int AdvertisementWarningFrequency { get; private set; } = Defaults.ADVERTISEMENT_WARNING_FREQUENCY;

    public AdvertisementAdConfig.eWarningViewAction WarningViewAction { get; private set; }

    public AgeGate.eChallengeType ChallengeType { get; private set; }

    public bool ExitOnAdvertisementAgeGateFail { get; private set; }

    public bool RemoveAdvertisementOnAgeGateFail { get; private set; }

    public bool CanToggleAdvertisement { get; private set; }

    /// <summary>Names in capitals, in the order in which they are tried.</summary>
    public List<string> AdServices { get; private set; } = [];

    /// <summary>What the document doesn't know counts as <see cref="PriorityType.WATERFALL"/>.</summary>
    public PriorityType AdPriorityType => Enum.IsDefined(typeof(PriorityType), m_PriorityType)
        ? Enum.Parse<PriorityType>(m_PriorityType)
        : PriorityType.WATERFALL;

    public List<string> ListOfDisabledLocations { get; private set; } = [.. Defaults.LIST_OF_DISABLED_LOCATIONS];

    /// <summary>Telemetry events that are places as well.</summary>
    public List<string> ListOfEnabledTelemetryLocations { get; private set; } = [];

    /// <summary>By the action's name, a table with the countries in which it holds.</summary>
    public Hashtable FilterActions { get; private set; } = [];

    public List<AdvertisementAdConfig.ConditionalRule> ConditionalLocations { get; private set; } = [];

    public bool CheckCacheStatusEverySession { get; private set; }

    public double HourlyIntervalToCheckCacheStatus { get; private set; }

    /// <summary>In years.</summary>
    public int AdulthoodAge { get; private set; } = Defaults.ADULTHOOD_AGE;

    /// <summary>In seconds.</summary>
    public int IntroAdvertisementTimeOutTime { get; private set; } = Defaults.INTRO_ADVERTISEMENT_TIME_OUT_TIME;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;
        Enabled = values.GetValue(Keys.ENABLED, false);
        var intervals = values.GetValue(Keys.COOLDOWN_INTERVALS, Defaults.CooldownIntervals);
        SecondsBetweenInterstitials = ChooseCooldown(intervals, KorvoNetworkService.User?.UserTelemetry.TotalNbLaunch ?? 0) ?? SecondsBetweenInterstitials;
        TimedAdInterval = values.GetValue(Keys.BASE_TIMED_AD_COOLDOWN, Defaults.BASE_TIMED_AD_COOLDOWN) + SecondsBetweenInterstitials;
        AdvertisementWarningShowOnce = values.GetValue(Keys.ADVERTISEMENT_WARNING_SHOW_ONCE, false);
        AdvertisementWarningFrequency = values.GetValue(Keys.ADVERTISEMENT_WARNING_FREQUENCY, Defaults.ADVERTISEMENT_WARNING_FREQUENCY);
        WarningViewAction = ReadWarningViewAction(values);

        // Whoever says how parents are told wants them to be told. The switch may be missing only because it is misspelt.
        AdvertisementWarningEnabled = values.GetValue(Keys.ADVERTISEMENT_WARNING_ENABLED, WarningViewAction != AdvertisementAdConfig.eWarningViewAction.NONE);
        if (AdvertisementWarningEnabled && WarningViewAction == AdvertisementAdConfig.eWarningViewAction.NONE)
            Warn($"\"{Keys.ADVERTISEMENT_WARNING_ENABLED}\" tells parents nothing without a \"{Keys.WARNING_VIEW_ACTION}\".");
        ChallengeType = AccessCodeAgeGate.OrUsual(values.GetValue(Keys.CHALLENGE_TYPE, AgeGate.eChallengeType.DEFAULT));
        ExitOnAdvertisementAgeGateFail = values.GetValue(Keys.EXIT_ON_ADVERTISEMENT_AGE_GATE_FAIL, false);
        RemoveAdvertisementOnAgeGateFail = values.GetValue(Keys.REMOVE_ADVERTISEMENT_ON_AGE_GATE_FAIL, false);
        CanToggleAdvertisement = values.GetValue(Keys.CAN_TOGGLE_ADVERTISEMENT, false);
        AdServices = AdvertisementAdConfig.ToServices(values.GetTextsIfList(Keys.LIST_OF_AD_SERVICES), values, Keys.LIST_OF_AD_SERVICES)
            ?? [.. Defaults.LIST_OF_AD_SERVICES.Select(name => name.ToUpperInvariant())];
        m_PriorityType = values.GetValue(Keys.PRIORITY_TYPE, Defaults.PRIORITY_TYPE).ToUpperInvariant();
        if (!Enum.IsDefined(typeof(PriorityType), m_PriorityType))
            DocumentReading.NoteWrongKind(values, Keys.PRIORITY_TYPE, typeof(PriorityType));
        ListOfDisabledLocations = values.GetTexts(Keys.LIST_OF_DISABLED_LOCATIONS) ?? [.. Defaults.LIST_OF_DISABLED_LOCATIONS];
        ListOfEnabledTelemetryLocations = values.GetTexts(Keys.LIST_OF_ENABLED_TELEMETRY_LOCATIONS) ?? [];
        FilterActions = values.GetValue(Keys.FILTER_ACTIONS, new Hashtable());
        if (values.FindWithGaps<Hashtable>(Keys.CONDITIONAL_LOCATIONS) is { Count: > 0 } rules)
            ConditionalLocations = rules.ConvertAll(AdvertisementAdConfig.ConditionalRule.FromHashtable);
        CheckCacheStatusEverySession = values.GetValue(Keys.CHECK_CACHE_STATUS_EVERY_SESSION, false);
        HourlyIntervalToCheckCacheStatus = values.GetValue(Keys.HOURLY_INTERVAL_TO_CHECK_CACHE_STATUS, 0.0);
        AdulthoodAge = values.GetValue(Keys.ADULTHOOD_AGE, Defaults.ADULTHOOD_AGE);
        IntroAdvertisementTimeOutTime = values.GetValue(Keys.INTRO_ADVERTISEMENT_TIME_OUT_TIME, Defaults.INTRO_ADVERTISEMENT_TIME_OUT_TIME);
    }

    /// <summary>The seconds that stand beside the highest number of starts which the player has reached; none before the first.</summary>
    internal static int? ChooseCooldown(Hashtable intervals, int launches)
    {
        var reached = intervals.Cast<DictionaryEntry>().Select(entry => (Launches: ToInt(entry.Key, entry.Key), Seconds: ToInt(entry.Key, entry.Value)))
            .Where(entry => entry.Launches <= launches).ToList();
        return reached.Count == 0 ? null : reached.MaxBy(entry => entry.Launches).Seconds;

        int ToInt(object launch, object? value)
        {
            string? text = Convert.ToString(value, CultureInfo.InvariantCulture);
            if (int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out int number))
                return number;
            DocumentReading.Note(intervals, launch, path => $"\"{path}\" must be a number of starts, and beside it one of seconds. What else stands there counts as 0.");
            return 0;
        }
    }

    /// <summary>A misspelt name must not keep from parents that there are ads.</summary>
    private AdvertisementAdConfig.eWarningViewAction ReadWarningViewAction(Hashtable values)
    {
        if (values[Keys.WARNING_VIEW_ACTION] is string name
            && !(Enum.TryParse<AdvertisementAdConfig.eWarningViewAction>(name, out var action) && Enum.IsDefined(action)))
        {
            Warn($"\"{Keys.WARNING_VIEW_ACTION}\" must be one of {string.Join(", ", Enum.GetNames<AdvertisementAdConfig.eWarningViewAction>())}. "
                + "Parents get the message box.");
            return AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX;
        }
        return values.GetValue(Keys.WARNING_VIEW_ACTION, AdvertisementAdConfig.eWarningViewAction.NONE);
    }

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string BASE_TIMED_AD_COOLDOWN = "BaseTimedAdCooldown";
        public const string COOLDOWN_INTERVALS = "CooldownIntervals";
        public const string ADVERTISEMENT_WARNING_ENABLED = "AdvertisementWarningEnabled";
        public const string CHALLENGE_TYPE = "ChallengeType";
        public const string EXIT_ON_ADVERTISEMENT_AGE_GATE_FAIL = "ExitOnAdvertisementAgeGateFail";
        public const string REMOVE_ADVERTISEMENT_ON_AGE_GATE_FAIL = "RemoveAdvertisementOnAgeGateFail";
        public const string ADVERTISEMENT_WARNING_SHOW_ONCE = "AdvertisementWarningShowOnce";
        public const string ADVERTISEMENT_WARNING_FREQUENCY = "AdvertisementWarningFrequency";
        public const string LIST_OF_AD_SERVICES = "ListOfAdServices";
        public const string LIST_OF_DISABLED_LOCATIONS = "ListOfDisabledLocations";
        public const string LIST_OF_ENABLED_TELEMETRY_LOCATIONS = "ListOfEnabledTelemetryLocations";
        public const string FILTER_ACTIONS = "FilterActions";
        public const string CHECK_CACHE_STATUS_EVERY_SESSION = "CheckCacheStatusEverySession";
        public const string PRIORITY_TYPE = "PriorityType";
        public const string HOURLY_INTERVAL_TO_CHECK_CACHE_STATUS = "HourlyIntervalToCheckCacheStatus";
        public const string ADULTHOOD_AGE = "AdulthoodAge";
        public const string INTRO_ADVERTISEMENT_TIME_OUT_TIME = "IntroAdvertisementTimeOutTime";
        public const string CONDITIONAL_LOCATIONS = "ConditionalLocations";
        public const string WARNING_VIEW_ACTION = "WarningViewAction";
        public const string CAN_TOGGLE_ADVERTISEMENT = "CanToggleAdvertisement";
    }

    public static class Defaults
    {
        public const int BASE_TIMED_AD_COOLDOWN = 60;
        public const int ADVERTISEMENT_WARNING_FREQUENCY = 1;
        public const string PRIORITY_TYPE = "WATERFALL";
        public const int ADULTHOOD_AGE = 14;
        public const int INTRO_ADVERTISEMENT_TIME_OUT_TIME = 5;

        public static readonly IReadOnlyList<string> LIST_OF_AD_SERVICES = ["DefaultService"];
        public static readonly IReadOnlyList<string> LIST_OF_DISABLED_LOCATIONS =
            ["Parent", "Generic_AllTabs", "Generic_Settings", "Generic_StoreBanner", "Generic_Store", "Generic_FAQ"];

        public static Hashtable CooldownIntervals => new() { ["1"] = 60 };
    }
}
