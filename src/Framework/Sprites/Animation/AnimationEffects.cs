namespace Framework;

/// <summary>Lets its object pulse around its size, and eases it back when it is stopped.</summary>
public sealed class AnimationEffects : Component
{
    [Authored] public Effects animationEffect;

    /// <summary>Radians a second; the way back takes one of them.</summary>
    [Authored] public float pulsingSpeed = 6f;

    /// <summary>Divides the swing: 4 is a quarter of the size.</summary>
    [Authored] public float pulsingAmplitude = 4f;
    [Authored] public float pulsingConstantFactor = 1f;

    private Vector3? m_BeforeScale;
    private float m_scale = 1f;
    private float m_ScaleWhenStopped;
    private float m_Progress;
    private Motion m_Motion;

    public enum Effects { PulsingAnimation }

    private enum Motion { None, Pulsing, EasingBack }

    protected override void OnStart() => m_BeforeScale ??= Transform.LocalScale;

    protected override void OnUpdate()
    {
        if (m_Motion == Motion.None)
            return;
        m_Progress += Time.Delta * pulsingSpeed;
        Show();
    }

    public void StartAnimation()
    {
        if (animationEffect != Effects.PulsingAnimation)
            return;
        m_BeforeScale ??= Transform.LocalScale;
        (m_Motion, m_Progress) = (Motion.Pulsing, 0f);
        Show();
    }

    public void StopAnimation()
    {
        if (m_Motion == Motion.Pulsing)
            (m_Motion, m_Progress, m_ScaleWhenStopped) = (Motion.EasingBack, 0f, m_scale);
    }

    private void Show()
    {
        if (m_Motion == Motion.Pulsing)
            m_scale = MathF.Sin(m_Progress) / pulsingAmplitude + pulsingConstantFactor;
        else if (m_Progress < 1f)
            m_scale = float.Lerp(m_ScaleWhenStopped, 1f, m_Progress);
        else
            (m_Motion, m_scale) = (Motion.None, 1f);
        Transform.LocalScale = m_BeforeScale!.Value * m_scale;
    }
}
