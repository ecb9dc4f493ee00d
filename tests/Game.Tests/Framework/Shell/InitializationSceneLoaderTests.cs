namespace Game;

public class InitializationSceneLoaderTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_modules_start_whatever_scene_comes_first(bool isWanted)
    {
        using var engine = new TestEngine();
        Scenes.Register("First", () => new FirstScene());
        Scenes.Register(InitializationSceneLoader.INITIALIZATION_SCENE, () => new InitializationScene(Servers.None));
        InitializationSceneLoader.IsEnabled = isWanted;
        engine.Engine.Start(new StartList("First") { AfterFirstScene = [InitializationSceneLoader.InitializeOnLoad] });
        engine.Step(3);
        Assert.True(SceneObject.Find("First").Exists());
        Assert.Equal(isWanted, SceneObject.Find("AppInitializer").Exists());
    }

    private sealed class FirstScene : ISceneLayout
    {
        public void Build() => _ = new SceneObject("First");
    }
}
