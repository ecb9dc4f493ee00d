using Korvo.Core.Metadata;

namespace Game;

/// <summary>Scenes, templates and settings, under the names by which the game asks for them.</summary>
public static class GameData
{
    public static void Register()
    {
        Cameras.Register();
        AtlasSource.Register();

        Scenes.Register(InitializationSceneLoader.INITIALIZATION_SCENE, () => new InitializationScene());

        Resources.AddTemplate("Initialization/StartScreen", StartScreen.Build);
        Resources.AddTemplate("Prefabs/Cameras/BackgroundCamera", BackgroundCamera);

        Resources.Add("Initialization/FrameworkSettings", () => new FrameworkSettings
        {
            Settings =
            [
                new SaveManagerSettings(),
                new InitializationSettings { InitializationScreen = Resources.Load<Template>("Initialization/StartScreen") },
            ],
        });
        Resources.Add("Initialization/GameInitializer", () => new DressUpGameInitializer
        {
            m_BlackCameraPrefab = Resources.Load<Template>("Prefabs/Cameras/BackgroundCamera"),
        });
        Resources.Add("Metadata/ProjectMetadata", () => new ProjectMetadata());
    }

    private static SceneObject BackgroundCamera()
    {
        var camera = new SceneObject("BackgroundCamera");
        camera.Add(new Camera { Order = -100f, LayerMask = 0 });
        return camera;
    }
}
