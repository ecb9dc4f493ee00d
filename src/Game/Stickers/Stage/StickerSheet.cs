namespace Game;

/// <summary>Marks a sticker on the stage.</summary>
public sealed class Sticker : Component
{
    [Authored] private string m_SheetName = "";

    public string SheetName
    {
        get => m_SheetName.Length > 0 ? m_SheetName : StickerOnStageManager.DEFAULT_SHEET_NAME;
        set => m_SheetName = value;
    }

    internal TransformableController? Controller => GetInChildren<TransformableController>();
}

/// <summary>Stickers that share an order and a limit.</summary>
public sealed class StickerSheet(string sheetName)
{
    private readonly string m_SheetName = sheetName;
    private readonly List<Sticker> m_Stickers = [];

    public string SheetName => m_SheetName;

    /// <summary>From the front to the back: the newest or last touched one is the first.</summary>
    public IReadOnlyList<Sticker> Stickers => m_Stickers;

    public void AddSticker(Sticker sticker)
    {
        sticker.SheetName = m_SheetName;
        m_Stickers.Insert(0, sticker);
    }

    public void RemoveSticker(Sticker sticker)
    {
        sticker.SheetName = "";
        m_Stickers.Remove(sticker);
    }

    /// <summary>Those whose objects somebody else has destroyed neither count nor are the oldest.</summary>
    internal void ForgetDestroyed() => m_Stickers.RemoveAll(static sticker => !sticker.Exists());
}

/// <summary>Marks an object over which stickers are thrown away.</summary>
public sealed class StickerDeletionArea : Component;
