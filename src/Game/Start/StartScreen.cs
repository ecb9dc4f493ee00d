namespace Game;

/// <summary>What is seen while the modules start: the title.</summary>
public static class StartScreen
{
    public static SceneObject Build()
    {
        var screen = new SceneObject("StartScreen");
        var root = screen.AddGroup("Root");
        root.AddGroup("Camera", z: -10f).Add(new Camera { ClearColor = Color.Black });
        AddPictures(root);
        screen.Add(new InitializationScreen { m_Root = root });
        return screen;
    }

    /// <summary>The short screens that follow show the same, so that nothing flickers.</summary>
    public static void AddPictures(SceneObject screen)
    {
        screen.AddPicture("loading-ground");
        screen.AddTitle(0f, 30f, 560f);
    }
}
