/*
 * Runs the benches named on the command line, or all in the table when none is named. The same
 * program is also the child process that StartBench and PeakMemory start, through "play" and
 * "peak".
 */
using Bench;

var parts = new Dictionary<string, Action>
{
    ["ads"] = AdsBench.Report,
    ["album"] = AlbumBench.Report,
    ["analytics"] = AnalyticsBench.Report,
    ["badfilms"] = BadFilmsBench.Report,
    ["drawer"] = DrawerBench.Report,
    ["drawing"] = DrawingBench.Report,
    ["film"] = FilmBench.Report,
    ["hub"] = HubBench.Report,
    ["menus"] = MenuBench.Report,
    ["network"] = NetworkBench.Report,
    ["outside"] = OutsideBench.Report,
    ["photo"] = PhotoBench.Report,
    ["resizing"] = ResizingBench.Report,
    ["room"] = RoomBench.Report,
    ["servers"] = ServersBench.Report,
    ["settings"] = SettingsBench.Report,
    ["start"] = StartBench.Report,
    ["steps"] = StepsBench.Report,
    ["stickers"] = StickerBench.Report,
    ["widgets"] = WidgetsBench.Report,
};

// These modes return before the heading is printed, because the parent reads their output:
// StartBench parses each line as a number. "hour" is not in the table, so a run without arguments
// leaves it out.
switch (args)
{
    case ["play", .. var rest]:
        StartBench.PlayFromTheStart(rest is [var file] ? Servers.Read(file) : Servers.None);
        return;
    case ["peak", var type, var method, var path]:
        PeakMemory.Play(type, method, path);
        return;
    case ["hour"]:
        HourBench.Report();
        return;
}

Console.WriteLine($"{Environment.ProcessorCount} processors, {System.Runtime.InteropServices.RuntimeInformation.OSDescription}");
Console.WriteLine();
Console.WriteLine($"{"",-52}{"median",10}{"worst",10}{"garbage",12}");
foreach (string part in args.Length > 0 ? args : [.. parts.Keys])
    parts[part]();
