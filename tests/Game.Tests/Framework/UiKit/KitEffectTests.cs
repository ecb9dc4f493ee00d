namespace Game;

/// <summary>What lies beside a button and does one thing when it is pressed, and what styles and fades.</summary>
public sealed class KitEffectTests : IDisposable
{
    private readonly KitStage m_Stage = new();

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    [InlineData("#000000", "#353535")]
    [InlineData("#ffffff", "#ffffff")]
    public void Only_black_pictures_light_up_under_the_finger(string color, string pressed)
    {
        var picture = m_Stage.Canvas.AddHitArea("Button", Rectangle.At(0f, 0f, 200f, 200f));
        picture.Color = Color.Parse(color);
        var button = picture.Owner.Add<KUIButton>();
        picture.Owner.Add(new PressedButtonEffect { m_KUIImage = picture });
        var seen = Color.Clear;
        button.Pressed += _ => seen = picture.Color;
        m_Stage.Tap();
        Assert.Equal((Color.Parse(pressed), Color.Parse(color)), (seen, picture.Color));

        // another style has coloured it meanwhile
        picture.Color = Color.Red;
        m_Stage.Tap();
        Assert.Equal(Color.Red, picture.Color);
    }

    [Fact]
    public void Who_is_faded_out_again_takes_no_touches_on_the_way()
    {
        var picture = m_Stage.Canvas.AddHitArea("Picture", Rectangle.At(0f, 0f, 200f, 200f));
        picture.Color = Color.White;
        var fader = picture.Owner.Add(new GraphicFader { m_TargetGraphics = [picture], m_IsVisibleOnAwake = false });
        m_Stage.Step();
        Assert.Equal((0f, false), (picture.Color.A, picture.IsHitTarget));
        fader.FadeIn();
        m_Stage.Run(0.2);
        float reached = picture.Color.A;
        fader.FadeOut();
        m_Stage.Step();
        Assert.InRange(picture.Color.A, reached * 0.7f, reached);
        m_Stage.Run(0.5);
        Assert.Equal((0f, false), (picture.Color.A, picture.IsHitTarget));
        fader.FadeIn();
        m_Stage.Run(0.3);
        Assert.Equal((1f, true), (picture.Color.A, picture.IsHitTarget));
    }

    [Fact]
    public void A_missing_style_is_reported_and_replaced()
    {
        var usual = new KUIStyleResource();
        Resources.Add(KUIView.DEFAULT_STYLE_RESOURCE_PATH, () => usual);
        var own = new KUIStyleResource();
        Assert.Equal([own, usual, usual, usual], new object?[] { own, null, "", "UI/Styles/Missing" }.Select(KUIView.ParseStyleResource));
        Assert.Single(m_Stage.Lines, line => line.EndsWith("Failed to load KUIResource: \"UI/Styles/Missing\".", StringComparison.Ordinal));
    }
}
