using System.Buffers.Binary;
using System.Text.RegularExpressions;

namespace Window;

public sealed class InMemoryJourneyTests() : FamilyJourney("in memory");

/// <summary>As on every machine with a graphics card. Here Mesa computes what the card would do.</summary>
public sealed class OpenGlJourneyTests() : FamilyJourney("through OpenGL", "--opengl");

/// <param name="drawn">How the log must say that the frames were drawn.</param>
public abstract class FamilyJourney(string drawn, params string[] options) : Journey(null, options)
{
    private static readonly string[] s_Digits = ["zero", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine"];

    private bool HasKittenSticker => Enumerable.Range(0, 8).Any(row => Share(384, 220 + 20 * row, (red, green, blue) => red > 230 && green is > 130 and < 190 && blue < 120) > 0.3);

    private bool IsGateOpen => Cream(130, 880) > 0.9 && Purple(384, 922) > 0.5;

    private string FirstSetting => Read(145, 170, 300, 56);

    [Fact]
    public void A_family_plays_the_whole_game_and_finds_its_things_again()
    {
        m_Game.WaitFor(() => Kitten() > 0.01, "the film's kitten never came");
        Assert.Contains($"Frames are drawn {drawn}.", m_Game.Log, StringComparison.Ordinal);
        GoToMainMenu();
        DressHerAndKeepThePicture();
        DecorateAPhotoAndKeepIt();

        GoToStickers();
        Assert.False(HasKittenSticker);
        PressUntil(90, 769, () => HasKittenSticker, "no sticker was stuck");
        PressUntil(114, 932, () => Directory.Exists(Path.Combine(m_Game.DataFolder, "files", "StickerGame", "Creations"))
            && Directory.EnumerateFiles(m_Game.DataFolder, "CreationXML*", SearchOption.AllDirectories).Any(), "the stickers were not kept");
        GoHome();

        PlayInOtherSizes();
        PassTheGate();
        PressUntil(384, 497, () => Read(120, 660, 220, 50).Contains("Deutsch", StringComparison.Ordinal), "the languages never came");
        PressUntil(227, 685, () => FirstSetting.Contains("Musik", StringComparison.Ordinal), "the settings don't speak German");

        StartAgain();
        GoToMainMenu();
        GoToStickers();
        m_Game.WaitFor(() => HasKittenSticker, "her stickers are gone");
        GoHome();
        PressUntil(718, 50, () => IsGateOpen, "the gate never came again");
        m_Game.WaitFor(() => Read(100, 160, 568, 56).Contains("Zahlen", StringComparison.Ordinal), "the language is forgotten");
        Type("885");
        m_Game.WaitFor(() => Read(250, 330, 268, 56) == "885", "typed digits are lost or sorted");
        EndInGoodOrder();
    }

    private void DressHerAndKeepThePicture()
    {
        PressUntil(384, 550, () => HasTray && Green(685, 80) > 0.1, "her room never came");
        m_Game.WaitFor(() => Pink(384, 560) > 0.4, "she wears no dress");
        PressUntil(384, 888, () => Yellow(118, 810) > 0.3, "the clothes never came");
        PressUntil(417, 945, () => Pink(384, 560) < 0.2, "she didn't change");

        // she hops for joy, and the picture would keep her in the air
        Thread.Sleep(1000);
        KeepThePicture();
        var header = File.ReadAllBytes(m_Game.SavedPictures[0]).AsSpan(16, 8);
        Assert.Equal((1536, 1728), (BinaryPrimitives.ReadInt32BigEndian(header), BinaryPrimitives.ReadInt32BigEndian(header[4..])));

        // the file is always drawn in memory; below the buttons, the window shows the same
        m_Game.WaitFor(() => DifferenceFrom(m_Game.SavedPictures[0], top: 230, bottom: 760) < 0.002, "the window doesn't show what was saved");
        GoHome();
    }

    private void DecorateAPhotoAndKeepIt()
    {
        PressUntil(244, 886, () => IsCameraAsleep, "the photo screen never came");
        PressUntil(384, 902, () => IsAlbumOpen, "the album never came");
        PressUntil(168, 300, () => HasTray, "the picture never came");
        KeepThePicture();
        GoHome();
    }

    private void PlayInOtherSizes()
    {
        // one with bars at its sides, and one that takes the finer pictures
        foreach (var (width, height) in new[] { (780, 640), (780, 1040), (768, 1024) })
        {
            Resize(width, height);
            m_Game.WaitFor(() => IsInMainMenu, "the picture doesn't follow the window");
            GoToStickers();
            m_Game.WaitFor(() => HasKittenSticker, "her stickers don't show in this size");
            GoHome();
        }
    }

    private void KeepThePicture()
    {
        int before = m_Game.SavedPictures.Length;
        PressUntil(710, 55, () => m_Game.SavedPictures.Length > before, "no picture was saved");
        m_Game.WaitFor(() => Green(685, 80) < 0.02, "nobody says so");
        PressUntil(384, 700, () => Green(685, 80) > 0.1, "the message never went");
    }

    private void GoToStickers() => PressUntil(524, 886, () => Purple(384, 1010) > 0.9 && Green(100, 520) > 0.5, "the meadow never came");

    private void GoHome() => PressUntil(58, 58, () => IsInMainMenu, "the way home is shut");

    /// <summary>As a parent does: reads the words, and tries again when she has misread them.</summary>
    private void PassTheGate() => m_Game.WaitFor(() =>
    {
        if (!IsGateOpen)
        {
            if (FirstSetting.Contains("Music", StringComparison.Ordinal))
                return true;
            if (IsInMainMenu)
                Click(718, 50);
            return false;
        }
        foreach (int digit in Regex.Matches(Read(100, 245, 568, 62), string.Join('|', s_Digits)).Select(word => Array.IndexOf(s_Digits, word.Value)))
            Click(digit == 0 ? 384 : 204 + (digit - 1) % 3 * 180, digit == 0 ? 797 : 455 + (digit - 1) / 3 * 114);
        Thread.Sleep(2000);
        return false;
    }, "the gate lets no parent pass");
}
