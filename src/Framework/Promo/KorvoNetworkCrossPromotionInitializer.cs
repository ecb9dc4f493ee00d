namespace Framework;

public sealed class KorvoNetworkCrossPromotionSettings : ModuleSettings;

/// <summary>
/// Starts all that shows the maker's other apps, each link when the one before has its answer: which apps there are, where
/// they may be offered, the advertisements, the modules of the list. The game waits for none of it.
/// </summary>
public sealed class KorvoNetworkCrossPromotionInitializer : ModuleInitializer<KorvoNetworkCrossPromotionSettings>
{
    private static readonly EngineLocal<KorvoNetworkCreativesConfiguration?> s_Creatives = new();

    /// <summary>The very step that stands in the scene's list, like the next: another one would count the launch again.</summary>
    public required ModuleInitializer m_KorvoNetworkInitializer;
    public required ModuleInitializer m_AdvertisementHelperInitializer;
    public List<ModuleInitializer> m_CrossPromoInitializers = [];

    private bool m_IsDistributionAnswered;

    protected override void InitializeModule()
    {
        var reachability = KorvoInternetReachability.Instance;
        LoadCreatives(reachability.IsInternetReachable);
        reachability.RegisterCallback(LoadCreatives);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => s_Creatives.Value != null;

    private void LoadCreatives(bool isReachable)
    {
        if (!isReachable || IsModuleInitialized())
            return;
        var creatives = s_Creatives.Value = DynamicConfiguration.Create<KorvoNetworkCreativesConfiguration>();
        creatives.ServerResponseReceived += _ => KorvoNetworkDistributionUtility.LoadConfiguration(OnDistributionAnswered);
        creatives.Load();
    }

    private void OnDistributionAnswered(DynamicConfiguration distribution)
    {
        // every failed request is an answer too
        if (m_IsDistributionAnswered)
            return;
        m_IsDistributionAnswered = true;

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
