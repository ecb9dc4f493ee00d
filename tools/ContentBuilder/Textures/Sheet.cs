using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Drawings that share one texture.</summary>
public sealed record Sheet(string Path, params Drawing[] Drawings)
{
    // Neighbours would bleed into each other when scaled.
    private const int GAP = 2;
    private const int MAX_SIZE = 2048;

    /// <summary>The game shows only copies of it, which have one pixel a unit.</summary>
    public bool HasOneDensity { get; init; }

    private int Finest => HasOneDensity ? 1 : Drawings is [{ HasOutline: true }] ? Drawing.FineDensity : Drawing.Density;

    /// <summary>The former result, if nothing that it was made from has changed.</summary>
    public Texture? Known(IReadOnlyDictionary<string, Texture> former, string output) =>
        former.GetValueOrDefault(Path) is { } texture && texture.Files.SequenceEqual(Files())
            && texture.Files.All(f => File.Exists(System.IO.Path.Combine(output, f))) ? texture : null;

    public Texture Draw(string output)
    {
        var cuts = Drawings.Select(d => new Cut(d)).ToList();
        var gap = cuts.Count > 1 ? GAP : 0;
        var (size, places) = Pack(cuts, gap);
        using var page = new SKBitmap(new SKImageInfo(size.Width * Drawing.Density, size.Height * Drawing.Density));
        page.Erase(SKColors.Transparent);
        for (var i = 0; i < cuts.Count; i++)
            Pixels.Copy(cuts[i].Bitmap, cuts[i].Box, page, places[i], gap, Drawing.Density);
        using var half = Pixels.Halve(page);

        var texture = new Texture(Path, size.Width, size.Height, Files(), [.. cuts.Zip(places, (cut, at) => cut.Describe(at))]);
        Save(half, System.IO.Path.Combine(output, texture.Files[0]));
        if (!HasOneDensity)
            Save(page, System.IO.Path.Combine(output, texture.Files[1]));
        if (Finest == Drawing.FineDensity)
            SaveFine(cuts[0].Box, System.IO.Path.Combine(output, texture.Files[^1]));
        cuts.ForEach(c => c.Bitmap.Dispose());
        return texture;
    }

    private void SaveFine(SKRectI box, string file)
    {
        using var whole = Drawings[0].Render(Drawing.FineDensity);
        using var part = new SKBitmap(new SKImageInfo(box.Width * Drawing.FineDensity, box.Height * Drawing.FineDensity));
        Pixels.Copy(whole, box, part, default, gap: 0, Drawing.FineDensity);
        Save(part, file);
    }

    // Rows, tallest first, in a nearly square page: what shares a page has few different heights.
    private (SKSizeI Size, SKPointI[] Places) Pack(List<Cut> cuts, int gap)
    {
        var area = cuts.Sum(c => (c.Box.Width + 2 * gap) * (c.Box.Height + 2 * gap));
        var width = Math.Max(cuts.Count > 1 ? (int)Math.Sqrt(area * 1.05) : 0, cuts.Max(c => c.Box.Width + 2 * gap));
        var places = new SKPointI[cuts.Count];
        int x = 0, y = 0, row = 0;
        foreach (var i in Enumerable.Range(0, cuts.Count).OrderByDescending(i => cuts[i].Box.Height).ThenByDescending(i => cuts[i].Box.Width))
        {
            var box = cuts[i].Box;
            if (x + box.Width + 2 * gap > width)
                (x, y, row) = (0, y + row, 0);
            places[i] = new(x + gap, y + gap);
            (x, row) = (x + box.Width + 2 * gap, Math.Max(row, box.Height + 2 * gap));
        }
        return Math.Max(width, y + row) <= MAX_SIZE ? (new(width, y + row), places)
            : throw new ContentException(Drawings[0].Source, $"the pictures of '{Path}' need {width} x {y + row} units, more than a texture can have: put some of them into another atlas.");
    }

    // The names tell what a texture was made from, so that the same need not be drawn again.
    private string[] Files()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(Sheet).Module.ModuleVersionId.ToByteArray()); // another builder may draw differently
        foreach (var drawing in Drawings)
        {
            hash.AppendData(Encoding.UTF8.GetBytes((drawing with { Source = "" }).ToString())); // the folder may have moved
            foreach (var layer in drawing.Layers)
                hash.AppendData(Encoding.UTF8.GetBytes(layer.ToString()));
        }
        var version = Convert.ToHexStringLower(hash.GetHashAndReset())[..10];
        return [.. Enumerable.Range(1, Finest).Select(density => $"{Path}.{version}@{density}x.png")];
    }

    // For flat drawings PNG is about as small as lossless WebP and is read three times as fast.
    private static void Save(SKBitmap bitmap, string file)
    {
        using var pixels = bitmap.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 6));
        LooseFiles.Write(file, data!.AsSpan());
    }

    /// <summary>A drawn picture and the part of it that is kept.</summary>
    private sealed class Cut
    {
        private readonly Drawing m_Drawing;

        public Cut(Drawing drawing)
        {
            m_Drawing = drawing;
            Bitmap = drawing.Render();
            Box = drawing.IsWhole ? SKRectI.Create(drawing.Size) : Pixels.Visible(Bitmap, Drawing.Density);
            if (Box.IsEmpty)
                throw new ContentException(drawing.Source, $"the drawing for '{drawing.Path}' is empty.");
        }

        public SKBitmap Bitmap { get; }
        public SKRectI Box { get; }

        public Picture Describe(SKPointI at)
        {
            var pivot = m_Drawing.HasPivotInSight ? new SKPointI(Box.MidX, Box.MidY) : m_Drawing.Pivot;
            return new(m_Drawing.Path, at.X, at.Y, Box.Width, Box.Height, Box.Left, Box.Top, m_Drawing.Size.Width, m_Drawing.Size.Height,
                pivot is { } p ? [p.X, p.Y] : null, m_Drawing.Layers[0].Border, m_Drawing.HasOutline ? Outline.Of(Bitmap, Box, Drawing.Density, m_Drawing.IsPair) : null);
        }
    }
}
