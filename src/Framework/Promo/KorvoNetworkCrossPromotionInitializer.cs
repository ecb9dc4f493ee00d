namespace Framework;

public sealed class KorvoNetworkCrossPromotionSettings : ModuleSettings;

/// <summary>
/// Starts all that shows the maker's other apps, each link when the one before has its answer: which apps there are and where
/// they may be offered, the advertisements, the modules of the list. The game waits for none of it.
/// </summary>
public sealed class KorvoNetworkCrossPromotionInitializer : ModuleInitializer<KorvoNetworkCrossPromotionSettings>
{
    private static readonly EngineLocal<KorvoNetworkCreativesConfiguration?> s_Creatives = new();
    private static readonly EngineLocal<bool> s_AreAppsKnown = new();
    private static readonly EngineEvent<Action> s_AppsKnown = new();

    /// <summary>The very step that stands in the scene's list, like the next: another one would count the launch again.</summary>
    public required ModuleInitializer m_KorvoNetworkInitializer;
    public required ModuleInitializer m_AdvertisementHelperInitializer;
    public List<ModuleInitializer> m_CrossPromoInitializers = [];

    private readonly HashSet<DynamicConfiguration> m_Answered = [];

    /// <summary>The server has said which apps there are, and where they may be offered. Whoever comes later is told at once.</summary>
    public static event Action AppsKnown
    {
        add
        {
            s_AppsKnown.AddOnce(value);
            if (s_AreAppsKnown.Value)
                value();
        }
        remove => s_AppsKnown.Remove(value);
    }

    protected override void InitializeModule()
    {
        var reachability = KorvoInternetReachability.Instance;
        LoadApps(reachability.IsInternetReachable);
        reachability.RegisterCallback(LoadApps);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => s_Creatives.Value != null;

    private void LoadApps(bool isReachable)
    {
        if (!isReachable || IsModuleInitialized())
            return;
        var creatives = s_Creatives.Value = DynamicConfiguration.Create<KorvoNetworkCreativesConfiguration>();
        creatives.ServerResponseReceived += OnAnswered;
        creatives.Load();
        KorvoNetworkDistributionUtility.LoadConfiguration(OnAnswered);
    }

    private void OnAnswered(DynamicConfiguration configuration)
    {
        if (!m_Answered.Add(configuration) || m_Answered.Count < 2)
            return;
        s_AreAppsKnown.Value = true;
        s_AppsKnown.Handlers?.Invoke();

        // in this order: advertisements that are ready already call back inside the subscription, and both are taken back there
        AdvertisementHelper.OnServerResponseReceivedCallback += m_KorvoNetworkInitializer.Initialize;
        AdvertisementHelper.AdvertisementsReady += StartModules;
        m_AdvertisementHelperInitializer.Initialize();
    }

    private void StartModules()
    {
        AdvertisementHelper.AdvertisementsReady -= StartModules;
        AdvertisementHelper.OnServerResponseReceivedCallback -= m_KorvoNetworkInitializer.Initialize;
        foreach (var module in m_CrossPromoInitializers)
            module.Initialize();
    }
}
