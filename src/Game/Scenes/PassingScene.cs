namespace Game;

/// <summary>A short step between the start and the title page. All of them show the same picture, so that nothing flickers.</summary>
public sealed class PassingScene(string name, Func<View> makeView) : ISceneLayout
{
    public void Build()
    {
        var screen = ScreenParts.MakeScreen(name, makeView());
        StartScreen.AddPictures(screen);
        screen.ShowOnInterface();
    }
}
