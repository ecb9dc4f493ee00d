namespace Game;

/// <summary>Enters the game once all modules are up.</summary>
public sealed class DressUpGameInitializer : GameInitializer
{
    public Template? m_BlackCameraPrefab;

    protected override void InitializeGame()
    {
        LocaleUpdateInitializer.SetLocaleUponVersionUpdate();
        BackgroundColorCameraManager.InitializeBackgroundCamera(m_BlackCameraPrefab, Color.White);
        SaveManager.m_UseUniqueIdentifierInEncryption = false;
        GameManager.Instance.Init();
    }
}
