/*
 * Brings the camera manager up as a module: Init builds it with its cameras, then the overlays are
 * copied and kept across scenes.
 */
namespace Framework;

public sealed class CameraManagerSettings : ModuleSettings
{
    /// <summary>Copies of the overlay templates stand in front of every screen.</summary>
    public bool IsOverlayEnabled { get; init; } = true;

    public Template[] OverlayPrefabs { get; init; } = [];
}

public sealed class CameraManagerInitializer : ModuleInitializer<CameraManagerSettings>
{
    protected override void InitializeModule()
    {
        CameraManager.Init();
        if (m_Settings.IsOverlayEnabled)
            foreach (var overlay in m_Settings.OverlayPrefabs)
                overlay.Instantiate().KeepAcrossScenes();
        OnSuccess();
    }

    /// <summary>
    /// Counts only along with the flag from OnSuccess, so overlays still come when the manager
    /// existed before.
    /// </summary>
    protected override bool IsModuleInitialized() => !CameraManager.IsInstanceNull;
}
