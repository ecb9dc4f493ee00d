namespace Framework;

/// <summary>
/// Shows a child that hesitates what to press: after some seconds without a touch its object breathes, and later a hand comes and taps it.
/// </summary>
public sealed class Invitation : Component
{
    private const float SECONDS_UNTIL_BREATHING = 6f;
    private const float SECONDS_UNTIL_HAND = 12f;
    private const float BREATH_SECONDS = 1.6f;
    private const float DEPTH = 0.04f;
    private const float TAP_SECONDS = 0.7f;
    private const int TAPS = 2;
    private const float SECONDS_TO_REST = 0.12f;

    /// <summary>What breathes.</summary>
    [Authored] public Transform? m_Target;

    /// <summary>The hand, its fingertip on its own position; none: only breathing.</summary>
    [Authored] public Transform? m_Hand;

    private float m_Seconds;
    private float m_Breath;
    private float m_HandScale;

    protected override void OnStart() => Show();

    /// <summary>What lay over it is gone, and she has yet to look around.</summary>
    protected override void OnDisable()
    {
        m_Seconds = m_Breath = m_HandScale = 0f;
        Show();
    }

    protected override void OnUpdate()
    {
        // she doesn't hesitate while she reads something else, or writes
        bool isBusy = Touches.Count > 0 || FlowManager.IsScreenCovered || ScreenKeyboard.Current is not null;
        m_Seconds = isBusy ? 0f : m_Seconds + Time.Delta;

        // the hand comes again as long as nobody touches anything
        if (m_Seconds > 2f * SECONDS_UNTIL_HAND)
            m_Seconds -= SECONDS_UNTIL_HAND;
        m_Breath = Follow(m_Breath, BreathAt(m_Seconds - SECONDS_UNTIL_BREATHING));
        m_HandScale = Follow(m_HandScale, HandScaleAt(m_Seconds - SECONDS_UNTIL_HAND));
        Show();
    }

    private static float BreathAt(float seconds) => 0.5f - 0.5f * MathF.Cos(MathF.Tau * Math.Max(seconds, 0f) / BREATH_SECONDS);

    private static float HandScaleAt(float seconds)
        => seconds is >= 0f and < TAPS * TAP_SECONDS ? 1.15f - 0.15f * MathF.Sin(MathF.PI * (seconds % TAP_SECONDS) / TAP_SECONDS) : 0f;

    /// <summary>A finger may come down at any moment, and nothing must jump under it.</summary>
    private static float Follow(float value, float goal)
    {
        float step = Time.Delta / SECONDS_TO_REST;
        return value + Math.Clamp(goal - value, -step, step);
    }

    private void Show()
    {
        m_Target?.LocalScale = new Vector3(Vector2.One * (1f + DEPTH * m_Breath), 1f);
        if (m_Hand is null)
            return;
        m_Hand.LocalScale = new(m_HandScale, m_HandScale, 1f);
        if (m_Hand.Owner.IsActive != m_HandScale > 0f)
            m_Hand.Owner.IsActive = m_HandScale > 0f;
    }
}
