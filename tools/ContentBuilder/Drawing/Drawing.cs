using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>One picture to be drawn: its resource path, its SVG text and where it was asked for.</summary>
public sealed partial record Drawing(string Path, string Svg, string Source)
{
    /// <summary>Pictures are drawn at this many pixels a unit; the smaller density is made from them.</summary>
    public const int Density = 2;

    public SKRectI Box { get; } = Numbers(ViewBox(), Svg) is [var x, var y, var width, var height]
        ? SKRectI.Create(x, y, width, height)
        : throw new ContentException(Source, $"the drawing for '{Path}' needs a viewBox of four whole numbers.");

    /// <summary>Margins that keep their size when the picture is stretched: left, top, right, bottom.</summary>
    public int[]? Border => Numbers(Slice(), Svg);

    public SKBitmap Render()
    {
        var bitmap = new SKBitmap(new SKImageInfo(Box.Width * Density, Box.Height * Density));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(Density);
        using var svg = new SKSvg();
        var picture = svg.FromSvg(Svg) ?? throw new ContentException(Source, $"the drawing for '{Path}' is no valid SVG.");
        canvas.DrawPicture(picture);
        return bitmap;
    }

    private static int[]? Numbers(Regex attribute, string svg) => attribute.Match(svg) is { Success: true } match
        ? [.. match.Groups[1].Value.Split(' ').Select(n => int.TryParse(n, CultureInfo.InvariantCulture, out var number) ? number : -1)]
        : null;

    [GeneratedRegex("viewBox=\"([^\"]+)\"")]
    private static partial Regex ViewBox();

    [GeneratedRegex("data-slice=\"([^\"]+)\"")]
    private static partial Regex Slice();
}
