namespace Framework;

/// <summary>A bar that fills from the left.</summary>
public sealed class ProgressBar : Component
{
    /// <summary>The frame around the bar.</summary>
    [Authored] public Renderer? m_ProgressRenderer;
    [Authored] public SceneObject? m_Bar;

    private Vector3 m_LocalScale = Vector3.One;
    private ScrollItemOverlay? m_ScrollItemOverlay;

    public ScrollItemOverlay? ScrollItemOverlay => m_ScrollItemOverlay ??= GetInParents<ScrollItemOverlay>();

    protected override void OnStart() => UpdatePercentage(0f);

    protected override void OnDestroy() => m_Bar = null;

    /// <param name="percentage">0 to 1.</param>
    public void UpdatePercentage(float percentage)
    {
        m_LocalScale.X = Math.Clamp(percentage, 0f, 1f);
        m_Bar?.Transform.LocalScale = m_LocalScale;
    }
}
