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
                new CameraManagerInitializer(),
                new AudioManagerInitializer(),
                new LocalizationInitializer(),
                new NativeUtilitiesInitializer(),
                new KorvoTelemetryWrapperInitializer(),
                new AdvertisementHelperInitializer(),
                new FlowManagerInitializer { HaltOnFailure = true },
                new PackDefinitionInitializer(),
            ],
            m_PostInitializationActions = [new FlowManagerPostInitializationAction()],
        });
    }
}
