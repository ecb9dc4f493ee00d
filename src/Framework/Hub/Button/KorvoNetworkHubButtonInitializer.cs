namespace Korvo.KorvoNetwork.Hub.Button;

public sealed class KorvoNetworkHubButtonSettings : ModuleSettings
{
    /// <summary>Kept for the game, as <see cref="KorvoNetworkHubButtonManager.CustomOverlayPath"/>.</summary>
    public string OverlayPrefabPath { get; init; } = "";

    /// <summary>The button goes on moving while the game's time stands still.</summary>
    public bool UseUnscaledTime { get; init; }
}

public sealed class KorvoNetworkHubButtonInitializer : ModuleInitializer<KorvoNetworkHubButtonSettings>
{
    protected override void InitializeModule()
    {
        var manager = KorvoNetworkHubButtonManager.Instance;
        manager.Initialize(m_Settings.UseUnscaledTime);
        if (m_Settings.OverlayPrefabPath.Length > 0)
            manager.SetCustomOverlayPath(m_Settings.OverlayPrefabPath);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => KorvoNetworkHubButtonManager.Initialized;
}
