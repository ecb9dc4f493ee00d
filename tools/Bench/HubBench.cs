/*
 * Times how long a prepared hub takes from the request until it is showing, for three locations,
 * and then its frames. A development server on a temporary folder supplies the content, and the
 * game must stand at the landing page with its advertisements ready before Show is used. Show
 * closes the last hub and preloads the next outside the measurement, then times the showing alone.
 */
using DevServer;

namespace Bench;

/// <summary>From the request for a hub that lies ready to its first picture, and its frames after that.</summary>
internal sealed class HubBench(Servers servers) : PlayedGame(servers)
{
    private const string GRID = "BenchHubButton";

    public static void Report()
    {
        var folder = Directory.CreateTempSubdirectory("bench-");
        using (var server = new Server(new ServerOptions { DataFolder = folder.FullName, Port = 0, Say = _ => { } }))
        {
            server.Start();
            using var game = new HubBench(Servers.Read(server.ServersFile));
            bool isReady = false;
            AdvertisementHelper.AdvertisementsReady += () => isReady = true;
            game.StepUntil(() => isReady && FlowManager.Instance is { IsBusy: false, CurrentView.Key: "LANDING_PAGE" });
            AdvertisementHelper.PassAdvertisementWarning();
            AdvertisementHelper.GetAdWrapper<KorvoNetworkHubWrapper>()!.Configuration!.AddLocation(
                new() { Enabled = true, Location = GRID, Type = nameof(AdConfig.AdType.HubButton), PaidFrequency = -1 });
            foreach (var (name, location) in new[] { ("poster", "Launch"), ("film", "HomeButton"), ("grid", GRID) })
            {
                Table.Report($"a prepared {name}, until it is seen", [.. Enumerable.Range(0, 7).Select(_ => game.Show(location))], null);
                game.Run(seconds: 1);
                // The hub from the last Show is still open here; the next Show closes it.
                Table.Measure($"the {name}, a frame", 100, _ => game.Step());
            }
        }
        folder.Delete(recursive: true);
    }

    private double Show(string location)
    {
        KorvoNetworkHubAdService.MoreKorvoAdService?.MoreKorvoHub?.OnClosePressed();
        AdvertisementHelper.PreloadAdvertisement(location, true);
        // Preloading has to be over, or the rest of it would fall into the measured time.
        StepUntil(() => AdvertisementHelper.CurrentProcessingAdService is null);
        return Table.MillisecondsOf(() =>
        {
            AdvertisementHelper.ShowAdvertisement(location, 0f, "", true);
            StepUntil(() => KorvoNetworkHubAdService.MoreKorvoHubIsShowing);
        });
    }

    private void StepUntil(Func<bool> condition)
    {
        while (!condition())
        {
            // Waits, without a time limit, until UnderWay is zero, so that the frame finds that
            // work done. Within Show's measurement this waiting counts too.
            SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0);
            Step();
        }
    }
}
