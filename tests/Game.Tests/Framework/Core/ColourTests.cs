namespace Game;

public class ColourTests
{
    [Theory]
    [InlineData("#ff0000", 0, 1, 0.5)]
    [InlineData("#0000ff", 240, 1, 0.5)]
    [InlineData("#ff00ff", 300, 1, 0.5)]
    [InlineData("#33ccff", 195, 1, 0.6)]
    [InlineData("#ffffff", 0, 0, 1)]
    public void A_colour_has_hue_saturation_and_lightness(string text, float h, float s, float l)
    {
        HSLColor hsl = Color.Parse(text);
        Assert.Equal((h, s, l), (MathF.Round(hsl.h, 3), MathF.Round(hsl.s, 3), MathF.Round(hsl.l, 3)));
        Assert.Equal(text + "ff", hsl.ToRGBA().ToString());
    }

    [Fact]
    public void Colours_are_adjusted_within_bounds()
    {
        Assert.Equal(Color.Grey, Color.White.Darken(0.5f));
        Assert.Equal(Color.Grey, Color.Black.Lighten(0.5f));
        Assert.Equal(Color.Black, Color.Red.Darken(2f));
        Assert.Equal(Color.Grey, Color.Red.Desaturate(1f));
        Assert.Equal("0CFFFF", new Color(0.05f, 1f, 1f).ToHex());
    }

    [Fact]
    public void Colours_are_read_from_texts()
    {
        using var engine = new TestEngine();
        Assert.Equal(new Color(0.1f, 0.2f, 0.3f, 1f), ColorExtensions.Parse(default, "RGBA(0.1, 0.2, 0.3, 1)"));
        Assert.Equal(Color.FromBytes(255, 128, 0), ColorExtensions.FromHex("FF8000"));
        Assert.Empty(engine.Lines);

        Assert.Equal(Color.White, ColorExtensions.Parse(default, "RGBA(1, 2, 3)"));
        Assert.Equal(Color.Clear, ColorExtensions.FromHex("#FF8000"));
        Assert.Equal(2, engine.Lines.Count);
    }

    [Theory]
    [InlineData(350, 10, 0)]
    [InlineData(10, 350, 0)]
    [InlineData(90, 270, 180)]
    public void The_mean_lies_on_the_shorter_way_round(float first, float second, float mean)
        => Assert.Equal(mean, HSLUtility.Average(new HSLColor(first, 1f, 0.5f), new HSLColor(second, 1f, 0.5f), 0.5f).h);

    [Fact]
    public void Many_colours_have_a_mean_too()
    {
        float hue = HSLUtility.Average([new HSLColor(350f, 1f, 0.5f), new HSLColor(10f, 1f, 0.5f)]).h;
        Assert.True(hue is < 0.01f or > 359.99f);
        Assert.Equal(Color.White, HSLUtility.AverageColor([]));
    }
}
