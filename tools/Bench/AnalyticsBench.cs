namespace Bench;

/// <summary>Reporting in the running game: as shipped, then switched on towards a server that is down.</summary>
internal sealed class AnalyticsBench : PlayedGame
{
    private const string SWITCHED_ON = """{"Enabled": true, "TelemetryEnabled": true, "ApiKey": "bench", "ServerUrlOverride": "http://127.0.0.1:9/"}""";

    public static void Report()
    {
        using var bench = new AnalyticsBench();
        var parameters = new Dictionary<string, string> { ["pack"] = "Garden", ["category"] = "Dresses", ["name"] = "Garden_Clothing_Dresses_01" };
        bench.Run(seconds: 5);
        Table.Measure("the game at rest, reporting off", 200, _ => bench.Step());
        Table.Measure("100 events, reporting off", 100, _ => Log(parameters));

        Network.Kind = NetworkKind.Local;
        AmplitudeWrapper.Configuration.LoadFromJsonString(SWITCHED_ON);
        bench.Run(seconds: 5);
        Table.Measure("100 events, reporting on", 100, _ => Log(parameters));

        // without a network no try falls into the measurement
        Network.Kind = NetworkKind.None;
        Table.Measure("the game at rest, 1,000 records waiting", 200, _ => bench.Step());
    }

    private static void Log(Dictionary<string, string> parameters)
    {
        for (int i = 0; i < 100; i++)
            KorvoTelemetry.LogEvent("Play.Tapped", parameters);
    }
}
