using KorvoStudios.Telemetry.Services;

namespace Korvo.Telemetry.Amplitude;

/// <summary>Passes events and properties on to the analytics client. It is switched off until that has started.</summary>
public sealed class AmplitudeTelemetryService : TelemetryService
{
    public const string SERVICE_NAME = "Amplitude";
    public new const string DEBUG_TAG = "AMPLITUDE_TELEMETRY_SERVICE";

    /// <summary>Gathered for the next push.</summary>
    private static readonly EngineLocal<Dictionary<string, object?>> s_UserProperties = new(() => []);

    public override string Name => SERVICE_NAME;

    public override void Initialize(string ownerKey)
    {
        IsEnabled = false;
        if (!m_IsInitialized)
            base.Initialize(ownerKey);
    }

    public override bool CanLogEvent(string eventName)
    {
        var lists = AmplitudeWrapper.Configuration;
        return (lists.TelemetryWhitelist.Count == 0 || lists.TelemetryWhitelist.Contains(eventName)) && !lists.TelemetryBlacklist.Contains(eventName);
    }

    public override void LogEvent(string eventName, Dictionary<string, string>? parameters)
    {
        UpdateUserProperties();
        AmplitudeWrapper.LogEvent(eventName, parameters);
    }

    /// <summary>The service measures no times.</summary>
    public override void StartTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
    }

    /// <inheritdoc cref="StartTimedEvent"/>
    public override void EndTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
    }

    public override void SetUserProperty(string key, string? value)
    {
        if (key.Length > 0 && value != null)
            s_UserProperties.Value[key] = value;
    }

    public override void AddUserProperty(string key, Dictionary<string, string> parameters)
        => AnalyticsClient.Instance.AddUserProperty(key, parameters.ToObjValue());

    public override void AppendUserProperty(string key, Dictionary<string, string> parameters)
        => AnalyticsClient.Instance.AppendUserProperty(key, parameters.ToObjValue());

    /// <summary>The server keeps the last value that it got.</summary>
    public override void RemoveUserProperty(string key) => s_UserProperties.Value.Remove(key);

    public override void UpdateUserProperties()
    {
        if (AmplitudeWrapper.Initialized)
            AnalyticsClient.Instance.SetUserProperties(s_UserProperties.Value);
    }
}
