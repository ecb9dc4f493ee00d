namespace Game;

/// <summary>The entries of one pack within a menu's content: each child is one, and takes its id from its name.</summary>
public sealed class ScrollDataDLCPack : Component
{
    [Authored] public DLCPacksManager.DLCPacks dlcPack;

    private readonly List<SceneObject> m_ComponentsList = [];

    /// <summary>Sorted by name.</summary>
    public IReadOnlyList<SceneObject> ComponentsList => m_ComponentsList;

    protected override void OnCreate() => InitPackItems();

    protected override void OnDestroy() => Cleanup();

    public void InitPackItems()
    {
        m_ComponentsList.Clear();
        foreach (var child in Transform.Children)
            m_ComponentsList.Add(child.Owner);
        m_ComponentsList.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
        foreach (var entry in m_ComponentsList)
        {
            if (entry.Get<MirelleScrollDataItem>() is not { } item)
                continue;
            item.DLCPack = dlcPack;
            item.ItemId = entry.Name;
        }
    }

    public void Cleanup() => m_ComponentsList.Clear();
}
