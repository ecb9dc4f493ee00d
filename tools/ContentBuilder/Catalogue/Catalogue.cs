using System.Text.Json;

namespace ContentBuilder;

/// <summary>All items of the game. Reading them checks what the game relies on.</summary>
public sealed class Catalogue
{
    private static readonly JsonSerializerOptions s_Options = new()
    {
        // as strict as the game, which gets the same file
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    private readonly Dictionary<string, Item> m_ByName;

    /// <param name="packs">the packs that have a palette</param>
    public Catalogue(string file, IReadOnlyCollection<string> packs)
    {
        File = file;
        try
        {
            Items = JsonSerializer.Deserialize<Item[]>(System.IO.File.ReadAllBytes(file), s_Options)!;
        }
        catch (JsonException e)
        {
            throw new ContentException(file, $"cannot be read: {e.Message}");
        }

        foreach (var item in Items)
        {
            Require(Item.Categories.ContainsKey(item.SubCategory), $"'{item.SubCategory}' of {item.Pack} is no sub-category: src/Game/Catalogue/AssetsManager.Kinds.cs lists them.");
            Require(packs.Contains(item.Pack), $"'{item.Pack}' is no pack: it has no colours in art/palettes.json.");
            Require(item.SubCategory == Item.TextBubbles == item.Text is not null, $"{item.Name}: text bubbles have a room for their text (\"text\"), and only they.");
        }
        foreach (var group in Items.GroupBy(i => (i.Pack, i.SubCategory)))
            foreach (var (item, number) in group.OrderBy(i => i.Number).Select((item, i) => (item, i + 1)))
                Require(item.Number == number, item.Number < number ? $"{item.Name} is there twice." : $"{group.Key.SubCategory} of {group.Key.Pack} have no number {number}, but a number {item.Number}.");
        foreach (var pack in Items.GroupBy(i => i.Pack, i => i.SubCategory))
            CheckPack(pack.Key, [.. pack]);
        Require(Items.Any(i => i is { Pack: "MirellePack", SubCategory: Item.Backgrounds }), "MirellePack needs a first background: the dress-up screen opens with it.");
        m_ByName = Items.ToDictionary(i => i.Name);
    }

    public string File { get; }
    public IReadOnlyList<Item> Items { get; }

    public Item? Find(string name) => m_ByName.GetValueOrDefault(name);

    private void CheckPack(string pack, HashSet<string> has)
    {
        if (has.Contains(Item.Characters))
            foreach (var needed in new[] { Item.HairStyles, Item.Dresses, Item.Shoes })
                Require(has.Contains(needed), $"{pack} has a character but no {needed}: she is dressed in number 1 of her pack.");
        Require(has.Contains(Item.Tops) == has.Contains(Item.Bottoms), $"{pack} has {(has.Contains(Item.Tops) ? "tops but no bottoms" : "bottoms but no tops")}: number 1 of the other is put on with them.");
    }

    private void Require(bool holds, string otherwise)
    {
        if (!holds)
            throw new ContentException(File, otherwise);
    }
}
