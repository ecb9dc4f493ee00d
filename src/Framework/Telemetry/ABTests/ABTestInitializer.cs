namespace Korvo.ABTest;

public sealed class ABTestSettings : ModuleSettings;

public sealed class ABTestInitializer : ModuleInitializer<ABTestSettings>
{
    protected override void InitializeModule()
    {
        ABTest.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => ABTest.IsInitialized;
}
