/*
 * Drives the game engine with a seeded Child, on a manual clock or, with a window, on the
 * system's. Once the child has arrived and everything has been loaded, rounds of play alternate
 * with Look, which counts live objects, until the asked minutes have passed or a round gets stuck.
 * The counts of the middle and the end of the run are then compared to find what grows. Child gets
 * Step as its way to move the game on, and Try turns a timeout into a failure. The verdict gathers
 * in fails and complaints, which become the exit code.
 */
using System.Diagnostics;
using System.Globalization;
using Soak;

// Plays the whole game for an hour of its own time and says where it has been and what grows.
double minutes = args.Length > 0 ? double.Parse(args[0], CultureInfo.InvariantCulture) : 60.0;
int seed = args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1;
bool hasWindow = args.Contains("window");
(int, int)? size = args.Contains("large") ? (3840, 2160) : null;

// Serves twice: as the number of events logged ahead when reporting, and as the most that may wait
// in a records file at the end.
const int MOST_RECORDS = 1000;

// until then she still meets things for the first time
const double LEAST_MINUTES_TO_JUDGE = 45.0;
const double FRAME = 1.0 / 30.0;

(int Width, int Height)[] windows = [(768, 1024), (600, 800), (384, 512), (480, 700), (1000, 1100), (1536, 2048)];
var folder = Directory.CreateTempSubdirectory("soak-");
IClock clock = hasWindow ? new SystemClock() : new ManualClock();
// middle keeps the highest count of each kind and end the lowest, so a brief peak late in the run
// doesn't pass for growth.
var (middle, end) = (new Dictionary<string, int>(), new Dictionary<string, int>());
var mostBytes = new Dictionary<string, long>();
int complaints = 0, frames = 0;
bool fails = false;
var server = args.Contains("samples") ? new SampleServer(folder.CreateSubdirectory("server").FullName) : null;
// The engine is disposed before the server, as the inner of the two, and both before the folder is
// deleted. Without samples server is null, which using accepts.
using (server)
using (var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning, Clock = clock, DataFolder = folder.FullName, Window = hasWindow, WindowSize = size }))
{
    Dice.State = (ulong)seed;

    // a virtual screen has no loudspeakers
    Log.Written += line => complaints += line.Level >= (line.Tag == "Sound" && hasWindow ? LogLevel.Error : LogLevel.Warning) ? 1 : 0;
    var child = new Child(seed, Step) { PullAtWindow = hasWindow || size is not null ? null : Resize };
    engine.Start(GameStart.With(server?.Servers ?? Servers.None));
    if (server is not null)
    {
        Network.Kind = NetworkKind.Local;
        OperatorsAddresses.NameStore();
    }
    Try(() => child.Arrive(deeds: 60));
    if (server is not null)
        OperatorsAddresses.NamePages();
    SeeEverything();
    if (args.Contains("reporting"))
        ReportToServerThatIsDown();
    Console.WriteLine("minute  process  managed  objects  components  files  threads  put on  things  complaints");
    var kinds = Look(child);
    while (!fails && clock.Seconds < 60.0 * minutes)
    {
        Try(() => child.Play(deeds: 40));
        kinds = Look(child);
        double part = clock.Seconds / 60.0 / minutes;
        foreach (var (name, (count, _)) in kinds)
        {
            // In a run of 60 minutes, looks between minutes 20 and 40 go to middle and those after
            // minute 50 to end; the rest are only printed.
            if (part > 5.0 / 6.0)
                end[name] = Math.Min(end.GetValueOrDefault(name, int.MaxValue), count);
            else if (part is > 1.0 / 3.0 and < 2.0 / 3.0)
                middle[name] = Math.Max(middle.GetValueOrDefault(name), count);
        }
    }

    Console.WriteLine("  times  at most  reached");
    foreach (var (name, times) in child.Whereabouts.Reached)
        Console.WriteLine($"{times,7}{(mostBytes.TryGetValue(name, out long bytes) ? $"{bytes >> 20} MB" : ""),9}  {name}");
    foreach (string name in (server is null ? Whereabouts.Alone : Whereabouts.WithServers).Except(child.Whereabouts.Reached.Keys))
    {
        fails = true;
        Console.WriteLine($"never reached: {name}");
    }

    if (minutes < LEAST_MINUTES_TO_JUDGE || clock.Seconds < 60.0 * minutes)
    {
        // Emptying kinds skips the judgement of growth below, but places never reached have
        // already failed the run, however short it was.
        Console.WriteLine("That was too short to tell what grows.");
        kinds.Clear();
    }

    // what leaks has a quarter as much again by now; voices come and go with their languages
    foreach (var (name, (count, holder)) in kinds.OrderBy(kind => kind.Key, StringComparer.Ordinal))
    {
        int before = middle.GetValueOrDefault(name);
        // With 100 before, up to 106 passes and 107 fails; with none before, one is allowed. A
        // kind absent from all the late looks counts as 0 and passes.
        if (end.GetValueOrDefault(name) <= before * 1.05 + 1.0)
            continue;
        fails = true;
        Console.WriteLine($"grows: {name}, from {before} to {count}, such as {holder}");
    }
}
Console.WriteLine($"{Directory.GetFiles(folder.FullName, "*.png", SearchOption.AllDirectories).Count(file => !file.Contains("content"))} pictures saved");
foreach (var records in folder.GetFiles("records.jsonl", SearchOption.AllDirectories))
{
    int waiting = File.ReadLines(records.FullName).Count() - 1;
    fails |= waiting > MOST_RECORDS;
    Console.WriteLine($"{waiting} records wait in {records.Length >> 10} KB");
}
folder.Delete(recursive: true);
return fails || complaints > 0 ? 1 : 0;

// Only a timeout is caught; it sets fails, which ends the main loop, while the reports after it
// still run. Other exceptions end the program.
void Try(Action play)
{
    try
    {
        play();
    }
    catch (TimeoutException stuck)
    {
        fails = true;
        // Lies outside the run's own folder, which is deleted at the end, so the picture outlasts
        // the run.
        string file = Path.Combine(Path.GetTempPath(), $"soak-stuck-{seed}.png");
        using var picture = Engine.Current.Display.Surface.Snapshot();
        using var png = picture.Encode();
        File.WriteAllBytes(file, png.ToArray());
        Console.WriteLine($"{stuck.Message} {file} shows what she sees.");
    }
}

void Step()
{
    // in a window the time is real, and so is the number of frames
    (clock as ManualClock)?.Advance(FRAME);
    // On the manual clock this is already reached, so the loop below runs once. In a window it
    // repeats until about 27 ms have passed.
    double due = clock.Seconds + (hasWindow ? 0.8 * FRAME : 0.0);
    do
        Engine.Current.Step();
    while (clock.Seconds < due && !Engine.Current.IsQuitting);

    // the game's time runs much faster than a server answers
    if (server is not null && !hasWindow)
        SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0);
    // The var pattern only names the current place. Memory is sampled at every fifth frame and the
    // highest value kept for each place.
    if (++frames % 5 == 0 && Whereabouts.Now is var place)
        mostBytes[place] = Math.Max(mostBytes.GetValueOrDefault(place), Environment.WorkingSet);
}

void Resize(Random chance)
{
    var (width, height) = windows[chance.Next(windows.Length)];
    ((RasterDisplay)Engine.Current.Display).Resize(width, height);
}

// Patterns of things are kept from their first copy on. After this, nothing has a reason to grow.
static void SeeEverything()
{
    var loader = AssetLoader.Instance;
    foreach (var item in ItemCatalogue.Instance.Items)
    {
        _ = Resources.Load<Template>(loader.GetAssetPath($"Res_{item.Name}", $"{item.Pack}", $"{item.Category}", $"{item.SubCategory}"))!.Root;
        _ = Resources.Load<Template>(loader.GetScrollDataPrefabPath(item.Category, item.SubCategory))!.Root;
    }
    // The list is complete before the first load, so paths registered by loading can't disturb the
    // enumeration. A path that yields no template is passed over here, whereas a missing one in
    // the loop above throws.
    foreach (string path in StickerSource.Kinds.SelectMany(ItemCatalogue.Instance.OfferedOf).Select(item => $"{StickerSource.PREFAB_PATH}/{item.Name}")
        .Concat(Engine.Current.Resources.RegisteredPaths).ToList())
        _ = Resources.Load<Template>(path)?.Root;
    foreach (string file in Directory.GetFiles(Path.Combine(Folders.Content, "Fonts"), "*.ttf"))
        Resources.Load<Font>($"Fonts/{Path.GetFileNameWithoutExtension(file)}");

    // the dress-up screen brings its own
    loader.Owner.DestroyNow();
}

static void ReportToServerThatIsDown()
{
    Network.Kind = NetworkKind.Local;
    AmplitudeWrapper.Configuration.LoadFromJsonString("""{"Enabled": true, "TelemetryEnabled": true, "ApiKey": "soak", "ServerUrlOverride": "http://127.0.0.1:9/"}""");

    // as if it had been down for days: up to here the records may grow
    for (int i = 0; i < MOST_RECORDS; i++)
        KorvoTelemetry.LogEvent("Earlier", new() { ["number"] = $"{i}" });
}

Dictionary<string, Census.Kind> Look(Child child)
{
    // The second collection frees what the finalizers have let go, so that garbage isn't counted
    // as growth.
    GC.Collect();
    GC.WaitForPendingFinalizers();
    GC.Collect();
    using var process = Process.GetCurrentProcess();
    long managed = GC.GetTotalMemory(false);
    // On Linux these are the open file descriptors, elsewhere the handles of the process, so the
    // column can't be compared between systems.
    int files = OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : process.HandleCount;
    var kinds = Census.Take();
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{clock.Seconds / 60.0,6:0.0}{process.WorkingSet64 >> 20,6} MB{managed / 1048576.0,6:0.0} MB{kinds["Vantor.SceneObject"].Count,9}{SceneObject.FindAll<Component>(true).Count,12}{files,7}{process.Threads.Count,9}{child.PutOn,8}{child.Things,8}{complaints,12}"));
    return kinds;
}
