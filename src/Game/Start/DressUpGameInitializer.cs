namespace Game;

/// <summary>Enters the game once all modules are up.</summary>
public sealed class DressUpGameInitializer : GameInitializer
{
    /// <summary>Two hands: a whole one may lie on the screen while the other one plays.</summary>
    private const int MOST_FINGERS = 10;

    public Template? m_BlackCameraPrefab;

    protected override void InitializeGame()
    {
        LocaleUpdateInitializer.SetLocaleUponVersionUpdate();
        BackgroundColorCameraManager.InitializeBackgroundCamera(m_BlackCameraPrefab, Color.White);
        SaveManager.m_UseUniqueIdentifierInEncryption = false;
        TouchManager.Instance.MaxTouchesCount = MOST_FINGERS;
        GameManager.Instance.Init();
    }
}
