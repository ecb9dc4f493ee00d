using System.Diagnostics;
using SkiaSharp;

namespace Vantor;

/// <summary>The tiny films of Files/make.sh, and eyes and ears for them.</summary>
internal static class TestFilms
{
    public static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "Films", file);

    public static byte[] Read(string file) => File.ReadAllBytes(PathOf(file));

    public static FilmClip Colours => new(PathOf("colours.mkv"));

    /// <summary>What the last frame shows at a place, in units from the middle of the screen.</summary>
    public static string Seen(float x = 0f, float y = 0f)
    {
        var display = Engine.Current.Display;
        var point = display.Fit.ToSurface(new(x + Screen.Width / 2f, y + Screen.Height / 2f));
        using var pixels = display.Surface.PeekPixels();
        return NameOf(pixels.GetPixelColor((int)point.X, (int)point.Y));
    }

    public static string NameOf(SKColor color) => (color.Red / 52, color.Green / 52, color.Blue / 52) switch
    {
        (4, 0, 0) => "red",
        (0, 4, 0) => "green",
        (0, 0, 4) => "blue",
        (0, 0, 0) => "black",
        (4, 4, 4) => "white",
        (2, 0, 0) => "dark red",
        _ => "other",
    };

    /// <summary>The left channel of all that is heard meanwhile.</summary>
    public static float[] Record(Action play)
    {
        List<float> heard = SoundMixer.Current.Recording = [];
        play();
        SoundMixer.Current.Recording = null;
        return [.. heard.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>The tone that is heard meanwhile, to the nearest multiple of 110 Hz; 0 for silence.</summary>
    public static int Pitch(Action play)
    {
        var heard = Record(play);
        int waves = heard.Zip(heard.Skip(1)).Count(pair => pair.First < 0.01f && pair.Second >= 0.01f);
        return 110 * (int)Math.Round(waves * (double)SoundMixer.FREQUENCY / heard.Length / 110);
    }

    public static void NeedConverter()
    {
        try
        {
            using var ffmpeg = Process.Start(new ProcessStartInfo("ffmpeg", "-version") { RedirectStandardOutput = true })!;
            ffmpeg.StandardOutput.ReadToEnd();
        }
        catch (System.ComponentModel.Win32Exception) when (Environment.GetEnvironmentVariable("NEEDS_FFMPEG") is null)
        {
            Assert.Skip("ffmpeg is not installed.");
        }
    }
}
