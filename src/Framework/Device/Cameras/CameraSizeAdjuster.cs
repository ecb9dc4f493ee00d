namespace Framework;

/// <summary>Keeps one camera to a shape of its own, with bars at its sides, on screens that are wider.</summary>
public sealed class CameraSizeAdjuster : Component
{
    private static readonly EngineLocal<bool> m_AreCamerasSizesAdjusted = new(() => true);

    [Authored] public Camera? m_Camera;
    [Authored] public float m_DesiredAspectRatio = 4f / 3f;

    public static bool AreCameraSizesAdjusted => m_AreCamerasSizesAdjusted.Value;

    protected override void OnStart()
    {
        if (m_Camera == null)
            Dekorvo.LogError($"No camera assigned to CameraSizeAdjuster on object: {Owner.Name}");
        float shape = Screen.Width / (float)Screen.Height;
        m_AreCamerasSizesAdjusted.Value = shape >= m_DesiredAspectRatio;
        if (!m_AreCamerasSizesAdjusted.Value || m_Camera == null)
            return;
        float width = m_DesiredAspectRatio / shape;
        m_Camera.Aspect = m_DesiredAspectRatio;
        m_Camera.Viewport = new Rect((1f - width) * 0.5f, 0f, width, 1f);
    }
}
