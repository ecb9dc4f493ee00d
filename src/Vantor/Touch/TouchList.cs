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

    /// <inheritdoc cref="Touches.AreDeliberate"/>
    public bool AreDeliberate
    {
        get
        {
            bool hasLifted = false;
            foreach (var touch in m_Touches)
                if (touch.Phase == TouchPhase.Ended)
                {
                    // the thumb that holds the tablet may lift in the same frame
                    if (FingerOf(touch).LastPress.IsDeliberate)
                        return true;
                    hasLifted = true;
                }
            return !hasLifted;
        }
    }

    public void BeginFrame(float seconds, bool isMultiTouchEnabled = true)
    {
        m_Touches.Clear();
        Tapping.Step(seconds);
        foreach (var finger in m_Fingers)
            if ((isMultiTouchEnabled || !MustWait(finger)) && finger.Step(seconds))
                m_Touches.Add(finger.Touch);
        foreach (var touch in m_Touches)
            foreach (var other in m_Touches)
                if (touch != other)
                    FingerOf(touch).LastPress.Meet(FingerOf(other).LastPress);
    }

    public void Press(int finger, Vector2 position, bool isMouse = false)
    {
        var pressed = Find(finger) ?? new Finger(finger, Tapping);

        // the list stays in the order of pressing
        if (pressed.IsFree)
        {
            m_Fingers.Remove(pressed);
            m_Fingers.Add(pressed);
        }
        pressed.Press(position, isMouse);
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

    /// <summary>
    /// Where only one finger may play, the next one waits until it has lifted: so somebody may type with two thumbs. If it lies there
    /// for long, it gives way.
    /// </summary>
    private bool MustWait(Finger next)
    {
        if (m_Touches.Count == 0)
            return false;
        var first = FingerOf(m_Touches[0]);
        if (next.IsDown || !next.IsNew || (first.IsDown && first.LastPress.IsStroke))
            next.Dismiss();
        else
        {
            first.LastPress.NoteCompany();
            if (first.LastPress.IsInTheWay)
                first.Dismiss();
        }
        return !next.IsDown;
    }

    /// <summary>Whatever is shown has one.</summary>
    private Finger FingerOf(Touch touch) => Find(touch.FingerId)!;
}
