namespace Game;

/// <summary>Makes the copies for the tray, and keeps what was pulled out of it until it has found its place.</summary>
public sealed class MirelleDraggableItemContainerManager : DraggableItemContainerManager
{
    private readonly List<SceneObject> m_ClonedItemContainers = [];

    public override SceneObject? Clone(SceneObject? objectToClone)
    {
        if (objectToClone == null)
            return null;
        var copy = Copy(objectToClone);
        if (objectToClone.GetInChildren<ItemData>() is { } data && copy.GetInChildren<ItemData>() is { } copiedData)
        {
            copiedData.AssetIndex = data.AssetIndex;
            copiedData.DLCPack = data.DLCPack;
        }
        if (objectToClone.Get<ItemContainer>() is { ScrollDataItem: not null } source && copy.Get<ItemContainer>() is { } container)
        {
            TakeOver(source, container);
            ItemTemplates.LeaveCardBehind(source);
            StageSize.Grow(source);
        }
        Exchange(objectToClone, copy);
        m_ClonedItemContainers.Add(objectToClone);
        return copy;
    }

    public void DestroyAllClones()
    {
        foreach (var clone in m_ClonedItemContainers)
            clone.Destroy();
        m_ClonedItemContainers.Clear();
    }

    /// <summary>Others may still be in a child's other hand.</summary>
    public void DestroyClone(SceneObject clone)
    {
        m_ClonedItemContainers.Remove(clone);
        DestroyDraggableItemContainer(clone);
    }

    public int GetCloneCount() => m_ClonedItemContainers.Count;
}
