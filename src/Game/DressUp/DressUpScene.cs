using static Game.AssetsManager;

namespace Game;

/// <summary>Her room: the character in the middle, all her things in the tray below.</summary>
public sealed class DressUpScene : ISceneLayout
{
    // before her hair, and behind all that can be moved: nothing can get lost under them
    private const float FRAME_DEPTH = -3.3f;
    private const float BANNER_DEPTH = -3.6f;

    public void Build()
    {
        var view = new DressUpView { m_BackgroundMusic = Resources.Load<SoundClip>("Audio/Music/dressup") };
        var screen = ScreenParts.MakeScreen("DressUp", view);
        var anchor = screen.AddGroup("BottomAnchor");
        var tray = anchor.AddTray(AssetsSelectorCategories.eViews.DRESS_UP);
        var camera = screen.AddPictureCamera();
        var menu = screen.AddStaticMenu(camera);
        tray.m_SubjectsList.Add(menu);
        anchor.ShowOnInterface();
        menu.Owner.ShowOnInterface();

        screen.AddCharacter();
        AddDecorations(screen);
        var hook = screen.AddGroup("Stage", 264f, 270f);
        hook.Transform.LocalScale = new(1.1f, 1.1f, 1f);
        hook.Add(new SpecialObjectsManager { m_DraggableObjectsHook = hook });
        Resources.Load<Template>(SpecialObjectsManager.SPECIAL_TEXT_BUBBLE_PREFAB_PATH)?.Instantiate(hook);
        var items = screen.AddGroup("StageItems");
        var start = items.AddGroup("SlideOutStart", -225f, -150f, -3f);
        view.m_ItemManager = tray.Owner.GetInChildren<MirelleItemManager>();
        view.m_ItemManager!.m_DraggableObjectsManager = items.Add(new DraggableObjectsManager { draggableObjectsHook = hook, assetSlideOutStartPoint = start });

        AddTouchAreas(screen);
        screen.AddGroup("ItemAssets").Add(new ScrollItemAssetManager());
        view.m_StaticMenuObject = menu.Owner;
        view.m_BottomAnchorObject = anchor;
        view.m_DressupEditMode = screen.AddGroup("EditMode").Add(new DressUpEditMode { m_PictureCamera = camera });
    }

    private static void AddDecorations(SceneObject screen)
    {
        var decorations = screen.AddGroup("Decorations");
        var background = decorations.AddContainer(AssetsSubCategories.Backgrounds, new(0f, 0f, 50f));
        background.PutFirstItem();
        var frame = decorations.AddContainer(AssetsSubCategories.Frames, new(0f, 0f, FRAME_DEPTH));
        frame.Add(new FrameScaleToScreen());
        var banner = decorations.AddContainer(AssetsSubCategories.Banners, new(0f, 425f, BANNER_DEPTH));
        decorations.Add(new StaticObjectsManager { assetsContainersObjList = [background, frame, banner] });
    }

    private static void AddTouchAreas(SceneObject screen)
    {
        // the part of the screen that a saved picture leaves out
        var deletion = screen.AddGroup("DeletionArea", 0f, (GameConstants.TRAY_HEIGHT - Screen.Height) / 2f);
        deletion.Add(new BoxCollider { Size = new(Screen.Width, GameConstants.TRAY_HEIGHT, 0f) });
        deletion.Add(new SelectorObjectCollider());

        var area = screen.AddGroup(FullScreenTouchArea.TAG);
        area.Tag = FullScreenTouchArea.TAG;
        area.Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
        area.Add(new FullScreenTouchArea());
    }
}
