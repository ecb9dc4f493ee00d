using static Game.AssetsManager;

namespace Game;

/// <summary>What the screens have in common on which a character is dressed and a picture is made.</summary>
internal static class PlayParts
{
    /// <summary>Of the buttons: before the things in the menus, and before those on the stage.</summary>
    public const TouchHandler.Priority BUTTON_PRIORITY = TouchHandler.Priority.Interface4;

    private const float BUTTON_WIDTH = 104f;
    private const float DELETION_DEPTH = 48f;

    /// <summary>Before all of the tray, and behind popups.</summary>
    private const float HAND_DEPTH = -3f;

    /// <summary>The upper edge of the tray's cloth.</summary>
    private const float TRAY_TOP = -322f;

    // before the doll's hair, and behind all that can be moved: nothing can get lost under them
    private const float FRAME_DEPTH = -3.3f;
    private const float BANNER_DEPTH = -3.6f;

    /// <summary>From back to front, half a unit apart. Hair also has a part that hangs down behind the doll.</summary>
    private static readonly AssetsSubCategories[] s_CharacterLayers =
    [
        AssetsSubCategories.Characters, AssetsSubCategories.Legs, AssetsSubCategories.Shoes, AssetsSubCategories.Bottoms, AssetsSubCategories.Tops,
        AssetsSubCategories.Dresses, AssetsSubCategories.HairStyles,
    ];

    /// <summary>The cloth stays where it is; what lies on it slides.</summary>
    public static AssetsSelector AddTray(this SceneObject anchor, AssetsSelectorCategories.eViews view)
    {
        anchor.AddPicture("DressUp/tray", 0f, -417f);
        var tray = anchor.AddGroup("Tray");
        var selector = tray.Add(new AssetsSelector
        {
            initialPosition = UIMenu.InitialPositions.Opened,
            closedPosition = new(-Screen.Width, 0f, 0f),
            animationTime = 0.45f,
            easeType = InterpolationAnimation.EaseInOutType.QuadEaseOut,
            m_TrayHeight = tray.AddGroup("TrayHeight", 0f, TRAY_TOP).Transform,
            m_OpenSFX = AudioManager.LoadClip("Audio/SFX/panel_in"),
            m_CloseSFX = AudioManager.LoadClip("Audio/SFX/panel_out"),
        });
        var categories = tray.AddGroup("Categories", z: -1f);
        categories.Add(new AssetsSelectorCategories { m_CurrentView = view });

        var things = tray.AddGroup("SubCategories");
        var tabs = things.AddGroup("Tabs", z: 1f);
        var back = things.AddGroup("BackPlace", z: -1f).AddRoundButton("Back", "Buttons/back", -330f, -436f);
        var menu = ItemStrip.Build(things.AddGroup("Strip", 72f, -436f));
        menu.m_ItemContainersManager!.m_Hand = anchor.AddGroup("Hand", z: HAND_DEPTH).Transform;
        var manager = things.Add(new MirelleItemManager
        {
            m_SubjectsList = [menu],
            m_draggableScrollItemController = menu,
            m_DraggableItemContainerManager = (MirelleDraggableItemContainerManager?)menu.m_ItemContainersManager,
        });
        things.Add(new WornMark { m_Menu = menu });
        things.Add(new RowArrival { m_Menu = menu });
        things.Add(new TraySwing { m_Tray = selector, m_Lying = [categories.Transform, things.Transform] });
        AddBin(anchor, categories, things);
        things.Add(new AssetsSelectorSubCategories { m_SubjectsList = [back], m_SubCategoriesTabsHolder = tabs, m_ScrollerItemManager = manager });
        return selector;
    }

    private static void AddBin(SceneObject anchor, SceneObject categories, SceneObject things)
    {
        // it waits below the screen
        var bin = anchor.AddGroup("Bin", 0f, -630f, -1f);
        bin.Add(new TrayBin
        {
            m_Closed = bin.AddPicture("DressUp/bin", width: 150f).Owner,
            m_Open = bin.AddPicture("DressUp/bin-open", width: 150f).Owner,
            m_Sinking = [categories.Transform, things.Transform],
        });
    }

    public static UIButton AddRoundButton(this SceneObject parent, string name, string picture, float x, float y, int id = 0, bool isCostly = false)
        => parent.AddButton(name, picture, x, y, BUTTON_WIDTH, new UIButton { m_UIButtonID = id, m_TouchPriority = BUTTON_PRIORITY, m_IsCostly = isCostly });

    /// <param name="tray">Goes deaf when the player is on her way home.</param>
    public static StaticMenu AddStaticMenu(this SceneObject screen, Camera pictureCamera, AssetsSelector tray)
    {
        var menu = screen.AddGroup("StaticMenu");
        // banners reach from the upper left button to the upper right one; the third comes down from behind the house
        var others = menu.AddGroup("Others", 0f, 230f);
        var recycle = others.AddRoundButton("Restart", "Buttons/restart", -326f, 342f, StaticMenu.ButtonIDs.RecycleButton, isCostly: true);
        var save = others.AddRoundButton("Save", "Buttons/save", 326f, 454f, StaticMenu.ButtonIDs.SaveToAlbumButton, isCostly: true);
        var home = menu.AddRoundButton("Home", "Buttons/home", -326f, 454f, StaticMenu.ButtonIDs.HomeButton, isCostly: true);
        menu.ShowOnInterface();
        var staticMenu = menu.Add(new StaticMenu
        {
            menuObjectToAnimate = others,
            initialPosition = UIMenu.InitialPositions.Closed,
            openedPosition = Vector3.Zero,
            animationTime = 0.35f,
            easeType = InterpolationAnimation.EaseInOutType.QuadEaseOut,
            m_HomeButton = home,
            m_RecycleButton = recycle,
            m_SaveToAlbumButton = save,
            m_SubjectsList = [home, recycle, save],
            m_HomeButtonSfx = AudioManager.LoadClip("Audio/SFX/home"),
            m_PictureCamera = pictureCamera,
        });
        tray.m_SubjectsList.Add(staticMenu);
        return staticMenu;
    }

    /// <summary>The doll comes as Mirelle, in the first dress of that pack.</summary>
    public static void AddCharacter(this SceneObject screen, float x, float y, float scale)
    {
        var character = screen.AddGroup("Character", x, y);
        character.Transform.LocalScale = new(scale, scale, 1f);
        var containers = new List<SceneObject>();
        foreach (var subCategory in s_CharacterLayers)
        {
            var container = character.AddContainer(subCategory, new(0f, 0f, -0.5f * containers.Count));
            if (CharacterManager.AlwaysWorn.Contains(subCategory))
                container.PutFirstItem();
            containers.Add(container);
        }
        character.Add<Hop>();
        character.Add(new CharacterManager { assetsContainersObjList = containers });
    }

    /// <summary>The places of frame and banner, and of a background where no photo would be covered by it.</summary>
    public static void AddDecorations(this SceneObject screen, bool hasBackground)
    {
        var decorations = screen.AddGroup("Decorations");
        var frame = decorations.AddContainer(AssetsSubCategories.Frames, new(0f, 0f, FRAME_DEPTH));
        frame.Add(new FrameScaleToScreen());
        List<SceneObject> containers = [frame, decorations.AddContainer(AssetsSubCategories.Banners, new(0f, 425f, BANNER_DEPTH))];
        if (hasBackground)
        {
            containers.Add(decorations.AddContainer(AssetsSubCategories.Backgrounds, new(0f, 0f, 50f)));
            containers[^1].PutFirstItem();
        }
        decorations.Add(new StaticObjectsManager { assetsContainersObjList = containers });
    }

    /// <summary>Where the things from the tray go, with the greeting bubble at the given place. Answers who sends them there.</summary>
    public static MirelleItemManager AddStage(this SceneObject screen, float x, float y, AssetsSelector tray)
    {
        var hook = screen.AddGroup("Stage", x, y);
        hook.Transform.LocalScale = new(1.1f, 1.1f, 1f);
        hook.Add(new SpecialObjectsManager { m_DraggableObjectsHook = hook });
        Resources.Load<Template>(SpecialObjectsManager.SPECIAL_TEXT_BUBBLE_PREFAB_PATH)?.Instantiate(hook);
        var items = screen.AddGroup("StageItems");
        var start = items.AddGroup("SlideOutStart", -225f, -150f, -3f);
        var manager = tray.Owner.GetInChildren<MirelleItemManager>()!;
        manager.m_DraggableObjectsManager = items.Add(new DraggableObjectsManager { draggableObjectsHook = hook, assetSlideOutStartPoint = start });

        // Pets belong at the front of the carpet, and their feet dip into the tray, also when they have been made twice as big. So it lies below
        // the screen: who holds something over the bin lets go to throw it away, and who goes on loses it on the way.
        var deletion = screen.AddGroup("DeletionArea", 0f, -Screen.Height - DELETION_DEPTH);
        deletion.Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
        deletion.Add(new SelectorObjectCollider());

        var area = screen.AddGroup(FullScreenTouchArea.TAG);
        area.Tag = FullScreenTouchArea.TAG;
        area.Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
        area.Add(new FullScreenTouchArea());
        screen.AddGroup("ItemAssets").Add(new ScrollItemAssetManager());
        return manager;
    }

    public static SceneObject AddContainer(this SceneObject parent, AssetsSubCategories subCategory, Vector3 place)
    {
        var container = parent.AddGroup(subCategory.EnumToString());
        container.Transform.LocalPosition = place;
        container.Add(new AssetsContainer { assetSubCategory = subCategory });
        return container;
    }

    /// <summary>As if it had been put on, but without a sparkle.</summary>
    public static void PutFirstItem(this SceneObject container)
    {
        var item = new CatalogueItem(DLCPacksManager.DLCPacks.MirellePack, container.Get<AssetsContainer>()!.assetSubCategory, 1);
        AssetLoader.Instance.SetLayerRecursively(Resources.Load<Template>(item.ArtworkPath)?.Instantiate(container), GameConstants.PICTURE_ITEM_LAYER);
    }

    /// <summary>Sees the whole picture, and nothing of the interface. It is off: it draws when a picture is saved.</summary>
    public static Camera AddPictureCamera(this SceneObject screen)
    {
        var camera = new Camera { Enabled = false, LayerMask = Layers.Mask(GameConstants.PICTURE_ITEM_LAYER), ClearColor = Color.White };
        return screen.AddGroup("PictureCamera", z: -1000f).Add(camera);
    }
}
