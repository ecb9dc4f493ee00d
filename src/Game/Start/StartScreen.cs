using Korvo.Localization.Configurations;

namespace Game;

/// <summary>What is seen while the modules start: the title.</summary>
public static class StartScreen
{
    public const float TITLE_Y = 30f;

    private const string GROUND = "loading-ground";
    private const float TITLE_WIDTH = 560f;

    /// <summary>The same for the moments before there is an engine.</summary>
    public static IEnumerable<PlacedPicture> Describe(EngineOptions options)
    {
        yield return new(InterfaceArt.FOLDER + GROUND, Screen.Width);
        yield return new($"{InterfaceArt.FOLDER}title-{FindLanguage(options)}", TITLE_WIDTH, TITLE_Y, InterfaceArt.FOLDER + "title-en");
    }

    /// <summary>The one that was chosen, such as "pt", for as long as the game can't be asked; the system's where none was.</summary>
    public static string FindLanguage(EngineOptions options)
    {
        string? chosen = Preferences.PeekText(options, UserPreferences.Keys.PREFERRED_LOCALE)?.Split('-')[0];

        // it becomes part of a file's name
        return chosen?.Length > 0 && chosen.All(char.IsAsciiLetter) ? chosen : DeviceInfo.Language.Split('-')[0];
    }

    public static SceneObject Build()
    {
        var screen = new SceneObject("StartScreen");
        var root = screen.AddGroup("Root");
        root.AddGroup("Camera", z: -10f).Add(new Camera { ClearColor = Color.Black });
        AddPictures(root);
        screen.Add(new LastingScreen { m_Root = root });
        return screen;
    }

    /// <summary>The short screens that follow show the same, so that nothing flickers.</summary>
    public static void AddPictures(SceneObject screen)
    {
        screen.AddPicture(GROUND);
        screen.AddStartTitle();
    }

    public static AnimatedSprite AddStartTitle(this SceneObject screen) => screen.AddTitle(0f, TITLE_Y, TITLE_WIDTH);

    /// <summary>The first screen takes some frames to load. Until it has been drawn there would be nothing to see.</summary>
    private sealed class LastingScreen : InitializationScreen
    {
        private bool m_IsDone;

        protected override void OnUpdate()
        {
            if (m_IsDone && FlowManager.Current?.CurrentView is not null)
                base.Hide();
        }

        public override void Hide() => m_IsDone = true;
    }
}
