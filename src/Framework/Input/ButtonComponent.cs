namespace Framework;

/// <summary>What a button hears from its touch component.</summary>
public interface IButton
{
    /// <summary>True claims the finger. Called again with every move that stays over the button.</summary>
    bool OnButtonDown();

    void OnButtonUp();

    void OnButtonFire();

    void OnButtonCancel();
}

/// <summary>Turns fingers into a button's down, up, fire and cancel.</summary>
public sealed class ButtonComponent : BaseTouchComponent
{
    /// <summary>How far a finger may go, in screen pixels, before the press is cancelled; 0: as far as it likes.</summary>
    public float m_CancelThreshold;

    /// <summary>
    /// It can take away what she has made. Only a <see cref="Touches.AreDeliberate">deliberate</see> press fires it, with nothing in her
    /// other hand.
    /// </summary>
    public bool m_IsCostly;

    /// <summary>Written by the button; its observers read it.</summary>
    public ButtonState m_ButtonState;

    private readonly IButton m_ButtonObj;
    private Vector2 m_FingerBeginPosition;

    public ButtonComponent(Component owner) : base(owner, swallowsTouches: true)
    {
        m_ButtonObj = Require<IButton>(owner, "button component");

        // small hands slip as they lift: it is fired by where the finger was last seen
        m_TouchHandler.m_FollowsToTheEnd = false;
    }

    public enum ButtonState
    {
        ButtonIdle,
        ButtonDown,
        ButtonUp,
        ButtonCancel,
        ButtonFire,
    }

    public override bool FingerBegin(TouchEvent touch)
    {
        m_FingerBeginPosition = touch.position;
        return m_ButtonObj.OnButtonDown();
    }

    public override void FingerMove(TouchEvent touch)
    {
        if (m_CancelThreshold > 0f && Vector2.Distance(m_FingerBeginPosition, touch.position) >= m_CancelThreshold)
            m_TouchHandler.CancelAllTouches();

        foreach (int finger in m_TouchHandler.m_claimedTouches.Keys)
        {
            if (IsUnder(finger))
            {
                m_ButtonObj.OnButtonDown();
                return;
            }
        }
        m_ButtonObj.OnButtonUp();
    }

    public override void FingerEnd(TouchEvent touch)
    {
        foreach (int finger in m_TouchHandler.m_claimedTouches.Keys)
            if (finger != touch.fingerId && IsUnder(finger))
                return;

        bool isMeant = !m_IsCostly || (Touches.AreDeliberate && !TouchManager.Instance.IsHolding);
        if (isMeant && IsUnder(touch.fingerId))
            m_ButtonObj.OnButtonFire();
        else
            m_ButtonObj.OnButtonCancel();
    }

    public override void FingerCancel(TouchEvent touch) => m_ButtonObj.OnButtonCancel();

    private bool IsUnder(int finger) => TouchManager.Instance.IsOver(finger, m_Owner);
}
