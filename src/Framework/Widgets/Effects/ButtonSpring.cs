namespace Korvo.UIComponents.Effects;

/// <summary>A button that was pressed springs back: for a child it feels alive.</summary>
public sealed class ButtonSpring : UIButtonEffect
{
    public const float SECONDS = 0.25f;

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
        m_SecondsLeft = Math.Max(m_SecondsLeft - Time.Delta, 0f);
        Target.LocalScale = m_RestingScale * ScaleAt(m_SecondsLeft);
    }

    /// <summary>Small, then a little too large, then as it was.</summary>
    public static Vector3 ScaleAt(float secondsLeft)
    {
        float part = 1f - secondsLeft / SECONDS;
        float scale = part < 0.5f ? 0.94f + 0.24f * part : 1.12f - 0.12f * part;
        return new(scale, scale, 1f);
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
