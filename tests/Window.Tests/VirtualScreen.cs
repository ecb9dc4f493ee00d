using System.Buffers.Binary;
using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;

namespace Window;

/// <summary>A screen without a monitor, with a real mouse pointer.</summary>
internal sealed class VirtualScreen : IDisposable
{
    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("screen-");
    private readonly Process m_Server;

    public VirtualScreen(int width, int height, int depth = 24)
    {
        m_Server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", $"{width}x{height}x{depth}", "-noreset", "-fbdir", m_Folder.FullName])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        m_Server.ErrorDataReceived += (_, _) => { };
        m_Server.BeginErrorReadLine();
        Display = ":" + m_Server.StandardOutput.ReadLine();
    }

    public string Display { get; }

    /// <summary>Moves and clicks as the words of xdotool say, and returns what it answers.</summary>
    public string Do(string words)
    {
        var start = new ProcessStartInfo("xdotool", words.Split(' ')) { RedirectStandardOutput = true, Environment = { ["DISPLAY"] = Display } };
        using var tool = Process.Start(start)!;
        string answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return answer;
    }

    /// <summary>Waits for the game's window; the place of its upper left corner.</summary>
    public (int Left, int Top) FindWindow()
    {
        var place = Regex.Match(Do("search --sync --onlyvisible --name Mirelle getwindowgeometry"), @"Position: (\d+),(\d+)");
        return (int.Parse(place.Groups[1].Value), int.Parse(place.Groups[2].Value));
    }

    /// <summary>How much of a part of the screen, 0 to 1, has a colour like that.</summary>
    public double Share(int left, int top, int width, int height, Func<int, int, int, bool> isLike)
        => Look(left, top, width, height).Count(pixel => isLike(pixel[0], pixel[1], pixel[2])) / (double)(width * height);

    /// <summary>The line of text that stands there, as a program that knows letters reads it.</summary>
    public string Read(int left, int top, int width, int height)
    {
        string picture = Path.Combine(m_Folder.FullName, "line.ppm");
        File.WriteAllBytes(picture, [.. Encoding.ASCII.GetBytes($"P6 {width} {height} 255\n"), .. Look(left, top, width, height).SelectMany(pixel => pixel)]);
        var start = new ProcessStartInfo("tesseract", [picture, "-", "--psm", "7", "--dpi", "150"])
        {
            RedirectStandardOutput = true,
            Environment = { ["OMP_THREAD_LIMIT"] = "1" },
        };
        using var reader = Process.Start(start)!;
        return reader.StandardOutput.ReadToEnd().Trim();
    }

    /// <summary>Red, green and blue of each pixel, row by row.</summary>
    public IEnumerable<byte[]> Look(int left, int top, int width, int height)
    {
        // the server's own picture memory: a header of numbers, a table of colours, then rows of blue, green, red, nothing
        var file = File.ReadAllBytes(Path.Combine(m_Folder.FullName, "Xvfb_screen0"));
        int start = Number(0) + Number(19) * 12, rowBytes = Number(12);
        for (int y = top; y < top + height; y++)
        {
            for (int x = left, at = start + y * rowBytes + x * 4; x < left + width; x++, at += 4)
                yield return [file[at + 2], file[at + 1], file[at]];
        }

        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(index * 4));
    }

    public void Dispose()
    {
        m_Server.Kill();
        m_Server.WaitForExit();
        m_Server.Dispose();
        m_Folder.Delete(recursive: true);
    }
}
