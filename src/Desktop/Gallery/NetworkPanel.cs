namespace Game;

/// <summary>A key that brings up the network's panel. The gallery starts no modules, so the name on it is a saved one or none.</summary>
internal static class NetworkPanel
{
    public static void Build(float x, float y)
    {
        var home = new SceneObject("Network panel") { Transform = { Position = new(0, 0, -4) } };
        home.Add(Rectangle.At(0, 0, Screen.Width, Screen.Height));
        home.Add<Canvas>();
        var menu = Box(home, "Menu", x: 0, y: -290, width: 560, height: 250, Color.Parse("#efe5f9"));
        var name = Words(menu, "", y: 80, width: 540);
        var debug = home.Add(new KNWDebug
        {
            m_DebugMenu = menu,
            m_UserIdText = name,
            m_RemoveUserIdButton = Key(menu, "remove the user id", -130, 10),
            m_ToggleAdvertisementConsoleButton = Key(menu, "console's key", 130, 10),
            m_CloseButton = Key(menu, "close", 0, -70),
        });

        Key(home, "network", x, y).Clicked += () => Show(true);
        debug.m_CloseButton!.Clicked += () => Show(false);
        debug.m_RemoveUserIdButton!.Clicked += () =>
        {
            // the profile too, or the next start would find the name there again
            PersistentData.Remove(PersistentData.PRIVATE_SAVE_KEY);
            PersistentData.Remove(KorvoNetworkUser.SAVE_KEY);
            Show(true);
        };

        // its beginning tells two apart, and nobody who looks on can use it
        void Show(bool isShown)
        {
            menu.IsActive = isShown;
            PersistentData.LoadString(PersistentData.PRIVATE_SAVE_KEY, id => name.Text = id.Length == 0 ? "no user id" : $"user id {id.Split('-')[0]}…");
        }
    }

    private static Button Key(SceneObject parent, string text, float x, float y)
    {
        var key = Box(parent, text, x, y, width: 230, height: 48, Color.White.WithAlpha(0.5f));
        Words(key, text, y: 0, width: 230);
        return key.Add<Button>();
    }

    private static SceneObject Box(SceneObject parent, string name, float x, float y, float width, float height, Color color)
    {
        var box = new SceneObject(name, parent);
        box.Add(Rectangle.At(x, y, width, height));
        box.Add(new Image { Color = color });
        return box;
    }

    private static Label Words(SceneObject parent, string text, float y, float width)
    {
        var words = new SceneObject("Words", parent);
        words.Add(Rectangle.At(0, y, width, 48));
        return words.Add(new Label { Text = text, FontData = new() { Size = 22 }, Color = Color.Parse("#5b2a5e") });
    }
}
