namespace Framework;

/// <summary>What small hands press without meaning it: the hand that holds the tablet, a palm, taps scattered all over the screen.</summary>
public partial class TouchManager
{
    /// <summary>In seconds. On what needs free hands, a thumb that lies longer presses nothing, even if she doesn't play meanwhile.</summary>
    private const float LONGEST_PRESS = 3f;

    /// <summary>In seconds. Who taps at three places in less time taps all over the screen.</summary>
    private const float SHORTEST_THREE_TAPS = 0.5f;
    private const float ONE_PLACE = 60f;

    /// <summary>In seconds. Nobody holds a thing still for longer before she pinches it.</summary>
    private const float LONGEST_HOLD_IN_PLACE = 1.5f;

    private (Vector2 Position, float Time) m_LastTap = (default, float.NegativeInfinity);
    private (Vector2 Position, float Time) m_TapBefore = (default, float.NegativeInfinity);

    /// <summary>Something is in her hand.</summary>
    private bool IsHolding => m_ActiveTouchHandlers.Exists(static handler => handler.m_IsHeld && handler.m_claimedTouches.Count > 0);

    /// <summary>
    /// One hand plays while the other one holds the tablet, or a palm lies on it. What they only rest on isn't pressed when they lift, and
    /// what needs free hands isn't in any case.
    /// </summary>
    private void LetGoOfOtherHands()
    {
        int resting = 0;
        bool isHolding = IsHolding, isPlaying = isHolding;
        foreach (var touch in Touches.All)
        {
            isPlaying |= touch.Phase == TouchPhase.Began;
            resting += Touches.IsResting(touch.FingerId) ? 1 : 0;
        }
        foreach (var handler in m_ActiveTouchHandlers)
            if (!handler.m_IsHeld && (((isPlaying || resting > 1) && IsOnlyRestedOn(handler)) || (handler.m_NeedsFreeHands && (isHolding || !IsPressedFreely(handler)))))
                handler.CancelAllTouches();
    }

    /// <summary>
    /// The thumb that holds the tablet may lie on a thing. Her other hand would only turn and stretch that one, wherever it plays; it does so
    /// only if it comes down there too.
    /// </summary>
    private void LetGoOfWhatThumbsLieOn(int nextFinger)
    {
        foreach (var handler in m_ActiveTouchHandlers)
            if (handler is { m_IsHeld: true, Owner: { } thing } && !IsOver(nextFinger, thing)
                && handler.m_claimedTouches.Keys.Any(static finger => Touches.IsResting(finger, LONGEST_HOLD_IN_PLACE)))
                handler.CancelAllTouches();
    }

    private static bool IsOnlyRestedOn(TouchHandler handler)
    {
        foreach (int finger in handler.m_claimedTouches.Keys)
            if (!Touches.IsResting(finger))
                return false;
        return true;
    }

    private bool IsPressedFreely(TouchHandler handler)
    {
        foreach (int finger in handler.m_claimedTouches.Keys)
            if (Touches.IsResting(finger, LONGEST_PRESS))
                return false;
        return !HasCompany(handler);
    }

    private bool IsOneOfMany(TouchEvent touch)
        => Time.UnscaledNow - m_TapBefore.Time < SHORTEST_THREE_TAPS
            && Vector2.Distance(touch.position, m_LastTap.Position) > ONE_PLACE && Vector2.Distance(touch.position, m_TapBefore.Position) > ONE_PLACE;

    /// <summary>Whether a finger has just come down elsewhere. Small children also press with two side by side: on the same button they mean it.</summary>
    private bool HasCompany(TouchHandler handler)
    {
        foreach (var touch in Touches.All)
            if (Touches.IsRecent(touch.FingerId) && !handler.m_claimedTouches.ContainsKey(touch.FingerId)
                && handler.Owner is { } owner && !IsOver(touch.FingerId, owner))
                return true;
        return false;
    }
}
