namespace Framework;

/// <summary>Lets its object jump into view: a little too large, then as it is.</summary>
public sealed class PopIn : Component
{
    private const float SECONDS = 0.3f;
    private const float START = 0.8f;
    private const float PEAK = 1.04f;

    private float m_Time;

    protected override void OnCreate() => Transform.LocalScale = new(START, START, 1f);

    protected override void OnUpdate()
    {
        m_Time += Time.Delta;
        float part = Math.Min(m_Time / SECONDS, 1f);
        float scale = part < 0.6f ? START + (PEAK - START) * part / 0.6f : PEAK - (PEAK - 1f) * (part - 0.6f) / 0.4f;
        Transform.LocalScale = new(scale, scale, 1f);
        Enabled = part < 1f;
    }
}
