using System.Globalization;

namespace Framework;

/// <summary>One touchable object's side of the touch manager: which touches it takes, and which fingers it holds.</summary>
public sealed class TouchHandler
{
    public const Priority DEFAULT_PRIORITY = Priority.Lowest;
    public const Priority HIGHEST_PRIORITY = Priority.Critical;

    /// <summary>A touch that this handler claims is offered to nobody behind it.</summary>
    public bool m_swallowsTouches;
    public bool m_IsEnabled = true;
    public ITouchHandler? m_delegate;

    /// <summary>Takes a touch whatever other fingers are down.</summary>
    public bool m_HandleMultipleTouch;

    /// <summary>With several touches: a new finger takes the place of those held.</summary>
    public bool m_CancelPreviousTouches;
    public Priority m_Priority = DEFAULT_PRIORITY;

    /// <summary>In full swing a finger has gone on since it was last seen. That last way comes before the end, as a move.</summary>
    public bool m_FollowsToTheEnd = true;

    /// <summary>Its owner is there to be tapped: a finger that only slips as it lifts takes nothing along, whoever else holds it.</summary>
    public bool m_TakesTaps;

    /// <summary>Its owner is in her hand as long as a finger is claimed.</summary>
    public bool m_IsHeld;

    private readonly Dictionary<int, TouchEvent> m_ClaimedTouches = [];

    /// <summary>Lower ones are served first.</summary>
    public enum Priority
    {
        Critical,
        Interface1,
        Interface2,
        Interface3,
        Interface4,
        Interface5,
        Interface6,
        High,
        High2,
        Medium,
        Low,
        Low2,
        Lowest,
    }

    public Priority priority
    {
        get => m_Priority;
        set => m_Priority = value;
    }

    /// <summary>The fingers held, each with the touch that began it.</summary>
    public Dictionary<int, TouchEvent> m_claimedTouches => m_ClaimedTouches;

    /// <summary>The delegate's object while it is there.</summary>
    internal SceneObject? Owner => m_delegate?.Owner is { } owner && owner.Exists() ? owner : null;

    public bool TouchBegan(TouchEvent touch)
    {
        if (!m_IsEnabled || !(m_HandleMultipleTouch || IsOnlyTouch()))
            return false;
        if (m_HandleMultipleTouch && m_CancelPreviousTouches)
            CancelPreviousTouches(touch);
        return Tell(touch, TouchPhase.Began);
    }

    public void TouchMoved(TouchEvent touch) => Tell(touch, TouchPhase.Moved);

    public void TouchEnded(TouchEvent touch)
    {
        if (m_FollowsToTheEnd && touch.deltaPosition != Vector2.Zero)
        {
            TouchManager.Instance.GetTouchHits(touch);
            Tell(touch, TouchPhase.Moved);
            if (!m_ClaimedTouches.ContainsKey(touch.fingerId))
                return;
        }
        Tell(touch, TouchPhase.Ended);
    }

    public void TouchCanceled(TouchEvent touch) => Tell(touch, TouchPhase.Canceled);

    /// <summary>Cancels every finger held but that of the given touch, and lets go of all.</summary>
    public void CancelPreviousTouches(TouchEvent current) => Cancel(except: current.fingerId);

    public void CancelAllTouches() => Cancel(except: null);

    public override string ToString()
    {
        string depth = Owner == null ? "NaN" : Owner.Transform.Position.Z.ToString(CultureInfo.InvariantCulture);
        return $"[TouchHandler: priority={m_Priority}, owner={Owner?.Name ?? "NULL"}, depth={depth}]";
    }

    /// <summary>
    /// True when the touch is claimed. What the thing throws is logged and stays with it: otherwise others would miss the
    /// end of their fingers, and be dead to them from then on.
    /// </summary>
    private bool Tell(TouchEvent touch, TouchPhase phase)
    {
        if (Owner == null)
            return false;
        try
        {
            switch (phase)
            {
                case TouchPhase.Began:
                    return m_delegate!.FingerBegin(touch);
                case TouchPhase.Moved:
                    m_delegate!.FingerMove(touch);
                    break;
                case TouchPhase.Ended:
                    m_delegate!.FingerEnd(touch);
                    break;
                default:
                    m_delegate!.FingerCancel(touch);
                    break;
            }
        }
        catch (Exception e)
        {
            Dekorvo.LogException("Touch", new InvalidOperationException($"'{m_delegate!.Owner?.Name}' failed as its touch {phase}.", e));
        }
        return false;
    }

    private void Cancel(int? except)
    {
        // a cancelled owner may let go of other fingers or take itself apart
        foreach (int finger in m_ClaimedTouches.Keys.ToArray())
        {
            if (finger == except || !m_ClaimedTouches.TryGetValue(finger, out var touch))
                continue;
            touch.phase = TouchPhase.Canceled;
            TouchCanceled(touch);
        }
        m_ClaimedTouches.Clear();
    }

    /// <summary>A finger that lifts in the frame in which the next one comes down doesn't count.</summary>
    private static bool IsOnlyTouch()
    {
        var touches = Touches.All;
        return touches.Length < 2 || (touches.Length == 2 && (Replaces(touches[0], touches[1]) || Replaces(touches[1], touches[0])));
    }

    private static bool Replaces(Touch next, Touch last)
        => next.Phase == TouchPhase.Began && last.Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
