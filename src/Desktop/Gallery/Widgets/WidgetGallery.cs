namespace Game;

/// <summary>
/// Every widget of the frame, to be seen and played. It is the real game, whose first screen it takes the place of: touches, sound,
/// language and dialogs are the real ones.
/// </summary>
internal sealed class WidgetGallery : View
{
    public const string SCENE = "Splash";

    private static readonly (string Title, Func<Cell[]> Cells)[] s_Pages =
    [
        ("Touch", TouchPage.Cells), ("Motion", MotionPage.Cells), ("Scrolling", ScrollingPage.Cells),
        ("Materials", MaterialsPage.Cells), ("Kit", KitPage.Cells), ("Fitting", FittingPage.Cells),
    ];

    private BoundedText? m_Title;
    private SceneObject? m_Page;
    private int m_Number;

    public static StartList Start => GameStart.List with { BeforeFirstScene = [.. GameStart.List.BeforeFirstScene, Register] };

    protected override void OnStart() => Turn(0);

    public static void Register()
    {
        Scenes.Register(SCENE, () => new Layout());
        Scenes.Register(TouchPage.MESSAGE_BOX_SCENE, () => new TouchPage.MessageBoxScene());
    }

    // a flow button sends no words of its own
    public override bool OnTriggerAction(string actionKey, Dictionary<string, object?>? parameters)
    {
        var dialog = new DialogBuilder { MessageText = "A button has opened this.", ConfirmButtonText = "OK" };
        dialog.Confirmed += () => FlowManager.Instance.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);
        if (actionKey == dialog.FlowAction)
        {
            foreach (var (key, value) in dialog.CreateFlowParameters())
                parameters?.TryAdd(key, value);
        }
        return base.OnTriggerAction(actionKey, parameters);
    }

    private void Turn(int pages)
    {
        m_Number = (m_Number + pages + s_Pages.Length) % s_Pages.Length;
        m_Title!.UpdateText($"{m_Number + 1} / {s_Pages.Length}   {s_Pages[m_Number].Title}");
        m_Page?.DestroyNow();
        PauseManager.Instance.Resume();

        // as in a scene, nothing runs before all is there
        m_Page = Owner.AddGroup("Page");
        m_Page.IsActive = false;
        Cell.LayOut(m_Page, s_Pages[m_Number].Cells());
        m_Page.ShowOnInterface();
        m_Page.IsActive = true;
    }

    private sealed class Layout : ISceneLayout
    {
        public void Build()
        {
            var view = new WidgetGallery();
            var screen = ScreenParts.MakeScreen(view);
            screen.AddPicture("loading-ground").Transform.LocalPosition = new(0f, 0f, 50f);
            screen.AddGroup("EventSystem").Add<KUIEventSystem>().Owner.Add<InitializeFirstSelected>();
            view.m_Title = screen.AddText("Title", 0f, 460f, 500f, 60f, 42, ScreenParts.TextColor, new BoundedText());
            foreach (int way in new[] { -1, 1 })
            {
                var arrow = screen.AddButton(way < 0 ? "Previous" : "Next", "Buttons/back", way * 326f, 460f, 92f, new UIButton { m_TouchPriority = TouchHandler.Priority.Interface1 });
                arrow.m_Sprite!.Transform.LocalScale *= new Vector3(-way, 1f, 1f);
                arrow.ButtonFiredResponse += () => view.Turn(way);
            }
            screen.ShowOnInterface();
        }
    }
}
