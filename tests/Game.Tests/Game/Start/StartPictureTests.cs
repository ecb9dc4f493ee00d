using System.Text.Json;
using Korvo.Localization.Configurations;

namespace Game;

public sealed class StartPictureTests : IDisposable
{
    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("game-test-");

    public void Dispose() => m_Folder.Delete(recursive: true);

    // the language that an earlier run has kept, and how much of that file is left
    [Theory]
    [InlineData(true, "VIDEO_PLAYER", "de")]
    [InlineData(false, "LANDING_PAGE", "pt-BR")]
    [InlineData(false, "LANDING_PAGE", "zh", 0.5f)]
    [InlineData(false, "LANDING_PAGE", "*")]
    [InlineData(false, "LANDING_PAGE", null)]
    public void The_window_shows_the_start_screen_before_the_game_does_and_nothing_flickers(bool showsFilm, string changingView, string? language, float share = 1f)
    {
        string file = Path.Combine(m_Folder.FullName, Preferences.FILE);
        byte[] kept = JsonSerializer.SerializeToUtf8Bytes(new { Int = new { }, Float = new { }, Text = new Dictionary<string, string?> { [UserPreferences.Keys.PREFERRED_LOCALE] = language } });
        if (language is not null)
            File.WriteAllBytes(file, kept[..(int)(kept.Length * share)]);
        using var test = new TestEngine(TestEngine.FullPicture with { StartPicture = StartScreen.Describe, DataFolder = m_Folder.FullName });
        var first = Look();
        Assert.Contains(first, pixel => pixel.Red > 200 && pixel.Green < 130);

        test.Engine.Start(showsFilm ? GameStart.List : GameStart.List.WithoutFilm());
        test.StepUntil(() =>
        {
            if (CurrentView == changingView)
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
