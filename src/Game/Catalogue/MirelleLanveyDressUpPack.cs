namespace Game;

/// <summary>One pack of items, as the pack data describes it.</summary>
public sealed class MirelleLanveyDressUpPack
{
    private readonly List<ePackCollections> m_PackCollections = [];

    public enum ePackCollections
    {
        NONE,
        FRIENDS,
        THEMES,
        ALLPACKS,
        ALLPACKS2,
        ALLUPDATE2PACKS,
    }

    public string PackName { get; private set; } = "";

    public DLCPacksManager.DLCPacks DLCPack { get; private set; }

    public bool IsPurchasable { get; set; }

    public bool IsDownloadable { get; set; }

    /// <summary>Its place in the menus; <see cref="DLCPacksManager.HIDDEN"/> keeps it out of them.</summary>
    public int PackIndex { get; set; }

    public IReadOnlyList<ePackCollections> PackCollections => m_PackCollections;

    /// <summary>A bundle, or sold in one.</summary>
    public bool IsBundlePack => m_PackCollections.Exists(collection => collection != ePackCollections.NONE);

    /// <summary>Throws for a name that is no pack.</summary>
    public void SetDLCPack(string packName)
    {
        PackName = packName;
        DLCPack = Enum.GetNames<DLCPacksManager.DLCPacks>().Contains(packName)
            ? Enum.Parse<DLCPacksManager.DLCPacks>(packName)
            : throw new FormatException($"'{packName}' is no pack.");
    }

    /// <summary>Unknown names are left out.</summary>
    public void AddCollection(string collection)
    {
        if (Enum.GetNames<ePackCollections>().Contains(collection))
            m_PackCollections.Add(Enum.Parse<ePackCollections>(collection));
    }

    public override string ToString() => $"DLCPack: {DLCPack} | PackIndex: {PackIndex}";
}
