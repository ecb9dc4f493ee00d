namespace KorvoStudios.PackDefinitionModule;

/// <summary>A pack by name, with the names of its items in order.</summary>
public sealed class Pack(string name)
{
    private const string TO_STRING_FORMAT = "[Pack Name={0}]";

    private readonly List<PackItem> m_Items = [];

    public string Name => name;

    public List<PackItem> Items => m_Items;

    /// <summary>The last one of several.</summary>
    public PackItem? GetItem(string itemName) => m_Items.FindLast(item => item.Name == itemName);

    public bool Contains(string itemName) => GetItem(itemName) != null;

    public override string ToString() => string.Format(TO_STRING_FORMAT, name);
}

public sealed class PackItem(string name)
{
    private const string TO_STRING_FORMAT = "[PackItem Name={0}]";

    public string Name => name;

    public override string ToString() => string.Format(TO_STRING_FORMAT, name);
}
