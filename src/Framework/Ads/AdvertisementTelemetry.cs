/*
 * Builds the telemetry events about shows and counts what the player has watched, by type. A
 * caller describes a show in an AdTelemetryData, GetTelemetryEvent turns that into an event, and
 * LogEvent passes it on to KorvoTelemetry. The counts are kept in s_Watched; SaveAdCount raises
 * one and writes it to the save and to a user property. LoadAdWatchedCount has to run before the
 * first SaveAdCount, or counting starts at 1 and overwrites the saved number.
 */
namespace Korvo.Advertisements.Telemetry;

/// <summary>What an event about a show is made of.</summary>
public sealed class AdTelemetryData(string? eventName, AdConfig.AdEntry adEntry, string? serviceName, bool includeMediationData, string? duration = null)
{
    /// <summary>
    /// Takes the place of a null or empty name, so that the dotted event name has no gap there.
    /// </summary>
    public const string UNKNOWN_CODE = "UNKNOWN";

    public string EventName { get; } = string.IsNullOrEmpty(eventName) ? UNKNOWN_CODE : eventName;

    public AdConfig.AdEntry AdEntry => adEntry;

    public string ServiceName { get; } = string.IsNullOrEmpty(serviceName) ? UNKNOWN_CODE : serviceName;

    /// <summary>Type, place and service go into parameters; otherwise into the event's name.</summary>
    public bool IncludeMediationData => includeMediationData;

    public string AdDuration { get; } = duration ?? "";
}

/// <summary>The events of all services, and how much the player has watched.</summary>
public static class AdvertisementTelemetry
{
    public const string AD_PROMPT = "ADPROMPT";

    /// <summary>Saved keys and user properties alike.</summary>
    private static readonly Dictionary<AdConfig.AdType, string> s_CountKeys = new()
    {
        [AdConfig.AdType.Interstitial] = "INTERSTITIAL_WATCHED_COUNT",
        [AdConfig.AdType.Video] = "VIDEO_WATCHED_COUNT",
        [AdConfig.AdType.Reward] = "REWARD_WATCHED_COUNT",
        [AdConfig.AdType.HubButton] = "HUB_BUTTON_WATCHED_COUNT",
    };

    private static readonly EngineLocal<Dictionary<AdConfig.AdType, int>> s_Watched = new(() => []);

    public static TelemetryEvent GetTelemetryEvent(AdTelemetryData data)
    {
        string type = data.AdEntry.Type.ToUpperInvariant();
        // A prompt comes before any service is chosen, so it names the one that last succeeded;
        // without one, the name in the data stays.
        string service = (data.EventName == AD_PROMPT ? AdvertisementHelper.LastSuccessfullAdService?.ServiceName : null) ?? data.ServiceName;
        string secondary = AdvertisementHelper.SecondaryAdService;
        // With no service known and no secondary one, a prompt at "Launch" becomes
        // "ADPROMPT..LAUNCH.UNKNOWN", as its type is empty.
        string name = data.IncludeMediationData
            ? data.EventName
            : $"{data.EventName}.{type}.{data.AdEntry.Location.ToUpperInvariant()}.{service}{(secondary.Length > 0 ? "." : "")}{secondary}";
        var result = new TelemetryEvent(name);
        result.AddParameter("view", AdvertisementHelper.CurrentView ?? "");
        result.AddParameter("custom", bool.TrueString);
        if (!data.IncludeMediationData)
            return result;
        // The secondary service becomes the provider, and the one that passed it on moves to
        // mediationService. Taking the name clears it, so it marks one event only; events without
        // mediation data leave it standing.
        if (secondary.Length > 0)
        {
            AdvertisementHelper.SecondaryAdService = "";
            result.AddParameter("mediationService", service);
            service = secondary;
        }
        result.AddParameter("ad_type", type);
        result.AddParameter("provider", service);
        result.AddParameter("location_name", data.AdEntry.Location);
        if (data.AdDuration.Length > 0)
            result.AddParameter("duration", data.AdDuration);
        return result;
    }

    public static void LogEvent(TelemetryEvent? telemetryEvent)
    {
        if (telemetryEvent is not null)
            KorvoTelemetry.LogEvent(telemetryEvent);
    }

    /// <summary>With one more parameter.</summary>
    public static void LogEvent(AdTelemetryData data, string key, string value)
    {
        var telemetryEvent = GetTelemetryEvent(data);
        telemetryEvent.AddParameter(key, value);
        LogEvent(telemetryEvent);
    }

    public static void SaveAdCount(AdConfig.AdType type)
    {
        // Types without a key, such as Banner, are not counted, but the user properties are still
        // updated.
        if (s_CountKeys.TryGetValue(type, out string? key))
        {
            int count = s_Watched.Value[type] = s_Watched.Value.GetValueOrDefault(type) + 1;
            SaveManager.Instance.Save(key, count);
            KorvoTelemetry.SetUserProperty(key, count.ToInvariantText());
        }
        KorvoTelemetry.UpdateUserProperties();
    }

    public static void LoadAdWatchedCount()
    {
        // The count in memory is the default, so a key that was never saved doesn't reset it.
        foreach (var (type, key) in s_CountKeys)
            s_Watched.Value[type] = SaveManager.Instance.Load(key, s_Watched.Value.GetValueOrDefault(type));
    }
}
