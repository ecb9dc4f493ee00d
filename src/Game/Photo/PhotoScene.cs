namespace Game;

/// <summary>The player's own photo in the place of a background, with a small doll beside it. Until there is one, the photo camera covers all that.</summary>
public sealed class PhotoScene : ISceneLayout
{
    private const float PHOTO_DEPTH = 40f;
    private const float CAMERA_DEPTH = -1000f;
    private const float RECAPTURE_DEPTH = -10f;
    private const float ALBUM_BUTTON_WIDTH = 190f;
    private const TouchHandler.Priority RECAPTURE_PRIORITY = TouchHandler.Priority.Interface3;

    public void Build()
    {
        var view = new PhotoModeView { m_BackgroundMusic = AudioManager.LoadClip("Audio/Music/photo") };
        var screen = ScreenParts.MakeScreen(view);
        var box = screen.AddGroup("BoundingBox", z: PHOTO_DEPTH).Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
        view.m_PhotoCamera = AddPhotoCamera(screen);
        var module = screen.Add(new CustomPhotoModule
        {
            m_StartWithFrontCamera = true,
            m_PlayOnStart = false,
            m_PhotoModeView = view,
            m_PhotoCamera = view.m_PhotoCamera,
            m_CameraTexture = AddQuad(screen, "LivePicture", Cameras.LIVE_PICTURE_LAYER).Add(new CustomCameraTexture { m_BoundingBox = box, m_IsPortrait = true }),
            m_PictureContainer = AddQuad(screen, "PictureContainer", GameConstants.PICTURE_ITEM_LAYER).Add(new PictureContainer { m_BoundingBox = box, m_IsPortrait = true }),
            m_CameraFlash = AddFlash(screen),
        });
        var bands = screen.AddGroup("Bands", z: 50f);
        bands.AddPicture("plain");
        bands.SetLayerOfTree(Layers.Find(GameConstants.PICTURE_ITEM_LAYER));

        var anchor = view.m_BottomAnchor = screen.AddGroup("BottomAnchor");
        AddCameraButtons(anchor, view);
        view.m_TrayLift = anchor.AddGroup("TrayLift", 0f, -260f).Add(Rising(new UIMenu(), 0.55f));
        var tray = view.m_TrayLift.Owner.AddTray(AssetsSelectorCategories.eViews.PHOTO_FUN);
        view.m_RecaptureMenu = AddRecaptureMenu(anchor, view, module);
        anchor.ShowOnInterface();
        var menu = screen.AddStaticMenu(screen.AddPictureCamera(), tray);
        (view.m_StaticMenus, view.m_HomeButton) = (menu.Owner, menu.m_HomeButton);

        screen.AddCharacter(262f, -53f, scale: 0.72f);
        screen.AddDecorations(hasBackground: false);
        screen.AddStage(250f, 270f, tray);
        view.m_SubjectsList =
        [
            view.m_TakePictureButton!, view.m_FlipCameraButton!, view.m_CameraRollButton!, view.m_HomeButton!,
            view.m_RecaptureBackButton!, view.m_RecaptureCameraButton!, view.m_RecaptureCameraRollButton!, tray,
        ];
    }

    /// <summary>Draws after the stage's camera and before the interface's, and keeps fingers from the stage.</summary>
    private static Camera AddPhotoCamera(SceneObject screen)
    {
        var home = screen.AddGroup("PhotoCamera", z: CAMERA_DEPTH);
        var ground = home.AddGroup("SleepingCamera", z: PHOTO_DEPTH + 1f - CAMERA_DEPTH);
        ground.AddPicture("no-camera");
        ground.AddBlocker(TouchHandler.Priority.High);
        home.SetLayerOfTree(Layers.Find(Cameras.LIVE_PICTURE_LAYER));
        home.Add(new CameraSetup { m_AddToTouchManager = true });
        return home.Add(new Camera { Order = 0.5f, LayerMask = Layers.Mask(Cameras.LIVE_PICTURE_LAYER), ClearMode = ClearMode.DepthOnly });
    }

    /// <summary>On its side, as a camera's picture comes.</summary>
    private static SceneObject AddQuad(SceneObject screen, string name, string layer)
    {
        var quad = screen.AddGroup(name, z: PHOTO_DEPTH);
        quad.Layer = Layers.Find(layer);
        quad.Transform.LocalEulerAngles = new(0f, 0f, 90f);
        quad.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 1f) });
        quad.Add(new BoxCollider { Size = new(1f, 1f, 0f) });
        return quad;
    }

    private static CameraFlash AddFlash(SceneObject screen)
    {
        var flash = screen.AddGroup("Flash", z: -60f);
        flash.Add(new MeshRenderer { Mesh = Mesh.Quad(Screen.Width, Screen.Height), Material = new() { Color = Color.White.WithAlpha(0f) } });
        flash.ShowOnInterface();
        return flash.Add(new CameraFlash { m_SFXFlash = AudioManager.LoadClip("Audio/SFX/shutter") });
    }

    private static void AddCameraButtons(SceneObject anchor, PhotoModeView view)
    {
        var buttons = anchor.AddGroup("CameraButtons");
        view.m_PlaceAlone = buttons.AddGroup("Alone", 0f, -390f).Transform;
        view.m_PlaceBesideShutter = buttons.AddGroup("BesideShutter", -232f, -398f).Transform;
        view.m_PlaceBesideShutter.LocalScale = new(128f / ALBUM_BUTTON_WIDTH, 128f / ALBUM_BUTTON_WIDTH, 1f);
        view.m_CameraRollButton = view.m_PlaceAlone.Owner.AddButton("Album", "Photo/album", 0f, 0f, ALBUM_BUTTON_WIDTH, MakeButton());
        view.m_TakePictureButton = buttons.AddButton("Shutter", "Photo/shutter", 0f, -388f, 212f, MakeButton());
        view.m_FlipCameraButton = buttons.AddButton("Flip", "Photo/flip", 232f, -398f, 128f, MakeButton());

        static UIButton MakeButton() => new() { m_TouchPriority = PlayParts.BUTTON_PRIORITY };
    }

    private static RecaptureMenu AddRecaptureMenu(SceneObject anchor, PhotoModeView view, PhotoModule module)
    {
        var menu = anchor.AddGroup("RecaptureMenu", 0f, -220f, RECAPTURE_DEPTH);

        // higher than the cloth of the tray, or the tray's buttons would peep out between the scallops
        var cloth = menu.AddPicture("DressUp/tray", 0f, -408f);
        var size = cloth.Sprite!.Size + new Vector2(0f, 18f);
        cloth.Size = size;
        cloth.Owner.Add(new BoxCollider { Size = new(size, 0f) });
        cloth.Owner.Add(new TouchBlocker { m_Priority = RECAPTURE_PRIORITY });

        var buttons = menu.AddGroup("Buttons", 0f, -424f, -1f);
        var back = view.m_RecaptureBackButton = Add("RecaptureBack", "Buttons/back", -210f, RecaptureMenu.ButtonIDs.BACK_BUTTON);
        var retake = view.m_RecaptureCameraButton = Add("Retake", "Photo/retake", 0f, RecaptureMenu.ButtonIDs.CAMERA_BUTTON);
        var album = view.m_RecaptureCameraRollButton = Add("RecaptureAlbum", "Photo/album", 210f, RecaptureMenu.ButtonIDs.IMAGE_PICKER_BUTTON);
        retake.Owner.Add<CameraDetection>();
        var recapture = new RecaptureMenu { m_SubjectsList = [back, retake, album], m_cameraButton = retake.Owner, m_CameraFun = module, openedPosition = new(0f, 0f, RECAPTURE_DEPTH) };
        return menu.Add(Rising(recapture, 0.3f));

        UIButton Add(string name, string picture, float x, int id)
            => buttons.AddButton(name, picture, x, 0f, 140f,
                new UIButton { m_UIButtonID = id, m_TouchPriority = RECAPTURE_PRIORITY, m_IsCostly = id == RecaptureMenu.ButtonIDs.CAMERA_BUTTON });
    }

    /// <summary>It waits where it is put, below the screen, and comes up to its parent's height.</summary>
    private static T Rising<T>(T menu, float seconds) where T : UIMenu
    {
        (menu.initialPosition, menu.animationTime, menu.easeType) = (UIMenu.InitialPositions.Closed, seconds, InterpolationAnimation.EaseInOutType.QuadEaseOut);
        return menu;
    }
}
