using SkiaSharp;

namespace ContentBuilder;

/// <summary>Draws a sheet of items, each on a dressed doll or by itself, with its icon: the way to judge a drawing.</summary>
public sealed class Look(Art art, string catalogueFile)
{
    private const int WIDTH = 230, HEIGHT = 620, ICON = 110, COLUMNS = 8;

    private readonly ItemDrawings m_Drawings = new(art, catalogueFile);

    public void Draw(string names, string file)
    {
        var items = m_Drawings.Catalogue.Items.Where(i => i.Name.Contains(names, StringComparison.OrdinalIgnoreCase)).ToList();
        if (items.Count == 0)
            throw new ContentException(catalogueFile, $"no item has '{names}' in its name.");
        using var sheet = new SKBitmap(WIDTH * Math.Min(COLUMNS, items.Count), HEIGHT * ((items.Count + COLUMNS - 1) / COLUMNS));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0xef, 0xe7, 0xf6));
        for (var i = 0; i < items.Count; i++)
        {
            var (x, y) = (i % COLUMNS * WIDTH, i / COLUMNS * HEIGHT);
            var isWorn = items[i].Category is "Characters" or "Heads" or "Clothes" or "Accessories";
            Put(canvas, isWorn ? new Drawing(items[i].Name, catalogueFile, [.. m_Drawings.Doll(Outfit(items[i]), catalogueFile)]) : m_Drawings.Artwork(items[i]).First(),
                isWorn ? SKRect.Create(x - WIDTH, y, 3 * WIDTH, HEIGHT - ICON) : SKRect.Create(x, y, WIDTH, HEIGHT - ICON)); // the doll's board is mostly empty
            Put(canvas, m_Drawings.Icon(items[i]), SKRect.Create(x, y + HEIGHT - ICON, WIDTH, ICON - 10));
        }
        using var png = sheet.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.ToArray());
    }

    // What the game would put with it, and on the doll of its pack, if that has one.
    private IEnumerable<string> Outfit(Item item)
    {
        string First(string subCategory) =>
            (m_Drawings.Catalogue.Items.FirstOrDefault(i => i.Pack == item.Pack && i.SubCategory == subCategory) ?? m_Drawings.Catalogue.Items.First(i => i.SubCategory == subCategory)).Name;
        var with = item.SubCategory switch
        {
            Item.Tops => [First(Item.Bottoms)],
            Item.Bottoms => [First(Item.Tops)],
            Item.Dresses => Array.Empty<string>(),
            _ => [First(Item.Dresses)],
        };
        return with.Append(item.Name).Append(item.SubCategory == Item.Shoes ? item.Name : First(Item.Shoes))
            .Append(item.SubCategory == Item.HairStyles ? item.Name : First(Item.HairStyles)).Append(First(Item.Characters)).Distinct();
    }

    private static void Put(SKCanvas canvas, Drawing drawing, SKRect room)
    {
        using var bitmap = drawing.Render();
        using var image = SKImage.FromBitmap(bitmap);
        var scale = Math.Min(room.Width / drawing.Size.Width, room.Height / drawing.Size.Height);
        var (width, height) = (drawing.Size.Width * scale, drawing.Size.Height * scale);
        canvas.DrawImage(image, SKRect.Create(room.MidX - width / 2, room.MidY - height / 2, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
