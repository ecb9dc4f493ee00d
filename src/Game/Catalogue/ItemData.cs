namespace Game;

/// <summary>Tells which item a thing in the menu stands for.</summary>
public sealed class ItemData : Component
{
    /// <summary>Number of the entry that takes off what is worn.</summary>
    public const int RESET = -9999;

    /// <inheritdoc cref="SceneAssetData.AssetIndex"/>
    [Authored] public int AssetIndex { get; set; }

    [Authored] public DLCPacksManager.DLCPacks DLCPack { get; set; }

    /// <summary>A thing in her hand keeps it when the tray changes.</summary>
    [Authored] public AssetsManager.AssetsCategories Category { get; set; }

    /// <inheritdoc cref="Category"/>
    [Authored] public AssetsManager.AssetsSubCategories SubCategory { get; set; }
}
