using System.Diagnostics;
using System.Globalization;
using Bench;

switch (args)
{
    case ["play"]:
        PlayFromTheStart();
        return;
    case ["hour"]:
        Hour();
        return;
}

Console.WriteLine($"{Environment.ProcessorCount} processors, {System.Runtime.InteropServices.RuntimeInformation.OSDescription}");
Console.WriteLine();
Console.WriteLine($"{"",-52}{"median",10}{"worst",10}{"garbage",12}");
var parts = new Dictionary<string, Action> { ["drawing"] = Drawing, ["steps"] = Steps, ["menus"] = Menus, ["room"] = Room, ["start"] = Starting };
foreach (string part in args.Length > 0 ? args : [.. parts.Keys])
    parts[part]();

static void Drawing()
{
    DrawTypicalScreen(768, 1024);
    DrawTypicalScreen(1000, 1333);
}

// A frame's picture, until the last pixel stands.
static void DrawTypicalScreen(int width, int height)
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
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning, WindowSize = (3, 4) });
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
        // until everything that was begun is over
        bench.Run(seconds: 2);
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

// What a player waits for: something to see, and the main menu with the start page tapped away at once.
static void Starting()
{
    var waits = new List<double[]>();
    for (int i = 0; i < 6; i++)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, "play") { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        waits.Add([.. process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => double.Parse(line, CultureInfo.InvariantCulture))]);
        process.WaitForExit();
    }
    // the first one reads the files from the disk
    waits.RemoveAt(0);
    Report("start to first picture", [.. waits.Select(w => w[0])], null);
    Report("start to playable main menu", [.. waits.Select(w => w[1])], null);
}

// What the whole program holds, however long it is played.
static void Hour()
{
    using var bench = new HourBench();
    for (int minute = 1; minute <= 60; minute++)
    {
        bench.PlayMinute(minute);
        if (minute % 10 == 0)
            Console.WriteLine($"{$"memory after {minute} minutes of play",-52}{Environment.WorkingSet >> 20,7} MB");
    }
}

static void PlayFromTheStart()
{
    var data = Directory.CreateTempSubdirectory("bench-");
    bool hasWindow = Environment.GetEnvironmentVariable("DISPLAY") is not null || !OperatingSystem.IsLinux();
    using (var engine = new Engine(new EngineOptions { Window = hasWindow, ConsoleLevel = LogLevel.Error, DataFolder = data.FullName }))
    {
        engine.Start(GameStart.List);
        engine.Step();
        SayTime();
        while (!IsAt("MAIN_MENU"))
        {
            if (IsAt("LANDING_PAGE") && Touches.Count == 0)
                Touches.Press(0, 384f, 114f);
            else if (Touches.Count > 0)
                Touches.Release(0, 384f, 114f);
            engine.Step();
            if (!hasWindow)
                Thread.Sleep(10);
        }
        SayTime();
    }
    data.Delete(recursive: true);

    static bool IsAt(string view) => FlowManager.Instance is { CurrentView.Key: var key } && key == view && TouchManager.Instance.IsHandlingTouches;

    static void SayTime() => Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString(CultureInfo.InvariantCulture));
}

static void Measure(string name, int frames, Action<int> work)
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
