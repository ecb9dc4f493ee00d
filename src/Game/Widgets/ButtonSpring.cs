namespace Game;

/// <summary>A button that was pressed springs back: for a child it feels alive.</summary>
public sealed class ButtonSpring : Component
{
    private const float SECONDS = 0.25f;

    private UIButton? m_Button;
    private float m_SecondsLeft;

    protected override void OnCreate()
    {
        m_Button = Get<UIButton>();
        if (m_Button is not null)
            m_Button.ButtonFiredResponse += Spring;
    }

    protected override void OnUpdate()
    {
        if (m_SecondsLeft <= 0f)
            return;
        m_SecondsLeft -= Time.Delta;
        float part = 1f - Math.Max(m_SecondsLeft, 0f) / SECONDS;
        Transform.LocalScale = new(ScaleAt(part), ScaleAt(part), 1f);
    }

    protected override void OnDestroy()
    {
        if (m_Button is not null)
            m_Button.ButtonFiredResponse -= Spring;
    }

    private void Spring() => m_SecondsLeft = SECONDS;

    // small, then a little too large, then as it was
    private static float ScaleAt(float part) => part < 0.5f ? 0.94f + 0.12f * part * 2f : 1.06f - 0.06f * (part - 0.5f) * 2f;
}
