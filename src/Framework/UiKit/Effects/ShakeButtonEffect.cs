/*
 * Moves its object around m_InitialPosition while its button is selected. Selection and
 * deselection call Shake, which sets the switch that OnUpdate checks before it advances the two
 * angles and writes the local position. m_InitialPosition must hold the resting place, since both
 * methods position the object from it.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Lets its object wobble while its button is selected. It switches itself off when it is made: whoever wants it enables it.</summary>
public class ShakeButtonEffect : KUIButtonEffect
{
    [Authored] public float m_HorizontalShakeDistance = 2f;
    [Authored] public float m_HorizontalShakeMultiplier = 15f;
    [Authored] public float m_VerticalShakeDistance = 2f;
    [Authored] public float m_VerticalShakeMultiplier = 15f;

    /// <summary>Where the object rests.</summary>
    [Authored] public Vector3 m_InitialPosition;

    private float m_HorizontalShakeTimer;
    private float m_VerticalShakeTimer;
    private bool m_ShakeEnabled;

    protected override void OnCreate()
    {
        base.OnCreate();
        Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (!m_ShakeEnabled)
            return;
        // The timers are angles in radians. With a multiplier of 15, a frame of 0.02 seconds adds
        // 0.3, so a full turn takes about 0.42 seconds.
        m_HorizontalShakeTimer += Time.Delta * m_HorizontalShakeMultiplier % MathF.Tau;
        m_VerticalShakeTimer += Time.Delta * m_VerticalShakeMultiplier % MathF.Tau;
        Transform.LocalPosition = m_InitialPosition
            + new Vector3(MathF.Cos(m_HorizontalShakeTimer) * m_HorizontalShakeDistance, MathF.Sin(m_VerticalShakeTimer) * m_VerticalShakeDistance, 0f);
    }

    public void Shake(bool isShaking)
    {
        m_ShakeEnabled = isShaking;
        // Resetting the angles lets each new wobble start from the same point.
        if (!isShaking)
            (m_HorizontalShakeTimer, m_VerticalShakeTimer, Transform.LocalPosition) = (0f, 0f, m_InitialPosition);
    }

    protected override void OnButtonSelected(IKUIButton button) => Shake(true);

    protected override void OnButtonDeselected(IKUIButton button) => Shake(false);
}
