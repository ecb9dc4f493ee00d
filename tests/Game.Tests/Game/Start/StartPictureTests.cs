namespace Game;

public class StartPictureTests
{
    [Theory]
    [InlineData(true, "VIDEO_PLAYER")]
    [InlineData(false, "LANDING_PAGE")]
    public void The_window_shows_the_start_screen_before_the_game_does_and_nothing_flickers(bool showsFilm, string changingView)
    {
        using var test = new TestEngine(TestEngine.FullPicture with { StartPicture = StartScreen.Describe });
        var first = Look();
        Assert.Contains(first, pixel => pixel.Red > 200 && pixel.Green < 130);

        test.Engine.Start(showsFilm ? GameStart.List : GameStart.List.WithoutFilm());
        test.StepUntil(() =>
        {
            if (!FlowManager.IsInstanceNull && FlowManager.Instance.CurrentView?.Key == changingView)
                return true;
            Assert.InRange(first.Zip(Look(), (a, b) => Math.Abs(a.Green - b.Green)).Average(), 0.0, 1.0);
            return false;
        });
        Assert.Null(test.Engine.StartPicture);

        SkiaSharp.SKColor[] Look()
        {
            using var picture = test.Engine.Display.Surface.Snapshot();
            using var pixels = SkiaSharp.SKBitmap.FromImage(picture);
            return pixels.Pixels;
        }
    }
}
