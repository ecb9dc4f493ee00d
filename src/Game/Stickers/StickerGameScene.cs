using static Game.AssetsManager;
using static Game.StickerGameModuleExample;

namespace Game;

/// <summary>A wide picture to stick things on, and below it a cloth with the stickers and four buttons.</summary>
public sealed class StickerGameScene : ISceneLayout
{
    /// <summary>What holds a picture on the stage. One template for all visits: nothing ever takes a template's pattern away.</summary>
    public const string STICKER_PATH = "Prefabs/Sticker";

    private const int MOST_STICKERS = 30;
    private const float PICTURE_Y = 224f;
    private const float CLOTH_Y = -284f;
    private const float CLOTH_HEIGHT = 476f;
    private const float DELETION_TOP = -110f;

    /// <summary>So far a small finger smears up or down as it taps. What is pulled farther and not out of the menu is put back.</summary>
    private const float TAP_SMEAR = 45f;

    /// <summary>Of the cloth, from which the others count. Popups begin just before 0.</summary>
    private const float CONTROLS_DEPTH = 15f;
    private const float BIN_DEPTH = -1f;
    private const float PANEL_DEPTH = -8f;
    private const float HAND_DEPTH = -12f;

    private static readonly Vector2 s_PictureSize = new(768f, 576f);

    public void Build()
    {
        var screen = ScreenParts.MakeScreen(new View());
        var picture = screen.AddGroup("Picture", 0f, PICTURE_Y);
        var meadow = picture.AddGroup("Meadow", z: 51f).AddPicture("meadow", width: s_PictureSize.X);
        var background = AddBackground(picture, meadow.Sprite!);
        var camera = picture.AddPictureCamera();
        camera.OrthographicSize = s_PictureSize.Y / 2f;
        picture.SetLayerOfTree(Layers.Find(GameConstants.PICTURE_ITEM_LAYER));
        var tapPlace = picture.AddGroup("TapPlace").Add(new TapPlace { m_Reach = new(290f, 160f) });
        var stage = screen.AddGroup("Stage").Add(new StickerOnStageManager
        {
            m_StickerOnStageContainerPrefab = Resources.Load<Template>(STICKER_PATH),
            m_StickerOnStageFromTapPosition = tapPlace.Transform,
            m_DropItemMaxOffset = new(10f, 10f),
            m_MaxNbSticker = MOST_STICKERS,
        });

        var controls = screen.AddGroup("Controls", z: CONTROLS_DEPTH);
        AddCloth(controls);
        var hand = controls.AddGroup("Hand", z: HAND_DEPTH);
        var tabs = AddTabPanel(controls, hand);
        var (panel, buttons) = AddButtonPanel(controls);
        var bin = AddBin(controls, panel);
        AddHouse(controls);
        var effects = hand.Add(new StickerEffects
        {
            m_SubjectsList = [stage],
            m_Stage = stage,
            m_BinOpening = bin.Transform,
            m_Album = buttons[(int)ButtonId.LoadStickers].Transform,
            m_Picture = meadow,
        });
        controls.ShowOnInterface();

        var managers = screen.AddGroup("Managers");
        managers.Add(new ScrollItemAssetManager { m_PrefabPath = StickerSource.PREFAB_PATH });
        managers.Add(new StickerGameManager
        {
            m_Background = background,
            m_BackgroundMaterial = new Material(),
            m_DeletionAreaColliders = [AddDeletionArea(screen)],
            m_DeleteButton = bin,
            m_CreationCamera = camera,
            m_UIPanels = [tabs, panel],
            m_ItemManager = managers.Add(new DraggableItemManager { m_SubjectsList = [tabs.m_ScrollItemController!], m_TapPlace = tapPlace, m_Effects = effects }),
            m_Effects = effects,
        });
        managers.Add(new StickerGameModuleExample
        {
            m_SubjectsList = [.. buttons],
            m_Textures = [meadow.Sprite!.Texture, .. Resources.LoadAll<Texture>(StickerSource.ART_PATH + "/Backgrounds")],
            m_Effects = effects,
        });
    }

    public static SceneObject BuildSticker()
    {
        var sticker = new SceneObject("Sticker") { Layer = Layers.Find(GameConstants.PICTURE_ITEM_LAYER) };
        sticker.Add(new Sticker());
        sticker.Add(new DroppedItem { m_TouchPriority = TouchHandler.Priority.Medium, m_SFXTouchBegin = Sound("item_lift"), m_SFXTouchEnd = Sound("item_drop") });
        return sticker;
    }

    private static MeshRenderer AddBackground(SceneObject picture, Sprite shape)
    {
        var background = picture.AddGroup("Background", z: 50f);
        background.Transform.LocalScale = new(s_PictureSize / shape.Size, 1f);
        return background.Add(new MeshRenderer { Mesh = SpriteMeshes.Picture(shape), Enabled = false });
    }

    /// <summary>No touch reaches the part of a sticker that lies under it.</summary>
    private static void AddCloth(SceneObject controls)
    {
        var size = new Vector2(s_PictureSize.X, CLOTH_HEIGHT);
        var cloth = controls.AddPicture("DressUp/tray", 0f, CLOTH_Y);
        cloth.Size = size;
        cloth.Owner.Add(new BoxCollider { Size = new(size, 0f) });
        cloth.Owner.Add(new TouchBlocker { m_Priority = TouchHandler.Priority.High });
    }

    /// <summary>It goes on beside and below the screen: a mouse may overshoot.</summary>
    private static BoxCollider AddDeletionArea(SceneObject screen)
    {
        var area = screen.AddGroup("DeletionArea", 0f, DELETION_TOP - Screen.Height);
        area.Add(new StickerDeletionArea());
        return area.Add(new BoxCollider { Size = new(4f * Screen.Width, 2f * Screen.Height, 0f) });
    }

    /// <summary>When it is away, its first tab is still in sight: she needs something to call it back with.</summary>
    private static StickerTabController AddTabPanel(SceneObject controls, SceneObject hand)
    {
        var panel = controls.AddGroup("TabPanel", z: PANEL_DEPTH);
        var tabs = StickerSource.Kinds.Select((kind, i) => AddTab(panel, kind, -250f + 125f * i)).ToList();
        var menu = ItemStrip.Build(panel.AddGroup("Strip", 26f, -258f, -1f), new(772f, 148f), new StickerContainerManager { m_Hand = hand.Transform });
        menu.m_ItemDragDeltaTolerance = new(TAP_SMEAR);
        panel.Add(new RowArrival { m_Menu = menu });
        return panel.Add(new StickerTabController
        {
            m_SubjectsList = [.. tabs],
            m_ScrollItemController = menu,
            m_HiddenPositionDiff = new(580f, 0f, 0f),
            m_SFXShow = Sound("panel_in"),
            m_SFXHide = Sound("panel_out"),
        });
    }

    private static StickerTab AddTab(SceneObject panel, AssetsSubCategories kind, float x)
    {
        string picture = "tab-" + kind.EnumToString();
        var tab = panel.AddGroup(picture, x, -162f);

        // its foot is behind the strip
        tab.Add(new BoxCollider { Size = new(124f, 96f, 0f), Center = new(0f, 24f, 0f) });
        return tab.Add(new StickerTab
        {
            m_Sprite = AddFace(tab, "Tabs", picture),
            m_PlainSpriteName = picture,
            m_ChosenSpriteName = picture + SubCategoryButton.CHOSEN,
            m_ButtonFireSFX = Sound("tab_click"),
            m_TouchPriority = PlayParts.BUTTON_PRIORITY,
            m_ScrollData = AddEntries(panel, kind),
        });
    }

    private static ScrollData AddEntries(SceneObject panel, AssetsSubCategories kind)
    {
        var content = panel.AddGroup("ScrollData_" + kind.EnumToString());
        var lift = Sound("item_lift");
        foreach (var item in ItemCatalogue.Instance.OfferedOf(kind))
        {
            var entry = content.AddGroup(item.Name + StickerOnStageManager.ICON_SUFFFIX);
            entry.Add(new DraggableScrollDataItem { ItemId = entry.Name, m_ToBeDisplayed = ItemTemplates.AddIcon(entry, $"Art/Icons/{item.Name}"), m_SFXTouchBegin = lift });
        }
        return content.Add(new ScrollData { m_SortComponentList = false });
    }

    /// <summary>Who taps slowly in the main menu until this game comes has her finger on the third one. It fetches what is there anyway.</summary>
    private static (UIPanel Panel, UIButton[] Buttons) AddButtonPanel(SceneObject controls)
    {
        var panel = controls.AddGroup("ButtonPanel", z: PANEL_DEPTH);
        UIButton[] buttons =
        [
            Add("Save", "save", ButtonId.SaveStickers, -270f), Add("Load", "load", ButtonId.LoadStickers, 90f),
            Add("Clear", "clear", ButtonId.DeleteStickers, -90f), Add("ChooseBackground", "background", ButtonId.ChooseTexture, 270f),
        ];
        buttons[(int)ButtonId.LoadStickers].Owner.Add<Hop>();
        return (panel.Add(new UIPanel { m_HiddenPositionDiff = new(0f, -170f, 0f) }), buttons);

        UIButton Add(string name, string picture, ButtonId id, float x) => panel.AddButton(name, "StickerGame/sticker-" + picture, x, -420f, 124f,
            new UIButton { m_UIButtonID = (int)id, m_TouchPriority = PlayParts.BUTTON_PRIORITY, m_IsCostly = id != ButtonId.SaveStickers });
    }

    /// <summary>Without a collider it takes no touch.</summary>
    private static HighlightableButton AddBin(SceneObject controls, UIPanel buttonPanel)
    {
        var bin = controls.AddGroup("Bin", 0f, -400f, BIN_DEPTH);
        bin.Add(new StickerBin { m_Panel = buttonPanel, m_Way = new(0f, -230f, 0f) });
        return bin.Add(new HighlightableButton { m_Sprite = AddFace(bin, "DressUp", "bin"), m_ButtonUpSpriteName = "bin", m_ButtonDownSpriteName = "bin-open" });
    }

    private static void AddHouse(SceneObject controls)
    {
        var house = new ActionUIButton { m_ActionKey = "ACTION_GO_TO_MAIN_MENU", m_TouchPriority = PlayParts.BUTTON_PRIORITY, m_IsCostly = true };
        controls.AddButton("Home", "Buttons/home", -326f, 454f, 104f, house).m_ButtonFireSFX = Sound("home");
    }

    private static KorvoSprite AddFace(SceneObject button, string atlas, string picture)
        => button.AddGroup("Face").Add(new KorvoSprite { AtlasData = KorvoSpriteAtlasData.Load(InterfaceArt.FOLDER + atlas), CurrentSprite = picture });

    private static SoundClip? Sound(string name) => AudioManager.LoadClip("Audio/SFX/" + name);
}
