using System.Text.Json;

namespace Vantor;

internal enum RecordKind { Event, Set, SetOnce, Add, Append }

/// <summary>An event, or a change of the user's properties. It is the same JSON object in the file and in a batch.</summary>
/// <param name="Name">The event's; for a change, the property that takes the values as a whole, or empty when each value names its own.</param>
/// <param name="Values">Never changed again, so any thread may read them.</param>
internal sealed record AnalyticsRecord(RecordKind Kind, string Name, KeyValuePair<string, string>[] Values, DateTime Time)
{
    private static readonly string[] s_Kinds = ["event", "set", "setOnce", "add", "append"];

    /// <summary>Only ever grows, from run to run too: by it the server knows a record that it has seen.</summary>
    public long Number { get; init; }

    /// <summary>When the session began, in Unix milliseconds.</summary>
    public long Session { get; init; }

    public void WriteTo(Utf8JsonWriter json)
    {
        json.WriteStartObject();
        json.WriteNumber("number", Number);
        json.WriteString("time", Time);
        json.WriteNumber("session", Session);
        json.WriteString("kind", s_Kinds[(int)Kind]);
        json.WriteString("name", Name);
        json.WriteStartObject("values");
        foreach (var (key, value) in Values)
            json.WriteString(key, value);
        json.WriteEndObject();
        json.WriteEndObject();
    }

    /// <summary>Throws when a member is missing or of another kind.</summary>
    public static AnalyticsRecord Read(JsonElement json)
    {
        int kind = Array.IndexOf(s_Kinds, json.GetProperty("kind").GetString());
        if (kind < 0)
            throw new JsonException("The record is of no known kind.");
        var values = json.GetProperty("values").EnumerateObject().Select(value => KeyValuePair.Create(value.Name, value.Value.GetString() ?? ""));
        return new((RecordKind)kind, json.GetProperty("name").GetString() ?? "", [.. values], json.GetProperty("time").GetDateTime())
        {
            Number = json.GetProperty("number").GetInt64(),
            Session = json.GetProperty("session").GetInt64(),
        };
    }
}
