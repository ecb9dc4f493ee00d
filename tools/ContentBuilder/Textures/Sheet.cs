using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Drawings that share one texture. A sheet named as its only drawing is that picture alone, uncut.</summary>
public sealed record Sheet(string Path, IReadOnlyList<Drawing> Drawings)
{
    // Neighbours would bleed into each other when scaled. Even at the smaller density two pixels remain.
    private const int GAP = 2;
    private const int MAX_SIZE = 2048;

    private bool IsAlone => Drawings is [var only] && only.Path == Path;

    /// <summary>The former result, if nothing that it was made from has changed.</summary>
    public Texture? Known(IReadOnlyDictionary<string, Texture> former, string output) =>
        former.GetValueOrDefault(Path) is { } texture && texture.Files.SequenceEqual(Files())
            && texture.Files.All(f => File.Exists(System.IO.Path.Combine(output, f))) ? texture : null;

    public Texture Draw(string output)
    {
        var cuts = Drawings.Select(d => Cut(d)).ToList();
        var (width, height, places) = IsAlone ? (cuts[0].Box.Width, cuts[0].Box.Height, [SKPointI.Empty]) : Pack(cuts);
        using var page = new SKBitmap(new SKImageInfo(width * Drawing.Density, height * Drawing.Density));
        page.Erase(SKColors.Transparent);
        for (var i = 0; i < cuts.Count; i++)
            Pixels.Copy(cuts[i].Bitmap, cuts[i].Box, page, places[i], IsAlone ? 0 : GAP, Drawing.Density);
        using var half = Pixels.Halve(page);

        var files = Files();
        Save(half, System.IO.Path.Combine(output, files[0]));
        Save(page, System.IO.Path.Combine(output, files[1]));
        cuts.ForEach(c => c.Bitmap.Dispose());
        return new(Path, width, height, files, [.. cuts.Zip(places, (cut, at) => new Picture(cut.Drawing.Path, at.X, at.Y,
            cut.Box.Width, cut.Box.Height, cut.Box.Left, cut.Box.Top, cut.Drawing.Box.Width, cut.Drawing.Box.Height, Border: cut.Drawing.Border))]);
    }

    private (Drawing Drawing, SKBitmap Bitmap, SKRectI Box) Cut(Drawing drawing)
    {
        var bitmap = drawing.Render();
        var box = IsAlone ? new SKRectI(0, 0, drawing.Box.Width, drawing.Box.Height) : Pixels.Visible(bitmap, Drawing.Density);
        return box.IsEmpty ? throw new ContentException(drawing.Source, $"the drawing for '{drawing.Path}' is empty.") : (drawing, bitmap, box);
    }

    // Rows, tallest first, in a nearly square page: what shares a page has few different heights.
    private (int Width, int Height, SKPointI[] Places) Pack(List<(Drawing Drawing, SKBitmap Bitmap, SKRectI Box)> cuts)
    {
        var area = cuts.Sum(c => (c.Box.Width + 2 * GAP) * (c.Box.Height + 2 * GAP));
        var width = Math.Max((int)Math.Sqrt(area * 1.05), cuts.Max(c => c.Box.Width + 2 * GAP));
        var places = new SKPointI[cuts.Count];
        int x = 0, y = 0, row = 0;
        foreach (var i in Enumerable.Range(0, cuts.Count).OrderByDescending(i => cuts[i].Box.Height).ThenByDescending(i => cuts[i].Box.Width))
        {
            var box = cuts[i].Box;
            if (x + box.Width + 2 * GAP > width)
                (x, y, row) = (0, y + row, 0);
            places[i] = new(x + GAP, y + GAP);
            (x, row) = (x + box.Width + 2 * GAP, Math.Max(row, box.Height + 2 * GAP));
        }
        return Math.Max(width, y + row) <= MAX_SIZE ? (width, y + row, places)
            : throw new ContentException(Drawings[0].Source, $"the pictures of '{Path}' need {width} x {y + row} units, more than a texture can have: put some of them into another atlas.");
    }

    // The names tell what the files were made from, so that a name that exists need not be drawn again.
    private string[] Files()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(Sheet).Module.ModuleVersionId.ToByteArray()); // another builder may draw differently
        foreach (var drawing in Drawings)
            hash.AppendData(Encoding.UTF8.GetBytes($"{drawing.Path}\0{drawing.Svg}\0"));
        var key = Convert.ToHexStringLower(hash.GetHashAndReset())[..12];
        return [$"{Path}.{key}@1x.png", $"{Path}.{key}@2x.png"];
    }

    // For flat drawings PNG is about as small as lossless WebP and is read three times as fast.
    private static void Save(SKBitmap bitmap, string file)
    {
        using var pixels = bitmap.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6));
        LooseFiles.Write(file, data!.AsSpan());
    }
}
