namespace Game;

/// <summary>A short step on the way to the main menu. It keeps the pictures of the screen before it, so that nothing flickers.</summary>
/// <param name="addPictures">None: those of the start.</param>
public sealed class PassingScene(Func<View> makeView, Action<SceneObject>? addPictures = null) : ISceneLayout
{
    public void Build()
    {
        var screen = ScreenParts.MakeScreen(makeView());
        (addPictures ?? StartScreen.AddPictures)(screen);
        screen.ShowOnInterface();
    }
}
