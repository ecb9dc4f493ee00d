namespace Game;

/// <summary>The things on the stage that show one item, in the order in which they were placed.</summary>
public sealed class DraggableObjectsTracker
{
    private readonly List<SceneObject> m_SpawnedDraggableObjects = [];

    public IReadOnlyList<SceneObject> SpawnedDraggableObjects => m_SpawnedDraggableObjects;

    public int DraggableObjectsCount => m_SpawnedDraggableObjects.Count;

    /// <summary>The item is another character.</summary>
    public bool IsAnimated { get; set; }

    public void AddSpawnedDraggableObject(SceneObject container) => m_SpawnedDraggableObjects.Add(container);

    public void RemoveSpawnedDraggableObject(SceneObject container) => m_SpawnedDraggableObjects.Remove(container);

    /// <summary>Takes them all off the stage.</summary>
    public void Clear()
    {
        foreach (var container in m_SpawnedDraggableObjects)
            container.Destroy();
        m_SpawnedDraggableObjects.Clear();
    }
}
