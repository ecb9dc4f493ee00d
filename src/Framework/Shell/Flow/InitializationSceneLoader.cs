namespace Korvo.Initialization;

/// <summary>Whichever scene the game is opened in, the modules are started.</summary>
public static class InitializationSceneLoader
{
    public const string INITIALIZATION_SCENE = "Initialization";

    private const string ENABLED_KEY = "Initialization.SceneLoader.IsEnabled";

    public static bool IsEnabled
    {
        get => Preferences.GetInt(ENABLED_KEY, 1) == 1;
        set => Preferences.SetInt(ENABLED_KEY, value ? 1 : 0);
    }

    /// <summary>Runs after the first scene.</summary>
    public static void InitializeOnLoad()
    {
        // behind a gate that still stands nothing starts: it leads there itself
        if (IsEnabled && !SceneObject.FindFirst<OBBDownloaderView>().Exists())
            LoadScene(INITIALIZATION_SCENE);
    }

    /// <summary>Does nothing when the scene is the active one.</summary>
    public static void LoadScene(string name, SceneLoadMode mode = SceneLoadMode.Additive)
    {
        if (Scenes.Active.Name != name)
            Scenes.Load(name, mode);
    }
}
