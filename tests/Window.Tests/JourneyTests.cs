using System.Buffers.Binary;

namespace Window;

/// <summary>Plays by eye: each step waits until its colours are on the screen.</summary>
public sealed class JourneyTests : IDisposable
{
    private readonly VirtualScreen m_Screen = new(800, 1060);
    private readonly GameProcess m_Game;
    private readonly int m_Left;
    private readonly int m_Top;

    public JourneyTests()
    {
        m_Game = new GameProcess(m_Screen.Display, "--size", "768x1024");
        (m_Left, m_Top) = m_Screen.FindWindow();
    }

    public void Dispose()
    {
        m_Game.Dispose();
        m_Screen.Dispose();
    }

    [Fact]
    public void From_the_start_of_the_program_to_a_picture_in_the_album()
    {
        m_Game.WaitFor(() => Kitten() > 0.01, "the film's kitten never came");
        m_Game.WaitFor(() => Green(330, 910) > 0.3, "the title page never came");
        PressUntil(384, 910, () => Green(352, 768) > 0.3 && Green(330, 910) < 0.1, "the main menu never came");
        PressUntil(384, 550, () => Purple(700, 1000) > 0.9 && Green(685, 80) > 0.1, "her room never came");
        m_Game.WaitFor(() => Pink(384, 560) > 0.4, "she wears no dress");

        PressUntil(384, 888, () => Yellow(118, 810) > 0.3, "the clothes never came");
        PressUntil(417, 945, () => Pink(384, 560) < 0.2, "she didn't change");
        PressUntil(710, 55, () => m_Game.SavedPictures.Length == 1, "no picture was saved");
        m_Game.WaitFor(() => Purple(700, 1000) < 0.1, "nobody says so");
        var header = File.ReadAllBytes(m_Game.SavedPictures[0]).AsSpan(16, 8);
        Assert.Equal((1536, 1728), (BinaryPrimitives.ReadInt32BigEndian(header), BinaryPrimitives.ReadInt32BigEndian(header[4..])));

        m_Game.AskToEnd();
        Assert.Equal(0, m_Game.WaitForExit());
        Assert.DoesNotContain("Error [", m_Game.Complaints, StringComparison.Ordinal);
    }

    private double Green(int x, int y) => Share(x, y, (red, green, blue) => green > red + 30 && green > blue + 50);

    private double Purple(int x, int y) => Share(x, y, (red, green, blue) => red is > 130 and < 180 && green is > 80 and < 130 && blue > 190);

    private double Pink(int x, int y) => Share(x, y, (red, green, blue) => red > 190 && green < 150 && blue is > 110 and < 190);

    private double Yellow(int x, int y) => Share(x, y, (red, green, blue) => red > 220 && green is > 170 and < 230 && blue < 120);

    /// <summary>Its fur, anywhere along its way.</summary>
    private double Kitten() => m_Screen.Share(m_Left, m_Top + 810, 768, 20, (red, green, blue) => red > 230 && green is > 130 and < 180 && blue < 90);

    /// <summary>Around a point of the window.</summary>
    private double Share(int x, int y, Func<int, int, int, bool> isLike) => m_Screen.Share(m_Left + x - 20, m_Top + y - 10, 40, 20, isLike);

    private void Click(int x, int y)
    {
        m_Screen.Do($"mousemove {m_Left + x} {m_Top + y} mousedown 1");
        Thread.Sleep(150);
        m_Screen.Do("mouseup 1");
    }

    /// <summary>A button that has just appeared may still be deaf; then one presses again.</summary>
    private void PressUntil(int x, int y, Func<bool> isSo, string complaint)
    {
        var pressed = DateTime.MinValue;
        m_Game.WaitFor(() =>
        {
            if (isSo())
                return true;
            if (DateTime.UtcNow - pressed > TimeSpan.FromSeconds(8))
            {
                Click(x, y);
                pressed = DateTime.UtcNow;
            }
            return false;
        }, complaint);
    }
}
