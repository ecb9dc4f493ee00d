using System.Text.Json;

namespace ContentBuilder;

/// <summary>The pictures of the interface, listed in art/ui/parts.json: atlases by name, and pictures that fill a texture alone.</summary>
public static class Interface
{
    private const string PARTS = "ui/parts.json";

    public static IEnumerable<Sheet> Sheets(Art art)
    {
        var parts = art.Json(PARTS);
        var source = art.PathOf(PARTS);
        var colors = art.Json("ui/palette.json").GetProperty("colors").Deserialize<Dictionary<string, string>>()!;
        foreach (var atlas in parts.GetProperty("atlases").EnumerateObject())
            yield return new Sheet($"Art/UI/{atlas.Name}", [.. atlas.Value.EnumerateObject().Select(p => Part($"Art/UI/{atlas.Name}/{p.Name}", p.Value))]);
        foreach (var picture in parts.GetProperty("pictures").EnumerateObject())
            yield return new Sheet($"Art/UI/{picture.Name}", [Part($"Art/UI/{picture.Name}", picture.Value)]);

        Drawing Part(string path, JsonElement recipe) => new(path, art.Fill(recipe.GetString()!, colors, source, "ui/"), source);
    }
}
