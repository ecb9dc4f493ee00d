namespace Game;

/// <summary>The first scene: nothing to see but what covers the start, and the list of all that is started.</summary>
public sealed class InitializationScene : ISceneLayout
{
    public void Build()
    {
        new SceneObject("AppInitializer").Add(new AppInitializer
        {
            m_ModuleInitializers =
            [
                new InitializationInitializer(),
                new SaveManagerInitializer(),
                new DataServerClientInitializer(),
                new LocalizationInitializer(),
                new ConfigurationInitializer(),
                new NativeUtilitiesInitializer(),
                new CameraManagerInitializer(),
                new AudioManagerInitializer(),
                new PackDefinitionInitializer(),
                new KorvoTelemetryWrapperInitializer(),
                new ABTestInitializer(),
                new AdvertisementHelperInitializer(),

                // the last one, since only that can hold the game back: there is none without screens
                new FlowManagerInitializer { HaltOnFailure = true },
            ],
            m_PostInitializationActions = [new FlowManagerPostInitializationAction(), new KorvoTelemetryWrapperPostInitializationAction()],
        });
    }
}
