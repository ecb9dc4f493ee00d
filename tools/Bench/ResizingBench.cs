namespace Bench;

/// <summary>A player who pulls at the window's edge, to and fro across the size from which all pictures are wanted in another density.</summary>
internal static class ResizingBench
{
    private const int CHANGES = 12;
    private const int FRAMES_BETWEEN = 6;

    public static void Report()
    {
        using var bench = new RoomBench();
        var display = (RasterDisplay)Engine.Current.Display;
        long before = Settle(bench), peak = 0;
        var frames = new List<double>();
        for (int i = 0; i < CHANGES * FRAMES_BETWEEN; i++)
        {
            if (i % FRAMES_BETWEEN == 0)
                display.Resize(Screen.PixelsPerUnit == 1 ? 900 : 768, Screen.PixelsPerUnit == 1 ? 1200 : 1024);
            frames.Add(Table.MillisecondsOf(bench.Step));
            peak = Math.Max(peak, Environment.WorkingSet >> 20);
            Thread.Sleep(10);
        }
        Table.Report("resizing across a step of density, a frame", frames, null);
        Console.WriteLine($"memory before {before} MB, at most {peak} MB, afterwards {Settle(bench)} MB");
    }

    /// <summary>What is decoded for a size that the window no longer has still arrives, and the game lets go of what it doesn't need.</summary>
    private static long Settle(RoomBench bench)
    {
        for (int i = 0; i < 400; i++)
        {
            bench.Step();
            Thread.Sleep(10);
            if (i == 300)
                Resources.UnloadUnused();
        }
        return Environment.WorkingSet >> 20;
    }
}
