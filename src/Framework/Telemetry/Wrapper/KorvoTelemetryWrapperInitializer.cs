/*
 * Starts telemetry as a module of the game: InitializeModule runs KorvoTelemetry.Initialize and
 * reports success right after it, so an exception from Initialize keeps OnSuccess from being
 * called.
 */
namespace KorvoStudios.Telemetry;

public sealed class KorvoTelemetryWrapperSettings : ModuleSettings
{
    /// <summary>No second analytics service is built in.</summary>
    public static bool IsFlurryBuild => false;

    public string TelemetryConsolePrefabPath { get; init; } = "Prefabs/TelemetryConsole";

    public bool IsTelemetryConsoleEnabled => false;
}

public sealed class KorvoTelemetryWrapperInitializer : ModuleInitializer<KorvoTelemetryWrapperSettings>
{
    protected override void InitializeModule()
    {
        KorvoTelemetry.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
