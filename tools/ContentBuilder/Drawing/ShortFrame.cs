using System.Runtime.InteropServices;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Draws a frame with shorter sides: scaled as a whole, all frames would be the same thin line on their icons. A piece is taken out of
/// each half of each side, where that is seen least, so that a cloud or a shell is there whole or not at all. A curtain
/// narrows all the way, and a cut would leave a step: of such a smooth stretch, nothing is taken out, but all is pressed together.
/// </summary>
public static class ShortFrame
{
    /// <summary>Units in a pixel of the copies in which the places are sought.</summary>
    private const int COARSE = 3;

    /// <summary>So many lines on both sides of a cut have to look alike.</summary>
    private const int REACH = 3;

    // nothing is taken so near to a corner or to the middle of a side; in pixels of the copies
    private const int CORNER = 12;
    private const int MIDDLE = 4;

    /// <summary>No difference between two colours counts more: a pale cloud that is cut is seen as much as its outline.</summary>
    private const int CONTRAST = 35;

    /// <summary>From one line to the next, a smooth stretch changes less than this.</summary>
    private const int SMOOTH = 300;

    /// <summary>A stretch that is pressed to half its length is seen as much as a cut with this difference.</summary>
    private const int PRESSING = 1000;

    /// <summary>A stretch that becomes shorter by that length: it is cut out, or pressed together if it is longer.</summary>
    private readonly record struct Cut(int Start, int End, int Length);

    public static void Draw(SKCanvas canvas, SKPicture frame, SKSizeI full, SKSizeI wanted)
    {
        using var rows = Copy(frame, full.Width, full.Height, SKMatrix.Identity);
        using var columns = Copy(frame, full.Height, full.Width, new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1));
        var (tooWide, tooHigh) = (full.Width - wanted.Width, full.Height - wanted.Height);
        var (top, bottom) = (FindCuts(columns, isSecondHalf: false, tooWide), FindCuts(columns, isSecondHalf: true, tooWide));
        var (left, right) = (FindCuts(rows, isSecondHalf: false, tooHigh), FindCuts(rows, isSecondHalf: true, tooHigh));
        foreach (var (isLower, isRight) in ((bool, bool)[])[(false, false), (false, true), (true, false), (true, true)])
        {
            foreach (var x in Spans(isLower ? bottom : top, full.Width, isRight))
            {
                foreach (var y in Spans(isRight ? right : left, full.Height, isLower))
                {
                    canvas.Save();
                    canvas.Translate(x.At, y.At);
                    canvas.Scale(x.Scale, y.Scale);
                    canvas.Translate(-x.From, -y.From);
                    canvas.ClipRect(new SKRect(x.From, y.From, x.To, y.To));
                    canvas.DrawPicture(frame);
                    canvas.Restore();
                }
            }
        }
    }

    /// <summary>What remains of one half of a side, and where it comes to lie.</summary>
    private static IEnumerable<(int From, int To, int At, float Scale)> Spans((Cut First, Cut Second) cuts, int length, bool isSecondHalf)
    {
        var (from, to, at, cut) = isSecondHalf ? (length / 2, length, length / 2 - cuts.First.Length, cuts.Second) : (0, length / 2, 0, cuts.First);
        yield return (from, cut.Start, at, 1);
        at += cut.Start - from;
        var rest = cut.End - cut.Start - cut.Length;
        if (rest > 0)
            yield return (cut.Start, cut.End, at, (float)rest / (cut.End - cut.Start));
        yield return (cut.End, to, at + rest, 1);
    }

    /// <param name="isSecondHalf">Compares the second half of each line, in which the lower or right side lies.</param>
    /// <param name="excess">What both cuts take away together, in units.</param>
    private static (Cut First, Cut Second) FindCuts(SKBitmap lines, bool isSecondHalf, int excess)
    {
        var (middle, half) = (lines.Height / 2, excess / COARSE / 2);
        var best = (Cost: double.MaxValue, First: default(Cut), Second: default(Cut));
        bool[] isSmooth = [.. Enumerable.Range(0, lines.Height - 1).Select(line => Compare(line, line + 1) < SMOOTH)];
        for (var difference = -half / 2; difference <= half / 2; difference++)
        {
            var first = FindCut(CORNER, middle - MIDDLE, half + difference);
            var second = FindCut(middle + MIDDLE, lines.Height - CORNER, half - difference);
            // what is in the middle should stay there
            var cost = (first.Cost + second.Cost + 1) * (1 + 0.05 * Math.Abs(difference));
            if (cost < best.Cost)
                best = (cost, InUnits(first, (half + difference) * COARSE), InUnits(second, excess - (half + difference) * COARSE));
        }
        return (best.First, best.Second);

        static Cut InUnits((double Cost, int Start, int End) cut, int length) => new(cut.Start * COARSE, Math.Max(cut.End * COARSE, cut.Start * COARSE + length), length);

        (double Cost, int Start, int End) FindCut(int from, int to, int length)
        {
            long[] differences = [.. Enumerable.Range(from - REACH, to - length - from + 2 * REACH).Select(line => Compare(line, line + length))];
            return Enumerable.Range(from, to - length - from).Min(start =>
            {
                var cutting = (double)differences.Skip(start - from).Take(2 * REACH).Sum();
                var stretch = isSmooth[start..to].TakeWhile(smooth => smooth).Count();
                var pressing = stretch > length ? (double)PRESSING * length / (stretch - length) : double.MaxValue;
                return cutting <= pressing ? (cutting, start, start + length) : (pressing, start, start + stretch);
            });
        }

        long Compare(int a, int b)
        {
            Span<byte> lineA = Line(a), lineB = Line(b);
            long sum = 0;
            for (var i = 0; i < lineA.Length; i++)
                sum += Math.Min(CONTRAST, Math.Abs(lineA[i] - lineB[i]));
            return sum;
        }

        Span<byte> Line(int y) => MemoryMarshal.AsBytes(Pixels.Row(lines, y).Slice(isSecondHalf ? lines.Width / 2 : 0, lines.Width / 2));
    }

    private static SKBitmap Copy(SKPicture frame, int width, int height, SKMatrix turn)
    {
        var copy = new SKBitmap(new SKImageInfo(width / COARSE, height / COARSE));
        using var canvas = new SKCanvas(copy);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(1f / COARSE);
        canvas.Concat(turn);
        canvas.DrawPicture(frame);
        return copy;
    }
}
