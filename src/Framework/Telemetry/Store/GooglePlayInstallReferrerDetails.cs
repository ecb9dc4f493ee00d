namespace Korvo.Telemetry.GooglePlay;

/// <summary>How the installation came about, as the store tells it. Times are Unix seconds.</summary>
public sealed class GooglePlayInstallReferrerDetails
{
    public bool GooglePlayInstant { get; init; }

    public long InstallBeginTimestampSeconds { get; init; }

    public string? InstallReferrer { get; init; }

    public long ReferrerClickTimestampSeconds { get; init; }

    public override string ToString() => FormattableString.Invariant(
        $"\"{nameof(GooglePlayInstallReferrerDetails)}\" (GooglePlayInstant=\"{GooglePlayInstant}\" InstallBeginTimestampSeconds=\"{InstallBeginTimestampSeconds}\"")
        + FormattableString.Invariant($" InstallReferrer=\"{InstallReferrer}\" ReferrerClickTimestampSeconds=\"{ReferrerClickTimestampSeconds}\")");
}
