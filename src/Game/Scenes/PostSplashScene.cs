namespace Game;

/// <summary>The start's picture once more, with the black frames that a tall screen keeps above and below the game.</summary>
public sealed class PostSplashScene : ISceneLayout
{
    public void Build()
    {
        var view = new PostSplashVideoScreen();
        var screen = ScreenParts.MakeScreen(view);
        StartScreen.AddPictures(screen);
        view.m_TopFrame = AddFrame("TopFrame", Screen.Height);
        view.m_BottomFrame = AddFrame("BottomFrame", -Screen.Height);
        screen.ShowOnInterface();

        SceneObject AddFrame(string name, float y)
            => screen.AddGroup(name, 0f, y, -900f).Add(new MeshRenderer { Mesh = Mesh.Quad(Screen.Width, Screen.Height), Material = new() { Color = Color.Black } }).Owner;
    }
}
