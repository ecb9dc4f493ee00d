/*
 * Measures how much memory misbehaving servers add to the opening screens. For each of its two
 * tables, Compare first plays against an untouched development server as the baseline, then once
 * per case, and Serve gives every playing a fresh server and data folder. The game itself runs in
 * a child process: PeakMemory starts it, and it calls PlayWhatComes or PlayAll by name with the
 * path of the servers file.
 */
using DevServer;

namespace Bench;

/// <summary>The title page with its drawer, then a poster, a film and the grid, while the servers do their worst.</summary>
internal sealed class OutsideBench(Servers servers) : PlayedGame(servers)
{
    private const string GRID = "BenchHubButton";

    public static void Report()
    {
        Compare("servers beyond the limits", PlayWhatComes, BadServers.BeyondTheLimits);
        Compare("servers at the limits", PlayAll, BadServers.AtTheLimits);
    }

    private static void Compare(string title, Action<string> play, (string Name, Action<Server> Misbehave)[] cases)
    {
        PeakMemory? memory = null;
        Serve(_ => { }, servers => memory = new(title, play, servers));
        foreach (var (name, misbehave) in cases)
            Serve(misbehave, servers => memory?.Compare(name, servers));
    }

    private static void Serve(Action<Server> prepare, Action<string> measure)
    {
        var folder = Directory.CreateTempSubdirectory("bench-");
        using (var server = new Server(new ServerOptions { DataFolder = folder.FullName, Port = 0, Say = _ => { } }))
        {
            prepare(server);
            server.Start();
            measure(server.ServersFile);
        }
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// PeakMemory takes only static methods, and the child process finds them by name and a single
    /// string parameter, so neither a lambda nor a second parameter would do here.
    /// </summary>
    private static void PlayWhatComes(string serversFile) => Play(serversFile, mustShowAll: false);

    private static void PlayAll(string serversFile) => Play(serversFile, mustShowAll: true);

    private static void Play(string serversFile, bool mustShowAll)
    {
        using var game = new OutsideBench(Servers.Read(serversFile));
        game.RunOnline(seconds: 6);
        AdvertisementHelper.PassAdvertisementWarning();
        AdvertisementHelper.GetAdWrapper<KorvoNetworkHubWrapper>()?.Configuration?.AddLocation(
            new() { Enabled = true, Location = GRID, Type = nameof(AdConfig.AdType.HubButton), PaidFrequency = -1 });
        foreach (string location in new[] { "Launch", "HomeButton", GRID })
        {
            AdvertisementHelper.PreloadAdvertisement(location, true);
            game.RunOnline(seconds: 1);
            AdvertisementHelper.ShowAdvertisement(location, 0f, "", true);
            game.RunOnline(seconds: 1);
            // The exception ends the child process before it writes a peak, so PeakMemory marks
            // the case as not played to its end.
            if (mustShowAll && !KorvoNetworkHubAdService.MoreKorvoHubIsShowing)
                throw new InvalidOperationException($"Nothing is shown at '{location}': the server's answers were refused, so they prove nothing.");
            KorvoNetworkHubAdService.MoreKorvoAdService?.MoreKorvoHub?.OnClosePressed();
        }

        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
        game.RunOnline(seconds: 2);
        if (FlowManager.Instance.CurrentView?.Key != "MAIN_MENU")
            throw new InvalidOperationException("The game has not gone on to the main menu.");
    }

    private void RunOnline(int seconds)
    {
        // Six seconds are at least 360 frames, and more follow while a request is active. If an
        // answer never comes, the loop goes on until PeakMemory's time limit ends the process.
        for (int i = 0; i < 60 * seconds || KorvoNetworkContentProvider.ActiveRequestsCount > 0; i++)
            StepAndWait();
    }
}
