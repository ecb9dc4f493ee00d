namespace Framework;

public sealed class ConfigurationSettings : ModuleSettings;

public sealed class ConfigurationInitializer : ModuleInitializer<ConfigurationSettings>
{
    protected override void InitializeModule()
    {
        ConfigurationManager.Instance.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !ConfigurationManager.IsInstanceNull;
}
