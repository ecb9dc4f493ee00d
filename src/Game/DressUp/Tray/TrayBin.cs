namespace Game;

/// <summary>
/// While the player holds something from the picture, what lies on the tray sinks away and a bin comes up: there it can be thrown
/// away. A short tap doesn't call it.
/// </summary>
public sealed class TrayBin : Component
{
    private const float SECONDS_UNTIL_RISE = 0.15f;
    private const float SECONDS_OPEN = 0.35f;
    private const float SECONDS_FOR_WAY = 0.2f;
    private const float WAY = 200f;

    /// <summary>Make room for the bin.</summary>
    [Authored] public List<Transform> m_Sinking = [];
    [Authored] public SceneObject? m_Closed;
    [Authored] public SceneObject? m_Open;

    private SelectorObjectCollider? m_DeletionArea;
    private float m_HeldSeconds;
    private float m_OpenSeconds;
    private float m_Risen;

    protected override void OnStart()
    {
        m_DeletionArea = SelectorObjectCollider.Instance;
        if (m_DeletionArea != null)
            m_DeletionArea.CollisionDetected += OnThrownAway;
        ShowOpen(false);
    }

    protected override void OnUpdate()
    {
        m_HeldSeconds = TransformableController.IsAnyHeld ? m_HeldSeconds + Time.Delta : 0f;
        if (m_OpenSeconds > 0f && (m_OpenSeconds -= Time.Delta) <= 0f)
            ShowOpen(false);
        bool isUp = m_HeldSeconds > SECONDS_UNTIL_RISE || m_OpenSeconds > 0f;
        float risen = Math.Clamp(m_Risen + (isUp ? Time.Delta : -Time.Delta) / SECONDS_FOR_WAY, 0f, 1f);
        if (risen != m_Risen)
            Move(risen);
    }

    protected override void OnDestroy()
    {
        if (m_DeletionArea.Exists())
            m_DeletionArea.CollisionDetected -= OnThrownAway;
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
        ShowOpen(true);
    }

    private void ShowOpen(bool isOpen)
    {
        m_Closed?.IsActive = !isOpen;
        m_Open?.IsActive = isOpen;
    }

    private static float Smooth(float part) => part * part * (3f - 2f * part);
}
