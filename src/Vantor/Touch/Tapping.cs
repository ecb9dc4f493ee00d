namespace Vantor;

/// <summary>
/// Small children tap on where a button was, until they see what it does. Those taps don't mean what has come there meanwhile, and
/// aren't heard until she pauses or taps elsewhere.
/// </summary>
internal sealed class Tapping
{
    // an impatient child taps on at least so fast, and about so well
    private const float PAUSE_SECONDS = 0.6f;
    private const float REACH = 60f;

    // Nobody means so soon what has only just come where she tapped last, however long ago. For a screen she has waited, and taps slowly by now.
    private const float SECONDS_TO_SEE = 0.3f;
    private const float SECONDS_TO_SEE_SCREEN = 0.8f;

    private readonly List<Spot> m_Spots = [];
    private Vector2? m_LastPlace;

    /// <param name="Seconds">Until she has paused there.</param>
    private readonly record struct Spot(Vector2 Place, float Seconds, bool IsInVain);

    public void Step(float seconds)
    {
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var spot = m_Spots[i] = m_Spots[i] with { Seconds = m_Spots[i].Seconds - seconds };
            if (spot.Seconds < 0f)
                m_Spots.RemoveAt(i);
        }
    }

    /// <inheritdoc cref="Touches.AwaitPause"/>
    public void AwaitPause(bool isScreen)
    {
        for (int i = 0; i < m_Spots.Count; i++)
            m_Spots[i] = m_Spots[i] with { IsInVain = true };
        if (m_LastPlace is { } place)
            Put(place, isScreen ? SECONDS_TO_SEE_SCREEN : SECONDS_TO_SEE, isInVain: true);
    }

    /// <summary>A finger comes down there, or lifts. True: she only taps on.</summary>
    public bool Touch(Vector2 place)
    {
        m_LastPlace = place;
        return Put(place, PAUSE_SECONDS, isInVain: false);
    }

    /// <summary>True: taps there are in vain, or were already.</summary>
    private bool Put(Vector2 place, float seconds, bool isInVain)
    {
        if (m_Spots.FindIndex(spot => Vector2.Distance(spot.Place, place) < REACH) is >= 0 and var i)
        {
            (seconds, isInVain) = (Math.Max(seconds, m_Spots[i].Seconds), isInVain || m_Spots[i].IsInVain);
            m_Spots.RemoveAt(i);
        }
        m_Spots.Add(new(place, seconds, isInVain));
        return isInVain;
    }
}
