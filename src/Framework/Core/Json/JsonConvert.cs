/*
 * Writes and reads typed records through System.Text.Json with one shared set of options, and
 * flattens a JSON text into a dictionary of paths. FlattenJson parses without those options;
 * Accumulate then walks the tree depth-first and fills the one dictionary that is passed down.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KorvoStudios.JsonUtilities;

/// <summary>JSON for typed records; <see cref="KorvoJson"/> is for documents without a fixed form.</summary>
public static class JsonConvert
{
    /// <summary>
    /// Shared because the serializer caches its type metadata in the options; they become read-only
    /// with their first use. Public fields count as members, and letter case is ignored in reading
    /// only.
    /// </summary>
    private static readonly JsonSerializerOptions s_Options = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        WriteIndented = true,
        IndentSize = 4,
        NewLine = "\n",
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static string Serialize(object? obj) => JsonSerializer.Serialize(obj, obj?.GetType() ?? typeof(object), s_Options);

    public static T? Deserialize<T>(string json) => JsonSerializer.Deserialize<T>(json, s_Options);

    /// <summary>Every value without children under its path, as in "a.b[0].c".</summary>
    public static Dictionary<string, JsonElement> FlattenJson(string json)
    {
        using var document = JsonDocument.Parse(json);
        // The clone outlives the document, which is disposed on return; elements taken from the
        // document itself would throw when read later.
        return Accumulate([], "", document.RootElement.Clone());
    }

    private static Dictionary<string, JsonElement> Accumulate(Dictionary<string, JsonElement> items, string path, JsonElement token)
    {
        if (token.ValueKind == JsonValueKind.Object && token.GetPropertyCount() > 0)
        {
            foreach (var member in token.EnumerateObject())
                Accumulate(items, path == "" ? member.Name : $"{path}.{member.Name}", member.Value);
        }
        else if (token.ValueKind == JsonValueKind.Array && token.GetArrayLength() > 0)
        {
            int index = 0;
            // For {"a":{"b":[true]}} the path grows from "a" to "a.b" to "a.b[0]".
            foreach (var element in token.EnumerateArray())
                Accumulate(items, $"{path}[{index++}]", element);
        }
        else
        {
            // Empty objects and arrays end up here too, so they stay visible in the result. When a
            // path occurs twice, the last value wins.
            items[path] = token;
        }
        return items;
    }
}
