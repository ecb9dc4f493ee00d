namespace Game;

/// <summary>Three fingers that do anything: they touch, slip, jump out of the window, and let go.</summary>
/// <param name="oftenLetGo">One of so many moves ends a touch.</param>
internal sealed class WildFingers(Random random, int oftenLetGo, Action<int, Vector2> press, Action<int, Vector2> move, Action<int> release)
{
    private readonly Vector2?[] m_Places = new Vector2?[3];

    /// <param name="place">For a finger that comes down now.</param>
    public void DoSomething(Vector2 place)
    {
        int finger = random.Next(m_Places.Length);
        if (m_Places[finger] is not { } from)
        {
            m_Places[finger] = place;
            press(finger, place);
        }
        else if (random.Next(oftenLetGo) == 0)
            LetGo(finger);
        else
        {
            int reach = random.Next(10) == 0 ? 900 : 60;
            var to = from + new Vector2(random.Next(-reach, reach + 1), random.Next(-reach, reach + 1));
            m_Places[finger] = to;
            move(finger, to);
        }
    }

    public void LetGo()
    {
        for (int finger = 0; finger < m_Places.Length; finger++)
            if (m_Places[finger] != null)
                LetGo(finger);
    }

    private void LetGo(int finger)
    {
        m_Places[finger] = null;
        release(finger);
    }
}
