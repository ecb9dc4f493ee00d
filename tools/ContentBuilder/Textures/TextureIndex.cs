using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace ContentBuilder;

/// <summary>
/// Writes pictures.json, the list of all textures and of the pictures on them:
/// <code>
/// { "textures": [
///   { "path": "Art/UI/Menu", "width": 902, "height": 880, "files": ["Art/UI/Menu.3f2a90c1@1x.png", "Art/UI/Menu.3f2a90c1@2x.png"], "pictures": [
///     { "path": "Art/UI/Menu/play-up", "x": 2, "y": 2, "width": 412, "height": 446, "left": 4, "top": 3, "fullWidth": 420, "fullHeight": 452 },
///     …
/// </code>
/// The first file has one pixel a unit, the second has two, and that of a thing to be picked up has a third with three. All numbers are
/// units, y down.
/// A picture is the rectangle x, y, width, height of its texture. Transparent edges were cut off: of the whole
/// picture, fullWidth × fullHeight, it covers the part that begins at left, top. Its pivot is the middle of the whole picture unless
/// "pivot" [x, y] says otherwise. "border" [left, top, right, bottom] are the margins that keep their size when it is stretched.
/// "outline" [x, y, x, y …] is the shape by which it is touched, measured in the whole picture like the pivot.
/// A picture that has its texture for itself has the texture's path. Pictures of an atlas keep the order in which they were authored.
/// </summary>
public static class TextureIndex
{
    public const string FileName = "pictures.json";

    private static readonly JsonSerializerOptions s_Options = new(JsonSerializerDefaults.Web)
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static Dictionary<string, Texture> Read(string file)
    {
        if (!File.Exists(file))
            return [];
        try
        {
            return JsonSerializer.Deserialize<Content>(File.ReadAllBytes(file), s_Options)!.Textures.ToDictionary(t => t.Path);
        }
        catch (JsonException)
        {
            return []; // of another version: everything is made anew
        }
    }

    public static void Write(string file, IEnumerable<Texture> textures)
    {
        var lines = textures.OrderBy(t => t.Path, StringComparer.Ordinal).Select(t => JsonSerializer.Serialize(t, s_Options));
        LooseFiles.Write(file, Encoding.UTF8.GetBytes("{\"textures\":[\n" + string.Join(",\n", lines) + "\n]}\n"));
    }

    private sealed record Content(Texture[] Textures);
}

public sealed record Texture(string Path, int Width, int Height, string[] Files, Picture[] Pictures);

public sealed record Picture(string Path, int X, int Y, int Width, int Height, int Left, int Top, int FullWidth, int FullHeight, int[]? Pivot = null, int[]? Border = null, int[]? Outline = null);
