namespace Game;

public sealed class KitButtonTests : IDisposable
{
    private readonly KitStage m_Stage = new();
    private readonly List<string> m_Heard = [];

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    // the kit tells of the release as soon as the finger is lifted, the click comes after it
    [InlineData("tap", "pressed released clicked")]
    [InlineData("wiggle", "pressed clicked released")]
    [InlineData("slide off", "pressed")]
    [InlineData("scroll", "pressed")]
    [InlineData("disabled", "")]
    [InlineData("other events", "pressed clicked released")]
    [InlineData("key", "clicked released")]
    public void One_tap_is_one_release(string gesture, string heard)
    {
        var parent = m_Stage.Canvas;
        if (gesture == "scroll")
        {
            parent = parent.AddHitArea("View", Rectangle.At(0f, 0f, 300f, 300f)).Owner;
            parent.Add(new KUIScrollRect { Content = parent.AddArea("Content", Rectangle.At(0f, 0f, 300f, 900f)).Get<Rectangle>() });
            parent = parent.Transform.GetChild(0).Owner;
        }
        var button = parent.AddHitArea("Button", Rectangle.At(0f, 0f, 200f, 200f)).Owner.Add<KUIButton>();
        button.Pressed += b => m_Heard.Add(b == button ? "pressed" : "wrong");
        button.Released += _ => m_Heard.Add("released");
        button.Clicked += () => m_Heard.Add("clicked");
        switch (gesture)
        {
            case "tap":
                m_Stage.Drag(default, new(30f, 0f));
                break;
            case "wiggle" or "scroll":
                m_Stage.Drag(default, new(0f, 34f));
                break;
            case "slide off":
                m_Stage.Drag(default, new(150f, 0f));
                break;
            case "disabled":
                button.Interactable = false;
                m_Stage.Tap();
                break;
            case "other events":
                new SceneObject("Events").Add<EventSystem>();
                m_Stage.Tap();
                break;
            case "key":
                button.Select();
                Keys.Press(Key.Enter);
                m_Stage.Step();
                break;
        }
        Assert.Equal(heard, string.Join(' ', m_Heard));
    }

    [Fact]
    public void Colours_go_where_the_mask_allows()
    {
        var style = new KUIStyleResource { ButtonColors = Block(0.1f), ButtonTextColors = Block(0.5f) };
        var button = m_Stage.Canvas.AddHitArea("Button", Rectangle.At(0f, 0f, 200f, 200f)).Owner.Add(new KUIButton());
        button.Owner.Add<ButtonStyler>().Style = style;
        Assert.Equal(ColorBlock.Default, button.BackgroundColors);

        // the mask is chosen once, so another button needs it from the start
        var other = m_Stage.Canvas.AddHitArea("Other", Rectangle.At(0f, 0f, 200f, 200f)).Owner
            .Add(new KUIButton { m_PlatformSpecificStyleMasks = new() { [DevicePlatform.Android] = KUIStyleResource.eStyleMask.Background } });
        other.m_Text = other.Owner.AddLabel("Label", Rectangle.Fill(), 20);
        other.Owner.Add<ButtonStyler>().Style = style;
        m_Stage.Step();
        Assert.Equal((style.ButtonColors.Normal, style.ButtonTextColors.Normal, Color.White), (other.TargetGraphic!.Tint, other.Text!.Tint, other.Text.Color));
        other.Owner.Add<CanvasGroup>().IsInteractable = false;
        Assert.Equal(style.ButtonColors.Disabled, other.TargetGraphic.Tint);
    }

    [Fact]
    public void A_switch_slides_and_tells_once()
    {
        var toggle = m_Stage.Canvas.AddSwitch("Switch", Rectangle.At(100f, 0f, 130f, 80f));
        toggle.Pressed += _ => m_Heard.Add("pressed");
        toggle.Released += _ => m_Heard.Add(toggle.IsOn ? "too late" : "released");
        toggle.ValueChanged += isOn => m_Heard.Add(isOn ? "on" : "off");
        m_Stage.Step();
        m_Stage.Tap(100f);
        float off = toggle.m_OffPositionAnchor!.Transform.Position.X, on = toggle.m_OnPositionAnchor!.Transform.Position.X;
        Assert.InRange(toggle.m_StateIndicator!.Transform.Position.X, off, on - 10f);
        m_Stage.Run(0.3);
        Assert.Equal((on, 1f), (toggle.m_StateIndicator.Transform.Position.X, toggle.m_Background!.Color.A));
        m_Stage.Drag(new(100f, 0f), new(300f, 0f));
        Assert.Equal("pressed released on pressed", string.Join(' ', m_Heard));
    }

    [Fact]
    public void A_group_tells_which_choice_is_the_new_one()
    {
        var group = m_Stage.Canvas.Add<KUIToggleGroup>();
        for (int i = 0; i < 3; i++)
        {
            var choice = m_Stage.Canvas.AddHitArea($"{(char)('A' + i)}", Rectangle.At(i * 200f - 200f, 0f, 100f, 100f)).Owner.Add(new KUIToggleButton { Group = group });
            group.AddToggle(choice);
            group.AddToggle(choice);
        }
        group.ActiveToggleChanged += toggle => m_Heard.Add(toggle?.Name ?? "none");
        m_Stage.Tap(-200f);
        m_Stage.Tap(200f);
        m_Stage.Tap(200f);
        Assert.Equal("A C", string.Join(' ', m_Heard));
    }

    private static ColorBlock Block(float shade)
        => new(Grey(shade), Grey(shade + 0.1f), Grey(shade + 0.2f), Grey(shade + 0.3f), 1f, 0f);

    private static Color Grey(float shade) => new(shade, shade, shade, 1f);
}
