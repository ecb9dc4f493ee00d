namespace Game;

public sealed class GameManagerTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Theory]
    [InlineData(14, "fr")]
    [InlineData(62, "en")]
    [InlineData(50, "en")]
    public void A_language_chosen_in_an_earlier_version_is_taken_over(int saved, string expected)
    {
        using (var before = new TestGame(m_Folder))
        {
            before.Run(0.3);
            SaveManager.Instance.Save("LOCALIZATION_LANGUAGE", saved);
        }
        using var game = new TestGame(m_Folder);
        game.Run(0.3);
        Assert.Equal(expected, CoreServices.Get<ILocalizationService>()!.Locale!.ID);
        Assert.Equal(2, SaveManager.Instance.Load("appBundleMajorVersion", 0));
    }

    [Fact]
    public void A_full_device_is_told_so_in_words()
    {
        using var game = new TestGame();
        var settings = FrameworkSettings.Instance!;
        settings.Settings = [new NativeUtilitiesSettings { RequiredFreeSpace = long.MaxValue }, .. settings.Settings];
        string message = "";
        SystemPopup.Opener = popup =>
        {
            message = popup.Message;
            return 0;
        };
        game.Run(1);
        Assert.StartsWith("There isn’t enough free space", message);
    }

    [Fact]
    public void The_saved_picture_leaves_out_the_tray()
    {
        using var engine = new TestEngine();
        var camera = new SceneObject("Camera") { Transform = { LocalPosition = new(0f, 0f, -10f) } }.Add(new Camera { ClearColor = Color.Blue });
        var tray = new Texture(1, 1);
        tray.Fill(Color.Red);
        new SceneObject("Tray") { Transform = { LocalPosition = new(0f, -432f, 0f) } }.Add(new SpriteRenderer { Sprite = new Sprite(tray), Size = new(768f, 160f) });

        var area = GenericFunctions.GetAreaToRender(camera);
        Assert.Equal(new Rect(0f, 160f, 768f, 864f), area);
        var picture = GenericFunctions.RenderToTexture(camera, camera.PixelWidth, camera.PixelHeight, area);
        Assert.Equal(new(768, 864), picture.Size);
        Assert.All(picture.GetPixels(0, 0, 768, 2), pixel => Assert.Equal(Color.Blue, pixel));
        Assert.Null(camera.TargetTexture);
    }
}
