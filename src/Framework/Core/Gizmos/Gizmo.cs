namespace Framework;

/// <summary>A marker for developers. It can hide for a while, and take its object along when its time is up; a paused game stops both clocks.</summary>
public class Gizmo : Component
{
    private static readonly EngineLocal<List<Camera>> m_IgnoredCameras = new(() => []);

    private readonly Timer m_HideTimer = new() { IsHandlingPauseManager = true };
    private readonly Timer m_AutoDestroyTimer = new() { IsHandlingPauseManager = true };
    private bool m_IsHidden;

    /// <summary>No marker shows in their pictures. Callers fill and empty the list themselves.</summary>
    public static List<Camera> IgnoredCameras => m_IgnoredCameras.Value;

    [Authored] public bool IsAutoDestroy { get; set; } = true;

    /// <summary>Seconds from its start.</summary>
    [Authored] public float AutoDestroyDelay { get; set; } = 1f;

    [Authored] public Color Color { get; set; }

    protected override void OnStart()
    {
        m_HideTimer.m_OnDone = () => m_IsHidden = false;
        if (!IsAutoDestroy)
            return;
        m_AutoDestroyTimer.m_OnDone = DestroyGizmo;
        m_AutoDestroyTimer.Start(AutoDestroyDelay);
    }

    protected override void OnUpdate()
    {
        if (IsAutoDestroy)
            m_AutoDestroyTimer.Update();
        m_HideTimer.Update();
    }

    protected override void OnDrawMarkers()
    {
        if (!m_IsHidden && MarkerDrawing.Camera is { } camera && !IgnoredCameras.Contains(camera))
            Draw();
    }

    protected override void OnDestroy() => m_HideTimer.m_OnDone = m_AutoDestroyTimer.m_OnDone = null;

    /// <summary>For so many seconds from now, whatever was asked before.</summary>
    public void Hide(float hiddenTime)
    {
        m_IsHidden = true;
        m_HideTimer.Start(hiddenTime);
    }

    public void DestroyGizmo() => Owner.Destroy();

    public virtual void Draw()
    {
    }
}
