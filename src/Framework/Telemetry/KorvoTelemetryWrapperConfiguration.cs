namespace KorvoStudios.Telemetry;

/// <summary>How the game reports what is used.</summary>
public sealed class KorvoTelemetryWrapperConfiguration : SwrveDynamicConfiguration
{
    public override string Key => "Telemetry";

    /// <summary>For developers, who switch it on while they look for names; no document can.</summary>
    public bool IsEventNameCollectionEnabled { get; set; }

    protected override void LoadFromJsonFile(JSONFile jsonFile) => IsEventNameCollectionEnabled = false;
}
