/*
 * Reports how a gate was left and, once per save store, whether the player counts as underage.
 * LogResult turns the outcome into a name and hands it to LogResultEvent, which sends the same
 * parameters under two event names. After an AGE challenge it goes on to LogMixedGateEvents,
 * unless the save store already holds the marker key.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates.Telemetry;

/// <summary>How the gates for grown-ups are passed.</summary>
public static class TelemetryEvents
{
    public const string MIXED_GATE_TELEMETRY_SENT = "MixedGateTelemetrySent";
    public const string CONTEXT_NAME = "AgeGate";

    public static void LogResult(string contextName, string location, AgeGate.eChallengeType challengeType, AgeGate.eResult result,
        int failedAttempts, string telemetryLocation)
    {
        // Results other than SUCCESS and FAILED are reported as "Closed".
        string name = result switch
        {
            AgeGate.eResult.SUCCESS => ResultNames.SUCCESS,
            AgeGate.eResult.FAILED => ResultNames.FAILED,
            _ => ResultNames.CANCELED,
        };
        LogResultEvent(contextName, location, challengeType, name, failedAttempts, telemetryLocation);
        if (challengeType != AgeGate.eChallengeType.AGE || SaveManager.Instance.ContainsKey(MIXED_GATE_TELEMETRY_SENT))
            return;
        // The marker is stored before the events go out, so an exception while reporting does not
        // lead to a second report. Its presence counts, not its value.
        SaveManager.Instance.Save(MIXED_GATE_TELEMETRY_SENT, true);
        LogMixedGateEvents();
    }

    public static void LogResultEvent(string contextName, string location, AgeGate.eChallengeType challengeType, string result,
        int failedAttempts, string telemetryLocation)
    {
        // A name that merely contains "AgeGate", such as "ShopAgeGate", is reported as "AgeGate",
        // so such contexts share one event.
        var telemetryEvent = new TelemetryEvent(contextName.Contains(CONTEXT_NAME, StringComparison.Ordinal) ? CONTEXT_NAME : contextName);
        if (location.Length > 0)
            telemetryEvent.AddParameter(EventParameterKeys.LOCATION, location);
        if (result.Length > 0)
            telemetryEvent.AddParameter(EventParameterKeys.RESULT, result);
        telemetryEvent.AddParameter(EventParameterKeys.FAILED_ATTEMPTS, failedAttempts.ToString(CultureInfo.InvariantCulture));
        telemetryEvent.AddParameter(EventParameterKeys.CHALLENGE, challengeType.ToString());

        // "Shop", AGE and "Success" give "Shop.AgeGate.AGE.Success"; an empty place drops its
        // point as well.
        string prefix = telemetryLocation.Length > 0 ? telemetryLocation + "." : "";
        KorvoTelemetry.LogEvent($"{prefix}AgeGate.{challengeType}.{result}", telemetryEvent.GetParameters);
        KorvoTelemetry.LogEvent(telemetryEvent);
    }

    public static void LogMixedGateEvents()
    {
        bool isUnderage = AdvertisementHelper.IsUnderage;
        KorvoTelemetry.LogEvent($"{EventParameterKeys.MIXED_GATE}.{(isUnderage ? ResultNames.UNDERAGE : ResultNames.OVERAGE)}", null);
        KorvoTelemetry.LogEvent(EventParameterKeys.MIXED_GATE, new() { [EventParameterKeys.IS_UNDERAGE] = isUnderage.ToString() });
    }

    public static class ResultNames
    {
        public const string SUCCESS = "Success";
        public const string FAILED = "Failed";
        public const string CANCELED = "Closed";
        public const string UNDERAGE = "UnderAge";
        public const string OVERAGE = "OverAge";
    }

    public static class EventParameterKeys
    {
        public const string LOCATION = "Location";
        public const string RESULT = "Age Gate Result";
        public const string CHALLENGE = "Challenge Type";
        public const string FAILED_ATTEMPTS = "Failed Attempts";
        public const string MIXED_GATE = "MixedGate";
        public const string IS_UNDERAGE = "IsUnderage";
    }
}
