namespace Game;

public class DisplayTests
{
    [Fact]
    public void A_cameras_picture_is_taken_and_kept_as_a_file()
    {
        using var engine = new TestEngine();
        var camera = new SceneObject("Camera").Add(new Camera { ClearColor = Color.Red });
        engine.Step();
        var picture = ImageManager.RenderToTexture(camera, 8, 4)!;
        Assert.Null(camera.TargetTexture);

        ImageManager.SaveTextureToDisk(Path.Combine(Folders.Data, "Album"), "a.png", picture);
        ImageManager.RenameFileFromDisk(Path.Combine(Folders.Data, "Album"), "a.png", Folders.Data, "b.png");
        Assert.Null(ImageManager.LoadTextureFromDisk(Path.Combine(Folders.Data, "Album"), "a.png"));
        var read = ImageManager.LoadTextureFromDisk(Folders.Data, "b.png")!;
        Assert.Equal((8, 4, Color.Red), (read.Width, read.Height, read.GetPixel(7, 0)));
        ImageManager.DeleteFileFromDisk(Folders.Data, "b.png");
        Assert.Null(ImageManager.LoadTextureFromDisk(Folders.Data, "b.png"));

        camera.ClearColor = Color.Clear;
        Assert.Equal(Color.Black, ImageManager.RenderToTexture(camera, 8, 4, format: TextureFormat.RGB24)!.GetPixel(0, 0));
    }

    [Fact]
    public void A_small_picture_leaves_the_rest_of_a_large_texture()
    {
        using var engine = new TestEngine();
        var camera = new SceneObject("Camera").Add(new Camera { ClearColor = Color.Red });
        var page = new Texture(8, 8);
        page.Fill(Color.Blue);
        Assert.Same(page, ImageManager.RenderToTexture(camera, 4, 4, page));
        Assert.Equal((Color.Red, Color.Red, Color.Blue, Color.Blue),
            (page.GetPixel(0, 0), page.GetPixel(3, 3), page.GetPixel(4, 0), page.GetPixel(0, 4)));
    }

    [Fact]
    public void A_shader_is_switched_to_the_default_one()
    {
        using var engine = new TestEngine();
        Shader.Register("Glossy", Effects.Shine);
        var renderer = new SceneObject("Picture").Add(new SpriteRenderer { SharedMaterial = new(Shader.Find("Glossy")) });
        renderer.Owner.Add(new ShaderSwitcher { m_OriginalShaderName = "Glossy", m_NewShaderName = Shader.Plain.Name });
        engine.Step();
        Assert.Same(Shader.Plain, renderer.Material.Shader);
    }

    [Fact]
    public void A_helper_of_the_layout_never_shows()
    {
        using var engine = new TestEngine();
        var template = new Template("Panel", () =>
        {
            var panel = new SceneObject("Panel");
            new SceneObject("Ruler", panel).Add<EditorOnly>();
            _ = new SceneObject("Picture", panel);
            return panel;
        });
        var panel = template.Instantiate();
        Assert.Equal("Picture", panel.Transform.GetChild(0).Owner.Name);
        Assert.Equal(1, panel.Transform.ChildCount);
    }

    [Fact]
    public void The_frame_rate_shows_without_a_text_to_write_on()
    {
        using var engine = new TestEngine();
        var owner = new SceneObject("Rate").Add<ShowFPS>().Owner;
        engine.Run(1f);
        Assert.Contains("avg fps", owner.GetInChildren<TextMesh>()!.Text);
    }

    [Fact]
    public void A_screen_is_held_in_an_allowed_direction_and_follows_the_device_two_seconds_later()
    {
        using var engine = new TestEngine();
        var setup = new SceneObject("Setup").Add(new OrientationSetup { m_AllowedOrientation = OrientationSetup.Orientation.LandscapeBoth });
        Assert.Equal(ScreenOrientation.LandscapeLeft, OrientationSetup.GetScreenOrientation());

        engine.Run(1.5);
        setup.SetAllowedOrientation(OrientationSetup.Orientation.PortraitBoth);
        Assert.Equal(ScreenOrientation.Portrait, ScreenRotation.Orientation);
        setup.SetAllowedOrientation(OrientationSetup.Orientation.LandscapeBoth);
        ScreenRotation.DeviceOrientation = ScreenOrientation.LandscapeRight;
        engine.Run(1.5);
        Assert.Equal(ScreenOrientation.LandscapeLeft, ScreenRotation.Orientation);
        engine.Run(1);
        ScreenRotation.DeviceOrientation = ScreenOrientation.Portrait;
        Assert.Equal(ScreenOrientation.LandscapeRight, ScreenRotation.Orientation);
    }
}
