/*
 * Remembers when the app was paused and, on its return, sends "ResumeLaunch" if the time away
 * reaches the configured interval. Nothing is noticed before Init, which KorvoNetworkUser calls
 * right after the launch event.
 */
using System.Globalization;

namespace Framework;

/// <summary>Reports a player who comes back to the minimised game after a long time.</summary>
public static class ResumeLaunch
{
    private static readonly EngineLocal<DateTime?> s_BackgroundTime = new();

    public static void Init() => ComponentHelper.OnApplicationPaused += OnApplicationPaused;

    private static void OnApplicationPaused(bool isPaused)
    {
        var now = Timestamp.GetUTCDateTime();
        var since = s_BackgroundTime.Value;
        // The old value must be read before this line replaces it. Clearing it on return keeps one
        // pause from being measured twice.
        s_BackgroundTime.Value = isPaused ? now : null;
        // Read at each change, since the configuration may not exist yet. With the default of 3600
        // seconds, 60 minutes away is reported and 59 is not.
        double interval = KorvoNetworkService.Configuration?.ResumeLaunchInterval ?? KorvoNetworkConfiguration.Defaults.RESUME_LAUNCH_INTERVAL;

        // a pause that began before anybody listened has no length
        if (!isPaused && now - since is { } away && away.TotalSeconds >= interval)
            LogResume(away);
    }

    private static void LogResume(TimeSpan away)
    {
        if (KorvoNetworkService.User is not { } user)
            return;
        var parameters = KorvoNetworkTelemetry.DescribeLaunch(user.UserTelemetry);
        parameters["duration_minimized"] = ((float)away.TotalMinutes).TruncateToTwoDecimals().ToString(CultureInfo.InvariantCulture);
        KorvoNetworkTelemetry.SetConnectionStatus(ref parameters);
        parameters["resume_entry_point"] = FlowManager.Current?.CurrentView?.Key switch
        {
            "CROSS_PROMO_DRAWER" or "LANDING_PAGE" => "LandingPage",
            "SETTINGS" => "Settings",
            "AGE_GATE" => "AgeGate",
            _ => "GameLoop",
        };
        KorvoTelemetry.LogEvent("ResumeLaunch", parameters);
    }
}
