namespace Game;

/// <summary>The first scene: whether the device lets the game start at all. A desktop does, so nobody ever sees it.</summary>
public sealed class PermissionGateScene : ISceneLayout
{
    public const string NAME = OBBDownloaderView.SCENE_FOLDER + "OBBDownloader";

    public void Build() => new SceneObject(nameof(OBBDownloaderView)).Add<OBBDownloaderView>();
}

/// <summary>Where the gate leads: on to the start of the modules, which the flow wants as the only scene.</summary>
public sealed class AppLauncherScene : ISceneLayout
{
    public const string NAME = OBBDownloaderView.SCENE_FOLDER + OBBDownloaderView.DEFAULT_TARGET_VIEW;

    public void Build() => Scenes.Load(InitializationSceneLoader.INITIALIZATION_SCENE, SceneLoadMode.Single);
}
