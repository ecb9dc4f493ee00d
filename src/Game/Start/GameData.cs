using Korvo.Core.Metadata;

namespace Game;

/// <summary>Scenes, templates and settings, under the names by which the game asks for them.</summary>
public static class GameData
{
    public static void Register() => Register(Servers.None);

    public static void Register(Servers servers)
    {
        Cameras.Register();
        Shaders.Register();
        ItemSource.Register();
        StickerSource.Register();
        AtlasSource.Register();
        KitStyle.Register();
        Screens.Register();
        SettingsData.Register();
        StripWindow.Register();
        StageTemplates.Register();
        TrayTemplates.Register();
        DrawerTemplates.Register();

        Scenes.Register(PermissionGateScene.NAME, () => new PermissionGateScene());
        Scenes.Register(AppLauncherScene.NAME, () => new AppLauncherScene());
        Scenes.Register(InitializationSceneLoader.INITIALIZATION_SCENE, () => new InitializationScene(servers));

        Resources.AddTemplate("Initialization/StartScreen", StartScreen.Build);
        Resources.AddTemplate("Prefabs/Cameras/BackgroundCamera", BackgroundCamera);

        Resources.Add("Initialization/FrameworkSettings", () => new FrameworkSettings
        {
            Settings =
            [
                new SaveManagerSettings(),
                new DataServerClientSettings { BrandName = "Mirelle", AppName = "MirelleLanvey", ServerUrl = servers.Configurations, PublicKey = servers.PublicKey },
                new CloudSettings { ServerUrl = servers.Accounts },
                new ValidatedTimeSettings { Server = servers.Time },
                new FlowManagerSettings
                {
                    LoadingScreen = Resources.Load<Template>(LoadingScenes.FLOW_PATH),
                    Overlay = Resources.Load<Template>(Screens.OVERLAY_PATH),
                },
                new KorvoNetworkSettings
                {
                    ProjectID = "MIR",
                    ContentHost = servers.Content.TrimEnd('/'),
                    ApiHost = servers.Api.TrimEnd('/'),
                    StoreHost = servers.Store.TrimEnd('/'),
                    GameFolders = ["StickerGame", AssetSerializer.FOLDER],
                },
                new CrossPromoSettings { CrossPromoSceneMusic = "landing" },
                new InitializationSettings { InitializationScreen = Resources.Load<Template>("Initialization/StartScreen") },
                new LocalizationSettings { m_Fonts = new(LocalizedFonts) },
            ],
        });
        Resources.Add(AccessCodeAgeGate.PATH, () => new AccessCodeAgeGate { AccessCode = "" });
        Resources.Add(CloudSaving.SAVE_KEYS_PATH, MirroredValues.Declare);
        Resources.Add("Initialization/GameInitializer", () => new DressUpGameInitializer
        {
            m_BlackCameraPrefab = Resources.Load<Template>("Prefabs/Cameras/BackgroundCamera"),
        });
        Resources.Add("Metadata/ProjectMetadata", () => new ProjectMetadata());
    }

    /// <summary>Comfortaa, the game's own font, has no Asian letters, and writes Cyrillic by hand, while children learn printed letters. These are as round.</summary>
    private static LocalizedFont[] LocalizedFonts()
        => [LocalizedFont("MPlusRoundedBold", "ru", "ja"), LocalizedFont("Jua", "ko"), LocalizedFont("NotoSansSCBold", "zh")];

    private static LocalizedFont LocalizedFont(string font, params IEnumerable<string> locales)
        => new(Resources.Load<Font>("Fonts/" + font)!, locales.Select(id => Locale.Parse(id)!)) { Offset = Vector3.Zero };

    private static SceneObject BackgroundCamera()
    {
        var camera = new SceneObject("BackgroundCamera");
        camera.Add(new Camera { Order = -100f, LayerMask = 0 });
        return camera;
    }
}
