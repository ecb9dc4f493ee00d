using System.Globalization;
using KorvoStudios.Telemetry.Services;

namespace Korvo.Telemetry.Amplitude;

/// <summary>
/// Starts the analytics client when its configuration says so. As long as the data server could answer, only its word
/// counts: the operator may have switched reporting off since the last run.
/// </summary>
public static class AmplitudeWrapper
{
    public const string INSTALL_DATE_KEY = "INSTALL_DATE";
    public const string TOTAL_NUMBER_OF_SESSION_KEY = "TOTAL_NB_SESSIONS";
    public const string DATE_FORMAT = TelemetryService.DATE_FORMAT;

    private static readonly EngineLocal<AmplitudeConfiguration?> s_Configuration = new();
    private static readonly EngineLocal<bool> s_Initialized = new();

    public static AmplitudeConfiguration Configuration
    {
        get
        {
            Load();
            return s_Configuration.Value!;
        }
    }

    /// <summary>The client has started.</summary>
    public static bool Initialized => s_Initialized.Value;

    private static AmplitudeTelemetryService Service => TelemetryServiceManager.CreateService<AmplitudeTelemetryService>();

    public static void Load()
    {
        if (s_Configuration.Value != null)
            return;
        var configuration = s_Configuration.Value = DynamicConfiguration.Create<AmplitudeConfiguration>();
        TelemetryServiceManager.CreateService<AmplitudeTelemetryService>();
        configuration.Updated += ConfigUpdated;
        configuration.ServerResponseReceived += OnServerResponseReceived;
        configuration.Load();
    }

    public static void LogEvent(string eventName, Dictionary<string, string>? parameters)
    {
        if (Initialized)
            AnalyticsClient.Instance.LogEvent(eventName, parameters is { Count: > 0 } ? parameters.ToObjValue() : null);
    }

    public static string GetUserID() => HardwareManager.Instance.UUID;

    public static bool IsInternalDevice() => Device.IsInternal;

    /// <summary>Nothing proves a device yet.</summary>
    public static bool IsDeviceAuthenticated() => false;

    private static void OnServerResponseReceived(DynamicConfiguration configuration)
    {
        InitializeSDK();
        Service.LogInitEvents();
    }

    private static void ConfigUpdated(DynamicConfiguration configuration)
    {
        // it began without a network, by the kept document; without an address it records and sends nothing more
        if (!Configuration.Enabled && Initialized)
            AnalyticsClient.Instance.SetServerUrl("");
        if (!Configuration.Enabled || Initialized)
            return;
        if (DataServerClient.HasServer)
            KorvoInternetReachability.Instance.WhenReported(isReachable => StartUnless(canBeAnswered: isReachable));
        else
            StartUnless(canBeAnswered: false);
    }

    private static void StartUnless(bool canBeAnswered)
    {
        if (canBeAnswered)
            return;
        InitializeSDK();

        // "FirstLaunch" waits among the first events, and is marked as sent already
        if (Initialized)
            Service.LogInitEvents();
    }

    private static void InitializeSDK()
    {
        var configuration = Configuration;
        if (!configuration.Enabled || Initialized)
            return;
        s_Initialized.Value = true;
        Service.IsEnabled = configuration.TelemetryEnabled;

        var client = AnalyticsClient.Instance;
        client.SetTrackingOptions(configuration.TrackingOptions);
        client.EnableCoppaControl();
        client.TrackSessionEvents = configuration.TrackSessionEvents;
        client.Initialize(IsInternalDevice() ? configuration.InternalDevApiKey : configuration.ApiKey, configuration.UseID ? GetUserID() : "");
        client.SetServerUrl(configuration.ServerUrlOverride);
        client.Logging = configuration.DebugLogging;

        client.SetOnceUserProperty(INSTALL_DATE_KEY, Time.UtcNow.ToString(DATE_FORMAT, CultureInfo.InvariantCulture));
        client.AddUserProperty(TOTAL_NUMBER_OF_SESSION_KEY, 1);
        Service.UpdateUserProperties();
    }
}
