using System.Runtime.InteropServices;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Work on the pixels of drawn pictures.</summary>
public static class Pixels
{
    /// <summary>
    /// The smallest rectangle that holds all that is visible, in whole units and with a free unit around it, without
    /// which a turned picture has jagged edges. Empty for an empty picture.
    /// </summary>
    public static SKRectI Visible(SKBitmap bitmap, int density)
    {
        int left = bitmap.Width, top = bitmap.Height, right = 0, bottom = 0;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = Row(bitmap, y);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            (top, bottom) = (Math.Min(top, y), y + 1);
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1));
        }
        return right == 0 ? SKRectI.Empty
            : new SKRectI(Math.Max(0, left / density - 1), Math.Max(0, top / density - 1),
                Math.Min(bitmap.Width / density, (right - 1) / density + 2), Math.Min(bitmap.Height / density, (bottom - 1) / density + 2));
    }

    /// <summary>
    /// Puts a part of a picture on a page. Where the drawing runs off its own edge, the last pixels are repeated into the
    /// gap around it: else that edge would fade when the picture is scaled.
    /// </summary>
    /// <param name="box">the part, in units</param>
    /// <param name="place">its upper left corner on the page, in units</param>
    public static void Copy(SKBitmap from, SKRectI box, SKBitmap page, SKPointI place, int gap, int density)
    {
        int left = RunsOff(from, 0, 0, 0, 1) ? gap : 0, top = RunsOff(from, 0, 0, 1, 0) ? gap : 0;
        int right = RunsOff(from, from.Width - 1, 0, 0, 1) ? gap : 0, bottom = RunsOff(from, 0, from.Height - 1, 1, 0) ? gap : 0;
        for (var y = -top * density; y < (box.Height + bottom) * density; y++)
        {
            var source = Row(from, Math.Clamp(y, 0, box.Height * density - 1) + box.Top * density).Slice(box.Left * density, box.Width * density);
            var target = Row(page, y + place.Y * density);
            var x = place.X * density;
            source.CopyTo(target[x..]);
            target.Slice(x - left * density, left * density).Fill(source[0]);
            target.Slice(x + source.Length, right * density).Fill(source[^1]);
        }
    }

    // A round button also touches its edge, but only a cut one fills most of it.
    private static bool RunsOff(SKBitmap bitmap, int x, int y, int stepX, int stepY)
    {
        var opaque = 0;
        var length = stepX * bitmap.Width + stepY * bitmap.Height;
        for (var i = 0; i < length; i++)
            if (Row(bitmap, y + i * stepY)[x + i * stepX] >> 24 == 255)
                opaque++;
        return opaque * 2 > length;
    }

    /// <summary>Half the size: every pixel is the mean of four.</summary>
    public static SKBitmap Halve(SKBitmap bitmap)
    {
        var half = new SKBitmap(new SKImageInfo(bitmap.Width / 2, bitmap.Height / 2));
        using var canvas = new SKCanvas(half);
        using var image = SKImage.FromBitmap(bitmap);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        canvas.DrawImage(image, new SKRect(0, 0, half.Width, half.Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
        return half;
    }

    /// <summary>A row of the picture; alpha is in the highest byte.</summary>
    public static Span<uint> Row(SKBitmap bitmap, int y) =>
        MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, bitmap.Width * 4));
}
