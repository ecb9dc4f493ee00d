namespace Framework;

/// <summary>
/// A place whose thing can be pulled out across the menu's direction. The place itself then follows the finger, and a
/// copy takes its place in the menu.
/// </summary>
public sealed class DraggableItemContainer : ItemContainer
{
    [Authored] public Vector2 m_DragDeltaTolerance = new(30f, 30f);

    /// <inheritdoc cref="DraggableScrollItemController.m_LeastPullAngleInDegrees"/>
    [Authored] public float m_LeastPullAngleInDegrees;

    /// <summary>Once pulled out, it goes when the finger lets go.</summary>
    [Authored] public bool m_AutoDestroy = true;

    /// <summary>Off: touches count only between the menu's clipping points.</summary>
    [Authored] public bool m_HandleTouchesOutOfBounds = true;

    private DraggableItemContainerManager? m_ItemContainersManager;
    private bool m_IsReadyForDestruction;
    private SceneObject? m_OriginalContainer;
    private Vector3 mLastValidTransform;
    private bool m_HasBeenCloned;
    private Action<DraggableItemContainer>? m_OnItemDraggedOut;
    private Action<SceneObject>? m_ContainerCloned;

    /// <summary>It is being pulled out. A listener is held once.</summary>
    public event Action<DraggableItemContainer>? OnItemDraggedOut
    {
        add => Callbacks.AddOnce(ref m_OnItemDraggedOut, value);
        remove => m_OnItemDraggedOut -= value;
    }

    /// <summary>The copy is in the menu.</summary>
    public event Action<SceneObject>? ContainerCloned
    {
        add => m_ContainerCloned += value;
        remove => m_ContainerCloned -= value;
    }

    public DraggableItemContainerManager? ItemContainersManager
    {
        get => m_ItemContainersManager;
        set => m_ItemContainersManager = value;
    }

    /// <summary>It has left the menu and follows the finger.</summary>
    public bool HasBeenCloned => m_HasBeenCloned;

    /// <summary>Its drag is over or was abandoned.</summary>
    public bool IsReadyForDestruction => m_IsReadyForDestruction;

    /// <summary>The copy that stands in the menu for a container that has left it.</summary>
    public SceneObject? TrayPair
    {
        get => m_OriginalContainer;
        set
        {
            m_OriginalContainer = value;
            m_HasBeenCloned = value != null;
        }
    }

    public bool IsDragging => m_TouchState == TouchStates.TouchMove && m_TouchSubState == TouchSubStates.TouchDrag;

    private bool IsItemDraggable => ScrollDataItem is DraggableScrollDataItem { m_IsDraggable: true };

    // a finger at an impossible place must not lose the thing
    protected override void OnUpdate()
    {
        if (float.IsNaN(Transform.Position.X))
            Transform.Position = mLastValidTransform;
        else
            mLastValidTransform = Transform.Position;
    }

    protected override void OnPause(bool isPaused)
    {
        if (isPaused || !m_HasBeenCloned || IsAnimating || !IsItemDraggable)
            return;
        m_IsReadyForDestruction = true;
        if (!m_AutoDestroy || !m_ItemContainersManager.Exists())
            return;
        DestroyDraggableContainer();
        m_ItemContainersManager.ScrollController?.ResetScrollController();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_ItemContainersManager = null;
    }

    public override bool OnTouchBegan(TouchEvent touch)
        => (m_HandleTouchesOutOfBounds || IsWithinMenu(ToWorld(touch, 0f))) && base.OnTouchBegan(touch);

    public override void OnTouchMoved(TouchEvent touch)
    {
        if (!IsItemDraggable)
        {
            base.OnTouchMoved(touch);
            return;
        }
        // what has left the menu follows its finger, whatever another one does to the menu
        if (!IsItemUnlocked() || IsAnimating || m_TouchSubState == TouchSubStates.TouchTap
            || (!m_HasBeenCloned && (!IsMenuAtRest() || ScrollController is { IsScrollingMomentum: true })))
            return;

        UpdateTouchedPosition(touch);
        if (!m_HasBeenCloned && IsPulledAcross(m_CurrentTouchedPosition - m_LastTouchedPosition))
        {
            m_OnItemDraggedOut?.Invoke(this);
            m_TouchState = TouchStates.TouchMove;
            m_TouchSubState = TouchSubStates.TouchDrag;
            Clone(Owner);
        }
        if (m_HasBeenCloned)
        {
            var target = ToWorld(touch, m_ScreenPoint.Z) + m_OffSet;
            Transform.Position = target with { Z = Transform.Position.Z };
            NotifyObservers();
        }
    }

    public override void OnTouchEnded(TouchEvent touch)
    {
        if (!IsItemDraggable)
        {
            base.OnTouchEnded(touch);
            return;
        }
        if (IsAnimating)
            return;
        UpdateTouchedPosition(touch);
        if (ScrollController != null && IsMenuAtRest())
        {
            CheckEndTapAction(touch);
            if (IsDragging)
                AudioManager.Instance?.PlaySFX(m_SFXTouchEnded);
        }
        if (m_HasBeenCloned)
        {
            m_IsReadyForDestruction = true;
            if (m_AutoDestroy && m_ItemContainersManager.Exists())
                DestroyDraggableContainer();
        }
        // it stays whole until the frame ends: whoever hears of the drop can still read its place
        EndTouch(touch);
    }

    /// <summary>Lets go of all fingers; a thing on its way disappears.</summary>
    public void CancelDragging()
    {
        m_TouchableComponent?.getTouchHandler().CancelAllTouches();
        if (m_HasBeenCloned && m_ItemContainersManager.Exists())
            DestroyDraggableContainer();
    }

    public void DestroyDraggableContainer()
    {
        if (m_ItemContainersManager.Exists() && m_ItemContainersManager.IsManaged(Owner))
            m_ItemContainersManager.DestroyDraggableItemContainer(Owner);
        else
            Owner.Destroy();
    }

    public void Clone(SceneObject source)
    {
        if (m_ItemContainersManager?.Clone(source) is not { } copy)
            return;
        m_OriginalContainer = copy;
        OnContainerCloned(copy);
    }

    private void OnContainerCloned(SceneObject copy)
    {
        m_HasBeenCloned = true;
        m_TouchableComponent?.getTouchHandler().m_IsHeld = true;
        AudioManager.Instance?.PlaySFX(m_SFXTouchBegin);
        NotifyObservers();
        m_ContainerCloned?.Invoke(copy);
    }

    private bool IsPulledAcross(Vector3 way)
    {
        var (across, along, tolerance) = m_IsVertical ? (way.X, way.Y, m_DragDeltaTolerance.X) : (way.Y, way.X, m_DragDeltaTolerance.Y);
        return Math.Abs(across) > tolerance && Math.Abs(across) >= Math.Abs(along) * MathF.Tan(float.DegreesToRadians(m_LeastPullAngleInDegrees));
    }

    private bool IsWithinMenu(Vector3 place)
    {
        if (ScrollController is not { BeginClippingPoint: { } begin, EndClippingPoint: { } end })
            return true;
        return m_IsVertical ? IsBetween(place.Y, begin.Position.Y, end.Position.Y) : IsBetween(place.X, begin.Position.X, end.Position.X);
    }

    private static bool IsBetween(float value, float a, float b) => value >= Math.Min(a, b) && value <= Math.Max(a, b);
}
