namespace Game;

public sealed class FittingTests : IDisposable
{
    private readonly TouchStage m_Stage = new();

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    [InlineData("device", 1080, 1920, 5f, 0.5f, 30f)]
    [InlineData("device", 640, 960, 3.5f, 0.8f, 0f)]
    [InlineData("device", 1920, 1080, 5f, 1f, 0f)]
    [InlineData("device", 1080, 1920, 8f, 1f, 0f)]
    [InlineData("resolution", 2048, 1536, 10f, 1f, 0f)]
    [InlineData("resolution", 1920, 1080, 5f, 1.333f, 170.667f)]
    [InlineData("auto", 1920, 1080, 5f, 0.75f, -128f)]
    [InlineData("aspect", 1920, 1080, 5f, 3f, 7f)]
    [InlineData("aspect", 1920, 1200, 5f, 1f, 0f)]
    [InlineData("inches", 750, 1334, 4.7f, 0.8f, 0f)]
    [InlineData("inches", 768, 1024, 10f, 1f, 0f)]
    [InlineData("width", 1000, 1500, 5f, 1.25f, 0f)]
    [InlineData("width", 640, 960, 5f, 1f, 0f)]
    [InlineData("class", 1000, 2100, 5f, 0.6f, 6f)]
    [InlineData("class", 640, 960, 5f, 0.7f, 1f)]
    [InlineData("class", 1000, 1600, 5f, 1f, 0f)]
    [InlineData("frame", 640, 960, 5f, 0.9f, 0f)]
    [InlineData("frame", 768, 1024, 5f, 1f, 0f)]
    public void A_rule_gives_a_scale_and_a_place_for_a_screen(string rule, float width, float height, float inches, float scale, float x)
    {
        var card = new SceneObject("Card");
        card.Add(new MeshRenderer { Mesh = Mesh.Quad(800f, 100f) });
        Action<ScreenFacts> fit = rule switch
        {
            "device" => card.Add(new ScaleToDevice
            {
                m_ScreenRatioTransforms = [new() { m_ScaleMultiplier = new(0.5f), m_PositionOffset = new(30f) }, new(ScaleToDevice.eScreenRatio.iPhone_3_2) { m_ScaleMultiplier = new(0.8f) }],
            }).FitTo,
            "resolution" => card.Add(new ScaleToResolution { m_Anchor = ScaleToResolution.AnchorPos.LEFT }).FitTo,
            "auto" => card.Add(new ScaleToResolutionAutoCamera { m_Anchor = ScaleToResolutionAutoCamera.eAnchorPos.LEFT }).FitTo,
            "aspect" => card.Add(new ScaleToAspectRatio { m_ScaleInfo = [new(new(16f, 9f), default, 2f, 2f), new(new(32f, 18f), new(7f), 3f, 3f), new(new(4f, 3f), default, 4f, 4f)] }).FitTo,
            "inches" => card.Add(new ScaleByDeviceScreenSize { m_ScreenSizeData = [new("", 5f, 0.8f), new("", 7f, 0.9f)] }).FitTo,
            "width" => card.Add(new ScaleWidthToFitScreen { referenceObject = card, OnlyAllowUpScale = true }).FitTo,
            "class" => card.Add(new iPhoneProperties
            {
                hasiPhoneScale = true, iphoneHDScale = new(0.6f), iphoneScale = new(0.7f), iPadScale = Vector3.One,
                hasiPhonePosition = true, iphoneHDPosition = new(6f), iphonePosition = new(7f), iphoneLowResPosition = new(1f),
            }).FitTo,
            _ => card.Add(new iPhoneLoader { isAFrame = true }).FitTo,
        };
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (Vector3.Zero, Vector3.One);

        fit(new(width, height, inches, IsLowEnd: true));
        Assert.Equal(scale, card.Transform.LocalScale.X, 0.001f);
        Assert.Equal(x, card.Transform.LocalPosition.X, 0.001f);
    }

    [Fact]
    public void On_a_phone_letters_get_another_size_instead_of_being_stretched()
    {
        var card = new SceneObject("Card");
        var text = new SceneObject("Text", card).Add(new TextMesh { FontSize = 25 });
        var frill = new SceneObject("Frill", card);
        var rule = card.Add(new ScaleToDevice { m_ScreenRatioTransforms = [new() { m_ScaleMultiplier = new(2f, 1f, 1f), m_FontScale = 1.5f, m_ObjectsToToggleOff = [frill] }] });
        var copy = card.Duplicate<ScaleToDevice>();
        copy.FitTo(new(1080f, 1920f, 5f));
        Assert.Equal((true, false), (frill.IsActive, copy.m_ScreenRatioTransforms[0].m_ObjectsToToggleOff[0].IsActive));
        rule.FitTo(new(1080f, 1920f, 5f));
        Assert.Equal((37, Vector3.One, false), (text.FontSize, text.Transform.LossyScale, frill.IsActive));
    }

    [Fact]
    public void A_fade_reaches_its_end_and_leaves_the_colour_as_it_was()
    {
        var image = new SceneObject("Close").Add(new Image { Color = Color.Red });
        var fade = image.Owner.Add(new UIImageAlpha { m_TargetImage = image, m_Speed = 0.1f, m_EndAlpha = 0.8f });
        m_Stage.Step();
        fade.StartFadeIn();
        fade.StartFadeIn();
        Assert.InRange(image.Color.A, 0.01f, 0.3f);
        m_Stage.Step(64);
        Assert.Equal(0.8f, image.Color.A);
        fade.Enabled = false;
        Assert.Equal(Color.Red, image.Color);
    }
}
