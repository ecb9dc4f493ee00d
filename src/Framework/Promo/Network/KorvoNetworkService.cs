namespace Framework;

public interface IKorvoNetworkService
{
    void LoadProfile();

    void SaveUserData();

    void Initialize(string projectID);
}

/// <summary>The game as a member of the maker's network of apps: who plays, where the others' pictures lie, how their store pages open.</summary>
public sealed class KorvoNetworkService : IKorvoNetworkService
{
    private static readonly EngineLocal<KorvoNetworkUser?> s_User = new();
    private static readonly EngineLocal<KorvoNetworkConfiguration?> s_Configuration = new();
    private static readonly EngineLocal<IAppDistributor?> s_Distributer = new();

    private AppsQueryService? m_AppsQueryService;

    /// <summary>None before the module has started, and for good when its start has failed; so are the other two.</summary>
    public static KorvoNetworkUser? User => s_User.Value;

    public static KorvoNetworkConfiguration? Configuration => s_Configuration.Value;

    public static IAppDistributor? Distributer => s_Distributer.Value;

    /// <summary>Whoever knows it can speak for this installation: it never goes into the log.</summary>
    public static string GetUserID() => PersistentData.PrivateId;

    public static bool IsNewUUIDCreated() => PersistentData.NewPrivateId;

    public void LoadProfile()
    {
        var user = s_User.Value = new KorvoNetworkUser();
        PersistentData.LoadData(() => user.UserTelemetry.KorvoIDCreated = IsNewUUIDCreated());
        m_AppsQueryService = new AppsQueryService();
        user.UserTelemetry.ListOfInstalledApps = m_AppsQueryService.GetListOfInstalledApps();
        user.KorvoNetworkID = GetUserID();
    }

    public void SaveUserData() => User?.SaveTelemetry();

    public void Initialize(string projectID)
    {
        KorvoInternetReachability.Instance.RegisterCallback(OnReachabilityChanged);
        User?.InitializeUserTelemetry(projectID);
        User?.BuildUserProperties();
        User?.LogInitEvents();
        CreateConfig();
        s_Distributer.Value = new GooglePlay();
        ComponentHelper.Init();
    }

    private void OnReachabilityChanged(bool isReachable)
    {
        if (isReachable)
            CreateConfig();
    }

    private void CreateConfig()
    {
        if (Configuration != null)
            return;
        var configuration = s_Configuration.Value = DynamicConfiguration.Create<KorvoNetworkConfiguration>();
        configuration.Updated += OnConfigurationUpdated;
        configuration.Load();
    }

    // the document may know apps that are newer than this game
    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        if (User != null && m_AppsQueryService != null)
            User.UserTelemetry.ListOfInstalledApps = m_AppsQueryService.QuerySchemeToAppAcronym(KorvoNetworkConfiguration.PackageIdMap);
    }
}
