using KorvoStudios.Settings.Initialization;

namespace Game;

/// <summary>What runs around the first scene, in this order. Nothing else in the game runs by itself.</summary>
public static class GameStart
{
    public static StartList List => new(InitializationSceneLoader.INITIALIZATION_SCENE)
    {
        BeforeFirstScene =
        [
            GameData.Register,
            UpdateRunner.CreateInstance,
            TweenPauseHandler.Subscribe,
            KUIInitializer.OnApplicationLaunch,
        ],
        AfterFirstScene =
        [
            InitializationSceneLoader.InitializeOnLoad,
            SettingsInitializer.OnApplicationLaunch,
        ],
    };
}
