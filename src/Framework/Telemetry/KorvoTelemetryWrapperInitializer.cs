/*
 * Sets up the reporting through KorvoTelemetry.Initialize and signals success as soon as that
 * returns.
 */
namespace KorvoStudios.Telemetry;

public sealed class KorvoTelemetryWrapperInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        KorvoTelemetry.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
