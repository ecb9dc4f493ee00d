using System.Diagnostics;
using Bench;
using Game;

if (args is ["first-picture"])
{
    FirstPicture();
    return;
}

Console.WriteLine($"{Environment.ProcessorCount} processors, {System.Runtime.InteropServices.RuntimeInformation.OSDescription}");
Console.WriteLine();
Console.WriteLine($"{"",-52}{"median",10}{"worst",10}{"garbage",12}");
if (args is ["menus"])
{
    Menus();
    return;
}
if (args is ["room"])
{
    Room();
    return;
}
Drawing(768, 1024);
Drawing(1000, 1333);
Steps();
Menus();
Room();
Starting();

// A frame's picture, until the last pixel stands.
static void Drawing(int width, int height)
{
    using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning });
    var screen = new TypicalScreen();
    engine.Step();
    foreach (var display in Displays(width, height))
    {
        using (display)
        {
            string name = $"{(display is GlDisplay ? "OpenGL" : "memory")}, {width} × {height}";
            Measure($"typical screen at rest, {name}", 200, _ => Draw(display));
            Measure($"typical screen, all in motion, {name}", 100, frame =>
            {
                screen.Move(frame);
                Draw(display);
            });
        }
    }

    static void Draw(IDisplay display)
    {
        Painter.DrawFrame(display);
        display.Surface.Flush(true, true);
    }
}

static IEnumerable<IDisplay> Displays(int width, int height)
{
    yield return new RasterDisplay(width, height);
    if (GlDisplay.TryOpen(width, height) is { } display)
        yield return display;
}

// What a frame costs besides its picture.
static void Steps()
{
    foreach (bool isIdle in new[] { true, false })
    {
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning });
        for (int i = 0; i < 1000; i++)
        {
            var thing = new SceneObject("Thing") { Transform = { Position = new(i, 0f, i) } };
            thing.Add<AnimatedSprite>();
            if (!isIdle)
                thing.Add<Drifter>();
        }
        Measure(isIdle ? "1,000 live objects, idle" : "1,000 live objects, all moving", 500, _ => engine.Step());
    }
}

// From the choice of a tab, or the tap on a thing, to the picture that shows it.
static void Menus()
{
    using var bench = new MenuBench();
    Measure("the game at rest", 200, _ => bench.Step());
    var menus = bench.Menus.ToList();
    foreach (var menu in menus)
        Report("menu of 60 things, never seen before", [MillisecondsOf(() => bench.Fill(menu))], null);
    Measure("menu of 60 things, seen before", 100, i => bench.Fill(menus[i % menus.Count]));
    // code that is still being optimised makes garbage of its own
    for (int i = 0; i < 16 * MenuBench.TURN; i++)
        bench.Scroll(i);
    Measure("scrolling it", 4 * MenuBench.TURN, bench.Scroll);

    var putOn = new List<double>();
    for (int i = 0; i < 40; i++)
    {
        bench.Rest();
        putOn.Add(MillisecondsOf(() => bench.PutOn(i)));
    }
    Report("putting on a dress", putOn[1..], null);
}

// A child looks at her finished picture, and keeps it.
static void Room()
{
    using var bench = new RoomBench();
    string room = $"her room with {bench.Things} things";
    Measure($"{room}, a frame", 400, _ => bench.Step());
    Report("keeping the picture", [.. Enumerable.Range(0, 10).Select(_ => MillisecondsOf(bench.Save))], null);
    bench.StopDrawing();
    Measure($"{room}, a frame without its picture", 400, _ => bench.Step());
}

// From the start of a process to the first picture of the game's first scene.
static void Starting()
{
    var milliseconds = new List<double>();
    for (int i = 0; i < 6; i++)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, "first-picture") { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        milliseconds.Add(double.Parse(process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)[^1], System.Globalization.CultureInfo.InvariantCulture));
        process.WaitForExit();
    }
    // the first one reads the files from the disk
    Report("start to first picture", milliseconds[1..], null);
}

static void FirstPicture()
{
    bool hasWindow = Environment.GetEnvironmentVariable("DISPLAY") is not null || !OperatingSystem.IsLinux();
    using var engine = new Engine(new EngineOptions { Window = hasWindow });
    engine.FrameEnded += engine.Quit;
    engine.Run(GameStart.List);
    Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString(System.Globalization.CultureInfo.InvariantCulture));
}

static void Measure(string name, int frames, Action<int> work)
{
    for (int i = 0; i < 64; i++)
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

static double MillisecondsOf(Action work)
{
    long start = Stopwatch.GetTimestamp();
    work();
    return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
}

static void Report(string name, List<double> milliseconds, long? garbage)
{
    milliseconds.Sort();
    Console.WriteLine($"{name,-52}{milliseconds[milliseconds.Count / 2],7:0.00} ms{milliseconds[^1],7:0.0} ms{garbage,10} {(garbage is null ? "" : "B")}");
}

internal sealed class Drifter : Component
{
    protected internal override void OnUpdate() => Transform.LocalPosition += new Vector3(Time.Delta, 0f, 0f);
}
