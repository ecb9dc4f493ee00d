namespace Game;

/// <summary>A screen with one of everything that the kit has.</summary>
internal sealed class KitScreen : ISceneLayout
{
    public const string OPEN = "GO_TO_SETTINGS";

    public static readonly string[] Locales = ["en", "fr", "de", "es", "it", "pt", "nl", "pl", "ru", "ja", "ko", "zh"];

    private sealed class DemoView : KUIView;

    /// <summary>Takes the place of the settings in a game that stands on its main menu.</summary>
    public static void Open(TestGame game)
    {
        Scenes.Register("Settings", () => new KitScreen());
        FlowManager.Instance.TriggerAction("NEXT_ACTION");
        game.Run(3.0);
        FlowManager.Instance.TriggerAction(OPEN);
        game.Run(2.0);
        Assert.Equal("SETTINGS", CurrentView);
    }

    public void Build()
    {
        var view = new DemoView();
        var canvas = KitParts.MakeKitScreen(view);
        canvas.AddImage("plain", Rectangle.Fill());
        canvas.AddImage("Kit/ribbon", Rectangle.At(0f, 440f, 460f, 104f));
        canvas.AddTitle("Title", Rectangle.At(0f, 446f, 300f, 60f), 44).LocalizationKey = "SETTINGS_TITLE_LABEL";
        var close = canvas.AddKitButton("Home", "Buttons/home", Rectangle.At(-326f, 448f, 104f, 104f));
        close.Owner.Add(new FlowButtonEffect { m_Action = "CLOSE" });

        var scroller = canvas.AddScrollList("View", Rectangle.At(-8f, -38f, 680f, 800f));
        canvas.AddScrollBar(scroller, Rectangle.At(358f, -38f, 20f, 790f));
        var list = scroller.Content!.Owner;
        list.AddSwitchRow("Music", "badge-music").Label.LocalizationKey = "SETTINGS_PRIVACY_POLICY_BUTTON";
        list.AddSwitchRow("Sounds", "badge-sound").Label.LocalizationKey = "SETTINGS_USER_AGREEMENT_BUTTON";

        var (languages, label) = list.AddSection("Language", "badge-language", new KUIExpandableSection());
        label.LocalizationKey = "RATE_APP_BTN";
        var grid = languages.AddArea("Grid", Rectangle.At(0f, 0f, 580f, 100f));
        grid.Add(new GridLayout { CellSize = new(186f, 72f), Spacing = new(8f), Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 3 });
        var group = grid.Add<KUIToggleGroup>();
        foreach (string key in Locales.Select(locale => $"LANGUAGE_NAME_{locale.ToUpperInvariant()}"))
        {
            var choice = grid.AddArea(key, Rectangle.At(0f, 0f, 180f, 72f)).MakeChoice(new KUIToggleButton { Group = group });
            choice.m_Text!.LocalizationKey = key;
            group.AddToggle(choice);
        }

        var (help, helpLabel) = list.AddSection("Help", "badge-help", new KUIExpandableSection());
        helpLabel.LocalizationKey = "SETTINGS_HELP_BUTTON";
        var text = help.AddArea("Text", Rectangle.At(0f, 0f, 580f, 100f)).Add(new KUIText { Color = ScreenParts.TextColor, FontData = new() { Size = 24, Alignment = TextAnchor.UpperLeft } });
        text.LocalizationKey = "RATE_THIS_APP_MSG";

        var (volume, _) = list.AddRow("Volume", "badge-voice");
        volume.AddSlider("Slider", Rectangle.At(40f, 2f, 420f, 70f));
        for (int i = 0; i < 6; i++)
            list.AddRow($"More {i}", "badge-info").Label.Text = $"Row {i} with words that are much too long to find room in one line";
        view.Owner.ShowOnInterface();
    }
}
