/*
 * Creates the notice's configuration at the start of the module and keeps it for the rest of the
 * code. Success is reported as soon as Load returns, whatever it has found.
 */
using Korvo.LegalRequirements.Popup;

namespace Framework;

public sealed class LegalRequirementsInitializer : ModuleInitializer
{
    private static readonly EngineLocal<LegalPopupConfiguration?> s_Configuration = new();

    /// <summary>None until the module has started.</summary>
    public static LegalPopupConfiguration? Configuration => s_Configuration.Value;

    protected override void InitializeModule()
    {
        s_Configuration.Value = DynamicConfiguration.Create<LegalPopupConfiguration>();
        s_Configuration.Value.Load();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
