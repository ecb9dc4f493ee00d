using System.Text.Json;
using System.Text.Json.Serialization;

namespace Framework;

/// <summary>Somebody else's mark, such as a rating board's, and where a tap on it leads.</summary>
public readonly record struct ExternalLogo(bool Show, bool CanTap, string? Url, bool UseAgeGate)
{
    /// <summary>
    /// A document holds the logo as a text with JSON in it. None, and a warning, when it holds something else. What it leaves out is
    /// false, but the gate is then as with <paramref name="whenAbsent"/>.
    /// </summary>
    public static ExternalLogo? Read(JSONFile document, string key, ExternalLogo whenAbsent)
    {
        if (!document.ContainsKey(key))
            return whenAbsent;
        try
        {
            var logo = JsonConvert.Deserialize<Content>(document.Values[key] as string ?? "");
            foreach (var (name, _) in logo.Others ?? [])
                DocumentReading.Note(document.Values, key, path => $"Nothing reads \"{name}\" in the text of \"{path}\".");
            return new(logo.Show, logo.CanTap, logo.Url, logo.UseAgeGate ?? whenAbsent.UseAgeGate);
        }
        catch (JsonException)
        {
            DocumentReading.Note(document.Values, key, path => $"\"{path}\" must be a text that holds a JSON object; the logo stays as it was.");
            return null;
        }
    }

    private readonly record struct Content(bool Show, bool CanTap, string? Url, bool? UseAgeGate)
    {
        [JsonExtensionData]
        public Dictionary<string, JsonElement>? Others { get; init; }
    }
}
