/*
 * Looks up packs and their items in a configuration that Initialize creates and loads once. A pack
 * is found by name in its dictionary; the packs of an item come from its map of item to pack
 * names, while ContainsItem searches the packs themselves. Initialize must have run before any
 * lookup, as Configuration is null until then.
 */
namespace KorvoStudios.PackDefinitionModule;

/// <summary>Answers which packs there are by name, and which of them hold an item.</summary>
public sealed class PackDefinition : Singleton<PackDefinition>
{
    private PackDefinitionConfiguration? m_Configuration;

    public PackDefinitionConfiguration Configuration => m_Configuration!;

    public IEnumerable<Pack> Packs => Configuration.Packs.Values;

    protected override void Initialize()
    {
        base.Initialize();
        if (m_Configuration != null)
            return;
        m_Configuration = DynamicConfiguration.Create<PackDefinitionConfiguration>();
        m_Configuration.Load();
    }

    public Pack? GetPack(string packName) => Configuration.Packs.GetValueOrDefault(packName);

    public bool Contains(string packName) => GetPack(packName) != null;

    public bool ContainsItem(string itemName) => Packs.Any(pack => pack.Contains(itemName));

    /// <summary>An item's packs. A pack's own name gives that pack.</summary>
    public List<Pack> GetPacksForItem(string itemName)
    {
        // Names without a pack drop out, and a pack that lists the item twice comes twice.
        List<Pack> packs = [.. Configuration.ItemToPackNameMap.GetValueOrDefault(itemName, []).Select(GetPack).OfType<Pack>()];
        if (packs.Count == 0 && GetPack(itemName) is { } own)
            packs.Add(own);
        return packs;
    }

    public Pack? GetPackForItem(string itemName) => GetPacksForItem(itemName).FirstOrDefault();
}
