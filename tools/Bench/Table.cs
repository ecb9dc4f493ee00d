using System.Diagnostics;

namespace Bench;

/// <summary>Measures, and prints a line for each thing measured.</summary>
internal static class Table
{
    public static void Measure(string name, int frames, Action<int> work)
    {
        // long enough for the compiler to come back with its best code
        long begin = Stopwatch.GetTimestamp();
        for (int i = 0; i < 64 || Stopwatch.GetElapsedTime(begin).TotalSeconds < 1.0; i++)
            work(i);
        var milliseconds = new List<double>(frames);
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            work(i);
            milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Report(name, milliseconds, (GC.GetAllocatedBytesForCurrentThread() - garbage) / frames);
    }

    public static double MillisecondsOf(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static void Report(string name, List<double> milliseconds, long? garbage)
    {
        milliseconds.Sort();
        Console.WriteLine($"{name,-52}{milliseconds[milliseconds.Count / 2],7:0.00} ms{milliseconds[^1],7:0.0} ms{garbage,10} {(garbage is null ? "" : "B")}");
    }
}
