using KorvoStudios.Settings.Initialization;

namespace Game;

/// <summary>What runs around the first scene, in this order. Nothing else in the game runs by itself.</summary>
public static class GameStart
{
    /// <summary>The game on its own.</summary>
    public static StartList List => With(Servers.None);

    public static StartList With(Servers servers) => new(PermissionGateScene.NAME)
    {
        BeforeFirstScene =
        [
            () => GameData.Register(servers),
            OpeningFilm.Register,
            servers.AnnounceLoopback,
            UpdateRunner.CreateInstance,
            AnimationPauseHandler.Subscribe,
            TweenPauseHandler.Subscribe,

            // it remembers the player's country, without which no configuration finds its kept document
            SaveManager.PrewarmInstance,
            KUIInitializer.OnApplicationLaunch,
        ],
        AfterFirstScene =
        [
            InitializationSceneLoader.InitializeOnLoad,
            SettingsInitializer.OnApplicationLaunch,
            AgeGateInitializer.OnApplicationLaunch,
            ValidatedTime.InitializeOnLoad,

            // an operator's lists of hosts must be there before the first page is opened
            NativeWebViewManager.PrewarmInstance,
        ],
    };
}
