namespace Framework;

/// <summary>A panel for trying the network out, hidden until its scene shows it. Its other buttons are the scene's to wire.</summary>
public sealed class KNWDebug : Component
{
    [Authored] public SceneObject? m_DebugMenu;
    [Authored] public Button? m_CloseButton;
    [Authored] public Button? m_RemoveUserIdButton;
    [Authored] public Button? m_ToggleAdvertisementConsoleButton;
    [Authored] public Label? m_UserIdText;

    protected override void OnCreate()
    {
        m_DebugMenu?.IsActive = false;
        m_ToggleAdvertisementConsoleButton?.Clicked += ShowConsoleButton;
    }

    protected override void OnDestroy() => m_ToggleAdvertisementConsoleButton?.Clicked -= ShowConsoleButton;

    private static void ShowConsoleButton() => AdvertisementConsole.SetToggleButtonVisibility(true);
}
