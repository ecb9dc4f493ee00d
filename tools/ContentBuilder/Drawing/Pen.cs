using System.Numerics;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>
/// A drawing aid, so that outlines are drawn by points: fills the "d" of every path that has a "data-pen".
/// <code>
/// @ x,y x,y! x,y Z     smooth curve through the points; ! makes a corner, Z closes the shape
/// @sym x,y x,y ...     closed shape given by its left half, top to bottom; mirrored over x = 240
/// ~ x,y,w x,y,w ...    brush line, w wide at that point; 0 gives a pointed end
/// </code>
/// Several curves may follow each other in one data-pen.
/// </summary>
public static class Pen
{
    /// <param name="file">for error messages</param>
    public static string Fill(string svg, string file) => Regex.Replace(svg, "data-pen=\"([^\"]*)\"( d=\"[^\"]*\")?", m =>
    {
        var pen = m.Groups[1].Value;
        try
        {
            return $"data-pen=\"{pen}\" d=\"{Draw(pen)}\"";
        }
        catch (FormatException e)
        {
            throw new ContentException(file, $"data-pen=\"{pen}\": {e.Message}");
        }
    });

    private static string Draw(string pen) =>
        string.Join(" ", Regex.Split(pen.Trim(), @"\s+(?=[@~])").Select(curve =>
        {
            var words = curve.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["@" or "@sym" or "~", _, not "Z", ..]) throw new FormatException("A curve begins with @, @sym or ~, and two points follow.");
            if (words[0] == "~") return Outline(Brush([.. words.Skip(1).Select(w => Numbers(w, "x,y,width"))]), true);
            var closed = words[^1] == "Z";
            var knots = words.Skip(1).Where(w => w != "Z").Select(w =>
            {
                var xy = Numbers(w.TrimEnd('!'), "x,y");
                return new Knot(new(xy[0], xy[1]), w.EndsWith('!'));
            }).ToList();
            if (words[0] == "@sym")
                knots.AddRange(knots.AsEnumerable().Reverse().Where(k => k.At.Real != 240).Select(k => k with { At = new(480 - k.At.Real, k.At.Imaginary) }).ToList());
            return Outline(knots, closed || words[0] == "@sym");
        }));

    private static double[] Numbers(string point, string form)
    {
        var numbers = point.Split(',').Select(n => double.TryParse(n, out var number) ? number : double.NaN).ToArray();
        return numbers.Length == form.Split(',').Length && numbers.All(double.IsFinite) ? numbers : throw new FormatException($"'{point}' should read {form}.");
    }

    // The two sides of the line, joined by pointed or round ends.
    private static List<Knot> Brush(double[][] points)
    {
        var at = points.Select(p => new Complex(p[0], p[1])).ToArray();
        var handles = Handles(at, null, null);
        var last = at.Length - 1;
        var along = at.Select((p, i) => i == 0 ? handles[0] - p : p - handles[2 * i - 1]).Select(d => d / d.Magnitude).ToArray();
        Complex Side(int i, int sign) => at[i] + along[i] * Complex.ImaginaryOne * sign * points[i][2] / 2;
        Knot[] End(int i, int sign)
        {
            if (points[i][2] < .5) return [new(at[i], true)];
            var outward = along[i] * sign; // away from the line
            var narrowing = Math.Atan2(points[i][2] - points[i == 0 ? 1 : last - 1][2], 2 * (at[i] - at[i == 0 ? 1 : last - 1]).Magnitude);
            return [new(Side(i, -sign), false, outward.Phase - narrowing), new(at[i] + outward * points[i][2] / 2, false, outward.Phase + Math.PI / 2),
                new(Side(i, sign), false, outward.Phase + Math.PI + narrowing)];
        }
        var between = Enumerable.Range(1, last - 1);
        return [.. End(0, -1), .. between.Select(i => new Knot(Side(i, -1))), .. End(last, 1), .. between.Reverse().Select(i => new Knot(Side(i, 1)))];
    }

    private static string Outline(List<Knot> knots, bool closed)
    {
        var first = Math.Max(0, closed ? knots.FindIndex(k => k.Breaks) : 0);
        var loop = closed && !knots[first].Breaks;
        if (closed) knots = [.. knots.Skip(first), .. knots.Take(first + 1)];
        var path = "M" + Text(knots[0].At);
        for (int from = 0, to; from < knots.Count - 1; from = to)
        {
            to = loop ? -1 : knots.FindIndex(from + 1, k => k.Breaks);
            if (to < 0) to = knots.Count - 1;
            var at = knots.GetRange(from, to - from + 1).Select(k => k.At).ToArray();
            // A loop without a break runs one round before and after, so that it closes smoothly.
            var handles = loop ? Handles([.. at[..^1], .. at, .. at[1..]], null, null)[(2 * to)..(4 * to)] : Handles(at, knots[from].Direction, knots[to].Direction);
            for (var i = 1; i < at.Length; i++)
                path += $" C{Text(handles[2 * i - 2])} {Text(handles[2 * i - 1])} {Text(at[i])}";
        }
        return closed ? path + " Z" : path;
    }

    // Bezier handles of the smoothest curve through the points (J. Hobby's method), two for each stretch.
    private static Complex[] Handles(Complex[] at, double? start, double? end)
    {
        var n = at.Length - 1;
        var step = Enumerable.Range(0, n).Select(i => at[i + 1] - at[i]).ToArray();
        var turn = Enumerable.Range(0, n + 1).Select(i => i == 0 || i == n ? 0 : (step[i] / step[i - 1]).Phase).ToArray();
        double[] before = new double[n + 1], self = new double[n + 1], after = new double[n + 1], sum = new double[n + 1], angle = new double[n + 2];
        (self[0], after[0], sum[0]) = start is { } s ? (1, 0, Complex.FromPolarCoordinates(1, s - step[0].Phase).Phase) : (1, n > 1 ? 1 : 0, -turn[1]);
        (before[n], self[n], sum[n]) = end is { } e ? (0, 1, Complex.FromPolarCoordinates(1, e - step[^1].Phase).Phase) : (n > 1 ? 1 : 0, 1, 0);
        for (var i = 1; i < n; i++)
        {
            double a = 1 / step[i - 1].Magnitude, b = 1 / step[i].Magnitude;
            (before[i], self[i], after[i], sum[i]) = (a, 2 * a + 2 * b, b, -2 * a * turn[i] - b * turn[i + 1]);
        }
        for (var i = 1; i <= n; i++)
        {
            var factor = before[i] / self[i - 1];
            self[i] -= factor * after[i - 1];
            sum[i] -= factor * sum[i - 1];
        }
        for (var i = n; i >= 0; i--) angle[i] = (sum[i] - after[i] * angle[i + 1]) / self[i];
        return [.. Enumerable.Range(0, n).SelectMany(i =>
        {
            double leave = angle[i], arrive = -turn[i + 1] - angle[i + 1];
            return new[] { at[i] + Complex.FromPolarCoordinates(Reach(leave, arrive), leave) * step[i],
                at[i + 1] - Complex.FromPolarCoordinates(Reach(arrive, leave), -arrive) * step[i] };
        })];
    }

    private static double Reach(double a, double b) =>
        (2 + Math.Sqrt(2) * (Math.Sin(a) - Math.Sin(b) / 16) * (Math.Sin(b) - Math.Sin(a) / 16) * (Math.Cos(a) - Math.Cos(b)))
        / (3 + 1.5 * (Math.Sqrt(5) - 1) * Math.Cos(a) + 1.5 * (3 - Math.Sqrt(5)) * Math.Cos(b));

    private static string Text(Complex p) => $"{p.Real:0.#} {p.Imaginary:0.#}";

    private sealed record Knot(Complex At, bool Corner = false, double? Direction = null) { public bool Breaks => Corner || Direction != null; }
}
