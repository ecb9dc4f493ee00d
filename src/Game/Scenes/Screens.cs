using Korvo.LegalRequirements.Popup;

namespace Game;

/// <summary>All screens by the names under which the flow description knows them, and what lies between and before them.</summary>
public static class Screens
{
    public const string OVERLAY_PATH = "Prefabs/Flow/Overlay";

    /// <summary>Lies over what is behind a popup.</summary>
    public static readonly Color DimColor = Color.Parse("#3d2247b3");

    public static void Register()
    {
        Scenes.Register("PostSplash", () => new PostSplashScene());
        Scenes.Register("Splash", () => new PassingScene(OpeningFilm.MakeView));
        Scenes.Register("VideoPlayer", () => new VideoPlayerScene());
        Scenes.Register("NativeMoviePlayer", () => new NativeMoviePlayerScene());
        Scenes.Register("Legal", () => new PassingScene(() => new LegalView()));
        Scenes.Register("LegalPrompt", () => new LegalPromptScene());
        Scenes.Register("LandingPage", () => new LandingPageScene());
        Scenes.Register("MainMenu", () => new MainMenuScene());
        Scenes.Register("StickerGame", () => new StickerGameScene());
        Scenes.Register("DialogPrompt", () => new DialogScene());
        Scenes.Register("AgeGate", () => new AgeGateScene());
        Scenes.Register("MixedAudienceAgeGate", () => new MixedAudienceAgeGateScene());
        Scenes.Register("Settings", () => new SettingsScene());
        Scenes.Register("DressUp", () => new DressUpScene());
        Scenes.Register("PhotoFun", () => new PhotoScene());
        Scenes.Register("PhotoAlbum", () => new PhotoAlbumScene());
        Scenes.Register("PermissionsGuide", () => new PermissionsGuideScene());

        AdScenes.Register();
        HubTemplates.Register();
        HubButtonTemplates.Register();
        LoadingScenes.Register();
        Resources.AddTemplate(OVERLAY_PATH, BuildOverlay);
    }

    // a little nearer than its place: there the popup below a second one lies
    private static SceneObject BuildOverlay()
    {
        var overlay = new SceneObject("Overlay");
        var layer = overlay.AddCover("Layer", DimColor, z: -0.05f).Owner;
        layer.Add<Dimming>();
        layer.AddBlocker();
        overlay.ShowOnInterface();
        return overlay;
    }
}
