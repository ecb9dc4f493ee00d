/*
 * Measures the opening film in two ways, with an engine for each. Watch starts the game, paces its
 * frames to about 16 ms and records their times, the dropped pictures and the gap between picture
 * and sound. Loop plays the film alone on a manual clock, first for the time and garbage of a
 * frame, then without pauses to show whether memory grows with the rounds.
 */
using KorvoStudios.Videos.Views.Telemetry;

namespace Bench;

/// <summary>The opening film: watched in real time and drawn in memory, and then round after round as fast as it decodes.</summary>
internal static class FilmBench
{
    private const int ROUNDS = 200;

    public static void Report()
    {
        Watch();
        Loop();
    }

    private static void Watch()
    {
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Error });
        engine.Start(GameStart.List);
        while (SceneObject.FindFirst<FilmPlayer>() is null)
            engine.Step();
        var player = SceneObject.FindFirst<FilmPlayer>()!;
        var (frames, apart, dropped, begin) = (new List<double>(), new List<double>(), 0, Time.RealTime);
        player.FrameDropped += () => dropped++;
        while (player.Exists())
        {
            frames.Add(Table.MillisecondsOf(engine.Step));
            // The step may have destroyed the player, hence the second check. The middle of the
            // picture is compared, at 30 a second: frame 30 stands for 1.017 s, so sound at 1.05 s
            // is 33 ms apart.
            if (player.Exists() && player.SoundSeconds is { } heard && player.Frame >= 0)
                apart.Add(1000 * Math.Abs(heard - (player.Frame + 0.5) / 30));
            // Fills the frame up to 16 ms: after 5.9 ms it sleeps for 11, after 20 not at all.
            Thread.Sleep(Math.Max(0, 16 - (int)frames[^1]));
        }
        Table.Report("opening film, what it adds to the start", [1000 * (Time.RealTime - begin)], null);
        Table.Report($"opening film, a frame drawn in memory; {dropped} dropped", frames, null);
        Table.Report("opening film, picture apart from sound", apart, null);
    }

    private static void Loop()
    {
        var clock = new ManualClock();
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Error, Clock = clock, WindowSize = (3, 4) });
        var player = new SceneObject("Film").Add(new FilmPlayer { Clip = Resources.Load<FilmClip>(VideoPlayerViewTelemetry.VideoNames.KORVO_SPLASH_SCREEN), IsLooping = true });
        int rounds = 0;
        player.LoopPointReached += () => rounds++;
        player.Play();

        // the pause leaves the decoder its time, as a window's would
        var (steps, garbage) = (new List<double>(300), 0L);
        // One delegate for the measured steps, as a new one each time would count as garbage.
        Action step = Step;
        for (int i = 0; i < 600; i++)
        {
            Thread.Sleep(16);
            long before = GC.GetAllocatedBytesForCurrentThread();
            double milliseconds = Table.MillisecondsOf(step);
            // The first 300 frames only warm up.
            if (i < 300)
                continue;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            steps.Add(milliseconds);
        }
        Table.Report("a film, a frame without its picture", steps, garbage / steps.Count);

        // The goals are totals of 50, 100 and 200, as rounds also counts those played during the
        // measurement above.
        foreach (int goal in new[] { ROUNDS / 4, ROUNDS / 2, ROUNDS })
        {
            while (rounds < goal)
                Step();
            GC.Collect();
            Console.WriteLine($"{$"memory after {goal} rounds of it",-52}{Environment.WorkingSet >> 20,7} MB");
        }

        void Step()
        {
            clock.Advance(1.0 / 60.0);
            engine.Step();
        }
    }
}
