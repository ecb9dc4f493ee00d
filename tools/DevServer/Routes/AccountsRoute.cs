/*
 * Answers GET and PUT on one path from a table of accounts that is loaded once and held in memory.
 * A GET finds, joins or creates an account for an installation; a PUT reads or updates the named
 * tables of an account. Both work under a lock on m_Accounts, and each change is written to
 * accounts.json before the answer is returned.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Table = System.Collections.Generic.Dictionary<string, System.Text.Json.Nodes.JsonObject>;

namespace DevServer;

/// <summary>The accounts service: which installations share an account, and the values that they have sent.</summary>
internal sealed class AccountsRoute : IRoute
{
    private const string PATH = "/live/login";

    /// <summary>
    /// An explicit null for a non-nullable property is a JsonException and so a bad request, while
    /// a property left out takes its default from the record.
    /// </summary>
    private static readonly JsonSerializerOptions s_Wire = new(JsonSerializerDefaults.Web) { RespectNullableAnnotations = true };

    private readonly Server m_Server;
    private readonly string m_File;

    /// <summary>By their public ids.</summary>
    private readonly Dictionary<string, Account> m_Accounts;

    public AccountsRoute(Server server)
    {
        m_Server = server;
        m_File = Path.Combine(server.Options.DataFolder, "accounts.json");
        // No file, or one that holds only null, gives an empty table. Broken JSON throws instead,
        // so the next Keep cannot overwrite it with an empty one.
        m_Accounts = (File.Exists(m_File) ? JsonSerializer.Deserialize<Dictionary<string, Account>>(File.ReadAllText(m_File)) : null) ?? [];
    }

    public void Map(IEndpointRouteBuilder paths)
    {
        paths.MapGet(PATH, context => Get(context.Request.Query).ExecuteAsync(context));
        paths.MapPut(PATH, async context => await (await Put(context.Request.Body)).ExecuteAsync(context));
    }

    private IResult Get(IQueryCollection query)
    {
        // A parameter that is absent reads as an empty text, so a validate without a private id
        // ends in the bad request below.
        string publicId = query["userId"].ToString();
        lock (m_Accounts)
        {
            return query["operation"].ToString() switch
            {
                "validate" when query["privateId"].ToString() is { Length: > 0 } privateId
                    => Results.Text(Validate(publicId, privateId, mayCreate: query["canAssignNewId"] == "True")),
                "doesidexist" => Results.Text(m_Accounts.ContainsKey(publicId) ? "true" : "false"),
                _ => Results.BadRequest(),
            };
        }
    }

    private async Task<IResult> Put(Stream body)
    {
        Question? question;
        Content? content;
        try
        {
            question = await JsonSerializer.DeserializeAsync<Question>(body, s_Wire);
            // The content is JSON inside a JSON string, so it is parsed a second time. An empty
            // text is not JSON and lands in the catch as well.
            content = JsonSerializer.Deserialize<Content>(question?.Content ?? "", s_Wire);
        }
        catch (JsonException)
        {
            return Results.BadRequest();
        }
        // An entry that is null or has no name refuses the whole request, as entries are stored by
        // name. An empty list passes: for a read it means the whole table.
        if (question is null || content?.SaveKeys is not { } entries || entries.Any(entry => NameOf(entry) == ""))
            return Results.BadRequest();

        lock (m_Accounts)
        {
            if (!m_Accounts.TryGetValue(question.UserId, out var account))
                return Results.NotFound();
            // The order of the two update arms matters: only an installation that belongs to the
            // account gets past the first, others fall to the 403.
            return question.Operation switch
            {
                "read" => Read(account, question.TableName, [.. entries.Select(NameOf)]),
                "update" when account.PrivateIds.Contains(question.PrivateId) => Update(account, question.TableName, entries),
                "update" => Results.StatusCode(StatusCodes.Status403Forbidden),
                _ => Results.BadRequest(),
            };
        }
    }

    /// <summary>The public id of the installation's account; empty when it has none and gets none.</summary>
    private string Validate(string publicId, string privateId, bool mayCreate)
    {
        // An installation that already belongs to an account stays there, whatever public id it
        // sends. When nothing matches, the default pair has a null key and the pattern fails.
        if (m_Accounts.FirstOrDefault(known => known.Value.PrivateIds.Contains(privateId)).Key is { } own)
            return own;
        bool isJoining = m_Accounts.ContainsKey(publicId);
        if (!isJoining)
        {
            if (!mayCreate)
                return "";
            // The unknown id that was sent is dropped for a new one, and the caller learns it from
            // the answer.
            publicId = Guid.NewGuid().ToString();
            m_Accounts[publicId] = new Account([], []);
        }
        m_Accounts[publicId].PrivateIds.Add(privateId);
        Keep();
        m_Server.Say(isJoining ? "accounts: an installation has joined an account" : "accounts: a new account");
        return publicId;
    }

    /// <param name="keys">None: all that the table holds.</param>
    private IResult Read(Account account, string name, List<string> keys)
    {
        m_Server.Say($"accounts: {name} is read");
        // A table that does not exist reads as empty and is not created.
        var table = account.Tables.GetValueOrDefault(name) ?? [];
        return Answer(name, table.Values.Where(entry => keys.Count == 0 || keys.Contains(NameOf(entry))));
    }

    private IResult Update(Account account, string name, List<JsonObject> entries)
    {
        // Keeps a table that is already there. Each entry then replaces the former one of its name
        // as a whole, without merging fields; of two with the same name in one request the last
        // stays.
        account.Tables.TryAdd(name, []);
        foreach (var entry in entries)
            account.Tables[name][NameOf(entry)] = entry;
        Keep();
        m_Server.Say($"accounts: {name} has new values for {string.Join(", ", entries.Select(NameOf))}");
        return Answer(name, entries);
    }

    /// <summary>
    /// Writes all accounts, not just the changed one. The callers hold the lock, so the table
    /// cannot change meanwhile.
    /// </summary>
    private void Keep() => Server.Replace(m_File, JsonSerializer.Serialize(m_Accounts, new JsonSerializerOptions(JsonText.Plain) { WriteIndented = true }));

    /// <summary>
    /// Only a JSON string counts as a name; a number, an object or a missing KeyName gives an empty
    /// text.
    /// </summary>
    private static string NameOf(JsonObject? entry) => entry?["KeyName"] is JsonValue name && name.TryGetValue(out string? text) ? text : "";

    /// <summary>
    /// A JsonNode can have only one parent. Without the copies the stored entries would belong to
    /// this array, and the next answer with them would throw.
    /// </summary>
    private static IResult Answer(string name, IEnumerable<JsonObject> entries)
        => new JsonObject { ["TableName"] = name, ["SaveKeys"] = new JsonArray([.. entries.Select(entry => entry.DeepClone())]) }.AsAnswer();

    private sealed record Account(List<string> PrivateIds, Dictionary<string, Table> Tables);

    private sealed record Question(string Operation = "", string UserId = "", string PrivateId = "", string TableName = "", string Content = "");

    private sealed record Content(List<JsonObject>? SaveKeys);
}
