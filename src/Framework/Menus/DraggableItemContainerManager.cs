namespace Framework;

/// <summary>Owns the containers that were pulled out of a menu, and makes the copies that take their places in it.</summary>
public class DraggableItemContainerManager : Component
{
    /// <summary>Lifts what is pulled out above the menu.</summary>
    public const float DRAGGABLE_ITEM_CONTAINER_ZOFFSET = 0.01f;

    /// <summary>Holds what was pulled out: it stands still before the menu, wherever that slides. None: it stays beside the menu's containers.</summary>
    [Authored] public Transform? m_Hand;

    private readonly List<SceneObject> m_CurrentDraggableItemContainers = [];
    private ScrollItemController? m_ScrollController;
    private Action<SceneObject>? m_ItemCloned;

    /// <summary>A copy was made.</summary>
    public event Action<SceneObject>? ItemCloned
    {
        add => m_ItemCloned += value;
        remove => m_ItemCloned -= value;
    }

    /// <summary>The menu whose containers are copied.</summary>
    public ScrollItemController? ScrollController
    {
        get => m_ScrollController;
        set => m_ScrollController = value;
    }

    protected override void OnDestroy()
    {
        DestroyDraggableItemContainer(null);
        m_ScrollController = null;
    }

    public bool IsManaged(SceneObject? container) => container != null && m_CurrentDraggableItemContainers.Contains(container);

    /// <summary>Destroys a container that was pulled out. None: all of them.</summary>
    public void DestroyDraggableItemContainer(SceneObject? container)
    {
        if (container == null)
        {
            foreach (var managed in m_CurrentDraggableItemContainers)
                managed.Destroy();
            m_CurrentDraggableItemContainers.Clear();
        }
        else if (m_CurrentDraggableItemContainers.Remove(container))
            container.Destroy();
    }

    /// <summary>Puts a copy into the menu and takes the given container out of it.</summary>
    public virtual SceneObject? Clone(SceneObject? objectToClone)
    {
        if (objectToClone == null)
            return null;
        var copy = Copy(objectToClone);
        var source = objectToClone.Get<ItemContainer>();
        var container = copy.Get<ItemContainer>();
        if (source is { ScrollDataItem: not null } && container != null)
        {
            TakeOver(source, container);
            container.DetectButtons = source.DetectButtons;
            if (m_ScrollController is DraggableScrollItemController menu)
                container.HandleMultipleTouch = menu.HandleMultipleTouch;
        }
        copy.Transform.LocalScale = objectToClone.Transform.LocalScale;
        Exchange(objectToClone, copy);
        OnClone(source, container);
        OnItemCloned(copy);
        return copy;
    }

    protected virtual void OnClone(ItemContainer? source, ItemContainer? copy)
    {
    }

    protected virtual void OnItemCloned(SceneObject copy) => m_ItemCloned?.Invoke(copy);

    protected SceneObject Copy(SceneObject source)
    {
        var copy = source.Duplicate(Owner);
        copy.Name = source.Name;
        return copy;
    }

    /// <summary>The entry goes on with what the copy displays; the rest leaves the menu with the source.</summary>
    protected static void TakeOver(ItemContainer source, ItemContainer copy)
    {
        var entry = source.ScrollDataItem!;
        if (source.Item.Exists() && copy.Item.Exists())
        {
            entry.m_HighlightItem = Counterpart(entry.m_HighlightItem, source.Item, copy.Item);
            entry.m_ToBeDisplayed = copy.Item;
        }
        copy.ScrollDataItem = entry;
        copy.ScrollController = source.ScrollController;
        if (source is DraggableItemContainer draggable && copy is DraggableItemContainer draggableCopy)
            draggableCopy.ItemContainersManager = draggable.ItemContainersManager;
    }

    protected void Exchange(SceneObject source, SceneObject copy)
    {
        copy.Transform.LocalPosition = source.Transform.LocalPosition;
        if (m_Hand is not null)
        {
            source.Transform.SetParent(m_Hand);
            source.Transform.LocalPosition = source.Transform.LocalPosition with { Z = 0f };
        }
        else
            source.Transform.LocalPosition -= new Vector3(0f, 0f, DRAGGABLE_ITEM_CONTAINER_ZOFFSET);
        m_ScrollController?.UpdateItemContainersList(copy, source);
        if (!m_CurrentDraggableItemContainers.Contains(source))
            m_CurrentDraggableItemContainers.Add(source);
    }

    /// <summary>The same part of a copied tree.</summary>
    private static SceneObject? Counterpart(SceneObject? part, SceneObject root, SceneObject copyOfRoot)
    {
        if (part == root)
            return copyOfRoot;
        return part is { Parent: { } parent } && part.Transform.IsChildOf(root.Transform)
            ? Counterpart(parent, root, copyOfRoot)!.Transform.GetChild(part.Transform.SiblingIndex).Owner
            : part;
    }
}
