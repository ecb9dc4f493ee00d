using System.IO.Enumeration;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>Operators write their privacy text from the tables in the development server's README, so those must name all that is sent.</summary>
public sealed class WhatLeavesTests
{
    // how the rows of the first table begin, and the head of the second
    private const string QUERY = "`Configurations`";
    private const string ACCOUNTS = "`Accounts`";
    private const string BATCH = "the address in the \"Amplitude\" document";
    private const string RECORDS = "The analytics hear";

    [Fact]
    public void The_page_for_operators_names_all_that_their_servers_get()
    {
        using var server = new TestServer();
        string home = Path.Combine(server.Folder, "game");
        Play(server, home, deeds: 15);

        // a second start, with a save file that somebody has changed
        foreach (string file in Directory.GetFiles(Path.Combine(home, "files", SaveManager.SAVE_FILE_DIRECTORY_NAME)))
            File.WriteAllText(file, File.ReadAllText(file).Replace("ABTest", "Changed"));
        Play(server, home, deeds: 0);

        var sent = server.Requests.SelectMany(NamesIn).ToHashSet();
        (string, string)[] landmarks = [(QUERY, "IsUserNew"), (ACCOUNTS, "content"), (RECORDS, "DEVICE_RAM"), (RECORDS, "gate_type"), (RECORDS, "eventType")];
        Assert.Empty(landmarks.Except(sent));

        string page = File.ReadAllText(Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "README.md")).ReplaceLineEndings("\n");
        string section = page.Split("\n## ").Single(part => part.StartsWith("What leaves the machine then", StringComparison.Ordinal));
        Assert.All(sent, entry => Assert.True(IsNamed(entry.Name, Part(section, entry.Place)), "The README doesn't tell operators of this."));
    }

    private static void Play(TestServer server, string home, int deeds)
    {
        using var game = new TestGame(home, server.Servers, showsFilm: true);
        var child = new Child(seed: 1, () => game.RunOnline(2 * TestEngine.FRAME));
        child.Arrive(deeds);
        if (deeds > 0)
            child.Play(deeds);

        // what waits goes within half a minute
        game.RunOnline(31);
    }

    private static bool IsNamed(string name, string text)
        => Regex.Matches(text, "`([^`]+)`").Any(named => FileSystemName.MatchesSimpleExpression(named.Groups[1].Value, name, ignoreCase: false));

    /// <summary>The row that begins so, or the whole table whose head does.</summary>
    private static string Part(string section, string place)
        => section.Split(place == RECORDS ? "\n\n" : "\n").SingleOrDefault(part => part.StartsWith("| " + place, StringComparison.Ordinal)) ?? "";

    /// <summary>Each with the place in the page that must name it.</summary>
    private static IEnumerable<(string Place, string Name)> NamesIn(TestServer.Request request)
    {
        var body = request.Body.Length > 0 ? JsonNode.Parse(request.Body) : null;
        string[] own = [.. request.Query.Keys, .. Members(body)];
        switch (request.Path)
        {
            case "/query":
                return At(QUERY, [.. own, .. Members(JsonNode.Parse(request.Query["ab"]))]);
            case "/live/login":
                var saved = body?["content"] is { } table ? JsonNode.Parse($"{table}")!["SaveKeys"]!.AsArray() : [];
                return At(ACCOUNTS, [.. own, .. saved.Select(entry => $"{entry!["KeyName"]}")]);
            case AnalyticsServer.PATH:
                var records = body!["records"]!.AsArray();
                var tables = records.Where(record => $"{record!["kind"]}" is "add" or "append").Select(record => $"{record!["name"]}").Where(name => name.Length > 0);
                return [.. At(BATCH, [.. own, .. records.SelectMany(Members)]), .. At(RECORDS, [.. tables, .. records.SelectMany(record => Members(record!["values"]))])];
            default:
                return request.Path.StartsWith("/content/", StringComparison.Ordinal) ? At("`Content`", own) : [("a row of its own", request.Path)];
        }

        static IEnumerable<string> Members(JsonNode? node) => node?.AsObject().Select(member => member.Key) ?? [];
        static IEnumerable<(string, string)> At(string place, string[] names) => names.Select(name => (place, name));
    }
}
