using Korvo.KorvoNetwork.Hub.Button.Textures;

namespace Game;

public sealed class ResamplingTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    private static Texture Resample(Texture source, float width, float height) => new BicubicTexture2DProcessor { Size = new(width, height) }.Process(source);

    [Theory]
    [InlineData(1f, 1f)]
    [InlineData(64.7f, 32.2f)]
    [InlineData(2.5f, 5f)]
    [InlineData(3f, 200f)]
    public void One_colour_stays_that_colour_at_every_size(float width, float height)
    {
        var source = new Texture(16, 8);
        source.Fill(Color.Parse("#d63f78"));
        var result = Resample(source, width, height);
        Assert.Equal(((int)width, (int)height), (result.Width, result.Height));
        Assert.Equal(["#d63f78ff"], result.GetPixels().Select(pixel => pixel.ToString()).Distinct());
    }

    // the third is half the nearest (255) and half the mean of the samples 0.375 to either side of the edge (127.5)
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_edge_is_half_kept_and_half_blended_along_either_axis(bool isAcross)
    {
        var source = isAcross ? new Texture(4, 1) : new Texture(1, 4);
        source.SetPixels([Color.Black, Color.Black, Color.White, Color.White]);
        Assert.Equal([0, 0, 191, 255], Resample(source, source.Width, source.Height).GetPixels().Select(pixel => (int)MathF.Round(pixel.R * 255f)));
        Assert.Equal(Color.White, source.GetPixels()[2]);
    }

    [Fact]
    public void A_wide_picture_keeps_its_corners_where_they_are()
    {
        var source = new Texture(32, 8);
        source.Fill(Color.Blue);
        source.SetPixels(16, 4, 16, 4, [.. Enumerable.Repeat(Color.Red, 64)]);
        var result = Resample(source, 8, 8);
        Assert.Equal([Color.Blue, Color.Blue, Color.Blue, Color.Red], [result.GetPixel(1, 1), result.GetPixel(6, 1), result.GetPixel(1, 6), result.GetPixel(6, 6)]);
        Assert.Throws<ArgumentOutOfRangeException>(() => Resample(source, 0.5f, 8f));
    }
}
