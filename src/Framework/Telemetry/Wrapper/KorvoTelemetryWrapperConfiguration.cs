/*
 * Holds the telemetry settings that a JSON document can change, and tells TelemetryServiceManager
 * which services are to get events. LoadFromJsonFile reads the names in Keys and falls back to
 * Defaults, which also apply before the first load. TimedEventsManager reads TimerCutoff whenever
 * an event ends, and KorvoTelemetryWrapperPostInitializationAction reads ModulesUserProperties
 * when it is invoked, so a later load affects only what happens after it.
 */
using KorvoStudios.Telemetry.Services;

namespace KorvoStudios.Telemetry;

/// <summary>How the game reports what is used.</summary>
public sealed class KorvoTelemetryWrapperConfiguration : SwrveDynamicConfiguration
{
    public override string Key => "Telemetry";

    public bool IsConsoleEnabled { get; private set; }

    /// <summary>For developers, who switch it on while they look for names; no document can.</summary>
    public bool IsEventNameCollectionEnabled { get; set; }

    public bool IsServiceDebuggingEnabled { get; private set; }

    public bool IsServiceLoggingEnabled { get; private set; }

    public bool IsSearchAdAttributesEnabled { get; private set; }

    public string AppNameLocalizationKey { get; private set; } = Defaults.APP_TITLE_LOCALIZATION_KEY;

    public string EmailRecipient { get; private set; } = Defaults.EMAIL_RECIPIENT;

    /// <summary>In seconds. A timed event that took longer is a mistake and isn't reported.</summary>
    public int TimerCutoff { get; private set; } = Defaults.TIMER_CUTOFF;

    /// <summary>The services that get events. A document without the list means all, an empty list none.</summary>
    public IReadOnlyList<string> ListOfServices { get; private set; } = [];

    /// <summary>The modules whose versions become user properties.</summary>
    public string[] ModulesUserProperties { get; private set; } = [.. Defaults.MODULES_USER_PROPERTIES];

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        // A setting that the document lacks goes back to its default here; it doesn't keep the
        // value of an earlier document.
        IsConsoleEnabled = jsonFile.GetBoolValue(Keys.SHOW_CONSOLE_WINDOW, false);
        IsServiceDebuggingEnabled = jsonFile.GetBoolValue(Keys.ENABLE_SERVICE_DEBUG, false);
        IsServiceLoggingEnabled = jsonFile.GetBoolValue(Keys.ENABLE_SERVICE_LOGGING, false);
        IsSearchAdAttributesEnabled = jsonFile.GetBoolValue(Keys.ENABLE_SEARCH_ADS_ATTRIBUTES, false);
        AppNameLocalizationKey = jsonFile.Values.GetValue(Keys.APP_TITLE_LOCALIZATION_KEY, Defaults.APP_TITLE_LOCALIZATION_KEY);
        EmailRecipient = jsonFile.Values.GetValue(Keys.EMAIL_RECIPIENT, Defaults.EMAIL_RECIPIENT);
        TimerCutoff = jsonFile.GetIntValue(Keys.TIMER_CUTOFF, Defaults.TIMER_CUTOFF);
        // The document can add modules but not remove the default ones. Building on Defaults, not
        // on the present value, keeps a second load from adding the same names twice.
        if (jsonFile.Values.GetTextsIfList(Keys.MODULES_USER_PROPERTIES) is { } modules)
            ModulesUserProperties = [.. Defaults.MODULES_USER_PROPERTIES, .. modules];
        // A missing list and an empty one look the same after this line, so the next one asks for
        // the key itself to tell "all" from "none".
        ListOfServices = [.. (jsonFile.Values.GetTextsIfList(Keys.LIST_OF_SERVICES) ?? []).OfType<string>()];
        TelemetryServiceManager.UpdateActiveServices(ListOfServices, useAllServices: !jsonFile.ContainsKey(Keys.LIST_OF_SERVICES));
        var services = TelemetryServiceManager.RegisteredServices;
        // With no service registered yet, every name would look unknown, so nothing is checked
        // then. An unknown name is only warned about and stays in ListOfServices.
        foreach (string unknown in ListOfServices.Where(name => services.Count > 0 && !services.Any(service => TelemetryServiceManager.IsCalled(service, name))))
            Warn($"\"{unknown}\" of \"{Keys.LIST_OF_SERVICES}\" is no service. There is {string.Join(", ", services.Select(service => service.Name))}.");
        // Each load also switches off what a developer had switched on, so it has to be set again
        // afterwards.
        IsEventNameCollectionEnabled = false;
    }

    /// <summary>
    /// The names as documents spell them. If one changes here, existing documents no longer reach
    /// that setting.
    /// </summary>
    public static class Keys
    {
        public const string SHOW_CONSOLE_WINDOW = "ShowConsoleWindow";
        public const string ENABLE_EVENT_NAME_COLLECTION = "EnableEventNameCollection";
        public const string ENABLE_SERVICE_DEBUG = "EnableServiceDebug";
        public const string ENABLE_SERVICE_LOGGING = "EnableServiceLogging";
        public const string ENABLE_SEARCH_ADS_ATTRIBUTES = "EnableSearchAdsAttributes";
        public const string APP_TITLE_LOCALIZATION_KEY = "AppTitleLocalizationKey";
        public const string EMAIL_RECIPIENT = "EmailRecipient";
        public const string TIMER_CUTOFF = "TimerCutoff";
        public const string LIST_OF_SERVICES = "ListOfServices";
        public const string MODULES_USER_PROPERTIES = "ModulesUserProperties";
    }

    public static class Defaults
    {
        public const string APP_TITLE_LOCALIZATION_KEY = "APP_TITLE";
        public const string EMAIL_RECIPIENT = "";
        /// <summary>
        /// 60 days in seconds: 60 * 24 * 60 * 60 = 5,184,000. The manager drops a timer only above
        /// the cutoff, not at it.
        /// </summary>
        public const int TIMER_CUTOFF = 60 * 24 * 60 * 60;

        /// <summary>
        /// A name without metadata in the project does no harm, since the post-initialization
        /// action skips it.
        /// </summary>
        public static readonly IReadOnlyList<string> MODULES_USER_PROPERTIES =
        [
            "AgeGate", "Amplitude", "KorvoSettings", "KorvoTelemetryWrapper", "com.korvo.abtest", "com.korvo.korvonetwork", "DataServerClient", "RateThisApp",
        ];
    }
}
