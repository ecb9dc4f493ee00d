using Korvo.UIComponents.Effects;

namespace Game;

/// <summary>
/// The look of the title page's drawer. Places count from the tray's middle, and it looks the same upside down: what faces the
/// screen's edge is not seen. All of it is hidden until a screen enables it.
/// </summary>
public static class DrawerTemplates
{
    /// <summary>A small finger that misses the cross by a little still means it.</summary>
    private const float CLOSE_REACH = 140f;
    private const float HALF_HEIGHT = CrossPromoUI.HIDDEN_POS_DIFFERENCE / 2f;
    private const float TAB_X = 200f;
    private const float TAB_HEIGHT = 90f;
    private const float ICON_SIZE = 120f;
    private const float ICON_STEP = 140f;

    /// <summary>Six icons go round without a gap: one has just left when its place comes in on the other side.</summary>
    private const float ROW_WIDTH = 6f * ICON_STEP - ICON_SIZE;

    /// <summary>Small hands wobble: so far a finger may go and still tap.</summary>
    private const float TAP_TOLERANCE = 20f;

    public static void Register()
    {
        Resources.AddTemplate(CrossPromoDrawer.PREFAB_PATH, BuildDrawer);
        Resources.AddTemplate(CrossPromoController.SCROLL_DATA_ITEM, BuildItem);
    }

    private static SceneObject BuildDrawer()
    {
        // in front of the page, behind the layer that dims it under a popup
        var drawer = new SceneObject("CrossPromoController") { Transform = { LocalPosition = new(0f, 0f, -1f) } };
        var (topPanel, topAnchor) = AddEdge(drawer, "TopEdge", 1f);
        var (bottomPanel, bottomAnchor) = AddEdge(drawer, "BottomEdge", -1f);
        var root = bottomAnchor.AddGroup("Root");
        var tray = root.AddGroup("DrawerTray");
        var open = tray.AddGroup("Open");
        var tab = tray.AddGroup("Tab", TAB_X);
        var (topShow, topHide) = AddTabSide(tab, turn: 0f);
        var (bottomShow, bottomHide) = AddTabSide(tab, turn: 180f);
        open.IsActive = tab.IsActive = false;

        var ui = drawer.Add(new CrossPromoUI
        {
            m_Root = root.Transform,
            m_TopScreenAnchor = topAnchor.Transform,
            m_BottomScreenAnchor = bottomAnchor.Transform,
            m_Panel = tray.Add(new UIPanel { m_HiddenPositionDiff = new(0f, -CrossPromoUI.HIDDEN_POS_DIFFERENCE, 0f), m_HideOnStart = true }),
            m_TopPanel = topPanel,
            m_BottomPanel = bottomPanel,
            m_HideOffscreenAnchor = open,
            m_TrayButtonParent = KeepAtEdge(tab),
            m_TopShowTrayButton = topShow,
            m_TopHideTrayButton = topHide,
            m_BottomShowTrayButton = bottomShow,
            m_BottomHideTrayButton = bottomHide,
            m_TopShowTrayButtonParent = topShow.Owner.Parent!,
            m_TopHideTrayButtonParent = topHide.Owner.Parent!,
            m_BottomShowTrayButtonParent = bottomShow.Owner.Parent!,
            m_BottomHideTrayButtonParent = bottomHide.Owner.Parent!,
        });
        var limits = AddBody(open, ui);
        AddCloseButton(open, ui);
        AddLabel(open, ui);
        drawer.Add(AddRow(open, limits));
        drawer.ShowOnInterface();
        return drawer;
    }

    /// <param name="side">1 for the screen's upper edge, -1 for the lower.</param>
    private static (UIPanel Panel, SceneObject Anchor) AddEdge(SceneObject drawer, string name, float side)
    {
        var panel = drawer.AddGroup(name, 0f, side * Screen.Height / 2f).AddGroup("Panel");
        return (panel.Add(new UIPanel { m_HiddenPositionDiff = new(0f, side * (TAB_HEIGHT + 10f), 0f), m_HideOnStart = true }),
            panel.AddGroup("Anchor", 0f, -side * HALF_HEIGHT));
    }

    /// <summary>The cloth edge stays on the screen with the tab, and tells that something hangs on it.</summary>
    private static (UIButton Show, UIButton Hide) AddTabSide(SceneObject tab, float turn)
    {
        var side = tab.AddGroup("Side");
        side.Transform.LocalEulerAngles = new(0f, 0f, turn);

        // wider than the screen, for a tray that is scaled down
        var cloth = side.AddGroup("Cloth", turn == 0f ? -TAB_X : TAB_X, HALF_HEIGHT + 12f, -0.25f);
        for (int i = -1; i <= 1; i++)
            cloth.AddPicture("Drawer/cloth", i * Screen.Width);
        return (AddTab("CloseTab", "Drawer/tab-close"), AddTab("OpenTab", "Drawer/tab-open"));

        UIButton AddTab(string name, string picture)
        {
            // its foot is tucked in behind the tray
            var holder = side.AddGroup("Holder", 0f, HALF_HEIGHT + TAB_HEIGHT - 52f, 0.1f);
            holder.IsActive = false;
            return holder.AddButton(name, picture, 0f, 0f, 116f, new UIButton());
        }
    }

    private static SceneObject AddBody(SceneObject open, CrossPromoUI ui)
    {
        var body = open.AddGroup("Body");
        var size = new Vector2(Screen.Width, 2f * HALF_HEIGHT);
        ui.m_ScrollLimitParent = body.Transform;
        ui.m_DarkenedBackgrounds.Add(body.AddGroup("Groove").Add(new MeshRenderer { Mesh = Mesh.Quad(size.X, size.Y) }));

        // in front of the icons, which drift through its window
        ui.m_Background = body.AddGroup("Frame", z: -0.2f).AddPicture("Drawer/frame");
        ui.m_TouchBlocker = body.AddGroup("Blocker", z: 0.05f);
        ui.m_TouchBlocker.Add(new BoxCollider { Size = new(size, 0f) });
        ui.m_TouchBlocker.Add(new TouchBlocker { m_Priority = TouchHandler.DEFAULT_PRIORITY });
        return body;
    }

    private static void AddCloseButton(SceneObject open, CrossPromoUI ui)
    {
        var close = ui.m_HideButtonAnchor = open.AddGroup("Close", 330f, 0f, -0.5f);
        ui.m_HideButtonResize = KeepAtEdge(close);
        ui.m_HideButtonTop = close.AddGroup("Top", 0f, 92f).AddButton("CloseDrawer", "Buttons/close", 0f, 0f, 90f, new UIButton());
        ui.m_HideButtonBottom = close.AddGroup("Bottom", 0f, -92f).AddButton("CloseDrawer", "Buttons/close", 0f, 0f, 90f, new UIButton());

        // beside it lie the apps, which lead to the store
        foreach (var button in new[] { ui.m_HideButtonTop, ui.m_HideButtonBottom })
            button.Get<BoxCollider>()!.Size = new(CLOSE_REACH, CLOSE_REACH, 0f);
    }

    private static void AddLabel(SceneObject open, CrossPromoUI ui)
    {
        // on the right it stands between the tab and the edge; where the close button does, before the tab
        ui.m_AdTextNoButtonPosition = new(-348f, 97f, -0.4f);
        ui.m_AdTextWithButtonPosition = new(-122f, 97f, -0.4f);
        var label = open.AddGroup("Label");
        ui.m_AdvertisementTextResize = KeepAtEdge(label);
        ui.m_AdvertisementTextBackground = label.AddPicture("Drawer/pill");
        ui.m_DarkenedBackgrounds.Add(ui.m_AdvertisementTextBackground);
        ui.m_AdvertisementText = label.AddText("AdWord", 0f, 0f, 76f, 30f, 24, Color.White, new LocalizedText());
    }

    /// <summary>All that takes touches in the tray has one priority, so the nearest comes first: the close button, the row, an icon.</summary>
    private static CrossPromoController AddRow(SceneObject open, SceneObject limits)
    {
        var menu = open.AddGroup("AppRow", z: -0.1f).Add(new ScrollItemController
        {
            m_ScrollBehaviourType = ScrollItemController.eScrollBehaviour.MOMENTUM,
            m_InitialScrollData = open.AddGroup("Apps").Add<CrossPromoScrollData>(),
            m_BeginClippingPoint = limits.AddGroup("Begin", -ROW_WIDTH / 2f).Transform,
            m_EndClippingPoint = limits.AddGroup("End", ROW_WIDTH / 2f).Transform,
            m_CenterPoint = limits.AddGroup("First", -1.5f * ICON_STEP).Transform,
            m_FixedColliderSize = new(ICON_SIZE),
            m_FixedPadding = ICON_STEP - ICON_SIZE,
            m_TouchPriority = TouchHandler.DEFAULT_PRIORITY,
            m_IsLoopable = true,
            DetectButtonsInItemContainer = true,
            Decceleration = 1500f,
        });
        var area = limits.AddGroup("TouchArea", z: -0.3f);
        area.Add(new BoxCollider { Size = new(Screen.Width, 2f * HALF_HEIGHT, 0f) });
        area.Add(new ScrollTouchController { m_ScrollItemController = menu, m_DraggingOutsideCancels = false, m_DragDeltaTolerance = new(TAP_TOLERANCE) });
        return new CrossPromoController { m_ScrollItemController = menu, m_ScrollTouchController = area };
    }

    private static ResettableRepositionToResizeCam KeepAtEdge(SceneObject part) => part.Add(new ResettableRepositionToResizeCam
    {
        m_DefaultSize = new(Screen.Width, Screen.Height),
        m_RepositionAxis = RepositionToResizeCam.eAxis.X_ONLY,
        m_UseAbsolutePosition = true,
    });

    private static SceneObject BuildItem()
    {
        var entry = new SceneObject("App");
        var icon = entry.AddGroup("AppIcon");
        icon.IsActive = false;
        var square = Mesh.Quad(ICON_SIZE, ICON_SIZE);
        var box = icon.Add(new BoxCollider { Size = new(ICON_SIZE, ICON_SIZE, 0f) });
        icon.Add(new CrossPromoItem
        {
            m_Image = icon.AddGroup("Image").Add(new MeshRenderer { Mesh = square, SharedMaterial = new Material(new Shader("Masked", Effects.Mask)) }),
            m_Highlight = icon.AddGroup("Highlight").Add(new MeshRenderer { Mesh = square, Enabled = false }),
            m_Button = icon.Add(new UIButton
            {
                m_ButtonFireSFX = AudioManager.LoadClip("Audio/SFX/button_fire"),
                m_CancelThreshold = TAP_TOLERANCE,
                m_SwallowsTouches = false,
            }),
        });
        icon.Add<ButtonSpring>();
        entry.Add(new ScrollDataItem { m_ToBeDisplayed = icon, m_ItemCollider = box });
        entry.ShowOnInterface();
        return entry;
    }
}
