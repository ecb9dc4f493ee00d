namespace Bench;

/// <summary>What a game without ads pays for being able to have them.</summary>
internal sealed class AdsBench : PlayedGame
{
    public static void Report()
    {
        using var bench = new AdsBench();
        bench.Run(seconds: 3);
        Table.Measure("1,000 events ask for an ad, none configured", 200, _ =>
        {
            for (int i = 0; i < 1000; i++)
                AdvertisementHelper.ShowTelemetryInterstitial("Play.Tapped", "LogEvent");
        });
        Table.Measure("title page while the play time is counted, a frame", 200, _ => bench.Step());
    }
}
