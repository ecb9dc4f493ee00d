using System.Buffers.Binary;

namespace Window;

public sealed class JourneyTests : Journey
{
    [Fact]
    public void From_the_start_of_the_program_to_a_picture_in_the_album()
    {
        m_Game.WaitFor(() => Kitten() > 0.01, "the film's kitten never came");
        GoToMainMenu();
        PressUntil(384, 550, () => Purple(700, 1000) > 0.9 && Green(685, 80) > 0.1, "her room never came");
        m_Game.WaitFor(() => Pink(384, 560) > 0.4, "she wears no dress");

        PressUntil(384, 888, () => Yellow(118, 810) > 0.3, "the clothes never came");
        PressUntil(417, 945, () => Pink(384, 560) < 0.2, "she didn't change");
        PressUntil(710, 55, () => m_Game.SavedPictures.Length == 1, "no picture was saved");
        m_Game.WaitFor(() => Purple(700, 1000) < 0.1, "nobody says so");
        var header = File.ReadAllBytes(m_Game.SavedPictures[0]).AsSpan(16, 8);
        Assert.Equal((1536, 1728), (BinaryPrimitives.ReadInt32BigEndian(header), BinaryPrimitives.ReadInt32BigEndian(header[4..])));
        EndInGoodOrder();
    }
}
