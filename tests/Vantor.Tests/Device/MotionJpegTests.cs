namespace Vantor;

public sealed class MotionJpegTests : IDisposable
{
    private const int HEIGHT_PLACE = 94;

    private readonly byte[] m_Picture = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "webcam.jpg"));
    private readonly MotionJpeg m_Jpegs = new(640, 480);

    public void Dispose() => m_Jpegs.Dispose();

    // what is missing would be grey, and one damaged picture must not stop the others
    [Theory]
    [InlineData("whole", true)]
    [InlineData("without an end", true)]
    [InlineData("cut off", false)]
    [InlineData("with a gap", false)]
    [InlineData("empty", false)]
    [InlineData("of another size", false)]
    public void A_webcams_picture_is_shown_whole_or_not_at_all(string kind, bool isShown)
    {
        Assert.Equal(isShown, Shows(kind switch
        {
            "whole" => m_Picture,
            "without an end" => m_Picture[..^2],
            "cut off" => m_Picture[..4000],
            "with a gap" => [.. m_Picture[..3000], .. m_Picture[4000..]],
            "empty" => [],
            _ => [.. m_Picture[..HEIGHT_PLACE], 100, 0, .. m_Picture[(HEIGHT_PLACE + 2)..]],
        }));
        Assert.True(Shows(m_Picture));
    }

    private bool Shows(byte[] jpeg)
    {
        uint[] corners = [];
        m_Jpegs.Begin(jpeg);
        Assert.True(SpinWait.SpinUntil(() => !m_Jpegs.IsBusy, TimeSpan.FromMinutes(1)));
        m_Jpegs.Read((pixels, width, height, stride) => corners = [pixels[0], pixels[width - 1], pixels[(height - 1) * stride], pixels[^1]]);
        m_Jpegs.Read((_, _, _, _) => Assert.Fail("It came twice."));
        if (corners.Length > 0)
            Assert.Equal([0xFFFE0000, 0xFF0000FE, 0xFFFE0000, 0xFF0000FE], corners);
        return corners.Length > 0;
    }
}
