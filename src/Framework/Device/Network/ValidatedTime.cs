using System.Globalization;
using KorvoStudios.Utilities.Timing;

namespace Framework;

/// <summary>
/// The time for whatever counts days or waits for hours. It is the device's until a time server has answered; from then on,
/// setting the device's clock doesn't move it.
/// </summary>
public sealed class ValidatedTime : SingletonComponent<ValidatedTime>
{
    public const string DEBUG_TAG = nameof(ValidatedTime);

    private const float TIMEOUT_SECONDS = 1f;

    private static readonly EngineLocal<Clock> s_Clock = new(() => new Clock());
    private static readonly EngineEvent<Action<bool>> s_TrustChanged = new();

    private long m_CheckedSecond = -1;

    /// <summary>A time server's answer has changed <see cref="IsTrusted"/>.</summary>
    public static event Action<bool> TrustChanged
    {
        add => s_TrustChanged.AddOnce(value);
        remove => s_TrustChanged.Remove(value);
    }

    public static DateTime UtcTime
    {
        get => Own.ReferenceTime is { } reference ? reference.AddSeconds((double)Time.RealTime - Own.ReferenceTimestamp) : Time.UtcNow;
        set => (Own.ReferenceTime, Own.ReferenceTimestamp) = (value, Time.RealTime);
    }

    public static DateTime LocalTime => TimeZoneInfo.ConvertTimeFromUtc(UtcTime, Time.Zone);

    /// <summary>A time server has said about this time, and not long ago; be it in an earlier run.</summary>
    public static bool IsTrusted => IsClientTimeTrusted(UtcTime, Own.ServerTime, Own.SecondsSinceServerResponse, Own.Configuration);

    private static Clock Own => s_Clock.Value;

    public static void InitializeOnLoad() => PrewarmInstance();

    protected override void Initialize()
    {
        base.Initialize();

        // the store comes first, or the two values would be saved where anybody can edit them
        EncryptKey(SaveManagerKeys.SECONDS_SINCE_SERVER_RESPONSE);
        EncryptKey(SaveManagerKeys.UTC_SERVER_TIME);
        Own.SecondsSinceServerResponse = Load(SaveManagerKeys.SECONDS_SINCE_SERVER_RESPONSE, ParseInt, 0);
        Own.ServerTime = Load(SaveManagerKeys.UTC_SERVER_TIME, ParseDateTime, default);

        Own.Configuration = DynamicConfiguration.Create<ValidatedTimeConfiguration>();
        Own.Configuration.Load();
        if (Servers.ParseHost(FrameworkSettings.Instance?.Get<ValidatedTimeSettings>()?.Server ?? "") is { } server)
            Own.NtpClient ??= new NtpClient(server.IdnHost, server.Port < 0 ? NtpClient.PORT : server.Port);
        Refresh();
    }

    protected override void OnEnable() => KorvoInternetReachability.Instance.RegisterCallback(OnInternetStatusChanged);

    protected override void OnUpdate()
    {
        if (Own.Configuration is not { } configuration)
            return;
        long second = (long)Time.RealTime;
        int interval = configuration.RefreshInterval;
        long before = m_CheckedSecond;
        m_CheckedSecond = second;
        if (interval > 0)
        {
            // a window in the background has no frames: the checks that it has missed count all the same
            long checks = second / interval - (before < 0 ? -1 : before / interval);
            if (checks == 0)
                return;
            SetSecondsSinceServerResponse((int)Math.Min(Own.SecondsSinceServerResponse + checks * interval, int.MaxValue));
        }
        if (!IsTrusted)
            Refresh();
    }

    protected override void OnPause(bool isPaused) => OnFocus(!isPaused);

    protected override void OnFocus(bool hasFocus)
    {
        if (hasFocus)
            Refresh();
    }

    protected override void OnDisable()
    {
        KorvoInternetReachability.Current?.UnRegisterCallback(OnInternetStatusChanged);
    }

    protected override void Clear()
    {
        base.Clear();
        Own.NtpClient?.ClearRequest();
    }

    public override string ToString() => $"IsTrusted=\"{IsTrusted}\", LocalTime=\"{LocalTime}\", UtcTime=\"{UtcTime}\"";

    private static void Refresh()
    {
        if (!Own.HasReceivedServerResponse)
            UtcTime = Time.UtcNow;
        if (KorvoInternetReachability.Instance.IsInternetReachable)
            Own.NtpClient?.RequestInternetTime(OnInternetTimeReceived, null, TIMEOUT_SECONDS);
    }

    private static void OnInternetStatusChanged(bool isReachable)
    {
        if (isReachable)
            Refresh();
    }

    private static void OnInternetTimeReceived(DateTime time)
    {
        Dekorvo.Log(DEBUG_TAG, string.Create(CultureInfo.InvariantCulture, $"NTP Time Received: {time}"));
        if (time <= Own.ServerTime)
            return;
        bool wasTrusted = IsTrusted;
        Own.HasReceivedServerResponse = true;
        SetSecondsSinceServerResponse(0);
        Own.ServerTime = UtcTime = time;
        Save(SaveManagerKeys.UTC_SERVER_TIME, time);
        if (IsTrusted != wasTrusted)
            s_TrustChanged.Handlers?.Invoke(!wasTrusted);
    }

    private static bool IsClientTimeTrusted(DateTime clientTime, DateTime serverTime, int drift, ValidatedTimeConfiguration? configuration)
        => configuration != null && ApproximatelyEquals(clientTime, serverTime, configuration.ErrorMargin) && configuration.ErrorMargin.TotalSeconds > drift;

    private static bool ApproximatelyEquals(DateTime a, DateTime b, TimeSpan margin) => a == b || (a - b).Duration() <= margin;

    private static void SetSecondsSinceServerResponse(int seconds)
    {
        Own.SecondsSinceServerResponse = seconds;
        Save(SaveManagerKeys.SECONDS_SINCE_SERVER_RESPONSE, seconds);
    }

    private static void EncryptKey(string key) => SaveManager.Instance.AddEncryptedKey(key);

    private static T Load<T>(string key, Func<string?, T?> parser, T defaultValue) where T : struct
        => parser(SaveManager.Instance.Load(key, "")) ?? defaultValue;

    private static void Save(string key, IFormattable value)
    {
        SaveManager.Current?.SaveThreadSafe(key, value.ToString(null, CultureInfo.InvariantCulture));
    }

    private static DateTime? ParseDateTime(string? text)
        => DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : null;

    private static int? ParseInt(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : null;

    public static class SaveManagerKeys
    {
        public const string SECONDS_SINCE_SERVER_RESPONSE = "SecondsSinceServerResponse";
        public const string UTC_SERVER_TIME = "UtcServerTime";
    }

    private sealed class Clock
    {
        /// <summary>None where no time server is named.</summary>
        public NtpClient? NtpClient;
        public ValidatedTimeConfiguration? Configuration;
        public bool HasReceivedServerResponse;
        public DateTime? ReferenceTime;
        public float ReferenceTimestamp;

        // as they are saved; the store takes a frame for each
        public DateTime ServerTime;
        public int SecondsSinceServerResponse;
    }
}
