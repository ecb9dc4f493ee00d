using System.Text.Json;

namespace ContentBuilder;

/// <summary>
/// The pictures of the interface, "Art/UI/" + name. art/ui/parts.json lists atlases, whose pictures are "Art/UI/Atlas/name", and
/// pictures that fill a texture alone, and textures that the frame loads by a path of its own;
/// art/ui/scenes.json lists pictures that are put together from parts and dressed dolls.
/// </summary>
public sealed class Interface(Art art, ItemDrawings items)
{
    private const string ROOT = "ui/", PARTS = "ui/parts.json", SCENES = "ui/scenes.json";

    private static readonly JsonSerializerOptions s_Options = new(JsonSerializerDefaults.Web);
    private readonly Dictionary<string, string> m_Colors = art.Json("ui/palette.json").GetProperty("colors").Deserialize<Dictionary<string, string>>()!;

    public IEnumerable<Sheet> Sheets()
    {
        var parts = art.Json(PARTS);
        foreach (var atlas in parts.GetProperty("atlases").EnumerateObject())
            yield return new Sheet($"Art/UI/{atlas.Name}", [.. atlas.Value.EnumerateObject().Select(p => Part($"Art/UI/{atlas.Name}/{p.Name}", p.Value.GetString()!))]);
        foreach (var picture in parts.GetProperty("pictures").EnumerateObject())
            yield return new Sheet($"Art/UI/{picture.Name}", Part($"Art/UI/{picture.Name}", picture.Value.GetString()!) with { IsWhole = true });
        foreach (var texture in parts.GetProperty("textures").EnumerateObject())
            yield return new Sheet(texture.Name, Part(texture.Name, texture.Value.GetString()!) with { IsWhole = true });

        var scenes = art.Json(SCENES).Deserialize<Scenes>(s_Options)!;
        foreach (var (name, scene) in scenes.Pictures)
            yield return new Sheet($"Art/UI/{name}", new Drawing($"Art/UI/{name}", art.PathOf(SCENES), [.. scene.Layers.SelectMany(l => Layers(l, scenes.Dolls))])
            {
                Size = new(scene.Width, scene.Height),
                IsWhole = true,
            });
    }

    // "size=84" at the end of a recipe makes the picture that wide: for those that are shown larger than they are drawn.
    private Drawing Part(string path, string recipe)
    {
        var words = recipe.Split(" size=");
        var layer = new Layer(art.Fill(words[0], m_Colors, art.PathOf(PARTS), ROOT));
        var drawing = new Drawing(path, art.PathOf(PARTS), layer);
        if (words.Length == 1)
            return drawing;
        var scale = float.Parse(words[1]) / layer.Size.Width;
        return drawing with { Layers = [layer with { Scale = scale }], Size = new((int)(layer.Size.Width * scale), (int)Math.Ceiling(layer.Size.Height * scale)) };
    }

    private IEnumerable<Layer> Layers(ScenePart part, Dictionary<string, string[]> dolls)
    {
        var source = art.PathOf(SCENES);
        var layers = part.Doll is null ? [new Layer(art.Fill(part.Art, m_Colors, source, ROOT))]
            : items.Doll(dolls.GetValueOrDefault(part.Doll) ?? throw new ContentException(source, $"there is no doll '{part.Doll}'."), source);
        return layers.Select(l => l with { X = part.X, Y = part.Y, Scale = part.Scale });
    }

    private sealed record Scenes(Dictionary<string, string[]> Dolls, Dictionary<string, Scene> Pictures);

    private sealed record Scene(int Width, int Height, ScenePart[] Layers);

    private sealed record ScenePart(string Art = "", string? Doll = null, float X = 0, float Y = 0, float Scale = 1);
}
