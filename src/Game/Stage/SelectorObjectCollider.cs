namespace Game;

/// <summary>The deletion area: a thing of the picture that is moved into it is thrown away, at the first contact.</summary>
[Requires(typeof(TriggerArea))]
public sealed class SelectorObjectCollider : Component
{
    private static readonly EngineInstance<SelectorObjectCollider> s_Instance = new();

    private Action<SceneObject>? m_CollisionDetected;

    /// <summary>Called with the artwork of whatever is thrown away, while it is still there.</summary>
    public event Action<SceneObject>? ThrownAway;

    /// <summary>Called with the artwork of a thing from the tray. Whoever placed it takes it off.</summary>
    public event Action<SceneObject>? CollisionDetected
    {
        add => m_CollisionDetected += value;
        remove => m_CollisionDetected -= value;
    }

    /// <summary>None when the screen has no such area.</summary>
    public static SelectorObjectCollider? Instance => s_Instance.Current ??= SceneObject.FindFirst<SelectorObjectCollider>();

    public static bool IsInstanceNull => s_Instance.Current is null;

    /// <summary>Of the tray, in the world. The area itself lies deeper: what only dips into the tray is not thrown away.</summary>
    public static float UpperEdge => Camera.Main is { } camera ? camera.ViewportToWorld(Vector3.Zero).Y + GameConstants.TRAY_HEIGHT : float.MinValue;

    protected override void OnCreate() => Get<TriggerArea>()!.Entered += OnEntered;

    protected override void OnDestroy()
    {
        m_CollisionDetected = null;
        ThrownAway = null;
        s_Instance.Release(this);
    }

    /// <param name="thing">The artwork.</param>
    public void ThrowAway(SceneObject thing)
    {
        if (thing.Tag == GameConstants.PICTURE_ITEM_LAYER)
        {
            ThrownAway?.Invoke(thing);
            m_CollisionDetected?.Invoke(thing);
        }
        else if (thing.GetInParents<SpecialTextBubble>() is { } bubble)
        {
            ThrownAway?.Invoke(thing);
            AudioManager.Instance?.PlaySFX(StageSounds.TakeAway);
            bubble.Get<TransformableController>()?.ClearTouches();
            bubble.Owner.Destroy();
        }
    }

    private void OnEntered(Collider collider)
    {
        // who makes a thing bigger doesn't want to lose it; it is moved out when the fingers let go
        if (collider.GetInParents<TransformableController>() is not { IsUsingTwoFingers: true })
            ThrowAway(collider.Owner);
    }
}
