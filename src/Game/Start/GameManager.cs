namespace Game;

/// <summary>What the game does once when it is entered, and the way back to its main menu.</summary>
public sealed class GameManager : Component
{
    private const int WRITES_ON_LOW_END_DEVICES = 2;

    private static readonly EngineInstance<GameManager> m_Instance = new();

    private bool m_IsInitialized;

    public static GameManager Instance => m_Instance.Current ?? new SceneObject(nameof(GameManager)).Add<GameManager>();

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
            Dekorvo.LogError(nameof(GameManager), "Cannot have more than 1 instance of GameManager!");
    }

    /// <summary>Only time in which the game is in sight counts as play.</summary>
    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
            Telemetry.MainMenuSession_Timer_End();
        else
            Telemetry.MainMenuSession_Timer_Start();
    }

    protected override void OnDestroy()
    {
        Telemetry.MainMenuSession_Timer_End();
        m_Instance.Release(this);
    }

    public void Init()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        if (HardwareManager.Instance.IsLowEndDevice)
            KorvoUnzipper.Instance.NumTimesToWriteBeforeYielding = WRITES_ON_LOW_END_DEVICES;
        CheckForBundleUpdates();
        InitStoreAndDLCPackManager();
        NativeImageManager.Instance.EndInterruptedSaves(GenericFunctions.IMAGE_NORMAL_FILENAME);
        Telemetry.MainMenuSession_User_Type("Paid");
        Telemetry.MainMenuSession_Timer_Start();
    }

    public void LoadMainMenu()
    {
        FlowManager.Instance.TriggerAction("ACTION_GO_TO_MAIN_MENU");
        TouchManager.Instance.Enabled = true;
    }

    /// <summary>Those in which earlier versions spoke.</summary>
    public static bool IsDeviceLanguageSupported() => DeviceInfo.Language.Split('-')[0] is "en" or "fr" or "pt" or "es";

    public static void InitStoreAndDLCPackManager() => DLCPacksManager.Instance.Init();

    public static void CheckForBundleUpdates()
    {
        if (GenericFunctions.IsNewBundleDetected())
            SaveManager.Instance.Save(SaveManager.SAVE_HAS_RESTORED_APP_SETTINGS_FOR_UPDATE, false);
        GenericFunctions.UpdateSavedBundleInfo();
    }
}
