using System.Text.RegularExpressions;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Words as outlines, for the ribbon of the game's title.</summary>
public static partial class TitleLine
{
    private const float WIDTH = 320, SIZE = 47, DENSE_SIZE = 53;

    public static string Draw(string font, string words)
    {
        using var typeface = SKTypeface.FromFile(font) ?? throw new ContentException(font, "is no font.");
        using var face = new SKFont(typeface, 100);
        var missing = words.EnumerateRunes().Where(letter => !face.ContainsGlyph(letter.Value)).Distinct().ToList();
        if (missing.Count > 0)
            throw new ContentException(font, $"has no letter {string.Join(' ', missing)}: take a font of that script, as content/texts/README.md tells.");

        using var path = face.GetTextPath(words, new SKPoint());
        using var capital = face.GetTextPath("H", new SKPoint());
        // Chinese, Japanese and Korean signs are full of strokes: they fill the height of the ribbon, and the title gives them thinner rims
        var isDense = words.Any(c => c > '\u2e80');
        var middle = isDense ? path.TightBounds.MidY - 4 : capital.TightBounds.MidY;
        var scale = Math.Min((isDense ? DENSE_SIZE : SIZE) / 100, WIDTH / path.TightBounds.Width);
        path.Transform(SKMatrix.CreateTranslation(-path.TightBounds.MidX, -middle).PostConcat(SKMatrix.CreateScale(scale, scale)));
        return $"<path {(isDense ? "class=\"dense\" " : "")}d=\"{Number().Replace(path.ToSvgPathData(), n => float.Parse(n.Value).ToString("0.#"))}\"/>\n";
    }

    [GeneratedRegex(@"\d+\.\d+")]
    private static partial Regex Number();
}
