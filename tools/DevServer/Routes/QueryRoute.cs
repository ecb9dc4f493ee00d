/*
 * Answers GET /query, whose "s" is a JSON array of keys, each with or without a colon and the hash
 * of the copy that the caller holds. Answer reads the list, Find chooses a file for each key, and
 * Document reads, hashes and signs it. All of them go out in one object, after a list of the keys
 * in the order asked for. An edited file counts from the next request on, as no document is
 * cached.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace DevServer;

/// <summary>The data server: a signed document for each key that is asked for, read anew every time.</summary>
internal sealed class QueryRoute(Server server) : IRoute
{
    /// <summary>In a document, stands for the server's own address.</summary>
    private const string ADDRESS_MARK = "$ADDRESS";

    private const string HASH = ":hash";

    private static readonly string s_Shipped = Path.Combine(ServerOptions.Repository, "content", "configs", "Configs");

    public void Map(IEndpointRouteBuilder paths) => paths.MapGet("/query", context => Answer(context.Request.Query["s"]).ExecuteAsync(context));

    private IResult Answer(string? list)
    {
        if (ReadList(list) is not { } entries)
            return Results.Text("\"s\" must be a JSON array of keys.", statusCode: StatusCodes.Status400BadRequest);

        // the game takes the documents in this order, and one may depend on another
        var keys = new JsonArray();
        var answer = new JsonObject
        {
            ["IPLocationInfo"] = new JsonObject { ["country_iso_code"] = server.Options.Country, ["subdivision_1_name"] = "" },
            ["query"] = new JsonObject { ["s"] = keys },
        };
        var owners = new List<(string Owner, string Key)>();
        // Only the first colon splits, so "a:b" asks for "a" with the known hash "b". The filter
        // runs lazily, one entry at a time, and so sees what the loop has already added: a key
        // given twice is answered once, and none can replace "query" or "IPLocationInfo".
        foreach (string[] entry in entries.OfType<string>().Select(entry => entry.Split(':', 2)).Where(entry => !answer.ContainsKey(entry[0])))
        {
            var (owner, path) = Find(entry[0]);
            owners.Add((owner, entry[0]));
            keys.Add(entry[0]);
            answer[entry[0]] = Document(path, entry.ElementAtOrDefault(1));
        }
        // The descending order puts "yours" first and "none" last.
        server.Say("query: " + string.Join("; ", owners.GroupBy(entry => entry.Owner, entry => entry.Key, (owner, all) => $"{owner}: {string.Join(", ", all)}").OrderDescending()));
        return answer.AsAnswer();
    }

    /// <summary>Whose document goes out: a misspelt file name would otherwise pass for the operator's.</summary>
    private (string Owner, string? Path) Find(string key)
    {
        string name = key + ".json";
        return server.FindOwn("documents", name) is { } own ? ("yours", own)
            : server.FindSample("documents", name) is { } sample ? ("samples", sample)
            : (Server.FindIn(s_Shipped, key + "_GooglePlay.json") ?? Server.FindIn(s_Shipped, name)) is { } shipped ? ("shipped", shipped)
            : ("none", null);
    }

    /// <summary>
    /// A failure becomes the answer for this key alone, so the other documents still go out.
    /// </summary>
    private JsonNode Document(string? path, string? knownHash)
    {
        if (path is null)
            return new JsonObject { ["error"] = "There is no such document." };
        try
        {
            // The address goes in before the hash is taken, so a new port changes the hash of a
            // document that names it.
            string text = File.ReadAllText(path).Replace(ADDRESS_MARK, server.Address);
            var document = JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject
                ?? throw new JsonException("It is no JSON object.");
            // The hash covers the document without its own hash, so one that stands in the file
            // must go first.
            document.Remove(HASH);
            // Half of the SHA-256 is used: 16 of its 32 bytes, which make 32 hex digits.
            string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(document.ToAscii())), 0, 16);
            document[HASH] = hash;
            return hash == knownHash ? HASH + ":same" : server.Key.Sign(document.ToAscii());
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            server.Say($"{path} is not sent: {e.Message}");
            return new JsonObject { ["error"] = "The document cannot be read." };
        }
    }

    /// <summary>
    /// Null stands for text that is no array of strings, and for the JSON literal null. Single
    /// elements may be null, too; Answer drops them.
    /// </summary>
    private static string?[]? ReadList(string? list)
    {
        try
        {
            return JsonSerializer.Deserialize<string?[]>(list ?? "");
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
