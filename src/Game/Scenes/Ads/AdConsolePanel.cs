namespace Game;

/// <summary>The console for messages about shows: plain parts of the toolkit, since no player sees it.</summary>
public static class AdConsolePanel
{
    public const string PATH = "Prefabs/Debug/AdvertisementConsole";

    private const int TEXT_SIZE = 20;
    private const float KEY_WIDTH = 114f;

    public static void Register() => Resources.AddTemplate(PATH, () =>
    {
        var panel = Build();
        panel.ShowOnInterface();
        return panel;
    });

    public static SceneObject Build()
    {
        var panel = new SceneObject("AdvertisementConsole") { Transform = { Position = new(0f, 0f, -80f) } };
        panel.Add(Rectangle.At(0f, 0f, 700f, 800f));
        panel.Add(new Canvas { Camera = CameraManager.Current?.GUICamera });
        panel.Add<EventSystem>();
        panel.Add(new Image { Color = AdvertisementConsole.BackgroundColor });

        var view = panel.AddArea("View", Rectangle.Fill(16f, 16f, 16f, 76f));
        view.Add(new Image { Color = Color.Clear });
        view.Add<RectangleMask>();
        var rows = view.AddArea("Rows", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0f, 1f), AnchorMax = Vector2.One, OffsetMin = default, OffsetMax = default });
        var console = new AdvertisementConsole
        {
            m_GridParent = rows.Add(new ColumnLayout { Spacing = 6f, FillsWidth = true }),
            m_ConsoleScrollRect = view.Add(new ScrollView { Content = rows.Get<Rectangle>() }),
            m_GridTemplate = AddWords(panel, "", TextAnchor.UpperLeft),
        };
        rows.Add(new ContentFitter { FitsHeight = true });
        console.m_GridTemplate.IsActive = false;

        var group = panel.Add<ToggleGroup>();
        string[] names = [AdvertisementConsole.ALL_LEVELS, .. Enum.GetNames<AdvertisementConsole.eLevel>()];
        for (int i = 0; i < names.Length; i++)
        {
            var key = AddKey(names[i], i);
            var toggle = key.Owner.Add(new Toggle { Group = group, IsOn = i == 0 });
            toggle.Changed += isOn => Shade(key, isOn);
            Shade(key, toggle.IsOn);
            console.m_Toggles.Add(toggle);
        }
        console.m_ClearButton = AddKey("Clear", names.Length).Owner.Add<Button>();
        panel.Add(console);
        return panel;

        Image AddKey(string name, int place)
        {
            var key = panel.AddArea(name, Rectangle.At((place - 2.5f) * KEY_WIDTH, 366f, KEY_WIDTH - 4f, 52f)).Add<Image>();
            AddWords(key.Owner, name, TextAnchor.MiddleCenter).Get<Label>()!.FontData = new() { Size = 18 };
            Shade(key, isOn: false);
            return key;
        }

        static void Shade(Image key, bool isOn) => key.Color = Color.White.WithAlpha(isOn ? 0.45f : 0.15f);
    }

    private static SceneObject AddWords(SceneObject parent, string text, TextAnchor alignment) => parent.AddArea("Words", Rectangle.Fill())
        .Add(new Label { Text = text, IsHitTarget = false, FontData = new() { Size = TEXT_SIZE, Alignment = alignment, IsRich = false } }).Owner;
}
