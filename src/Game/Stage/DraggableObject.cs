namespace Game;

/// <summary>
/// A thing on the stage: knows which item it shows, stays within reach, and lets a tap bring forward what lies behind it.
/// </summary>
public sealed class DraggableObject : Component, ITouchable
{
    private const float DRAG_TOLERANCE = 10f;

    /// <summary>A thumb that only lies there rolls less far.</summary>
    private const float CARRY_TOLERANCE = 30f;

    /// <summary>The next small move must not throw it away.</summary>
    private const float DISTANCE_FROM_DELETION = 30f;

    /// <summary>Over the tray. The tabs, which are away while she holds something, would hide a thing whose middle is lower.</summary>
    private const float LOWEST_MIDDLE = 120f;

    /// <summary>Under the tray's edge.</summary>
    private const float OPENING_OF_BIN = 40f;

    private TransformableController? m_TransformableController;
    private Vector2 m_LastTouchedPosition;
    private bool m_HasBeenDragged;

    public string? UniqueObjectId { get; set; }

    public string AssetNameWithIndex { get; set; } = "";

    public string? AssetName { get; set; }

    public AssetsManager.AssetsSubCategories AssetSubCategory { get; set; }

    /// <summary>The item's artwork.</summary>
    public SceneObject? ManagedObject { get; private set; }

    /// <summary>In the present touch, or the last one. She may have taken it back to its old place.</summary>
    public bool IsCarried { get; private set; }

    /// <summary>
    /// Where she holds it now, it falls into the bin as she lets go. A big one may hang far down while her hand is in the picture: that isn't
    /// enough. What she holds by its feet falls in before its middle is there: her hand is in the bin.
    /// </summary>
    public bool IsOverBin
    {
        get
        {
            if (m_TransformableController is not { } held)
                return false;
            float hand = Math.Max(held.CurrentTouchedPosition.Y, held.MiddleOfFingers.Y);
            return IsUnderTray(hand) && (IsUnderTray(Middle) || IsUnderTray(hand + OPENING_OF_BIN));
        }
    }

    private float Middle => Get<Collider>()?.Bounds.Center.Y ?? float.MaxValue;

    private bool IsTextBubble => GetInChildren<TextBubbleTextEntry>(includeInactive: true) != null;

    protected override void OnCreate()
    {
        UpdateTransformableController();
        if (Name.Replace("(Clone)", "") == SpecialTextBubble.TAG)
            SetDraggableContainerTransform();
    }

    protected override void OnDestroy()
    {
        m_TransformableController = null;
        ManagedObject = null;
    }

    /// <summary>To be called when the artwork is there.</summary>
    public void Init()
    {
        if (Transform.ChildCount == 0)
            return;
        ManagedObject = Transform.GetChild(0).Owner;
        UpdateColliderAndMeshFilter();
        AddRigidBodyToManagedObject();
    }

    /// <summary>The text of a bubble measures its lines by this object.</summary>
    public void SetDraggableContainerTransform() => GetInChildren<BubbleText>()?.DraggableContainerTransform = Transform;

    /// <summary>Under the tray, where nobody would find it, it is thrown away. False: it isn't there.</summary>
    public bool FallUnderTray()
    {
        if (!IsUnderTray(Middle))
            return false;
        ThrowAway();
        return true;
    }

    /// <summary>Wherever it was left, a child can get hold of it again: enough of it is seen, and it stands on the tray.</summary>
    /// <param name="isWhole">All of it is to be seen, not only its middle.</param>
    public void KeepInPicture(bool isWhole = false)
    {
        if (Get<Collider>() is not { } shape || Camera.Main is not { } camera)
            return;
        var (low, high) = (camera.ViewportToWorld(Vector3.Zero), camera.ViewportToWorld(Vector3.One));
        float edge = SelectorObjectCollider.Instance is null ? float.MinValue : SelectorObjectCollider.UpperEdge;
        var box = shape.Bounds;
        if (box.Min.Y < edge)
            Transform.Position += new Vector3(0f, edge + DISTANCE_FROM_DELETION - box.Min.Y, 0f);
        PictureEdges.KeepInside(shape, Rect.FromEdges(low.X, Math.Max(low.Y, edge + LOWEST_MIDDLE - PictureEdges.MARGIN), high.X, high.Y), isWhole);
    }

    /// <summary>Whoever holds it lets go.</summary>
    public void ResetTouch() => m_TransformableController?.ClearTouches();

    public bool OnTouchBegan(TouchEvent touch)
    {
        m_LastTouchedPosition = touch.position;
        IsCarried = false;
        if (!IsTextBubble)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_EndTextBubbleEditing);
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        float way = Vector2.Distance(m_LastTouchedPosition, touch.position);
        m_HasBeenDragged = way > DRAG_TOLERANCE;
        IsCarried |= way > CARRY_TOLERANCE;
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        BorderPadding(touch);
        if (IsOverBin && touch.phase != TouchPhase.Canceled)
        {
            ThrowAway();
            return;
        }
        KeepInPicture();

        // a tapped bubble is written into, and must not go behind something then
        bool isTap = touch.phase != TouchPhase.Canceled && !m_HasBeenDragged && m_TransformableController is not { HasUsedSecondFinger: true };
        if (isTap && !IsTextBubble)
            UpdateObjectsStackLayerDepth(touch);
        m_HasBeenDragged = false;
    }

    public void UpdateTransformableController()
    {
        m_TransformableController = Get<TransformableController>();
        m_TransformableController?.m_DraggableObject = this;
    }

    /// <summary>It is touched exactly where its artwork is.</summary>
    public void UpdateColliderAndMeshFilter()
    {
        if (Get<MeshCollider>() is { } own)
            own.Mesh = ManagedObject?.Get<MeshCollider>()?.Mesh;
    }

    /// <summary>The deletion area notices the artwork from now on.</summary>
    public void AddRigidBodyToManagedObject()
    {
        if (ManagedObject?.Get<MeshCollider>() is { } shape)
            shape.EntersAreas = true;
    }

    public void BorderPadding(TouchEvent touch)
    {
        if (Get<Collider>() is { } shape)
            PictureEdges.Nudge(shape, touch.position);
    }

    /// <summary>The tapped thing goes to the back, and every other one under the finger a place forward.</summary>
    public static void UpdateObjectsStackLayerDepth(TouchEvent touch)
    {
        var things = TouchManager.Instance.GetRaycastHitsList(touch.fingerId).Select(hit => hit.ColliderTransform)
            .Where(thing => thing.Owner.Exists() && thing.Owner.Get<DraggableObject>() != null).ToList();
        if (things.Count < 2)
            return;
        float last = things[^1].LocalPosition.Z;
        for (int i = things.Count - 1; i > 0; i--)
            things[i].LocalPosition = things[i].LocalPosition with { Z = things[i - 1].LocalPosition.Z };
        things[0].LocalPosition = things[0].LocalPosition with { Z = last };
    }

    private bool IsUnderTray(float height) => SelectorObjectCollider.Instance is not null && ManagedObject.Exists() && height < SelectorObjectCollider.UpperEdge;

    private void ThrowAway() => SelectorObjectCollider.Instance!.ThrowAway(ManagedObject!);
}
