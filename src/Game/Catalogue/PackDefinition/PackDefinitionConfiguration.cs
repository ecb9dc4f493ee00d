/*
 * Reads packs from JSON and keeps them in two forms: each pack with its items in order, and a map
 * from an item's name to the names of its packs. LoadFromJsonFile rebuilds both, and ReadItem
 * fills them item by item. Of the methods that change packs afterwards, only MoveItemToPack
 * updates the map too; AddItem and RemoveItem touch the pack's items alone.
 */
using System.Collections;

namespace KorvoStudios.PackDefinitionModule;

/// <summary>Which items belong to which pack. An item may be in several.</summary>
public sealed class PackDefinitionConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "PackDefinition";
    public const string MODULE = "PackDefinition";
    private const string PACKS_KEY = "PACKS";

    private readonly Dictionary<string, Pack> m_Packs = [];
    private readonly Dictionary<string, List<string>> m_ItemToPackNameMap = [];

    public PackDefinitionConfiguration() => UseVersionedResources = true;

    public override string Key => CONFIG_FILENAME;

    public IReadOnlyDictionary<string, Pack> Packs => m_Packs;

    /// <summary>For each item the names of its packs, one for each time that they list it.</summary>
    public IReadOnlyDictionary<string, List<string>> ItemToPackNameMap => m_ItemToPackNameMap;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        m_Packs.Clear();
        m_ItemToPackNameMap.Clear();
        // Both collections are cleared by now, so a file without packs leaves them empty.
        var packs = jsonFile.Values.Find<Hashtable>(PACKS_KEY) ?? [];
        foreach (string name in packs.Keys)
        {
            var pack = new Pack(name);
            m_Packs.Add(name, pack);
            foreach (object? item in packs.Find<ArrayList>(name) ?? [])
                ReadItem(pack, item);
        }
    }

    public void AddItem(Pack? pack, PackItem? item)
    {
        if (pack != null && item != null)
            pack.Items.Add(item);
    }

    /// <summary>
    /// Removes by name, not by identity. Null becomes the empty name, which matches nothing.
    /// </summary>
    public void RemoveItem(Pack? pack, PackItem? item) => RemoveItem(pack, item?.Name ?? "");

    public void RemoveItem(Pack? pack, string itemName)
    {
        // With items a, b, a the name "a" removes index 2 and leaves the first one; an unknown
        // name gives -1 and removes nothing.
        if (pack != null && GetItemIndexByName(pack, itemName) is >= 0 and var index)
            pack.Items.RemoveAt(index);
    }

    /// <summary>The last one of several; -1 for none.</summary>
    public int GetItemIndexByName(Pack pack, string itemName)
        => string.IsNullOrEmpty(itemName) ? -1 : pack.Items.FindLastIndex(item => item.Name == itemName);

    /// <summary>
    /// Names are looked up through the singleton; an unknown one gives null, and the move then does
    /// nothing.
    /// </summary>
    public void MoveItemToPack(string itemName, string sourcePackName, string destinationPackName)
        => MoveItemToPack(itemName, PackDefinition.Instance.GetPack(sourcePackName), PackDefinition.Instance.GetPack(destinationPackName));

    public void MoveItemToPack(string itemName, Pack? sourcePack, Pack? destinationPack)
    {
        if (sourcePack == null || destinationPack == null || string.IsNullOrEmpty(itemName))
            return;
        // GetItem and RemoveItem both take the last item of that name, so the object added to the
        // destination is the one removed here.
        if (sourcePack.GetItem(itemName) is { } item)
        {
            RemoveItem(sourcePack, itemName);
            AddItem(destinationPack, item);
        }
        var packNames = GetPackNames(itemName);
        // Takes out one mention: for an item listed twice in A, a move to B turns [A, A] into [A,
        // B].
        packNames.Remove(sourcePack.Name);
        packNames.Add(destinationPack.Name);
    }

    /// <summary>The pack in a path like "PACKS.Name[2]".</summary>
    public string TrimPackNameFromSwrve(string packName) => packName.Replace($"{PACKS_KEY}.", "").Split('[')[0];

    public static void Log(string message) => Dekorvo.Log(MODULE, message);

    public static void LogWarning(string message) => Dekorvo.LogWarning(MODULE, message);

    private void ReadItem(Pack pack, object? item)
    {
        if (item == null)
        {
            Warn($"An item of \"{pack.Name}\" has no name and is left out.");
            return;
        }
        if (item is string { Length: > 0 } name)
            AddItem(pack, new PackItem(name));
        // The invariant culture keeps the key of a number the same on machines with other language
        // settings.
        GetPackNames(Convert.ToString(item, System.Globalization.CultureInfo.InvariantCulture)!).Add(pack.Name);
    }

    /// <summary>
    /// Enters an empty list for an unknown name, so what a caller adds to the result is in the map.
    /// </summary>
    private List<string> GetPackNames(string itemName)
    {
        if (!m_ItemToPackNameMap.TryGetValue(itemName, out var packNames))
            m_ItemToPackNameMap.Add(itemName, packNames = []);
        return packNames;
    }
}
