using System.Reflection;
using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;

namespace KorvoStudios.NativeUtilities.NativeWebView.Telemetry;

/// <summary>Of all pages only the privacy policy is reported.</summary>
public static class NativeWebViewTelemetry
{
    public const string PRIVACY_POLICY_EVENT = "MainMenu_PrivacyPolicy";

    private const string GAME_CONSTANTS_CLASS_NAME = "GameConstants";
    private const string PRIVACY_POLICY_URL_FIELD_NAME = "PRIVACY_POLICY_URL";

    public static void LogOpenURLTelemetry(string? url)
    {
        if (!string.IsNullOrEmpty(url) && url == GetPrivacyPolicyURL())
            KorvoTelemetry.LogEvent(PRIVACY_POLICY_EVENT, null);
    }

    public static string GetPrivacyPolicyURL() => SettingsInitializer.Configuration?.GetUrl(SettingsConfiguration.eUrlType.PRIVACY_POLICY) ?? "";

    /// <summary>Where games kept the address before the settings had it; empty when this one doesn't.</summary>
    public static string GetGameConstantsPrivacyPolicyUrl()
        => typeof(NativeWebViewTelemetry).GetTypesInReach().FirstOrDefault(type => type.Name == GAME_CONSTANTS_CLASS_NAME)
            ?.GetField(PRIVACY_POLICY_URL_FIELD_NAME, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)?.GetValue(null) as string ?? "";
}
