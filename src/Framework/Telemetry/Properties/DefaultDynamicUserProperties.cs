/*
 * Builds the table of user properties, each as a function, so that a value is read when it is
 * asked for and follows later changes of settings or language. The days since the last launch are
 * the exception: they are worked out on first use and then kept in s_DaysSinceLastLaunch, because
 * working them out overwrites the saved date.
 */
using System.Globalization;
using UserPreferences = KorvoStudios.Settings.Configurations.UserPreferences;

namespace KorvoStudios.Telemetry.Services.Properties;

/// <summary>What every report says about the device and its settings.</summary>
public static class DefaultDynamicUserProperties
{
    public const string NOT_APPLICABLE = "N/A";

    private const string LAST_LAUNCH_DATE_KEY = "DefaultDynamicUserProperties.LastLaunchDate";

    private static readonly EngineLocal<string?> s_DaysSinceLastLaunch = new();

    public static Dictionary<string, Func<string>> Create() => new()
    {
        ["DEVICE_LOCATION"] = TelemetryLocationInfo.GetNativeCountryCode,
        ["INTERNAL_DEVICE"] = () => Device.IsInternal.ToString(),
        ["IS_DEVICE_AUTHENTICATED"] = () => bool.FalseString,
        ["IS_MUSIC_ENABLED"] = () => UserPreferences.MusicEnabled.ToString(),
        ["IS_VOICEOVER_ENABLED"] = () => UserPreferences.VoiceoversEnabled.ToString(),
        ["LANGUAGE"] = () => CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? TelemetryLocationInfo.Locations.UNKNOWN,
        ["NB_DAYS_SINCE_LAST_LOGIN"] = () => s_DaysSinceLastLaunch.Value ??= CountDaysSinceLastLaunch(),
        ["PLATFORM"] = () => "Google",

        // nothing can be subscribed to here, but the reports of all our apps have the same columns
        ["INITIAL_SUBSCRIPTION_DATE"] = () => NOT_APPLICABLE,
        ["IS_SUBSCRIBER"] = () => bool.FalseString,
        ["NB_DAYS_SUBSCRIBED"] = () => "0",
        ["NB_MONTHS_SUBSCRIBED"] = () => "0",
        ["SUBSCRIPTION_DATE"] = () => NOT_APPLICABLE,
        ["SUBSCRIPTION_DURATION"] = () => "0",
        ["SUBSCRIPTION_EXPIRATION_DATE"] = () => NOT_APPLICABLE,
        ["SUBSCRIPTION_TYPE"] = () => "NeverSubscribed",
        ["TRIAL_DATE"] = () => NOT_APPLICABLE,
        ["TRIAL_EXPIRATION_DATE"] = () => NOT_APPLICABLE,
    };

    public static string GetStoreLocation() => TelemetryLocationInfo.StoreLocation;

    public static bool IsAdvertisementHelperEnabled() => SaveManager.Instance.Load(AdvertisementHelper.PROMO_TOGGLE_KEY, false);

    /// <summary>Also notes down this launch, so it is asked once a run.</summary>
    private static string CountDaysSinceLastLaunch()
    {
        // The old date must be read before the new one is saved. A second run of this method would
        // find the date just written and give 0, which is why the caller keeps the result.
        var now = Time.LocalNow;
        bool isKnown = DateTime.TryParse(SaveManager.Instance.Load(LAST_LAUNCH_DATE_KEY, ""), CultureInfo.InvariantCulture, out var last);
        SaveManager.Instance.Save(LAST_LAUNCH_DATE_KEY, now.ToInvariantText());
        // Days counts full 24-hour spans, not calendar days: from the 1st at 20:00 to the 4th at
        // 08:00 is 2. A missing or unreadable date gives 0.
        return (isKnown ? (now - last).Days : 0).ToInvariantText();
    }
}
