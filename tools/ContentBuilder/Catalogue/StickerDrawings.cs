namespace ContentBuilder;

/// <summary>What the sticker game needs besides the items' artwork: backgrounds in its wide shape, and shoes without feet in them.</summary>
public sealed class StickerDrawings(ItemDrawings items)
{
    private const string FOLDER = "Art/StickerGame/";

    /// <summary>Where the band begins that is cut out of a tall background.</summary>
    private const float BAND_TOP = 260;
    private const float BAND_SCALE = 1024f / 768f;

    /// <summary>At the doll's size they would be smaller than their icons.</summary>
    private const float SHOE_SCALE = 1.25f;

    /// <summary>Those that look well without their upper and lower ends.</summary>
    private static readonly string[] s_Backgrounds =
        ["tea-garden", "orchard", "sunflowers", "tree-house", "camp", "snow-village", "frozen-pond", "castle-garden", "cloud-castle", "beach", "ranch"];

    public IEnumerable<Sheet> Sheets() => Backgrounds().Concat(items.Catalogue.Items.Where(item => item.SubCategory == Item.Shoes).Select(Shoes));

    private IEnumerable<Sheet> Backgrounds()
    {
        foreach (string name in s_Backgrounds)
        {
            if (items.Catalogue.Items.FirstOrDefault(item => item.Recipe.Split(' ')[0] == "backgrounds/" + name) is not { } tall)
                continue;
            var band = items.Layer(tall) with { Scale = BAND_SCALE, Y = -BAND_TOP * BAND_SCALE };
            var drawing = new Drawing($"{FOLDER}Backgrounds/{name}", items.Catalogue.File, band) { Size = new(1024, 768), IsWhole = true };
            yield return new Sheet(drawing.Path, drawing) { HasOneDensity = true };
        }
    }

    private Sheet Shoes(Item item)
    {
        var layer = items.Layer(item) with { Scale = SHOE_SCALE };
        return new Sheet(FOLDER + item.Name, new Drawing(FOLDER + item.Name, items.Catalogue.File, layer)
        {
            Size = new((int)(layer.Size.Width * SHOE_SCALE), (int)(layer.Size.Height * SHOE_SCALE)),
            HasPivotInSight = true,
            HasOutline = true,
            IsPair = true,
        });
    }
}
