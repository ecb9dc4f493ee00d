namespace Game;

/// <summary>The one creation in memory. It owns its textures: one that is replaced is destroyed, so never give it a shared one.</summary>
public static class StickerGameCreationData
{
    private static readonly EngineLocal<Texture?> m_BackgroundTexture = new();
    private static readonly EngineLocal<Texture?> m_CreationAsTexture = new();
    private static readonly EngineLocal<Texture?> m_CreationThumbnailAsTexture = new();
    private static readonly EngineLocal<string> m_CreationAsXML = new(() => "");

    public static Texture? BackgroundTexture
    {
        get => m_BackgroundTexture.Value;
        set => Replace(m_BackgroundTexture, value);
    }

    /// <summary>In full size after a save, the thumbnail after a load.</summary>
    public static Texture? CreationAsTexture
    {
        get => m_CreationAsTexture.Value;
        set => Replace(m_CreationAsTexture, value);
    }

    /// <summary>What a save writes as the thumbnail.</summary>
    public static Texture? CreationThumbnailAsTexture
    {
        get => m_CreationThumbnailAsTexture.Value;
        set => Replace(m_CreationThumbnailAsTexture, value);
    }

    public static string CreationAsXML
    {
        get => m_CreationAsXML.Value;
        set => m_CreationAsXML.Value = value;
    }

    /// <summary>Drops the pictures; the text stays.</summary>
    public static void Clear() => BackgroundTexture = CreationAsTexture = CreationThumbnailAsTexture = null;

    public static void LoadData(int slot)
    {
        BackgroundTexture = CreationPersistencyManager.GetCreationBackgroundTexture2D(slot);
        CreationAsTexture = CreationPersistencyManager.GetCreationThumbnailTexture2D(slot);
        CreationAsXML = CreationPersistencyManager.GetCreationXML(slot);
    }

    /// <summary>False: none is saved, and all stays as it is.</summary>
    public static bool LoadDataFromLastCreationSlot()
    {
        int slot = CreationPersistencyManager.GetLastCreationSlot();
        if (slot == CreationPersistencyManager.m_MaximumCreations)
            return false;
        LoadData(slot);
        return true;
    }

    /// <param name="done">Hears in a later frame whether it is on the disk.</param>
    public static void SaveData(int slot, Action<bool>? done = null) => Save(slot, done);

    /// <summary>False: all slots are used, and nothing happens.</summary>
    /// <param name="done">Otherwise hears in a later frame whether it is on the disk.</param>
    public static bool SaveDataInFirstEmptyCreationSlot(bool removeOlderWhenFull, Action<bool>? done = null)
    {
        if (!removeOlderWhenFull && CreationPersistencyManager.GetFirstEmptyCreationSlot() == CreationPersistencyManager.m_MaximumCreations)
            return false;
        Save(null, done);
        return true;
    }

    private static void Save(int? slot, Action<bool>? done)
        => CreationPersistencyManager.SaveCreation(slot, CreationAsXML, CreationThumbnailAsTexture, BackgroundTexture, done);

    private static void Replace(EngineLocal<Texture?> place, Texture? texture)
    {
        if (place.Value != texture && place.Value.Exists())
            place.Value.Destroy();
        place.Value = texture;
    }
}
