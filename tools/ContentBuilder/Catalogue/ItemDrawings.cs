using System.Text.Json;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// What is drawn for the items: the artwork of each one under its resource path, and an icon for the menu, "Art/Icons/" + name.
/// A hair style is the part in front of the body; the part behind it has the same path with "_Back". Short hair has none.
/// </summary>
public sealed class ItemDrawings
{
    private const int ICON_SIZE = 100;
    private const string BACK = "-back", FRONT = "-front";
    private static readonly SKPointI s_DollPivot = new(240, 330);

    /// <summary>On an icon, in its own units; also the size of the photo behind it.</summary>
    private static readonly SKSizeI s_ShortFrame = new(480, 489);

    private readonly Art m_Art;
    private readonly Dictionary<string, Dictionary<string, string>> m_Colors;
    private readonly Dictionary<string, Dictionary<string, string>> m_Characters;

    public ItemDrawings(Art art, string catalogueFile)
    {
        m_Art = art;
        var palettes = art.Json("palettes.json");
        var hair = Values(palettes.GetProperty("hair"));
        m_Colors = palettes.GetProperty("packs").EnumerateObject().ToDictionary(p => p.Name, p => Values(p.Value.GetProperty("colors")).Concat(hair).ToDictionary());
        m_Characters = palettes.GetProperty("characters").EnumerateObject().ToDictionary(p => p.Name, p => Values(p.Value));
        Catalogue = new Catalogue(catalogueFile, m_Colors.Keys);
    }

    public Catalogue Catalogue { get; }

    /// <summary>The largest first: at the end all others would wait for one of them.</summary>
    public IEnumerable<Sheet> Sheets() =>
        Catalogue.Items.GroupBy(i => i.SubCategory).Select(menu => new Sheet($"Art/Icons/{menu.Key}", [.. menu.Select(Icon)]))
            .Concat(Catalogue.Items.SelectMany(Artwork).Select(drawing => new Sheet(drawing.Path, drawing)));

    /// <summary>The layers of these items, back to front: the doll, if its character is among them, or the clothes alone.</summary>
    public IEnumerable<Layer> Doll(IEnumerable<string> items, string source)
    {
        var worn = items.Select(name => Catalogue.Find(name) ?? throw new ContentException(source, $"'{name}' is not in the catalogue.")).ToList();
        var isWorn = worn.Any(i => i.SubCategory == Item.Characters);
        return worn.Where(HasBack).Select(i => Layer(i, BACK))
            .Concat(s_Layers.SelectMany(layer => worn.Where(i => i.SubCategory == layer)).Select(i => Layer(i, i.SubCategory == Item.HairStyles ? FRONT : "", isWorn)));
    }

    private static readonly string[] s_Layers =
        [Item.Characters, "Legs", Item.Shoes, Item.Bottoms, Item.Tops, Item.Dresses, Item.HairStyles, "Jewelry", "Purses_Bags", "Hats"];

    public IEnumerable<Drawing> Artwork(Item item)
    {
        Drawing New(string part = "", string end = "", bool isWorn = false) => new(item.ArtPath + end, Catalogue.File, Layer(item, part, isWorn));
        return item.Category switch
        {
            "Heads" when HasBack(item) => [New(BACK, "_Back") with { Pivot = s_DollPivot }, New(FRONT) with { Pivot = s_DollPivot }],
            "Heads" => [New(FRONT) with { Pivot = s_DollPivot }],
            "Characters" or "Clothes" => [New(isWorn: true) with { Pivot = s_DollPivot }],
            "Frames" or "Backgrounds" => [New() with { IsWhole = true }],
            _ when item.SubCategory == Item.Banners => [New()],
            "Accessories" => [New() with { HasPivotInSight = true, HasOutline = true }],
            _ => [New() with { HasOutline = true }],
        };
    }

    public Drawing Icon(Item item)
    {
        Drawing New(params Layer[] layers) => new($"Art/Icons/{item.Name}", Catalogue.File, layers) { Size = new(ICON_SIZE, ICON_SIZE) };
        return item.SubCategory switch
        {
            Item.Characters => New([Layer(item, file: "doll/portrait"), .. Portrait(item)]) with { IsCard = true },
            Item.HairStyles when HasBack(item) => New(Layer(item, BACK), Layer(item, FRONT)) with { IsFitted = true },
            Item.HairStyles => New(Layer(item, FRONT)) with { IsFitted = true },
            Item.Frames => New(Framed(Layer(item, file: "frames/photo")), Framed(Layer(item) with { ShortenedTo = s_ShortFrame })),
            // without the part that lies behind the tray
            Item.Backgrounds => New(Layer(item) with { Scale = ICON_SIZE / 864f }) with { Size = new(768 * ICON_SIZE / 864, ICON_SIZE), IsCard = true },
            // whole, it would be too thin to tell one from another
            Item.Banners => New(Layer(item) with { Scale = .4f, X = -65, Y = 2 }) with { Size = new(ICON_SIZE, 60), IsCard = true },
            _ => New(Layer(item)) with { IsFitted = true },
        };
    }

    // within the round corners of its card
    private static Layer Framed(Layer layer)
    {
        const float scale = .183f;
        return layer with { Scale = scale, X = (ICON_SIZE - s_ShortFrame.Width * scale) / 2, Y = (ICON_SIZE - s_ShortFrame.Height * scale) / 2 };
    }

    // Head and shoulders, dressed as when the character is chosen.
    private IEnumerable<Layer> Portrait(Item character)
    {
        const float scale = ICON_SIZE / 208f;
        var worn = Catalogue.Items.Where(i => i.Pack == character.Pack && i.Number == 1 && i.SubCategory is Item.Characters or Item.HairStyles or Item.Dresses);
        return Doll(worn.Select(i => i.Name), Catalogue.File).Select(l => l with { Scale = scale, X = -136 * scale, Y = -32 * scale });
    }

    private bool HasBack(Item item) => item.SubCategory == Item.HairStyles && m_Art.Has(item.Recipe, BACK);

    public Layer Layer(Item item, string part = "", bool isWorn = false, string? file = null)
    {
        var words = item.Recipe.Split(" character=");
        var values = new Dictionary<string, string>(m_Colors[item.Pack]);
        if (words is [_, var name])
            foreach (var (key, value) in m_Characters.GetValueOrDefault(name) ?? throw new ContentException(Catalogue.File, $"{item.Name}: art/palettes.json has no character '{name}'."))
                values[key] = value;
        return new(m_Art.Fill(file ?? words[0], values, Catalogue.File, part: part, isWorn: isWorn));
    }

    private static Dictionary<string, string> Values(JsonElement o) => o.Deserialize<Dictionary<string, string>>()!;
}
