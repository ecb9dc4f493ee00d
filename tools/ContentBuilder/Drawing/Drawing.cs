using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>One SVG and its place in a picture: upper left corner, scale, and a turn about its middle in degrees.</summary>
/// <param name="ShortenedTo">of a frame: the size to which its sides are shortened, in its own units</param>
public sealed partial record Layer(string Svg, float X = 0, float Y = 0, float Scale = 1, float Turn = 0, SKSizeI? ShortenedTo = null)
{
    public SKSizeI Size { get; } = Numbers(ViewBox(), Svg) is [_, _, > 0 and var width, > 0 and var height] ? new(width, height) : SKSizeI.Empty;

    /// <summary>Margins that keep their size when the picture is stretched: left, top, right, bottom.</summary>
    public int[]? Border => Numbers(Slice(), Svg);

    private static int[]? Numbers(Regex attribute, string svg) => attribute.Match(svg) is { Success: true } match
        ? [.. match.Groups[1].Value.Split(' ').Select(n => int.TryParse(n, CultureInfo.InvariantCulture, out var number) ? number : -1)]
        : null;

    [GeneratedRegex("viewBox=\"([^\"]+)\"")]
    private static partial Regex ViewBox();

    [GeneratedRegex("data-slice=\"([^\"]+)\"")]
    private static partial Regex Slice();
}

/// <summary>One picture to be drawn, its layers back to front.</summary>
/// <param name="Path">resource path</param>
/// <param name="Source">the file that asks for it, for error messages</param>
public sealed record Drawing(string Path, string Source, params Layer[] Layers)
{
    /// <summary>Pictures are drawn at this many pixels a unit; the smaller density is made from them.</summary>
    public const int Density = 2;

    /// <summary>Of things that children enlarge, there is also a finer picture.</summary>
    public const int FineDensity = 3;

    private static readonly SKPaint s_Contour = new() { Color = new(0x41, 0x23, 0x2f), Style = SKPaintStyle.Stroke, StrokeWidth = 2.4f, IsAntialias = true };

    /// <summary>In units. That of the first layer, unless said otherwise.</summary>
    public SKSizeI Size { get; init; } = Layers[0].Size is { IsEmpty: false } size ? size
        : throw new ContentException(Source, $"the drawing for '{Path}' needs a viewBox of four whole numbers.");

    /// <summary>Keeps its transparent edges.</summary>
    public bool IsWhole { get; init; }

    /// <summary>Where the game holds it, from the upper left corner; the middle if not given.</summary>
    public SKPointI? Pivot { get; init; }

    /// <summary>The pivot is the middle of what is visible.</summary>
    public bool HasPivotInSight { get; init; }

    /// <summary>Children touch it: its outline goes into the index.</summary>
    public bool HasOutline { get; init; }

    /// <summary>Two things side by side: the outline goes around both.</summary>
    public bool IsPair { get; init; }

    /// <summary>What is visible is scaled to fill the size, as on an icon.</summary>
    public bool IsFitted { get; init; }

    /// <summary>Cut out as a card with round corners and a contour.</summary>
    public bool IsCard { get; init; }

    public SKBitmap Render(int density = Density)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(-4096, -4096, 8192, 8192));
        using var card = new SKRoundRect(SKRect.Create(1.5f, 1.5f, Size.Width - 3, Size.Height - 3), 14);
        canvas.Save();
        if (IsCard)
            canvas.ClipRoundRect(card, antialias: true);
        foreach (var layer in Layers)
        {
            using var svg = new SKSvg();
            Draw(layer, Read(svg, layer.Svg), canvas);
        }
        canvas.Restore();
        if (IsCard)
            canvas.DrawRoundRect(card, s_Contour);
        using var picture = recorder.EndRecording();
        return Paint(picture, Size, density, IsFitted ? Fit(picture) : SKMatrix.Identity);
    }

    private SKPicture Read(SKSvg svg, string text)
    {
        try
        {
            return svg.FromSvg(text) ?? throw new ArgumentException("it is empty.");
        }
        catch (Exception e) when (e is XmlException or ArgumentException)
        {
            throw new ContentException(Source, $"the drawing for '{Path}' is no valid SVG: {e.Message}");
        }
    }

    private static void Draw(Layer layer, SKPicture picture, SKCanvas canvas)
    {
        canvas.Save();
        canvas.Translate(layer.X, layer.Y);
        canvas.RotateDegrees(layer.Turn, layer.Size.Width * layer.Scale / 2, layer.Size.Height * layer.Scale / 2);
        canvas.Scale(layer.Scale);
        canvas.SaveLayer(); // multiplied shadows must not reach the layers below
        if (layer.ShortenedTo is { } size)
            ShortFrame.Draw(canvas, picture, layer.Size, size);
        else
            canvas.DrawPicture(picture);
        canvas.Restore();
        canvas.Restore();
    }

    private SKMatrix Fit(SKPicture picture)
    {
        using var whole = Paint(picture, Layers[0].Size, 1, SKMatrix.Identity);
        var box = Pixels.Visible(whole, 1);
        var scale = Math.Min((Size.Width - 2f) / box.Width, (Size.Height - 2f) / box.Height);
        // trousers and tights would be thin lines in the middle of their cards
        var widening = Math.Clamp(box.Height / (1.8f * box.Width), 1, 1.3f);
        return SKMatrix.CreateTranslation(-box.MidX, -box.MidY).PostConcat(SKMatrix.CreateScale(scale * widening, scale))
            .PostConcat(SKMatrix.CreateTranslation(Size.Width / 2f, Size.Height / 2f));
    }

    private static SKBitmap Paint(SKPicture picture, SKSizeI size, int density, SKMatrix place)
    {
        var bitmap = new SKBitmap(new SKImageInfo(size.Width * density, size.Height * density));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(density);
        canvas.Concat(place);
        canvas.DrawPicture(picture);
        return bitmap;
    }
}
