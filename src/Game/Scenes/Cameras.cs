using KorvoStudios.Cameras.DebugTools.GrayscaleContrast;

namespace Game;

/// <summary>The two cameras that stand for the whole run, and the layers that they divide among themselves. The hub brings its own.</summary>
public static class Cameras
{
    /// <summary>Of what the photo screen shows before there is a photo. It has a camera of its own.</summary>
    public const string LIVE_PICTURE_LAYER = "LivePicture";

    private const int UI_LAYER = 5;
    private const int GUI_LAYER = 8;
    private const int PHOTO_ITEMS_LAYER = 9;
    private const int LIVE_LAYER = 12;

    public static void Register()
    {
        Layers.Name(UI_LAYER, "UI");
        Layers.Name(GUI_LAYER, "GUI");
        Layers.Name(PHOTO_ITEMS_LAYER, GameConstants.PICTURE_ITEM_LAYER);
        Layers.Name(LIVE_LAYER, LIVE_PICTURE_LAYER);
        Layers.Name(KorvoNetworkHubInitializer.HUB_LAYER, KorvoNetworkHubInitializer.HUB_LAYER_NAME);

        int interfaceLayers = Layers.Mask("GUI", "UI");
        int stageLayers = ~(interfaceLayers | Layers.Mask(LIVE_PICTURE_LAYER, KorvoNetworkHubInitializer.HUB_LAYER_NAME));
        Resources.AddTemplate(CameraManager.MAIN_CAMERA_PATH, () =>
        {
            var camera = Make("MainCamera", new Camera { LayerMask = stageLayers, ClearMode = ClearMode.DepthOnly, Order = 0f });
            camera.Tag = "MainCamera";
            return camera;
        });
        Resources.AddTemplate(CameraManager.GUI_CAMERA_PATH,
            () => Make("GUICamera", new Camera { LayerMask = interfaceLayers, ClearMode = ClearMode.DepthOnly, Order = 1f }));
        Resources.AddTemplate(GrayscaleContrastRendering.CAMERA_PATH, () =>
        {
            // after all others, and with nothing of its own to draw
            var grey = new SceneObject("GrayscaleContrastCamera");
            grey.Add(new Camera { LayerMask = 0, ClearMode = ClearMode.DepthOnly, Order = 1000f });
            grey.Add<GrayscaleContrastEffect>();
            return grey;
        });
    }

    private static SceneObject Make(string name, Camera camera)
    {
        var home = new SceneObject(name);
        home.Transform.LocalPosition = new(0f, 0f, -1000f);
        home.Add(camera);
        home.Add(new CameraSetup { m_AddToTouchManager = true });
        return home;
    }
}
