using System.Text.Json.Nodes;

namespace Game;

/// <summary>What the development server lists of the reports that it got.</summary>
internal static class AnalyticsServer
{
    public const string PATH = "/analytics";
    public const string KEY = "sample-key";

    extension(TestServer server)
    {
        /// <summary>The bodies of all batches, the failed ones too.</summary>
        public List<JsonNode> Batches => [.. server.Requests.Where(request => request.Path == PATH).Select(request => JsonNode.Parse(request.Body)!)];

        public List<JsonNode> Events => [.. List(server, "events").AsArray().OfType<JsonNode>()];

        public List<string> EventNames => [.. server.Events.Select(entry => entry["name"]!.ToString())];

        /// <summary>Of its only user.</summary>
        public JsonNode Properties => List(server, "properties").AsObject().Single().Value!;
    }

    private static JsonNode List(TestServer server, string what)
    {
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        using var answer = client.Send(new(HttpMethod.Get, $"{server.Address}{PATH}/{what}"));
        return JsonNode.Parse(answer.EnsureSuccessStatusCode().Content.ReadAsStream())!;
    }
}
