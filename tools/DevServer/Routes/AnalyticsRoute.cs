/*
 * Keeps each new record both in a file of JSON lines and in memory, where events are listed and
 * properties are held by user. The constructor replays the file through Apply, the method that
 * live records take too, so a restart rebuilds the same state. A posted batch is parsed and
 * checked for its kinds and its key; then, under m_Lock, the records not seen before are appended
 * to the file and applied in order.
 */
using System.Collections.Immutable;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Properties = System.Collections.Immutable.ImmutableSortedDictionary<string, System.Text.Json.Nodes.JsonNode>;

namespace DevServer;

/// <summary>Takes the game's batches of events and property changes, and lists them. It never looks at who has sent one.</summary>
internal sealed class AnalyticsRoute : IRoute
{
    private const string PATH = "/analytics";

    /// <summary>Some events name the installation. That is listed, but not printed.</summary>
    private const string ID_PARAMETER = "korvoID";

    /// <summary>
    /// Apply handles append as its default case, so a kind added here without an arm of its own
    /// there would be treated as append.
    /// </summary>
    private static readonly string[] s_Kinds = ["event", "set", "setOnce", "add", "append"];

    /// <summary>
    /// A property that is missing, or null where that is not allowed, makes the parse fail, so such
    /// a batch is refused and such a line of the file is skipped.
    /// </summary>
    private static readonly JsonSerializerOptions s_Wire = new(JsonSerializerDefaults.Web)
    {
        Encoder = JsonText.Plain.Encoder,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    private readonly Server m_Server;
    private readonly string m_File;
    /// <summary>
    /// Guards the three collections below and, while requests are served, the order of lines in the
    /// file.
    /// </summary>
    private readonly Lock m_Lock = new();
    /// <summary>
    /// Numbers count per user, so the same number from two users is two records.
    /// </summary>
    private readonly HashSet<(string User, long Number)> m_Seen = [];
    private readonly List<Event> m_Events = [];
    private readonly Dictionary<string, Properties> m_Properties = [];

    public AnalyticsRoute(Server server)
    {
        m_Server = server;
        m_File = Path.Combine(server.Options.DataFolder, "analytics.jsonl");

        // written anew, since an older server left it open to everybody
        string kept = File.Exists(m_File) ? File.ReadAllText(m_File) : "";
        Server.Replace(m_File, kept);
        foreach (string line in kept.Split('\n'))
        {
            // the last line may be cut off; the game had no answer then, and sends it again
            if (Read<Entry>(line) is { } entry && m_Seen.Add((entry.User, entry.Record.Number)))
                Apply(entry.User, entry.Record);
        }
    }

    public void Map(IEndpointRouteBuilder paths)
    {
        paths.MapPost(PATH, async context => await Receive(await new StreamReader(context.Request.Body).ReadToEndAsync()).ExecuteAsync(context));
        paths.MapGet(PATH + "/events", context => List(m_Events).ExecuteAsync(context));
        paths.MapGet(PATH + "/properties", context => List(m_Properties).ExecuteAsync(context));
    }

    private IResult Receive(string body)
    {
        // One record that is null or of an unknown kind refuses the whole batch. An empty list of
        // records passes and changes nothing.
        if (Read<Batch>(body) is not { User.Length: > 0 } batch || !batch.Records.All(record => s_Kinds.Contains(record?.Kind)))
            return Results.BadRequest();
        if (!IsKnownKey(batch.Key))
        {
            m_Server.Say("analytics: a batch is refused, its key is not that of the document Amplitude");
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        }

        lock (m_Lock)
        {
            // Removes repeats within the batch first, then what came earlier: with 7 already seen,
            // 7, 8, 8 leaves one 8.
            var news = batch.Records.DistinctBy(record => record.Number).Where(record => !m_Seen.Contains((batch.User, record.Number))).ToList();
            // The line break goes before each record, so a line that was cut off is closed and
            // cannot spoil the next one. The file comes before the memory: if writing throws,
            // nothing is marked as seen and the batch can be sent again.
            Server.Append(m_File, string.Concat(news.Select(record => "\n" + JsonSerializer.Serialize(new Entry(batch.User, record), s_Wire))));
            foreach (var record in news)
            {
                m_Seen.Add((batch.User, record.Number));
                Apply(batch.User, record);
                if (record.Kind == "event")
                    m_Server.Say(string.Join(' ', ["analytics:", record.Name, .. record.Values.Where(value => value.Key != ID_PARAMETER).Select(value => $"{value.Key}={value.Value}")]));
            }
        }
        // A batch of nothing but repeats gets the same answer as a new one.
        return Results.NoContent();
    }

    /// <summary>Those that this server hands out. With reporting switched off that is none, and running games report until their next start.</summary>
    private bool IsKnownKey(string key)
    {
        // Read for each batch, so a changed document counts without a restart.
        var document = m_Server.FindFile("documents", "Amplitude.json") is { } path ? JsonNode.Parse(File.ReadAllText(path)) : null;
        string?[] known = [document?["ApiKey"]?.ToString(), document?["InternalDevApiKey"]?.ToString()];
        return key.Length > 0 && (known.Contains(key) || known.All(string.IsNullOrEmpty));
    }

    private void Apply(string user, Record record)
    {
        var properties = m_Properties.GetValueOrDefault(user) ?? Properties.Empty.WithComparers(StringComparer.Ordinal);
        if (record.Kind == "event")
        {
            // The event holds the properties as they are now. The dictionary is immutable, so
            // later records put a new one into m_Properties and leave this one alone.
            m_Events.Add(new(user, record.Number, record.Time, record.Session, record.Name, record.Values, properties));
            return;
        }

        // earlier events keep the properties of their moment, so a value is replaced, never changed
        var values = record.Values.Select(value => KeyValuePair.Create(value.Key, (JsonNode)(value.Value ?? "")));
        // AddTo and Append change their node in place. Without the copy they would also change
        // what earlier events hold.
        var before = properties.GetValueOrDefault(record.Name)?.DeepClone();
        // An add without a name sums properties of the user directly: 3 and an amount of 5 give 8.
        // With a name it sums inside the object held under that name, and a former value that is
        // no object gives way to an empty one. SetOnce leaves present keys as they are.
        m_Properties[user] = record.Kind switch
        {
            "set" => properties.SetItems(values),
            "setOnce" => properties.SetItems(values.Where(value => !properties.ContainsKey(value.Key))),
            "add" when record.Name.Length == 0
                => properties.SetItems(values.Select(value => KeyValuePair.Create(value.Key, Sum(properties.GetValueOrDefault(value.Key), value.Value)))),
            "add" => properties.SetItem(record.Name, values.Aggregate(before as JsonObject ?? [], AddTo)),
            _ => properties.SetItem(record.Name, Append(before as JsonArray ?? [], record.Values)),
        };
    }

    private static JsonObject AddTo(JsonObject table, KeyValuePair<string, JsonNode> amount)
    {
        // A key not yet in the table reads as null and counts as 0. The sum is stored as text,
        // like the values that are set.
        table[amount.Key] = Sum(table[amount.Key], amount.Value);
        return table;
    }

    private static JsonArray Append(JsonArray list, Dictionary<string, string?> values)
    {
        // All values of the record become one element, an object, and not one element each.
        list.Add(JsonSerializer.SerializeToNode(values));
        return list;
    }

    /// <summary>What is no number counts as 0.</summary>
    private static JsonNode Sum(params JsonNode?[] numbers)
        => numbers.Sum(number => double.TryParse(number?.ToString(), CultureInfo.InvariantCulture, out double value) ? value : 0).ToString(CultureInfo.InvariantCulture);

    private IResult List(object content)
    {
        // Turning the live collections into text must not overlap with a batch that adds to them,
        // or the enumeration could throw.
        lock (m_Lock)
            return JsonSerializer.SerializeToNode(content, s_Wire)!.AsAnswer();
    }

    /// <summary>
    /// Null stands for broken JSON and for the literal null alike; the empty first line of the file
    /// ends here too.
    /// </summary>
    private static T? Read<T>(string text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, s_Wire);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private sealed record Batch(string Key, string User, List<Record> Records);

    private sealed record Record(long Number, DateTime Time, long Session, string Kind, string Name, Dictionary<string, string?> Values);

    /// <summary>
    /// One line of the file. It repeats the user, which a batch names only once.
    /// </summary>
    private sealed record Entry(string User, Record Record);

    private sealed record Event(string User, long Number, DateTime Time, long Session, string Name, Dictionary<string, string?> Parameters, Properties Properties);
}
