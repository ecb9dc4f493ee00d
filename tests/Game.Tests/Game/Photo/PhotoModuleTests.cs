namespace Game;

/// <summary>The module as other screens would use it: with buttons and a question of its own, and without a flash.</summary>
public sealed class PhotoModuleTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly TestWebcams m_Webcams = new("back", "front");
    private readonly PhotoModule m_Module;

    public PhotoModuleTests()
    {
        // wider than the live picture, which must lose its top and its bottom
        var box = new SceneObject("Box").Add(new BoxCollider { Size = new(160f, 90f, 0f) });
        m_Module = new SceneObject("Module").Add(new PhotoModule
        {
            m_CameraTexture = Quad().Add(new CameraTexture { m_BoundingBox = box, m_IsPortrait = true }),
            m_PictureContainer = Quad().Add(new PictureContainer { m_BoundingBox = box, m_IsPortrait = true }),
        });
        m_Test.Step(2);

        static SceneObject Quad()
        {
            var quad = new SceneObject { Transform = { LocalEulerAngles = new(0f, 0f, 90f) } };
            quad.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 1f) });
            return quad.Add(new BoxCollider { Size = new(1f, 1f, 0f) }).Owner;
        }
    }

    public void Dispose() => m_Test.Dispose();

    [Theory]
    [InlineData("", "back")]
    [InlineData("PauseCamera", "")]
    [InlineData("SwitchCamera PauseCamera PauseCamera", "front")]
    [InlineData("PauseCamera SwitchCamera", "")]
    [InlineData("SwitchCamera PauseCamera StartCamera", "front")]
    [InlineData("StopCamera PauseCamera SwitchCamera", "")]
    [InlineData("SwitchCamera StopCamera StartCamera", "back")]
    public void Its_buttons_steer_the_camera(string buttons, string lit)
    {
        foreach (string button in buttons.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            m_Module.OnNotify(new UIButton { m_UIButtonID = (int)Enum.Parse<PhotoModule.ButtonIDs>(button) }, ButtonComponent.ButtonState.ButtonFire);
        Assert.Equal(lit, m_Webcams.Lit);
    }

    [Fact]
    public void A_photo_is_the_part_under_the_box_and_goes_when_it_is_not_kept()
    {
        m_Module.TakePicture();
        var renderer = m_Module.m_PictureContainer!.Renderer;
        Assert.Equal(new Vector2(151f, 270f), renderer.Material.MainTexture!.Size);
        Assert.Equal(new Vector2(151f, 268f), m_Module.GetFinalPicture()!.Size);

        var question = new SceneObject().Add(new ConfirmationPopUp { m_PhotoModule = m_Module });
        question.OnNotify(new UIButton { m_UIButtonID = ConfirmationPopUp.ButtonIDs.Retry }, ButtonComponent.ButtonState.ButtonFire);
        Assert.Equal((false, null), (question.Owner.IsActive, renderer.Material.MainTexture));
    }
}
