using System.Collections;
using System.Globalization;

namespace Korvo.Telemetry.Amplitude;

/// <summary>Whether anything is reported, what, and to whom. The keys are the operator's secrets: they are never logged.</summary>
public sealed class AmplitudeConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "Amplitude";

    public override string Key => CONFIG_FILENAME;

    /// <summary>Whether the client starts at all.</summary>
    public bool Enabled { get; private set; } = Defaults.ENABLED;

    public string ApiKey { get; private set; } = Defaults.API_KEY;

    /// <summary>For the maker's own test devices.</summary>
    public string InternalDevApiKey { get; private set; } = Defaults.API_KEY;

    public bool DebugLogging { get; private set; } = Defaults.DEBUG_LOGGING;

    public bool TrackSessionEvents { get; private set; } = Defaults.TRACK_SESSION;

    /// <summary>Off: the client gets properties, but no events.</summary>
    public bool TelemetryEnabled { get; private set; } = Defaults.TELEMETRY_ENABLED;

    /// <summary>Unless it is empty, only these events are sent.</summary>
    public IReadOnlyList<string> TelemetryWhitelist { get; private set; } = [];

    public IReadOnlyList<string> TelemetryBlacklist { get; private set; } = [];

    /// <summary>Whether the server is told the installation's identifier.</summary>
    public bool UseID { get; private set; } = Defaults.USE_ID;

    /// <summary>The shared ignore list itself: what a document has set there stays until another sets it again.</summary>
    public Dictionary<string, bool> TrackingOptions => AmplitudeIgnoreUserProperty.USER_PROPERTY_IGNORE_LIST;

    public string ServerUrlOverride { get; private set; } = Defaults.SERVER_URL_OVERRIDE;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;

        // The lists first and the switch last: a document that is refused on the way must not leave "send everything" behind.
        var values = jsonFile.Values;
        TelemetryWhitelist = values.GetValue<ArrayList>(Keys.TELEMETRY_WHITELIST)?.ToInvariantTexts() ?? [];
        TelemetryBlacklist = values.GetValue<ArrayList>(Keys.TELEMETRY_BLACKLIST)?.ToInvariantTexts() ?? [];
        var tracking = values.GetValue(Keys.TRACKING_OPTIONS, new Hashtable());
        var options = tracking.Keys.Cast<string>().ToDictionary(option => option, option => tracking.Get(option, value => Convert.ToBoolean(value, CultureInfo.InvariantCulture)));
        ApiKey = values.GetValue(Keys.API_KEY, Defaults.API_KEY);
        InternalDevApiKey = values.GetValue(Keys.INTERNAL_DEV_API_KEY, Defaults.API_KEY);
        ServerUrlOverride = values.GetValue(Keys.SERVER_URL_OVERRIDE, Defaults.SERVER_URL_OVERRIDE);
        DebugLogging = jsonFile.GetBoolValue(Keys.DEBUG_LOGGING, Defaults.DEBUG_LOGGING);
        TrackSessionEvents = jsonFile.GetBoolValue(Keys.TRACK_SESSION, Defaults.TRACK_SESSION);
        UseID = jsonFile.GetBoolValue(Keys.USE_ID, Defaults.USE_ID);
        TelemetryEnabled = jsonFile.GetBoolValue(Keys.TELEMETRY_ENABLED, Defaults.TELEMETRY_ENABLED);
        Enabled = jsonFile.GetBoolValue(Keys.ENABLED, Defaults.ENABLED);
        TrackingOptions.AddRange(options.Where(option => option.Key.Length > 0), overwriteExisting: true);
        if (Enabled && (ApiKey.Length == 0 || ServerUrlOverride.Length == 0))
            Warn($"It is switched on, but records nothing without \"{Keys.API_KEY}\" and \"{Keys.SERVER_URL_OVERRIDE}\".");
    }

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string API_KEY = "ApiKey";
        public const string INTERNAL_DEV_API_KEY = "InternalDevApiKey";
        public const string DEBUG_LOGGING = "DebugLogging";
        public const string TRACK_SESSION = "TrackSession";
        public const string TELEMETRY_ENABLED = "TelemetryEnabled";
        public const string TELEMETRY_WHITELIST = "TelemetryWhitelist";
        public const string TELEMETRY_BLACKLIST = "TelemetryBlacklist";
        public const string USE_ID = "UseID";
        public const string TRACKING_OPTIONS = "TrackingOptions";
        public const string SERVER_URL_OVERRIDE = "ServerUrlOverride";
    }

    /// <summary>No key and no address: only an operator's document makes the game report.</summary>
    public static class Defaults
    {
        public const bool ENABLED = false;
        public const string API_KEY = "";
        public const bool DEBUG_LOGGING = false;
        public const bool TRACK_SESSION = false;
        public const bool TELEMETRY_ENABLED = false;
        public const bool USE_ID = true;
        public const string SERVER_URL_OVERRIDE = "";
    }
}

public static class AmplitudeIgnoreUserProperty
{
    private static readonly string[] s_Options =
        ["disableRegion", "disableCity", "disableLatLng", "disableIDFA", "disableIPAddress", "disableDMA", "disableADID", "disableCarrier"];

    private static readonly EngineLocal<Dictionary<string, bool>> s_IgnoreList = new(() => s_Options.ToDictionary(option => option, _ => true));

    /// <summary>What no server may find out about a child.</summary>
    public static Dictionary<string, bool> USER_PROPERTY_IGNORE_LIST => s_IgnoreList.Value;
}
