namespace Framework;

public sealed class RateThisAppSettings : ModuleSettings;

public sealed class RateThisAppInitializer : ModuleInitializer<RateThisAppSettings>
{
    protected override void InitializeModule()
    {
        RateThisAppManager.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !RateThisAppManager.IsInstanceNull;
}
