namespace Game;

/// <summary>A kitten plays with its ball of wool while the game prepares something.</summary>
public static class LoadingScenes
{
    public const string FLOW_PATH = "Prefabs/Flow/LoadingScreen";

    public static void Register()
    {
        Resources.AddTemplate(FLOW_PATH, () =>
        {
            var screen = new SceneObject("LoadingScreen");
            screen.Add(new AnimatedLoadingScreen());
            AddPictures(screen);
            return screen;
        });
        Resources.AddTemplate(MirelleLanveyLoadingScreen.m_LoadingScreenPrefabPath, () =>
        {
            // it is shown 10 below the middle
            var screen = new SceneObject("LoadingScreen");
            AddPictures(screen.AddGroup("Pictures", 0f, 10f));
            screen.AddBlocker();
            return screen;
        });
    }

    private static void AddPictures(SceneObject screen)
    {
        var kitten = new LoadingKitten();
        screen.AddPicture("loading-ground");
        screen.AddPicture("Loading/soft-shadow", -40f, -122f, 260f);
        kitten.m_BallShadow = screen.AddPicture("Loading/soft-shadow", 180f, -126f, 150f).Transform;

        var tail = screen.AddGroup("Tail", 10f, -110f);
        tail.AddPicture("Loading/kitten-tail", 52f, 80f, 126f);
        kitten.m_Tail = tail.Transform;
        var body = screen.AddGroup("Kitten", -40f, -128f);
        body.AddPicture("Loading/kitten", 0f, 162f, 260f);
        kitten.m_Kitten = body.Transform;

        screen.AddPicture("Loading/thread", 0f, -140f);
        kitten.m_Ball = screen.AddPicture("Loading/yarn", 176f, -72f, 124f).Transform;
        var text = screen.AddText("Text", 0f, -236f, 500f, 60f, 46, ScreenParts.TextColor, new BoundedText());
        text.Owner.Add<LocalizedFontText>();
        screen.Add<LoadingScreenObj>();
        screen.Add(kitten);
        screen.ShowOnInterface();
    }
}
