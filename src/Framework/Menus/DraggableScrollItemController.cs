namespace Framework;

/// <summary>A scrolling menu whose things can be pulled out.</summary>
public sealed class DraggableScrollItemController : ScrollItemController
{
    /// <summary>How far a thing must be pulled, in world units.</summary>
    [Authored] public Vector2 m_ItemDragDeltaTolerance = new(30f, 30f);

    /// <summary>Between the menu's own direction and that of the pull. 0: a long stroke along a menu that is at its end pulls something out, too.</summary>
    [Authored] public float m_LeastPullAngleInDegrees;
    [Authored] public DraggableItemContainerManager? m_ItemContainersManager;
    [Authored] public bool m_ItemContainerIsDraggable = true;
    [Authored] public bool m_AutoDestroyDraggableItemContainer = true;
    [Authored] public bool m_HandleTouchesOutOfBounds = true;

    public bool HandleMultipleTouch => m_HandleMultipleTouch;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_ItemContainersManager = null;
    }

    public override void Initialize(bool force)
    {
        if ((!m_IsInitialized || force) && m_ItemContainersManager != null)
            m_ItemContainersManager.ScrollController = this;
        base.Initialize(force);
    }

    public override void CreateItemContainer(string name)
    {
        if (m_ItemContainerIsDraggable)
            AddItemContainer(name, m_ItemContainersManager?.Owner ?? Owner, new DraggableItemContainer
            {
                m_DragDeltaTolerance = m_ItemDragDeltaTolerance,
                m_LeastPullAngleInDegrees = m_LeastPullAngleInDegrees,
                m_AutoDestroy = m_AutoDestroyDraggableItemContainer,
                m_HandleTouchesOutOfBounds = m_HandleTouchesOutOfBounds,
                ItemContainersManager = m_ItemContainersManager,
            });
        else
            base.CreateItemContainer(name);
    }
}
