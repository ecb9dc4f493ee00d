using System.Globalization;
using System.Security;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Game;

/// <summary>What is kept of a sticker.</summary>
/// <param name="Rotation">In degrees.</param>
internal sealed record SavedSticker(string Id, Vector3 Position, Vector3 Rotation, Vector3 Scale, string SheetName, Dictionary<string, string>? Parameters)
{
    /// <summary>No stage writes another one, but anybody can change a file.</summary>
    public bool IsSound => Id.Length > 0 && !Id.AsSpan().ContainsAny('/', '\\') && IsFinite(Position) && IsFinite(Rotation) && IsFinite(Scale);

    private static bool IsFinite(Vector3 vector) => float.IsFinite(vector.X) && float.IsFinite(vector.Y) && float.IsFinite(vector.Z);
}

/// <summary>The text of a creation. Its layout is that of earlier versions, which no writer of the platform gives.</summary>
internal static class StickerXml
{
    private const string ROOT = "Stickers", STICKER = "Sticker", PARAMETERS = "Parameters", ID = "id", SHEET_NAME = "sheetName";

    // behind "x", "y" and "z"
    private const string POSITION = "", ROTATION = "R", SCALE = "S";

    public static string Write(IEnumerable<SavedSticker> stickers) => Element(ROOT, [], string.Concat(stickers.Select(Write)));

    /// <summary>From the last to the first. A fault is thrown when its turn has come.</summary>
    /// <exception cref="XmlException">The text is no XML, or has a document type.</exception>
    /// <exception cref="FormatException">A sticker lacks something, or has it twice.</exception>
    public static IEnumerable<SavedSticker> ReadBackwards(string text)
    {
        // this reader leaves line feeds in attributes as they are
        using var reader = new XmlTextReader(new StringReader(text)) { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };
        return XDocument.Load(reader).Root!.Elements(STICKER).Reverse().Select(Read);
    }

    private static string Write(SavedSticker sticker)
        => Element(STICKER,
            [new(ID, sticker.Id), .. Numbers(POSITION, sticker.Position), .. Numbers(ROTATION, sticker.Rotation), .. Numbers(SCALE, sticker.Scale), new(SHEET_NAME, sticker.SheetName)],
            sticker.Parameters is { Count: > 0 } parameters ? Element(PARAMETERS, [.. parameters], "") : "");

    // adding zero takes the sign from a negative zero
    private static IEnumerable<KeyValuePair<string, string>> Numbers(string ending, Vector3 vector)
        => "xyz".Select((axis, i) => KeyValuePair.Create(axis + ending, (vector[i] + 0f).ToString("G7", CultureInfo.InvariantCulture)));

    private static string Element(string tag, KeyValuePair<string, string>[] attributes, string children)
    {
        var text = new StringBuilder("<").Append(tag);
        if (attributes.Length > 0)
            text.Append(' ').AppendJoin('\n', attributes.Select(attribute => $"{attribute.Key}=\"{SecurityElement.Escape(attribute.Value)}\""));
        return text.Append(children.Length == 0 ? "/>\n" : $">\n{children}</{tag}>\n").ToString();
    }

    private static SavedSticker Read(XElement sticker)
    {
        Dictionary<string, string>? parameters = null;
        foreach (var parameter in sticker.Elements(PARAMETERS).Attributes())
            if (!(parameters ??= []).TryAdd(parameter.Name.LocalName, parameter.Value))
                throw new FormatException($"A sticker has the parameter '{parameter.Name}' twice.");
        return new(Text(ID), Vector(POSITION), Vector(ROTATION), Vector(SCALE), sticker.Attribute(SHEET_NAME)?.Value ?? StickerOnStageManager.DEFAULT_SHEET_NAME, parameters);

        string Text(string name) => sticker.Attribute(name)?.Value ?? throw new FormatException($"A sticker has no '{name}'.");

        float Number(string name) => float.Parse(Text(name), NumberStyles.Float, CultureInfo.InvariantCulture);

        Vector3 Vector(string ending) => new(Number("x" + ending), Number("y" + ending), Number("z" + ending));
    }
}
