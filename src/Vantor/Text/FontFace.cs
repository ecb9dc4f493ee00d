using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantor;

/// <summary>One font file. Lengths are in ems: times the size of the letters.</summary>
internal sealed class FontFace(string file)
{
    // Without kerning and optional ligatures the widths of parts add up to the width of the whole.
    private static readonly Feature[] s_Features =
        [new(Tag.Parse("kern"), 0, 0, uint.MaxValue), new(Tag.Parse("liga"), 0, 0, uint.MaxValue), new(Tag.Parse("clig"), 0, 0, uint.MaxValue)];

    // Each holds its whole file, and the library frees nothing that is merely dropped: so all engines of a process share them.
    private static readonly ConcurrentDictionary<string, Lazy<(HarfBuzzSharp.Font, float UnitsPerEm)>> s_Shapers = new();

    private readonly bool m_IsComfortaa = Path.GetFileName(file).StartsWith("Comfortaa", StringComparison.Ordinal);

    private readonly Dictionary<int, (ushort Id, float Advance)> m_Glyphs = [];
    private HarfBuzzSharp.Font? m_Shaper;
    private SKTypeface? m_Typeface;
    private float m_UnitsPerEm;

    public string File { get; } = file;

    /// <summary>Heights above and below the baseline, both positive.</summary>
    public (float Ascent, float Descent) Height
    {
        get
        {
            Shaper.TryGetHorizontalFontExtents(out var extents);
            return (extents.Ascender / m_UnitsPerEm, -extents.Descender / m_UnitsPerEm);
        }
    }

    /// <summary>Needed for drawing only, so that measuring never waits for it.</summary>
    public SKTypeface Typeface => m_Typeface ??= SKTypeface.FromFile(File) ?? throw new InvalidDataException($"'{File}' is no font.");

    /// <summary>Thinner than all other shipped fonts.</summary>
    public bool IsLight => m_IsComfortaa;

    private HarfBuzzSharp.Font Shaper
    {
        get
        {
            if (m_Shaper is null)
                (m_Shaper, m_UnitsPerEm) = s_Shapers.GetOrAdd(File, file => new(() => Open(file))).Value;
            return m_Shaper;
        }
    }

    public bool Has(int letter) => GlyphOf(letter).Id != 0;

    /// <summary>The picture of a single letter; 0 when the font has none.</summary>
    public (ushort Id, float Advance) GlyphOf(int letter)
    {
        if (m_Glyphs.TryGetValue(letter, out var glyph))
            return glyph;
        // Comfortaa writes Russian by hand, "g" for "д" and "m" for "т", while children learn printed letters. They come from the
        // next font, since Comfortaa's licence wants its file uncut.
        bool isOffered = !m_IsComfortaa || UnicodeFunctions.Default.GetScript(letter) != Script.Cyrillic;
        if (isOffered && Shaper.TryGetNominalGlyph(letter, out uint id))
            glyph = ((ushort)id, Shaper.GetHorizontalGlyphAdvance(id) / m_UnitsPerEm);
        m_Glyphs.Add(letter, glyph);
        return glyph;
    }

    /// <summary>Joins and places letters as their script wants; the glyphs come in the order of drawing.</summary>
    public void Shape(HarfBuzzSharp.Buffer letters, float size, List<Glyph> glyphs)
    {
        Shaper.Shape(letters, s_Features);
        var infos = letters.GetGlyphInfoSpan();
        var places = letters.GetGlyphPositionSpan();
        float unit = size / m_UnitsPerEm;
        for (int i = 0; i < infos.Length; i++)
        {
            if (infos[i].Codepoint == 0)
                continue;
            glyphs.Add(new Glyph((ushort)infos[i].Codepoint, (int)infos[i].Cluster,
                places[i].XAdvance * unit, places[i].XOffset * unit, -places[i].YOffset * unit));
        }
    }

    private static (HarfBuzzSharp.Font, float UnitsPerEm) Open(string file)
    {
        // not by its path: on Windows HarfBuzz finds none with letters outside the system's old code page
        var content = SKData.Create(file) ?? throw new InvalidDataException($"'{file}' cannot be read.");
        using var blob = new Blob(content.Data, (int)content.Size, MemoryMode.ReadOnly, content.Dispose);
        using var face = new Face(blob, 0);
        if (face.GlyphCount == 0)
            throw new InvalidDataException($"'{file}' is no font.");
        var shaper = new HarfBuzzSharp.Font(face);
        shaper.SetFunctionsOpenType();
        return (shaper, face.UnitsPerEm);
    }
}

/// <summary>One drawn sign. Letter: the first of those that it stands for. The offset moves it from its place, y down.</summary>
internal readonly record struct Glyph(ushort Id, int Letter, float Advance, float OffsetX, float OffsetY);
