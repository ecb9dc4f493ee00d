using SkiaSharp;

namespace Vantor;

/// <summary>The shipped fonts: "Fonts/" and a file name without its ending.</summary>
internal sealed class FontFiles : IResourceSource
{
    private const string FOLDER = "Fonts";
    private const string ENDING = ".ttf";

    private readonly string m_Content;
    private readonly List<FontFace> m_Shipped = [];

    public FontFiles(string contentFolder)
    {
        m_Content = contentFolder;
        m_Shipped.AddRange(Folders.List(Path.Combine(contentFolder, FOLDER)).Where(file => Path.GetExtension(file) == ENDING)
            .Order(StringComparer.Ordinal).Select(file => new FontFace(file)));

        // The first font or paint that a program makes costs 0.1 to 0.4 seconds, since the drawing library then looks
        // through all fonts of the machine: better beside the rest of the start than in the first frame.
        if (m_Shipped.Count > 0)
            Task.Run(() => SKTypeface.FromFile(m_Shipped[0].File)?.Dispose());
    }

    /// <summary>None when no font is shipped.</summary>
    public string? FirstPath => m_Shipped.Count == 0 ? null : $"{FOLDER}/{Path.GetFileNameWithoutExtension(m_Shipped[0].File)}";

    public Asset? Load(string path, Type type)
    {
        if (type != typeof(Font))
            return null;
        string file = Path.Combine(m_Content, path + ENDING);
        if (!File.Exists(file))
            return null;
        var face = m_Shipped.Find(f => f.File == file) ?? new FontFace(file);
        return new Font(face, m_Shipped.FindAll(f => f != face));
    }
}
