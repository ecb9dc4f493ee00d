using System.Text.RegularExpressions;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Words as outlines, for the ribbon of the game's title.</summary>
public static partial class TitleLine
{
    private const float WIDTH = 320, SIZE = 47, DENSE_SIZE = 62;

    public static string Draw(string font, string words)
    {
        using var typeface = SKTypeface.FromFile(font) ?? throw new ContentException(font, "is no font.");
        using var face = new SKFont(typeface, 100);
        var missing = words.EnumerateRunes().Where(letter => !face.ContainsGlyph(letter.Value)).Distinct().ToList();
        if (missing.Count > 0)
            throw new ContentException(font, $"has no letter {string.Join(' ', missing)}: take a font of that script, as content/texts/README.md tells.");

        using var path = face.GetTextPath(words, new SKPoint());
        using var capital = face.GetTextPath("H", new SKPoint());
        // the ribbon's letters are thickened, which fills Chinese, Japanese and Korean signs unless they are large
        var size = words.Any(c => c > '\u2e80') ? DENSE_SIZE : SIZE;
        var scale = Math.Min(size / 100, WIDTH / path.TightBounds.Width);
        path.Transform(SKMatrix.CreateTranslation(-path.TightBounds.MidX, -capital.TightBounds.MidY).PostConcat(SKMatrix.CreateScale(scale, scale)));
        return $"<path d=\"{Number().Replace(path.ToSvgPathData(), n => float.Parse(n.Value).ToString("0.#"))}\"/>\n";
    }

    [GeneratedRegex(@"\d+\.\d+")]
    private static partial Regex Number();
}
