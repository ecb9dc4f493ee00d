namespace Game;

internal static class TouchPage
{
    // the flow has no message box of its own, and the gallery no use for this popup
    public const string MESSAGE_BOX_SCENE = "UserInterestPopup";
    private const string MESSAGE_BOX_ACTION = "GO_TO_USER_INTEREST_POPUP";

    public static Cell[] Cells() =>
    [
        new("UIToggleButton: faces", cell => cell.Listen(AddToggle(cell, "Faces", 0f, new KorvoSprite(), new() { m_ButtonOnSpriteName = "1", m_ButtonOffSpriteName = "off" }))),
        new("UIToggleButton: clips", ToggleWithClips),
        new("UISlider: upright", cell => cell.Listen(cell.AddSlider("Upright", 0f, 0f, 190f, new() { m_IsHorizontal = false })), rows: 2),
        new("ToggleButtonGroup, TouchableGroup", RadioGroup, columns: 4),
        new("UISlider", cell => cell.Listen(cell.AddSlider("Slider", 0f, 0f, 200f, new() { m_MaxValue = 100f })), columns: 3),
        new("UIDirectionalButton", Directional, columns: 3),
        new("CustomUIButton", DialogButton, columns: 3),
        new("MessageBoxPopup", cell => cell.Listen(cell.Owner.AddButton("Message", "Buttons/accept", 0f, 0f, 110f, new ActionUIButton { m_ActionKey = MESSAGE_BOX_ACTION })), columns: 3),
    ];

    private static UIToggleButton AddToggle(Cell cell, string name, float x, KorvoSprite face, UIToggleButton toggle)
    {
        var home = cell.AddSprite(name, "off", x, 0f, 1.3f, face).Owner;
        home.Add(new BoxCollider { Size = new(80f, 80f, 0f) });
        (toggle.m_ButtonFireSFX, toggle.m_ButtonIsDownSFX, toggle.m_ButtonOn) = (Cell.Sound("button_fire"), Cell.Sound("button_down"), false);
        return home.Add(toggle);
    }

    private static void ToggleWithClips(Cell cell)
    {
        var clips = cell.Owner.Add(new KorvoSpriteAnimationData { AnimationClips = [MotionPage.Count(default), new("Off", [new(Cell.Atlas, "off")])] });
        cell.Listen(AddToggle(cell, "Clips", 0f, new KorvoAnimatedSprite { AnimationData = clips }, new()));
    }

    private static void RadioGroup(Cell cell)
    {
        var toggles = Enumerable.Range(1, 3)
            .Select(id => AddToggle(cell, $"Radio{id}", 130f * (id - 2), new KorvoSprite(), new() { m_UIButtonID = id, m_ButtonOnSpriteName = $"{id}", m_ButtonOffSpriteName = "off" })).ToList();
        toggles[0].m_ButtonOn = true;
        cell.Listen(cell.Owner.Add(new ToggleButtonGroup { m_ToggleBtnList = toggles }));

        // while one is held, all are pale
        cell.Owner.Add(new TouchableGroup { baseTouchableList = [.. toggles] });
        cell.Stepped += () => toggles.ForEach(toggle => toggle.m_Sprite?.Alpha = toggle.m_State == BaseTouchable.BaseTouchableState.isActive ? 1f : 0.6f);
    }

    private static void Directional(Cell cell)
    {
        var pad = cell.Owner.AddGroup("Pad");
        pad.Add(new BoxCollider { Size = new(240f, 120f, 0f) });
        var (left, right) = (pad.AddButton("Left", "Buttons/back", -60f, 0f, 110f, new UIButton()), pad.AddButton("Right", "Buttons/back", 60f, 0f, 110f, new UIButton()));
        right.m_Sprite!.Transform.LocalScale *= new Vector3(-1f, 1f, 1f);
        cell.Listen(pad.Add(new UIDirectionalButton { m_ButtonLeft = left, m_ButtonRight = right, m_TouchPriority = TouchHandler.Priority.Medium }));
    }

    // its lower edge is clipped away
    private static void DialogButton(Cell cell)
    {
        var home = cell.Owner.AddGroup("Dialog");
        var (up, down) = (InterfaceArt.Find("Buttons/home-up"), InterfaceArt.Find("Buttons/home-down"));
        home.Add(new BoxCollider { Size = new(up.Size, 0f) });
        cell.Listen(home.Add(new CustomUIButton
        {
            m_ActionKey = new DialogBuilder().FlowAction, m_ButtonUpSpriteName = "Up", m_ButtonDownSpriteName = "Down", m_ButtonFireSFX = Cell.Sound("button_fire"),
            m_AnimatedSprite = home.Add(new AnimatedSprite { Sprite = up, Clips = [new("Up", up), new("Down", down)] }),
            m_ClippingShaderManager = MaterialsPage.AddClipping(cell, home, top: 70f, bottom: -36f),
        }));
    }

    /// <summary>It waits above the screen.</summary>
    public sealed class MessageBoxScene : ISceneLayout
    {
        public void Build()
        {
            var screen = ScreenParts.MakeScreen(new View());
            var box = screen.AddGroup("Box", 0f, 700f);
            box.AddPicture("Kit/panel").Size = new(520f, 340f);
            box.AddText("Text", 0f, 60f, 420f, 60f, 36, ScreenParts.TextColor, new BoundedText()).UpdateText("A message comes down.");
            var ok = box.AddButton("MessageOK", "Buttons/accept", 0f, -50f, 110f, new UIButton { m_TouchPriority = TouchHandler.HIGHEST_PRIORITY });
            screen.Add(new MessageBoxPopup
            {
                m_Container = box, m_OKButton = ok, m_SubjectsList = [ok], m_PopupMovingDuration = 0.5f, m_PopupDiffPosition = 700f,
                m_OpenSFX = Cell.Sound("panel_in"), m_CloseSFX = Cell.Sound("panel_out"),
            });
            screen.ShowOnInterface();
        }
    }
}
