/*
 * Builds the live object for an item taken out of a menu: it fetches the item's scene object by
 * id, hangs it under this component and makes the pair touchable. Loading by id comes first, then
 * the saved parameters, which a subclass reads in LoadParameters. The collider and the
 * TransformableController are set up from the loaded object and from this component's sounds and
 * priority, so those fields must be set before loading.
 */
namespace Framework;

/// <summary>A thing that was dropped from a menu: it can be moved, turned and scaled from then on.</summary>
public class DroppedItem : Component
{
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.High;
    [Authored] public SoundClip? m_SFXTouchBegin;
    [Authored] public SoundClip? m_SFXTouchEnd;
    [Authored] private string m_ItemId = "";

    public string ItemId => m_ItemId;

    /// <param name="itemId">The menu item.</param>
    /// <param name="parameters">See <see cref="GetParameters"/>.</param>
    public bool LoadDropItem(string itemId, IReadOnlyDictionary<string, string>? parameters)
    {
        if (!LoadDropItem(itemId))
            return false;
        // Reached only after a successful load, so an override may count on the child object and
        // its controller being there. The dictionary may be null.
        LoadParameters(parameters);
        return true;
    }

    /// <summary>False: there is no such thing, and this object goes with it.</summary>
    public bool LoadDropItem(string itemId)
    {
        // Set before any check, so ItemId holds the requested id even when loading fails.
        m_ItemId = itemId;
        if (ScrollItemAssetManager.Instance is not { } assets)
        {
            Dekorvo.LogError("A ScrollItemAssetManager must exist in the project as a scene object to support the ScrollItemController.");
            return false;
        }
        if (assets.LoadDropItem(itemId) is not { } thing)
        {
            // Only an unknown id destroys the owner; a missing asset manager leaves it in place.
            Owner.Destroy();
            return false;
        }
        // Measured before the new parent is set, while the thing still has the scale and position
        // it was loaded with.
        AddColliderLike(thing);
        thing.Transform.SetParent(Transform);
        thing.Transform.LocalPosition = Vector3.Zero;

        var controller = GetInChildren<TransformableController>(includeInactive: true) ?? Owner.Add<TransformableController>();
        controller.m_SFXTouchBegin = m_SFXTouchBegin;
        controller.m_SFXTouchEnd = m_SFXTouchEnd;
        controller.m_TouchPriority = m_TouchPriority;
        // Comes after the three assignments, so that the update works with the new values.
        controller.UpdateTouchHandlerProperties();
        return true;
    }

    /// <summary>What must be kept of a placed thing besides its place.</summary>
    public virtual Dictionary<string, string>? GetParameters() => null;

    public virtual void LoadParameters(IReadOnlyDictionary<string, string>? parameters)
    {
    }

    private void AddColliderLike(SceneObject thing)
    {
        switch (thing.GetInChildren<Collider>())
        {
            case PolygonCollider polygon:
                Owner.Add(new PolygonCollider { Points = polygon.Points, Offset = polygon.Offset });
                break;
            case BoxCollider box:
                // The thing's own scale goes into the size: a 2 by 1 box at scale 0.5 becomes 1 by
                // 0.5.
                Owner.Add(new BoxCollider { Size = box.Size * thing.Transform.LocalScale, Center = box.Center });
                break;
            case { } other:
                Owner.Add(new BoxCollider { Size = other.Bounds.Size, Center = thing.Transform.ToLocal(other.Bounds.Center) });
                break;
            default:
                // Without a collider the load still goes on and reports success.
                Dekorvo.LogError("DroppedItem has no Collider !");
                break;
        }
    }
}
