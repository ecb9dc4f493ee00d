using System.Diagnostics;

namespace Window;

/// <summary>Plays by eye: each step waits until its colours are on the screen.</summary>
public abstract class Journey : IDisposable
{
    private protected readonly GameProcess m_Game;

    private readonly VirtualScreen m_Screen = new(800, 1060);
    private int m_Left;
    private int m_Top;
    private double m_Scale = 1;

    protected Journey(Dictionary<string, string>? environment = null, params string[] options)
    {
        m_Game = new GameProcess(m_Screen.Display, environment ?? [], ["--size", "768x1024", .. options]);
        (m_Left, m_Top) = m_Screen.FindWindow();
    }

    protected bool IsInMainMenu => !HasTray && Green(352, 768) > 0.3 && Green(330, 910) < 0.1;

    protected bool HasTray => Purple(700, 1000) > 0.9;

    protected bool IsCameraAsleep => Share(475, 608, (red, green, blue) => red < 130 && green is > 150 and < 210 && blue > 220) > 0.3;

    protected bool IsAlbumOpen => Share(290, 135, (red, green, _) => red > 220 && green < 160) > 0.5 && Cream(150, 180) > 0.5;

    public virtual void Dispose()
    {
        m_Game.Dispose();
        m_Screen.Dispose();
        GC.SuppressFinalize(this);
    }

    protected void GoToMainMenu()
    {
        m_Game.WaitFor(() => Green(330, 910) > 0.3, "the title page never came");
        PressUntil(384, 910, () => IsInMainMenu, "the main menu never came");
    }

    protected void EndInGoodOrder()
    {
        m_Game.AskToEnd();
        Assert.Equal(0, m_Game.WaitForExit());
        Assert.DoesNotContain("Error [", m_Game.Complaints, StringComparison.Ordinal);

        // these machines have no loudspeaker
        Assert.DoesNotContain(m_Game.Log.Split('\n'),
            line => line.Contains(" Warning [", StringComparison.Ordinal) && !line.Contains("The game stays silent", StringComparison.Ordinal));
    }

    protected void StartAgain()
    {
        EndInGoodOrder();
        m_Game.Start();
        (m_Left, m_Top) = m_Screen.FindWindow();
    }

    /// <summary>Clicks and colours keep their places in the picture, which is as high as the window.</summary>
    protected void Resize(int width, int height)
    {
        m_Screen.Do($"search --name Mirelle windowsize --sync {width} {height}");
        m_Scale = height / 1024.0;
        (m_Left, m_Top) = m_Screen.FindWindow();
        m_Left += (width - Scaled(768)) / 2;
    }

    /// <summary>How many of the pixels between two rows, 0 to 1, differ plainly from a picture that begins at the window's top.</summary>
    protected double DifferenceFrom(string file, int top, int bottom)
    {
        string cut = $"scale=768:-1:flags=area,format=rgb24,crop=768:{bottom - top}:0:{top}";
        using var reader = Process.Start(new ProcessStartInfo("ffmpeg", ["-nostdin", "-v", "error", "-i", file, "-vf", cut, "-f", "rawvideo", "-"]) { RedirectStandardOutput = true })!;
        var pixels = new byte[768 * (bottom - top) * 3];
        reader.StandardOutput.BaseStream.ReadExactly(pixels);
        return m_Screen.Look(m_Left, m_Top + top, 768, bottom - top).Zip(pixels.Chunk(3))
            .Average(pair => pair.First.Zip(pair.Second, (shown, saved) => Math.Abs(shown - saved)).Max() > 48 ? 1 : 0);
    }

    protected string Read(int left, int top, int width, int height) => m_Screen.Read(m_Left + left, m_Top + top, width, height);

    protected double Cream(int x, int y) => Share(x, y, (red, green, blue) => red > 240 && green > 225 && blue is > 190 and < 240);

    protected double Red(int x, int y) => Share(x, y, (red, green, blue) => red > 200 && green < 110 && blue < 120);

    protected double Green(int x, int y) => Share(x, y, (red, green, blue) => green > red + 30 && green > blue + 50);

    protected double Purple(int x, int y) => Share(x, y, (red, green, blue) => red is > 130 and < 180 && green is > 80 and < 130 && blue > 190);

    protected double Pink(int x, int y) => Share(x, y, (red, green, blue) => red > 190 && green < 150 && blue is > 110 and < 190);

    protected double Yellow(int x, int y) => Share(x, y, (red, green, blue) => red > 220 && green is > 170 and < 230 && blue < 120);

    /// <summary>Its fur, anywhere along its way.</summary>
    protected double Kitten() => m_Screen.Share(m_Left, m_Top + 810, 768, 20, (red, green, blue) => red > 230 && green is > 130 and < 180 && blue < 90);

    /// <summary>Around a point of the window.</summary>
    protected double Share(int x, int y, Func<int, int, int, bool> isLike) => m_Screen.Share(m_Left + Scaled(x - 20), m_Top + Scaled(y - 10), Scaled(40), Scaled(20), isLike);

    protected void Click(int x, int y)
    {
        m_Screen.Do($"mousemove {m_Left + Scaled(x)} {m_Top + Scaled(y)} mousedown 1");
        Thread.Sleep(150);
        m_Screen.Do("mouseup 1");
    }

    protected void GoToAnotherWindow() => m_Screen.Do("search --maxdepth 0 --name ^$ windowfocus");

    protected void ComeBack() => m_Screen.Do("search --onlyvisible --name Mirelle windowfocus");

    /// <summary>Without any pause between the keys.</summary>
    protected void Type(string text) => m_Screen.Do($"search --onlyvisible --name Mirelle windowfocus --sync type --window 0 --delay 0 {text}");

    /// <summary>A button that has just appeared may still be deaf; then one presses again.</summary>
    protected void PressUntil(int x, int y, Func<bool> isSo, string complaint)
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

    private int Scaled(int length) => (int)Math.Round(length * m_Scale);
}
