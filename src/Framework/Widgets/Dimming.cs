/*
 * Fades a sprite from clear to its authored alpha each time the component is enabled, with
 * OnUpdate advancing the time until the fade is over.
 */
namespace Framework;

/// <summary>Darkens what lies behind, softly.</summary>
public sealed class Dimming : Component
{
    private const float SECONDS = 0.2f;

    private SpriteRenderer? m_Layer;
    private float m_FullAlpha;
    private float m_Time;

    protected override void OnCreate()
    {
        m_Layer = Get<SpriteRenderer>();
        m_FullAlpha = m_Layer?.Color.A ?? 0f;
    }

    protected override void OnEnable() => Show(0f);

    protected override void OnUpdate()
    {
        if (m_Time < SECONDS)
            Show(m_Time + Time.Delta);
    }

    private void Show(float time)
    {
        m_Time = time;
        // Halfway, at 0.1 seconds, an authored alpha of 0.6 gives 0.3; the cap stops a long frame
        // from overshooting.
        if (m_Layer is not null)
            m_Layer.Color = m_Layer.Color.WithAlpha(m_FullAlpha * Math.Min(time / SECONDS, 1f));
    }
}
