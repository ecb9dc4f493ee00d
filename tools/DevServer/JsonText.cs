using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace DevServer;

internal static class JsonText
{
    /// <summary>Escapes no more than JSON needs.</summary>
    public static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>On one line, with every character beyond ASCII as an escape.</summary>
    public static string ToAscii(this JsonNode node)
        => string.Concat(node.ToJsonString(Plain).Select(c => char.IsAscii(c) ? c.ToString() : $"\\u{(int)c:x4}"));

    public static IResult AsAnswer(this JsonNode node) => Results.Text(node.ToJsonString(Plain), "application/json; charset=utf-8");
}
