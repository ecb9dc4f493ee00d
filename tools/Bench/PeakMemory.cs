using System.Diagnostics;
using System.Globalization;
using System.Reflection;

namespace Bench;

/// <summary>
/// What files and answers that others made add to a screen's memory. Each playing has a process of its own: a peak
/// never sinks again, and neither the server nor the making of the files may count.
/// </summary>
internal sealed class PeakMemory
{
    private const long BUDGET_MB = 350;

    // a fault must not take the machine with it
    private const long STOP_AT_MB = 3000;
    private const int STOP_AFTER_SECONDS = 120;

    private readonly MethodInfo m_Play;
    private readonly long m_WithSamples;

    /// <summary>Plays the screen with our samples, against which all else is held.</summary>
    /// <param name="play">A static method that plays the screen, and throws unless the game goes on.</param>
    /// <param name="samples">What that method gets: the path of a file or a folder.</param>
    public PeakMemory(string screen, Action<string> play, string samples)
    {
        m_Play = play.Target is null ? play.Method : throw new ArgumentException("Another process can only call a static method.", nameof(play));
        (m_WithSamples, bool hasEnded) = Measure(samples);
        Print($"{screen}, peak with our samples", $"{m_WithSamples}", hasEnded ? null : "DID NOT PLAY TO ITS END");
    }

    /// <summary>Plays it with something else. A broken budget is marked in the table, and the bench ends with 1.</summary>
    public void Compare(string name, string path)
    {
        var (peak, hasEnded) = Measure(path);
        long added = peak - m_WithSamples;
        Print($"  {name}", $"{added:+0;-0}", added > BUDGET_MB ? $"OVER THE BUDGET OF {BUDGET_MB} MB" : hasEnded ? null : "DID NOT PLAY TO ITS END");
    }

    /// <summary>The other process: plays, and writes its peak as the last line.</summary>
    public static void Play(string type, string method, string path)
    {
        var playing = new Thread(() => Type.GetType(type, throwOnError: true)!.GetMethod(method, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic, [typeof(string)])!.Invoke(null, [path]));
        playing.Start();
        using var process = Process.GetCurrentProcess();
        var watch = Stopwatch.StartNew();
        long peak = 0;
        bool hasEnded;
        do
        {
            hasEnded = playing.Join(10);
            process.Refresh();
            // not every system keeps the peak
            peak = Math.Max(peak, Math.Max(process.PeakWorkingSet64, process.WorkingSet64) >> 20);
        }
        while (!hasEnded && peak < STOP_AT_MB && watch.Elapsed.TotalSeconds < STOP_AFTER_SECONDS);
        Console.WriteLine(peak.ToString(CultureInfo.InvariantCulture));
        Environment.Exit(hasEnded ? 0 : 1);
    }

    private (long Megabytes, bool HasEnded) Measure(string path)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["peak", m_Play.DeclaringType!.FullName!, m_Play.Name, path]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        string lastLine = process.StandardOutput.ReadToEnd().TrimEnd().Split('\n')[^1];
        process.WaitForExit();
        return long.TryParse(lastLine, CultureInfo.InvariantCulture, out long peak) ? (peak, process.ExitCode == 0) : (m_WithSamples, false);
    }

    private static void Print(string name, string megabytes, string? fault)
    {
        Console.WriteLine($"{name,-52}{megabytes,7} MB  {fault}".TrimEnd());
        if (fault is not null)
            Environment.ExitCode = 1;
    }
}
