/*
 * Loads the lists of active and inactive items, prewarms PackDefinition, then reports success.
 */
namespace KorvoStudios.PackDefinitionModule;

public sealed class PackDefinitionSettings : ModuleSettings;

public sealed class PackDefinitionInitializer : ModuleInitializer<PackDefinitionSettings>
{
    protected override void InitializeModule()
    {
        ActiveItemManager.Instance.Initialize();
        PackDefinition.PrewarmInstance();
        OnSuccess();
    }

    /// <summary>
    /// Judged by the ActiveItemManager alone, and without creating it.
    /// </summary>
    protected override bool IsModuleInitialized() => !ActiveItemManager.IsInstanceNull;
}
