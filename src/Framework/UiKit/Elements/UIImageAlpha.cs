namespace Framework;

/// <summary>Fades a picture of the interface in: quickly at first, then ever more gently.</summary>
public sealed class UIImageAlpha : Component
{
    // each step closes only a part of the gap, so the end is taken once no screen could show the rest
    private const float INVISIBLE_GAP = 1f / 255f;

    [Authored] public Image? m_TargetImage;
    [Authored] public float m_StartAlpha;
    [Authored] public float m_EndAlpha = 1f;

    /// <summary>Seconds in which about two thirds of the way are gone.</summary>
    [Authored] public float m_Speed = 3f;

    private Color m_StartColor;
    private float? m_Alpha;

    protected override void OnCreate() => m_StartColor = m_TargetImage?.Color ?? default;

    protected override void OnUpdate() => Fade();

    protected override void OnDisable()
    {
        m_Alpha = null;
        m_TargetImage?.Color = m_StartColor;
    }

    public void StartFadeIn()
    {
        if (m_TargetImage is null)
            return;
        // in the middle of a fade the picture's colour is not its own
        if (m_Alpha is null)
            m_StartColor = m_TargetImage.Color;
        m_Alpha = m_StartAlpha < m_EndAlpha ? m_StartAlpha : null;
        Fade();
    }

    private void Fade()
    {
        if (m_Alpha is not { } alpha)
            return;
        alpha += (m_EndAlpha - alpha) * (m_Speed > 0f ? MathF.Sin(Math.Min(Time.Delta / m_Speed, MathF.PI / 2f)) : 1f);
        m_Alpha = m_EndAlpha - alpha > INVISIBLE_GAP ? alpha : null;
        m_TargetImage?.Color = m_StartColor.WithAlpha(m_Alpha ?? m_EndAlpha);
    }
}
