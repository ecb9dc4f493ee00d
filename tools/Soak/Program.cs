using System.Diagnostics;
using System.Globalization;
using Soak;

// Plays the whole game for an hour of its own time and says what grows.
double minutes = args.Length > 0 ? double.Parse(args[0], CultureInfo.InvariantCulture) : 60.0;
int seed = args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1;

const int MOST_RECORDS = 1000;

var folder = Directory.CreateTempSubdirectory("soak-");
var clock = new ManualClock();
var (middle, end) = (new Dictionary<string, int>(), new Dictionary<string, int>());
int complaints = 0, hubs = 0;
bool grows = false;
var server = args is [_, _, "samples"] ? new SampleServer(folder.CreateSubdirectory("server").FullName) : null;
using (server)
using (var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning, Clock = clock, DataFolder = folder.FullName }))
{
    Dice.State = (ulong)seed;
    Log.Written += line => complaints += line.Level >= LogLevel.Warning ? 1 : 0;
    Browser.Opener = _ => true;
    if (server is not null)
        Network.Kind = NetworkKind.Local;
    engine.Start(GameStart.With(server?.Servers ?? Servers.None).WithoutFilm());
    var child = new Child(seed, () =>
    {
        clock.Advance(1.0 / 30.0);
        engine.Step();

        // the game's time runs much faster than a server answers
        if (server is not null)
            SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0);
    });
    child.Press("ContinueButton", "MainMenu");
    Child.SeeEverything();
    if (args is [_, _, "reporting"])
        ReportToServerThatIsDown();
    Console.WriteLine("minute  process  managed  objects  components  files  threads  put on  things  complaints");
    var kinds = Look(child);
    while (clock.Seconds < 60.0 * minutes)
    {
        child.Play(deeds: 150);
        kinds = Look(child);
        double part = clock.Seconds / 60.0 / minutes;
        foreach (var (name, (count, _)) in kinds)
        {
            if (part > 5.0 / 6.0)
                end[name] = Math.Min(end.GetValueOrDefault(name, int.MaxValue), count);
            else if (part is > 1.0 / 3.0 and < 2.0 / 3.0)
                middle[name] = Math.Max(middle.GetValueOrDefault(name), count);
        }
    }
    hubs = child.Hubs;
    // what leaks has a quarter as much again by now; voices come and go with their languages
    foreach (var (name, (count, holder)) in kinds.OrderBy(kind => kind.Key, StringComparer.Ordinal))
    {
        int before = middle.GetValueOrDefault(name);
        if (end[name] <= before * 1.05 + 1.0)
            continue;
        grows = true;
        Console.WriteLine($"grows: {name}, from {before} to {count}, such as {holder}");
    }
}
Console.WriteLine($"{Directory.GetFiles(folder.FullName, "*.png", SearchOption.AllDirectories).Count(file => !file.Contains("content"))} pictures saved");
if (server is not null)
    Console.WriteLine($"{hubs} hubs seen");
foreach (var records in folder.GetFiles("records.jsonl", SearchOption.AllDirectories))
{
    int waiting = File.ReadLines(records.FullName).Count() - 1;
    grows |= waiting > MOST_RECORDS;
    Console.WriteLine($"{waiting} records wait in {records.Length >> 10} KB");
}
folder.Delete(recursive: true);
return grows || complaints > 0 ? 1 : 0;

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
    GC.Collect();
    GC.WaitForPendingFinalizers();
    GC.Collect();
    using var process = Process.GetCurrentProcess();
    long managed = GC.GetTotalMemory(false);
    int files = OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : process.HandleCount;
    var kinds = Census.Take();
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{clock.Seconds / 60.0,6:0.0}{process.WorkingSet64 >> 20,6} MB{managed / 1048576.0,6:0.0} MB{kinds["Vantor.SceneObject"].Count,9}{SceneObject.FindAll<Component>(true).Count,12}{files,7}{process.Threads.Count,9}{child.PutOn,8}{child.Things,8}{complaints,12}"));
    return kinds;
}
