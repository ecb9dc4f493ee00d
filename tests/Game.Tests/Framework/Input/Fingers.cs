using System.Globalization;

namespace Game;

/// <summary>Fingers that play a written gesture on a running engine.</summary>
internal sealed class Fingers(TestEngine engine)
{
    /// <summary>Longer than a tap.</summary>
    private const int REST_FRAMES = 50;

    private readonly Dictionary<int, Vector2> m_Places = [];

    /// <summary>
    /// Plays a gesture written as one frame after the other: "0+(0,0) 0>(50,0) 0-" is finger 0 down, moved and up.
    /// Places are in world units from the origin; "/" joins what happens in one frame, "." lets one pass, and "rest" many.
    /// </summary>
    public void Play(string gesture, Vector2 origin = default)
    {
        foreach (string frame in gesture.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            foreach (string step in frame.Split('/'))
                Do(step, origin);
            engine.Step(frame == "rest" ? REST_FRAMES : 1);
        }
    }

    public void Press(int finger, Vector2 place)
    {
        place = m_Places[finger] = place + new Vector2(Screen.Width, Screen.Height) / 2f;
        Touches.Press(finger, place.X, place.Y);
    }

    public void Move(int finger, Vector2 place)
    {
        place = m_Places[finger] = place + new Vector2(Screen.Width, Screen.Height) / 2f;
        Touches.Move(finger, place.X, place.Y);
    }

    public void Release(int finger) => Touches.Release(finger, m_Places[finger].X, m_Places[finger].Y);

    private void Do(string step, Vector2 origin)
    {
        if (step is "." or "rest")
            return;
        int finger = step[0] - '0';
        if (step[1] == '-')
        {
            Release(finger);
            return;
        }
        var numbers = step[3..^1].Split(',').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        if (step[1] == '+')
            Press(finger, origin + new Vector2(numbers[0], numbers[1]));
        else
            Move(finger, origin + new Vector2(numbers[0], numbers[1]));
    }
}
