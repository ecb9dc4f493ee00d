namespace Game;

/// <summary>
/// A thing on the stage: knows which item it shows, stays within reach, and lets a tap bring forward what lies behind it.
/// </summary>
public sealed class DraggableObject : Component, ITouchable
{
    private const float BORDER_PADDING = 20f;
    private const float DRAG_TOLERANCE = 10f;

    /// <summary>The next small move must not throw it away.</summary>
    private const float DISTANCE_FROM_DELETION = 30f;

    /// <summary>So much of a thing must be free for a child's finger, in units.</summary>
    private const float FINGER = 30f;

    private TransformableController? m_TransformableController;
    private Vector2 m_LastTouchedPosition;
    private bool m_HasBeenDragged;

    public string? UniqueObjectId { get; set; }

    public string AssetNameWithIndex { get; set; } = "";

    public string? AssetName { get; set; }

    public AssetsManager.AssetsSubCategories AssetSubCategory { get; set; }

    /// <summary>The item's artwork.</summary>
    public SceneObject? ManagedObject { get; private set; }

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
        UpdateCollider();
        AddRigidBodyToManagedObject();
    }

    /// <summary>The text of a bubble measures its lines by this object.</summary>
    public void SetDraggableContainerTransform() => GetInChildren<BubbleText>()?.DraggableContainerTransform = Transform;

    /// <summary>Wherever it was left, a child can get hold of it again: enough of it is seen, and it doesn't hang into the deletion area.</summary>
    /// <param name="seen">The part of it that is seen at least, in each direction.</param>
    public void KeepInPicture(float seen = 0.25f)
    {
        if (Get<Collider>() is not { } shape || Camera.Main is not { } camera)
            return;
        var (middle, size) = (shape.Bounds.Center, shape.Bounds.Size);
        var (low, high) = (camera.ViewportToWorld(Vector3.Zero) + size * (seen - 0.5f), camera.ViewportToWorld(Vector3.One) - size * (seen - 0.5f));
        var place = Vector3.Max(Vector3.Min(middle, high), low);
        float edge = SelectorObjectCollider.Instance?.UpperEdge ?? float.MinValue;
        bool isThrownAway = place.Y < edge;
        if (!isThrownAway && place.Y - size.Y / 2f < edge)
            place.Y = edge + size.Y / 2f + DISTANCE_FROM_DELETION;
        Transform.Position += (place - middle) with { Z = 0f };
        if (!isThrownAway)
            ComeOutFromUnderButtons(shape);
    }

    /// <summary>Whoever holds it lets go.</summary>
    public void ResetTouch() => m_TransformableController?.ClearTouches();

    public bool OnTouchBegan(TouchEvent touch)
    {
        m_LastTouchedPosition = touch.position;
        if (!IsTextBubble)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_EndTextBubbleEditing);
        return true;
    }

    public void OnTouchMoved(TouchEvent touch) => m_HasBeenDragged = Vector2.Distance(m_LastTouchedPosition, touch.position) > DRAG_TOLERANCE;

    public void OnTouchEnded(TouchEvent touch)
    {
        BorderPadding(touch);
        KeepInPicture();
        if (ManagedObject.Exists() && SelectorObjectCollider.Instance is { } deletionArea && Get<Collider>()?.Bounds.Center.Y < deletionArea.UpperEdge)
        {
            deletionArea.ThrowAway(ManagedObject);
            return;
        }
        // a tapped bubble is written into, and must not go behind something then
        if (!m_HasBeenDragged && !IsTextBubble)
            UpdateObjectsStackLayerDepth(touch);
        m_HasBeenDragged = false;
    }

    private void UpdateTransformableController()
    {
        m_TransformableController = Get<TransformableController>();
        m_TransformableController?.m_DraggableObject = this;
    }

    /// <summary>It is touched exactly where its artwork is.</summary>
    private void UpdateCollider()
    {
        if (Get<MeshCollider>() is { } own)
            own.Mesh = ManagedObject!.Get<MeshCollider>()?.Mesh;
    }

    /// <summary>The deletion area notices the artwork from now on.</summary>
    private void AddRigidBodyToManagedObject()
    {
        if (ManagedObject!.Get<MeshCollider>() is { } shape)
            shape.EntersAreas = true;
    }

    /// <summary>Brings a thing back inwards that was let go at an edge.</summary>
    private void BorderPadding(TouchEvent touch)
    {
        var part = (Get<Collider>()?.Bounds.Size ?? Vector3.Zero) / 4f;
        if (touch.position.X > Screen.Width - BORDER_PADDING)
            Transform.Position -= new Vector3(part.X, 0f, 0f);
        else if (touch.position.X < BORDER_PADDING)
            Transform.Position += new Vector3(part.X, 0f, 0f);
        else if (touch.position.Y > Screen.Height - BORDER_PADDING)
            Transform.Position -= new Vector3(0f, part.Y, 0f);
    }

    /// <summary>Small things could lie where no finger reaches them.</summary>
    private void ComeOutFromUnderButtons(Collider shape)
    {
        foreach (var button in SceneObject.FindAll<UIButton>())
        {
            if (button.Get<Collider>()?.Bounds is not { } cover)
                continue;
            var thing = shape.Bounds;
            bool isHidden = thing.Min.X > cover.Min.X - FINGER && thing.Max.X < cover.Max.X + FINGER && thing.Min.Y > cover.Min.Y - FINGER && thing.Max.Y < cover.Max.Y + FINGER;
            if (isHidden)
                Transform.Position += new Vector3(0f, cover.Center.Y > 0f ? cover.Min.Y - thing.Max.Y : cover.Max.Y - thing.Min.Y, 0f);
        }
    }

    /// <summary>The tapped thing goes to the back, and every other one under the finger a place forward.</summary>
    private static void UpdateObjectsStackLayerDepth(TouchEvent touch)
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
}
