/*
 * Loads the stored values, then applies the cloud push setting; success is reported only if
 * neither step throws.
 */
namespace Framework;

public sealed class SaveManagerInitializer : ModuleInitializer<SaveManagerSettings>
{
    protected override void InitializeModule()
    {
        SaveManager.Instance.Load();
        SaveManager.Instance.SetAllowPushCloudValues(m_Settings.AllowPushCloudValues);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !SaveManager.IsInstanceNull;
}
