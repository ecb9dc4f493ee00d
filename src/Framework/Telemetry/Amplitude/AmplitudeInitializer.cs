namespace Korvo.Telemetry.Amplitude;

public sealed class AmplitudeSettings : ModuleSettings;

/// <summary>No module may depend on this one: until an operator switches the client on, it counts as uninitialized.</summary>
public sealed class AmplitudeInitializer : ModuleInitializer<AmplitudeSettings>
{
    protected override void InitializeModule()
    {
        AmplitudeWrapper.Load();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AmplitudeWrapper.Initialized;
}
