namespace Game;

/// <summary>Holds the placed item of one sub-category.</summary>
public sealed class AssetsContainer : Component
{
    [Authored] public AssetsManager.AssetsSubCategories assetSubCategory;

    internal bool IsEmpty => Transform.ChildCount == 0;

    internal bool Shows(string assetNameWithIndex) => !IsEmpty && Transform.GetChild(0).Owner.Name.Contains(assetNameWithIndex, StringComparison.Ordinal);

    /// <summary>False when nothing was there.</summary>
    internal bool Empty()
    {
        if (IsEmpty)
            return false;
        AssetLoader.Instance.ResetAssetContainer(Owner);
        return true;
    }
}
