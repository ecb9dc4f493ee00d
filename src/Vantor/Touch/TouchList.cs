using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The fingers of one engine: takes what happens to them, shows it frame by frame.</summary>
internal sealed class TouchList
{
    private readonly List<Finger> m_Fingers = [];
    private readonly List<Touch> m_Touches = [];

    /// <summary>The touches of this frame, longest held first.</summary>
    public ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(m_Touches);

    public Tapping Tapping { get; } = new();

    /// <inheritdoc cref="Touches.AreTaps"/>
    public bool AreTaps
    {
        get
        {
            foreach (var touch in m_Touches)
                if (touch.Phase == TouchPhase.Ended && Find(touch.FingerId) is { IsTap: false })
                    return false;
            return true;
        }
    }

    public void BeginFrame(float seconds, bool isMultiTouchEnabled = true)
    {
        m_Touches.Clear();
        Tapping.Step(seconds);
        Finger? playing = null;
        foreach (var finger in m_Fingers)
        {
            // else nothing could be tapped while a palm lies on the glass, and it would press something as it lifts
            if (!isMultiTouchEnabled && finger.IsResting())
                finger.Dismiss();
            if (!isMultiTouchEnabled && m_Touches.Count > 0)
            {
                // a press in the frame in which the first finger leaves is the next first one
                if (!finger.IsDown && m_Touches[0].Phase is TouchPhase.Ended or TouchPhase.Canceled)
                    continue;
                playing?.HasCompany |= finger.IsNew;
                finger.Dismiss();
            }
            if (!finger.Step(seconds))
                continue;
            m_Touches.Add(finger.Touch);
            if (!finger.IsDown || !finger.IsRecent)
                continue;
            if (playing is not null)
                playing.HasCompany = finger.HasCompany = true;
            playing ??= finger;
        }
    }

    public void Press(int finger, Vector2 position)
    {
        var pressed = Find(finger) ?? new Finger(finger, Tapping);

        // the list stays in the order of pressing
        if (pressed.IsFree)
        {
            m_Fingers.Remove(pressed);
            m_Fingers.Add(pressed);
        }
        pressed.Press(position);
    }

    public void Move(int finger, Vector2 position) => Find(finger)?.Move(position);

    public void Release(int finger, Vector2 position) => Find(finger)?.Release(position);

    public void Cancel(int finger) => Find(finger)?.Cancel();

    public void CancelAll()
    {
        foreach (var finger in m_Fingers)
            finger.Cancel();
    }

    public bool IsHeld(int finger) => Find(finger) is { IsHeld: true };

    /// <summary>The lowest number that no finger on the screen has.</summary>
    public int FreeFinger()
    {
        int id = 0;
        while (Find(id) is { IsFree: false })
            id++;
        return id;
    }

    public Finger? Find(int id)
    {
        foreach (var finger in m_Fingers)
        {
            if (finger.Id == id)
                return finger;
        }
        return null;
    }
}
