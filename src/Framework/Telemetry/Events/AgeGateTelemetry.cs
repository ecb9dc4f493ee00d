using System.Globalization;

namespace Framework;

/// <summary>
/// What happens at the gates that lead out of the game. The screens around a gate collect values, its events take what they
/// need of them, and whoever ends the visit clears them.
/// </summary>
public static class AgeGateTelemetry
{
    public const string EntryPoint = "entry_point";
    public const string EntryPointDetails = "entry_point_details";
    public const string AppName = "app_name";
    public const string HubType = "hub_type";
    public const string CreativeName = "creative_name";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string CloseReason = "close_reason";
    public const string Duration = "duration";
    public const string Attempts = "attempts";
    public const string FirstAttemptCorrectAnswer = "attempt1_correct_answer";
    public const string SecondAttemptCorrectAnswer = "attempt2_correct_answer";
    public const string FirstAttemptImagesShown = "attempt1_images";
    public const string SecondAttemptImagesShown = "attempt2_images";
    public const string ImageAttempts = "attempt_images";
    public const string CorrectImage = "attempt_correct_answer";
    public const string GateType = "gate_type";
    public const string AttemptResult = "attempt_result";
    public const string PARENT_POSITION_NUMBER = "parent_position_number";
    public const string REWARD_GATE_TYPE = "type";
    public const string REWARD_GATE_LAYOUT = "layout";
    public const string IS_REWARDED = "is_rewarded";

    public const string NOT_CROSS_PROMO = "NotCrossPromo";
    public const string NOT_APPLICABLE = "N/A";
    public const string UNKNOWN = "Unknown";
    public const string SETTINGS_NAME = "Settings";
    public const string STORE_NAME = "Store";

    public const string OPEN_EXIT_GATE_EVENT = "OpenExitGate";
    public const string CLOSE_EXIT_GATE_EVENT = "CloseExitGate";
    public const string ATTEMPT_GATE_EVENT = "AttemptGate";
    public const string OPEN_GATE_EVENT = "OpenGate";
    public const string CLOSE_GATE_EVENT = "CloseGate";

    private static readonly EngineLocal<Dictionary<string, string>> s_Collected = new(() => []);
    private static readonly EngineLocal<DurationTracker> s_GateDurationTracker = new(() => new DurationTracker());

    public static void AddProperty(string key, string value) => s_Collected.Value[key] = value;

    public static void ClearAgeGateTelemetry() => s_Collected.Value.Clear();

    /// <summary>Forgets what the challenge before has said of itself. Who asks, and for which app, stays.</summary>
    public static void BeginChallenge()
    {
        foreach (string key in new[] { GateType, Attempts, ImageAttempts, CorrectImage })
            s_Collected.Value.Remove(key);
    }

    public static void OpenExitGate()
    {
        AddProperty(AppCurrentlyInstalled, IsAppInstalled());
        Log(OPEN_EXIT_GATE_EVENT, EntryPoint, EntryPointDetails, AppName, HubType, CreativeName, AppCurrentlyInstalled);
    }

    public static void CloseExitGate()
    {
        AddDefault(PARENT_POSITION_NUMBER, "0");
        AddDefault(Attempts, "0");
        AddProperty(AppCurrentlyInstalled, IsAppInstalled());
        Log(CLOSE_EXIT_GATE_EVENT, EntryPoint, EntryPointDetails, AppName, HubType, CreativeName, Attempts, FirstAttemptCorrectAnswer,
            FirstAttemptImagesShown, SecondAttemptCorrectAnswer, SecondAttemptImagesShown, PARENT_POSITION_NUMBER, AppCurrentlyInstalled,
            Duration, CloseReason);
    }

    public static void AttemptAgeGate()
    {
        AddDefault(Attempts, "0");
        AddDefault(EntryPointDetails, NOT_APPLICABLE);
        foreach (string key in new[] { ImageAttempts, CorrectImage, HubType, CreativeName, AppName })
            AddDefault(key, NOT_CROSS_PROMO);
        AddProperty(AppCurrentlyInstalled, s_Collected.Value[AppName] is SETTINGS_NAME or STORE_NAME ? NOT_APPLICABLE : IsAppInstalled());
        Log(ATTEMPT_GATE_EVENT, EntryPoint, EntryPointDetails, GateType, AppName, Attempts, ImageAttempts, CorrectImage, HubType,
            CreativeName, AppCurrentlyInstalled, Duration, AttemptResult);
    }

    public static void OpenGate()
    {
        s_GateDurationTracker.Value.Begin(unTruncated: false);
        Log(OPEN_GATE_EVENT, EntryPoint, EntryPointDetails, REWARD_GATE_LAYOUT, REWARD_GATE_TYPE, IS_REWARDED);
    }

    public static void CloseGate()
    {
        AddProperty(Duration, s_GateDurationTracker.Value.CurrentTimeElapsed(unTruncated: false).ToString(CultureInfo.InvariantCulture));
        AddDefault(Attempts, "0");
        Log(CLOSE_GATE_EVENT, EntryPoint, EntryPointDetails, REWARD_GATE_LAYOUT, REWARD_GATE_TYPE, IS_REWARDED, Attempts, Duration, CloseReason);
    }

    private static string IsAppInstalled() => AppFilter.IsAppInstalled(s_Collected.Value.GetValueOrDefault(AppName)) ? "true" : "false";

    private static void AddDefault(string key, string value) => s_Collected.Value.TryAdd(key, value);

    private static void Log(string eventName, params ReadOnlySpan<string> keys)
    {
        var parameters = new Dictionary<string, string>();
        foreach (string key in keys)
            parameters[key] = s_Collected.Value.GetValueOrDefault(key, UNKNOWN);
        KorvoTelemetry.LogEvent(eventName, parameters);
    }
}
