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

    /// <summary>What breathes.</summary>
    [Authored] public Transform? m_Target;

    /// <summary>The hand, its fingertip on its own position; none: only breathing.</summary>
    [Authored] public Transform? m_Hand;

    private float m_Seconds;

    protected override void OnStart() => ShowHand(false);

    /// <summary>What lay over it is gone, and she has yet to look around.</summary>
    protected override void OnDisable()
    {
        m_Seconds = 0f;
        ShowHand(false);
    }

    protected override void OnUpdate()
    {
        // she doesn't hesitate while she reads something else, or writes
        bool isBusy = Touches.Count > 0 || FlowManager.IsScreenCovered || ScreenKeyboard.Current is not null;
        m_Seconds = isBusy ? 0f : m_Seconds + Time.Delta;
        float breath = Math.Max(m_Seconds - SECONDS_UNTIL_BREATHING, 0f) / BREATH_SECONDS;
        float scale = 1f + DEPTH * (0.5f - 0.5f * MathF.Cos(MathF.Tau * breath));
        if (m_Target is not null)
            m_Target.LocalScale = new(scale, scale, 1f);
        if (m_Hand is not null)
            MoveHand(m_Seconds - SECONDS_UNTIL_HAND);
    }

    private void MoveHand(float seconds)
    {
        // it comes again as long as nobody touches anything
        if (seconds > SECONDS_UNTIL_HAND)
            m_Seconds -= SECONDS_UNTIL_HAND;
        bool isTapping = seconds is >= 0f and < TAPS * TAP_SECONDS;
        ShowHand(isTapping);
        float scale = 1.15f - 0.15f * MathF.Sin(MathF.PI * (Math.Max(seconds, 0f) % TAP_SECONDS) / TAP_SECONDS);
        m_Hand!.LocalScale = new(scale, scale, 1f);
    }

    private void ShowHand(bool isShown)
    {
        if (m_Hand is not null && m_Hand.Owner.IsActive != isShown)
            m_Hand.Owner.IsActive = isShown;
    }
}
