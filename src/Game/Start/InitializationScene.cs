namespace Game;

/// <summary>Nothing to see but what covers the start, and the list of all that is started.</summary>
public sealed class InitializationScene(Servers servers) : ISceneLayout
{
    public void Build()
    {
        var network = new KorvoNetworkInitializer();
        var advertisements = new AdvertisementHelperInitializer();
        new SceneObject(nameof(DeepLinkManager)).Add<DeepLinkManager>();
        new SceneObject("AppInitializer").Add(new AppInitializer
        {
            m_ModuleInitializers =
            [
                new InitializationInitializer(),
                new SaveManagerInitializer(),
                new DataServerClientInitializer(),
                new LocalizationInitializer(),

                // after the language, whose first choice would else count as a change and cancel the read
                new CloudInitializer(),
                new ConfigurationInitializer(),
                new NativeUtilitiesInitializer(),
                new CameraManagerInitializer(),
                new AudioManagerInitializer(),
                new PackDefinitionInitializer(),
                new LegalRequirementsInitializer(),
                new RateThisAppInitializer(),
                new KorvoTelemetryWrapperInitializer(),
                network,
                new ABTestInitializer(),
                new AmplitudeInitializer(),
                advertisements,
                .. Promotion(network, advertisements),

                // the last one, since only that can hold the game back: there is none without screens
                new FlowManagerInitializer { HaltOnFailure = true },
            ],
            m_PostInitializationActions =
            [
                servers.Configurations.Length > 0 ? new DrawerPreparation() : null,
                new FlowManagerPostInitializationAction(),
                new KorvoTelemetryWrapperPostInitializationAction(),
            ],
        });
    }

    /// <summary>Each module costs a frame, and these have nothing to show without a data server.</summary>
    private ModuleInitializer[] Promotion(ModuleInitializer network, ModuleInitializer advertisements) => servers.Configurations.Length == 0 ? [] :
    [
        new KorvoNetworkCrossPromotionInitializer
        {
            m_KorvoNetworkInitializer = network,
            m_AdvertisementHelperInitializer = advertisements,
            m_CrossPromoInitializers = [new KorvoNetworkHubButtonInitializer(), new CrossPromoInitializer()],
        },
        new KorvoNetworkHubInitializer(),
    ];
}
