namespace Game;

public class StartPictureTests
{
    [Fact]
    public void The_window_shows_the_start_screen_before_the_game_does_and_nothing_flickers()
    {
        using var test = new TestEngine(TestEngine.FullPicture with { StartPicture = StartScreen.Describe });
        var first = Look();
        Assert.Contains(first, pixel => pixel.Red > 200 && pixel.Green < 130);

        test.Engine.Start(GameStart.List.WithoutFilm());
        for (int frame = 0; frame < 6; frame++)
        {
            test.Step();
            Assert.InRange(first.Zip(Look(), (a, b) => Math.Abs(a.Green - b.Green)).Average(), 0.0, 1.0);
        }
        Assert.Null(test.Engine.StartPicture);

        SkiaSharp.SKColor[] Look()
        {
            using var picture = test.Engine.Display.Surface.Snapshot();
            using var pixels = SkiaSharp.SKBitmap.FromImage(picture);
            return pixels.Pixels;
        }
    }
}
