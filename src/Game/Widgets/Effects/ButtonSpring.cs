namespace Korvo.UIComponents.Effects;

/// <summary>A button that was pressed springs back: for a child it feels alive.</summary>
public sealed class ButtonSpring : UIButtonEffect
{
    private const float SECONDS = 0.25f;

    private Vector3 m_RestingScale;
    private float m_SecondsLeft;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RestingScale = Target.LocalScale;
    }

    protected override void OnUpdate()
    {
        if (m_SecondsLeft <= 0f)
            return;
        m_SecondsLeft -= Time.Delta;
        float part = 1f - Math.Max(m_SecondsLeft, 0f) / SECONDS;

        // small, then a little too large, then as it was
        float scale = part < 0.5f ? 0.94f + 0.24f * part : 1.12f - 0.12f * part;
        Target.LocalScale = m_RestingScale * new Vector3(scale, scale, 1f);
    }

    protected override void OnButtonFire() => m_SecondsLeft = SECONDS;

    protected override void OnButtonDown()
    {
    }

    protected override void OnButtonUp()
    {
    }

    protected override void OnButtonCancel()
    {
    }
}
