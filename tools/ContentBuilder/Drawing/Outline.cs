using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// The shape by which a child gets hold of a thing: the outer contour of its drawing, a little wider and simplified.
/// Holes belong to it, so that a necklace can be taken in its middle.
/// </summary>
public static class Outline
{
    private const int MAX_POINTS = 40;

    /// <param name="box">what is visible, in units</param>
    /// <returns>x and y of each point, in units of the whole picture</returns>
    public static int[] Of(SKBitmap bitmap, SKRectI box, int density, bool isPair = false)
    {
        // a small finger is as wide as a necklace: small things get a wider rim
        var margin = Math.Clamp((90 - Math.Min(box.Width, box.Height)) / 4, 3, 12);
        var shape = new Mask(bitmap, density, margin);
        if (isPair)
            shape.CloseRows();
        var contour = shape.Trace();
        for (var tolerance = 1f; ; tolerance *= 1.25f)
        {
            var points = Simplify(contour, tolerance);
            if (points.Count <= MAX_POINTS)
                return [.. points.SelectMany(p => new[] { p.X, p.Y })];
        }
    }

    // Douglas and Peucker's way, from the two points that lie farthest apart.
    private static List<SKPointI> Simplify(List<SKPointI> contour, float tolerance)
    {
        var far = Farthest(contour, contour[0], contour[0], 0, contour.Count).Index;
        List<SKPointI> ring = [.. contour, contour[0]], kept = [];
        Keep(0, far);
        Keep(far, contour.Count);
        return kept;

        void Keep(int from, int to)
        {
            var (index, distance) = Farthest(ring, ring[from], ring[to], from + 1, to);
            if (distance > tolerance)
            {
                Keep(from, index);
                Keep(index, to);
            }
            else
                kept.Add(ring[from]);
        }
    }

    private static (int Index, float Distance) Farthest(List<SKPointI> points, SKPointI a, SKPointI b, int from, int to)
    {
        var best = (Index: from, Distance: 0f);
        float dx = b.X - a.X, dy = b.Y - a.Y, length = MathF.Sqrt(dx * dx + dy * dy);
        for (var i = from; i < to; i++)
        {
            float px = points[i].X - a.X, py = points[i].Y - a.Y;
            var distance = length == 0 ? MathF.Sqrt(px * px + py * py) : MathF.Abs(px * dy - py * dx) / length;
            if (distance > best.Distance)
                best = (i, distance);
        }
        return best;
    }

    /// <summary>Which units of a picture belong to the thing.</summary>
    private sealed class Mask
    {
        private readonly bool[,] m_Cells;
        private readonly int m_Margin;

        public Mask(SKBitmap bitmap, int density, int margin)
        {
            // one more free cell all round, so that the contour can always go around the outside
            m_Margin = margin + 1;
            m_Cells = new bool[bitmap.Width / density + 2 * m_Margin, bitmap.Height / density + 2 * m_Margin];
            for (var y = 0; y < bitmap.Height / density; y++)
            {
                var row = Pixels.Row(bitmap, y * density);
                for (var x = 0; x < bitmap.Width / density; x++)
                    if (row[x * density] >> 24 > 60)
                        Fill(x + m_Margin, y + m_Margin, margin);
            }
        }

        /// <summary>In each row, all between the first cell and the last belongs to it.</summary>
        public void CloseRows()
        {
            for (var y = 0; y < m_Cells.GetLength(1); y++)
            {
                var taken = Enumerable.Range(0, m_Cells.GetLength(0)).Where(x => m_Cells[x, y]).ToList();
                for (var x = taken.FirstOrDefault(); x < taken.LastOrDefault(); x++)
                    m_Cells[x, y] = true;
            }
        }

        /// <summary>Walks around the largest piece, cell by cell, keeping it on the right hand.</summary>
        public List<SKPointI> Trace()
        {
            SKPointI[] ways = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];
            List<SKPointI> longest = [];
            var seen = new HashSet<SKPointI>();
            for (var y = 1; y < m_Cells.GetLength(1); y++)
                for (var x = 1; x < m_Cells.GetLength(0); x++)
                {
                    // corners of cells are walked, from the free upper left corner of a cell
                    if (!m_Cells[x, y] || m_Cells[x, y - 1] || m_Cells[x - 1, y] || m_Cells[x - 1, y - 1] || seen.Contains(new(x, y)))
                        continue;
                    var start = new SKPointI(x, y);
                    var contour = new List<SKPointI>();
                    var (at, way) = (start, 0);
                    do
                    {
                        seen.Add(at);
                        contour.Add(new(at.X - m_Margin, at.Y - m_Margin));
                        at += new SKSizeI(ways[way].X, ways[way].Y);
                        way = Inside(at, way, -1) ? (way + 3) % 4 : Inside(at, way, 0) ? way : (way + 1) % 4;
                    }
                    while (at != start);
                    if (contour.Count > longest.Count)
                        longest = contour;
                }
            return longest;
        }

        // The cell before a walker at a corner: on his left hand (-1) or on his right hand (0).
        private bool Inside(SKPointI at, int way, int side) => way switch
        {
            0 => m_Cells[at.X, at.Y + side],
            1 => m_Cells[at.X - 1 - side, at.Y],
            2 => m_Cells[at.X - 1, at.Y - 1 - side],
            _ => m_Cells[at.X + side, at.Y - 1],
        };

        private void Fill(int x, int y, int margin)
        {
            for (var i = x - margin; i <= x + margin; i++)
                for (var j = y - margin; j <= y + margin; j++)
                    m_Cells[i, j] = true;
        }
    }
}
