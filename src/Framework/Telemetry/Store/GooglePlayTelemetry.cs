namespace Korvo.Telemetry.GooglePlay;

/// <summary>Reports how the game was installed.</summary>
public sealed class GooglePlayTelemetry
{
    private readonly GooglePlayInstallReferrerClient m_InstallReferrerClient = new();

    public GooglePlayTelemetry() => m_InstallReferrerClient.DetailsReceived += OnInstallReferrerDetailsReceived;

    public void LogInstallReferrerDetails() => m_InstallReferrerClient.RequestDetails();

    private static void OnInstallReferrerDetailsReceived(GooglePlayInstallReferrerDetails details)
    {
        ArgumentNullException.ThrowIfNull(details);
        KorvoTelemetry.LogEvent("InstallReferral", new()
        {
            [nameof(details.InstallBeginTimestampSeconds)] = details.InstallBeginTimestampSeconds.ToInvariantText(),
            [nameof(details.InstallReferrer)] = details.InstallReferrer ?? "",
            [nameof(details.ReferrerClickTimestampSeconds)] = details.ReferrerClickTimestampSeconds.ToInvariantText(),
        });
    }
}
