/*
 * Describes the stage as a SceneState that holds a list of AssetData, both of which write
 * themselves as named entries. ObjectFormatter calls GetObjectData to store them and the
 * StoredEntries constructor to read them, so the two must agree in names and types.
 */
namespace Game;

/// <summary>All that stands on the stage, in a form that can be stored.</summary>
public sealed class SceneState : IStoredObject
{
    public SceneState()
    {
    }

    public SceneState(StoredEntries entries) => AssetDataList = entries.GetList<AssetData>(nameof(AssetDataList));

    public List<AssetData> AssetDataList { get; set; } = [];

    public void GetObjectData(StoredEntries entries) => entries.Add(nameof(AssetDataList), AssetDataList);
}

/// <summary>One thing on the stage. The names of the fields are those of the file's entries.</summary>
public sealed class AssetData : IStoredObject
{
    /// <summary>
    /// The entries are named with nameof: after a field is renamed, Get throws for files written
    /// before.
    /// </summary>
    public int dlcPackEnumIndex;
    public int subCategoryEnumIndex;
    public int assetIndex;
    public string? textBubbleText;
    public Vector3 worldPosition;
    public Vector3 localScale;
    public Vector3 eulerAngles;

    /// <summary>Is not stored.</summary>
    public float id;

    public AssetData()
    {
    }

    public AssetData(StoredEntries entries)
    {
        dlcPackEnumIndex = entries.Get<int>(nameof(dlcPackEnumIndex));
        subCategoryEnumIndex = entries.Get<int>(nameof(subCategoryEnumIndex));
        assetIndex = entries.Get<int>(nameof(assetIndex));
        // Vector3 is no IStoredObject, so the formatter needs a surrogate for it.
        worldPosition = entries.Get<Vector3>(nameof(worldPosition));
        localScale = entries.Get<Vector3>(nameof(localScale));
        eulerAngles = entries.Get<Vector3>(nameof(eulerAngles));
        // Null is allowed here, where Get<string> would throw; the entry itself must still be
        // there.
        textBubbleText = entries.GetText(nameof(textBubbleText));
    }

    public void GetObjectData(StoredEntries entries)
    {
        entries.Add(nameof(dlcPackEnumIndex), dlcPackEnumIndex);
        entries.Add(nameof(subCategoryEnumIndex), subCategoryEnumIndex);
        entries.Add(nameof(assetIndex), assetIndex);
        entries.Add(nameof(worldPosition), worldPosition);
        entries.Add(nameof(localScale), localScale);
        entries.Add(nameof(eulerAngles), eulerAngles);
        entries.Add(nameof(textBubbleText), textBubbleText);
    }
}
