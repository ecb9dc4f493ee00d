using System.Text.Json;

namespace Korvo.Telemetry.GooglePlay;

/// <summary>Asks the store once how the game was installed, and remembers the answer.</summary>
public sealed class GooglePlayInstallReferrerClient : IInstallReferrerListener
{
    private const string TAG = "InstallReferrer";
    private const string RESPONSE = "InstallReferrerClient.InstallReferrerResponse.";

    private static readonly EngineLocal<Func<IInstallReferrerListener, IInstallReferrer>> s_MakePlugin
        = new(() => listener => new DesktopInstallReferrer(listener));

    private readonly IInstallReferrer m_Plugin;
    private Action? m_Connected;
    private bool m_IsConnecting;

    public GooglePlayInstallReferrerClient()
    {
        m_Plugin = s_MakePlugin.Value(this);
        Details = Decode(ReferrerDetailsJson);
    }

    public event Action<GooglePlayInstallReferrerDetails>? DetailsReceived;

    /// <summary>Makes who answers for the device. Tests put their own here.</summary>
    public static Func<IInstallReferrerListener, IInstallReferrer> Device
    {
        set => s_MakePlugin.Value = value;
    }

    public static string ReferrerDetailsJson
    {
        get => Preferences.GetText(PlayerPrefKeys.REFERRER_DETAILS_JSON);
        set => Preferences.SetText(PlayerPrefKeys.REFERRER_DETAILS_JSON, value);
    }

    /// <summary>None until the store has answered, in this run or an earlier one.</summary>
    public GooglePlayInstallReferrerDetails? Details { get; private set; }

    public bool IsConnected => m_Plugin.IsConnected;

    /// <summary>Raises <see cref="DetailsReceived"/>: at once when they are known, never when the store has none.</summary>
    public void RequestDetails()
    {
        if (Details != null)
            DetailsReceived?.Invoke(Details);
        else if (!IsConnected)
        {
            m_Connected = (Action)RefreshReferrerDetails + Disconnect;
            Connect();
        }
    }

    public void Connect()
    {
        if (m_IsConnecting)
            return;
        m_IsConnecting = true;
        m_Plugin.Connect();
    }

    public void Disconnect()
    {
        if (!m_IsConnecting && !IsConnected)
            return;
        m_IsConnecting = false;
        m_Plugin.Disconnect();
    }

    public string? GetReferrerDetailsJson() => IsConnected ? m_Plugin.GetReferrerDetailsJson() : null;

    public void RefreshReferrerDetails()
    {
        string json = GetReferrerDetailsJson() ?? "";
        if (Decode(json) is not { } details)
            return;
        ReferrerDetailsJson = json;
        Details = details;
        DetailsReceived?.Invoke(details);
    }

    public void OnServiceConnected()
    {
        EndAttempt(Dekorvo.Log, "OK");
        m_Connected?.Invoke();
    }

    public void OnServiceDisconnected() => EndAttempt(Dekorvo.Log, "SERVICE_DISCONNECTED");

    public void OnServiceUnavailable() => EndAttempt(Dekorvo.LogWarning, "SERVICE_UNAVAILABLE");

    public void OnFeatureUnsupported() => EndAttempt(Dekorvo.Log, "FEATURE_NOT_SUPPORTED");

    public void OnDeveloperError() => EndAttempt(Dekorvo.LogError, "DEVELOPER_ERROR");

    private void EndAttempt(Action<string, string> log, string response)
    {
        m_IsConnecting = false;
        log(TAG, RESPONSE + response);
    }

    private static GooglePlayInstallReferrerDetails? Decode(string json)
    {
        try
        {
            return json.Length == 0 ? null : JsonConvert.Deserialize<GooglePlayInstallReferrerDetails>(json);
        }
        catch (JsonException e)
        {
            Dekorvo.LogWarning(TAG, $"The details of the installation cannot be read, so there are none: {e.Message}");
            return null;
        }
    }

    public static class PlayerPrefKeys
    {
        public const string REFERRER_DETAILS_JSON = "ReferrerDetailsJson";
    }
}
