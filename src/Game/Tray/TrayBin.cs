namespace Game;

/// <summary>
/// While the player moves something of the picture, what lies on the tray sinks away and a bin comes up: there it can be thrown
/// away, and is seen falling in. It opens for what would fall in if she let go. Neither a tap calls it nor a thumb that only lies there.
/// </summary>
public sealed class TrayBin : Component
{
    private const float SECONDS_UNTIL_RISE = 0.15f;
    private const float SECONDS_OPEN = 0.35f;
    private const float SECONDS_FOR_WAY = 0.2f;
    private const float WAY = 200f;
    private const float SECONDS_OF_FALL = 0.3f;
    private const float SIZE_IN_BIN = 0.15f;

    /// <summary>When it is up. A thing falls in over its edge.</summary>
    private static readonly Vector3 s_Opening = new(0f, -395f, -2f);

    /// <summary>Make room for the bin.</summary>
    [Authored] public List<Transform> m_Sinking = [];
    [Authored] public SceneObject? m_Closed;
    [Authored] public SceneObject? m_Open;

    private SelectorObjectCollider? m_DeletionArea;
    private SceneObject? m_Dipping;
    private float m_CarriedSeconds;
    private float m_OpenSeconds;
    private float m_Risen;

    protected override void OnStart()
    {
        m_DeletionArea = SelectorObjectCollider.Instance;
        if (m_DeletionArea != null)
            m_DeletionArea.ThrownAway += OnThrownAway;
    }

    protected override void OnUpdate()
    {
        var held = TransformableController.Held?.Get<DraggableObject>();
        m_CarriedSeconds = held is { IsCarried: true } ? m_CarriedSeconds + Time.Delta : 0f;
        m_OpenSeconds -= Time.Delta;
        bool isOpen = m_OpenSeconds > 0f || held is { IsOverBin: true };
        if (m_Open?.IsActive != isOpen)
        {
            m_Closed?.IsActive = !isOpen;
            m_Open?.IsActive = isOpen;
        }
        bool isUp = m_CarriedSeconds > SECONDS_UNTIL_RISE || m_OpenSeconds > 0f;
        float risen = Math.Clamp(m_Risen + (isUp ? Time.Delta : -Time.Delta) / SECONDS_FOR_WAY, 0f, 1f);
        if (risen != m_Risen)
            Move(risen);
    }

    protected override void OnLateUpdate()
        => ShowBeforeCloth(TransformableController.Held is { } held && held.Get<Collider>()?.Bounds.Min.Y < SelectorObjectCollider.UpperEdge ? held.Owner : null);

    // a popup takes the tray away while she holds something, which must not lie before that
    protected override void OnDisable() => ShowBeforeCloth(null);

    protected override void OnDestroy()
    {
        if (m_DeletionArea.Exists())
            m_DeletionArea.ThrownAway -= OnThrownAway;
    }

    /// <summary>The cloth lies before the picture, and she wants to see what she carries to the bin.</summary>
    private void ShowBeforeCloth(SceneObject? dipping)
    {
        if (dipping == m_Dipping)
            return;
        if (m_Dipping.Exists())
            m_Dipping.SetLayerOfTree(Layers.Find(GameConstants.PICTURE_ITEM_LAYER));
        dipping?.SetLayerOfTree(Layers.Find("GUI"));
        m_Dipping = dipping;
    }

    private void Move(float risen)
    {
        float step = WAY * (Smooth(risen) - Smooth(m_Risen));
        m_Risen = risen;
        Transform.LocalPosition += new Vector3(0f, step, 0f);
        foreach (var sinking in m_Sinking)
            sinking.LocalPosition -= new Vector3(0f, step, 0f);
    }

    private void OnThrownAway(SceneObject thing)
    {
        m_OpenSeconds = SECONDS_OPEN;
        if (thing.Get<MeshRenderer>() is { } picture)
            LetFall(picture);
    }

    /// <summary>The thing itself is gone at once.</summary>
    private void LetFall(MeshRenderer picture)
    {
        var falling = new SceneObject("Falling", Owner.Parent);
        falling.Add(new MeshRenderer { Mesh = picture.Mesh, SharedMaterial = picture.SharedMaterial });
        falling.Transform.Position = picture.Transform.Position with { Z = s_Opening.Z };
        falling.Transform.EulerAngles = picture.Transform.EulerAngles;
        falling.Transform.LocalScale = picture.Transform.LossyScale;
        var fall = InterpolationAnimation.InterpolateObject(falling, s_Opening, falling.Transform.EulerAngles, SIZE_IN_BIN * falling.Transform.LocalScale,
            SECONDS_OF_FALL, InterpolationAnimation.EaseInOutType.Expo, static fallen => fallen.Destroy());
        fall._IsLocal = false;
        fall.StartAnimation();
    }

    private static float Smooth(float part) => part * part * (3f - 2f * part);
}
