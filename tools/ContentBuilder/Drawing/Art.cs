using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;

namespace ContentBuilder;

/// <summary>
/// The drawings. A recipe is one line, "tops/tee a=cream b=leaf pattern=dots ink=rose": a drawing and the values
/// for its placeholders. A value is a colour name, a colour, or a piece of drawing that is put in as text.
/// </summary>
public sealed partial class Art(string folder)
{
    private readonly ConcurrentDictionary<string, string?> m_Texts = new();

    public string PathOf(string file) => Path.Combine(folder, file);

    /// <summary>Whether the recipe's drawing has this part.</summary>
    public bool Has(string recipe, string part) => Text($"{recipe.Split(' ')[0]}{part}.svg") is not null;

    public JsonElement Json(string file)
    {
        var text = Text(file) ?? throw new ContentException(PathOf(file), "is missing.");
        try
        {
            return JsonDocument.Parse(text).RootElement;
        }
        catch (JsonException e)
        {
            throw new ContentException(PathOf(file), $"cannot be read: {e.Message}");
        }
    }

    /// <summary>The SVG text of a recipe.</summary>
    /// <param name="root">folder below art/ that its drawings lie in, with "/", or nothing</param>
    /// <param name="part">end of the file's name, for drawings of several parts</param>
    /// <param name="source">file that holds the recipe, for error messages</param>
    /// <param name="isWorn">drawn for the doll, not as a thing that lies by itself</param>
    public string Fill(string recipe, IReadOnlyDictionary<string, string> colors, string source, string root = "", string part = "", bool isWorn = false)
    {
        var words = recipe.Split(' ');
        var file = $"{root}{words[0]}{part}.svg";
        var text = Text(file) ?? throw new ContentException(source, $"'{recipe}' asks for the drawing {PathOf(file)}, which does not exist.");
        var values = new Dictionary<string, string>(colors) { ["style"] = Text("style.css") ?? "", ["pattern"] = "<pattern id=\"pattern\"/>" };
        values["cast"] = isWorn ? ".2" : "0"; // shadows on the body
        values["worn"] = isWorn ? "1" : "0";
        values["alone"] = isWorn ? "0" : "1";
        foreach (var word in words.Skip(1))
        {
            if (word.Split('=') is not [var name, { Length: > 0 } value])
                throw new ContentException(source, $"'{recipe}': '{word}' should read name=value.");
            values[name] = name == "pattern" ? Text($"patterns/{value}.svg") ?? throw new ContentException(source, $"'{recipe}' asks for the pattern {PathOf($"patterns/{value}.svg")}, which does not exist.")
                : value[0] == '#' ? value
                : Text($"{root}{name}s/{value}.svg") ?? colors.GetValueOrDefault(value) ?? throw new ContentException(source, Directory.Exists(PathOf($"{root}{name}s"))
                    ? $"'{recipe}' asks for the drawing {PathOf($"{root}{name}s/{value}.svg")}, which does not exist."
                    : $"'{recipe}': '{value}' is no colour of the palette, which has {string.Join(", ", colors.Keys.Order(StringComparer.Ordinal))}.");
        }
        // again and again, because the style, the patterns and the pieces have placeholders too
        while (text.Contains("{{"))
            text = Placeholder().Replace(text, m => values.GetValueOrDefault(m.Groups[1].Value) ?? throw new ContentException(source, $"'{recipe}' gives no value for {m.Value} of {PathOf(file)}."));
        return text;
    }

    private string? Text(string file) => m_Texts.GetOrAdd(file, Read);

    private string? Read(string file)
    {
        string path = PathOf(file);
        if (!File.Exists(path))
            return null;
        string text = File.ReadAllText(path);
        if (file.EndsWith(".svg", StringComparison.Ordinal))
            Check(text, path);
        return text;
    }

    // Before it is filled: only here does the fault have a file and a line. A pattern may have several roots, and some programs
    // begin a drawing with its document type.
    private static void Check(string svg, string path)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(svg), new() { ConformanceLevel = ConformanceLevel.Auto, DtdProcessing = DtdProcessing.Parse, XmlResolver = null });
            while (reader.Read())
            {
            }
        }
        catch (XmlException e)
        {
            throw new ContentException(path, $"is no valid SVG: {e.Message}");
        }
    }

    [GeneratedRegex(@"\{\{(\w+)\}\}")]
    private static partial Regex Placeholder();
}
