namespace Game;

/// <summary>Marks in the menu what the doll wears, and what stands behind and around it.</summary>
public sealed class WornMark : Component
{
    [Authored] public BaseItemController? m_Menu;

    private readonly List<AssetsContainer> m_Containers = [];
    private SceneObject? m_Worn;
    private ScrollData? m_Content;

    protected override void OnStart() => m_Containers.AddRange(SceneObject.FindAll<AssetsContainer>());

    protected override void OnLateUpdate()
    {
        var (worn, content) = (FindWorn(), m_Menu?.ScrollData);
        if (worn == m_Worn && content == m_Content)
            return;
        (m_Worn, m_Content) = (worn, content);
        if (!content.Exists())
            return;
        content.UnHighlightItem();
        if (worn != null)
            content.HighlightItem(worn.Name.Replace("(Clone)", "")[AssetLoader.ARTWORK_PREFIX_NAME.Length..]);
    }

    private SceneObject? FindWorn()
    {
        var shown = AssetsManager.Instance.CurrentAssetsSubCategory;
        foreach (var container in m_Containers)
            if (container.assetSubCategory == shown && container.Exists() && container.Transform.ChildCount > 0)
                return container.Transform.GetChild(0).Owner;
        return null;
    }
}
