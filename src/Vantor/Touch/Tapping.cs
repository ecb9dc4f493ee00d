namespace Vantor;

/// <summary>
/// Small children tap on where a button was, until they see what it does. Those taps don't mean what has come there meanwhile, and
/// aren't heard until she pauses or taps elsewhere.
/// </summary>
internal sealed class Tapping
{
    /// <summary>About so well an impatient child hits the same place again.</summary>
    private const float REACH = 55f;

    private readonly List<Spot> m_Spots = [];
    private Vector2? m_LastPlace;
    private float m_SecondsToSee;

    /// <param name="Seconds">Since a finger was there.</param>
    /// <param name="Pause">So long it must have stayed away to be heard there.</param>
    private readonly record struct Spot(Vector2 Place, float Seconds = 0f, float Pause = 0f);

    public void Step(float seconds)
    {
        m_SecondsToSee -= seconds;
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var spot = m_Spots[i] = m_Spots[i] with { Seconds = m_Spots[i].Seconds + seconds };
            if (spot.Seconds > Touches.LONG_PAUSE)
                m_Spots.RemoveAt(i);
        }
    }

    /// <inheritdoc cref="Touches.AwaitPause"/>
    public void AwaitPause(float pause, float secondsToSee, Rect? area)
    {
        for (int i = 0; i < m_Spots.Count; i++)
            if (area?.Contains(m_Spots[i].Place) != false)
                m_Spots[i] = m_Spots[i] with { Pause = pause };
        m_SecondsToSee = pause > 0f ? Math.Max(secondsToSee, m_SecondsToSee) : 0f;
    }

    /// <summary>A finger comes down there, or lifts. True: she only taps on, or can't have seen yet what is there.</summary>
    public bool Touch(Vector2 place)
    {
        float pause = m_SecondsToSee > 0f && m_LastPlace is { } last && IsNear(last, place) ? Touches.PAUSE : 0f;
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var spot = m_Spots[i];
            if (!IsNear(spot.Place, place))
                continue;
            if (spot.Seconds <= spot.Pause)
                pause = Math.Max(pause, spot.Pause);
            m_Spots.RemoveAt(i);
        }

        // who taps elsewhere has seen it
        if (pause == 0f)
            m_SecondsToSee = 0f;
        m_LastPlace = place;
        m_Spots.Add(new(place, Pause: pause));
        return pause > 0f;
    }

    private static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < REACH;
}
