namespace Vantor;

/// <summary>
/// Small children tap on where a button was, until they see what it does. Those taps don't mean what has come there meanwhile, and
/// aren't heard until she pauses or taps elsewhere.
/// </summary>
internal sealed class Tapping
{
    // she taps on at least so fast, and about so well
    private const float PAUSE_SECONDS = 0.6f;
    private const float REACH = 60f;

    private readonly List<Spot> m_Spots = [];

    /// <param name="Seconds">Since a finger was there.</param>
    private readonly record struct Spot(Vector2 Place, float Seconds = 0f, bool IsInVain = false);

    public void Step(float seconds)
    {
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var spot = m_Spots[i] = m_Spots[i] with { Seconds = m_Spots[i].Seconds + seconds };
            if (spot.Seconds > PAUSE_SECONDS)
                m_Spots.RemoveAt(i);
        }
    }

    /// <inheritdoc cref="Touches.AwaitPause"/>
    public void AwaitPause()
    {
        for (int i = 0; i < m_Spots.Count; i++)
            m_Spots[i] = m_Spots[i] with { IsInVain = true };
    }

    /// <summary>A finger comes down there, or lifts. True: it only taps on.</summary>
    public bool Touch(Vector2 place)
    {
        int i = m_Spots.FindIndex(spot => Vector2.Distance(spot.Place, place) < REACH);
        bool isInVain = i >= 0 && m_Spots[i].IsInVain;
        if (i >= 0)
            m_Spots.RemoveAt(i);
        m_Spots.Add(new(place, IsInVain: isInVain));
        return isInVain;
    }
}
