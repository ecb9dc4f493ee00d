namespace Vantor;

/// <summary>
/// Small children tap on until they see what it does. Those taps don't mean what has come there meanwhile, and aren't heard until she
/// pauses.
/// </summary>
internal sealed class Tapping
{
    /// <summary>In seconds. Nobody sees something and has her finger on it in less time.</summary>
    public const float TOO_SOON = 0.35f;

    /// <summary>In seconds. An impatient child taps on sooner.</summary>
    private const float PAUSE = 0.6f;

    /// <summary>For what would cost her dearly: also who taps once a second only taps on.</summary>
    private const float LONG_PAUSE = 1.3f;

    /// <summary>About so well she hits the same place again. Two fingers side by side are as near.</summary>
    private const float REACH = 55f;

    /// <summary>In the order in which she touched them. The last one stays, however long she pauses.</summary>
    private readonly List<Spot> m_Spots = [];

    /// <summary>Something costly has come, and she hasn't paused since.</summary>
    private bool m_IsPauseDue;

    /// <param name="Seconds">Since a finger was there.</param>
    /// <param name="Pause">So long it must have stayed away to mean what has come there. 0: it has, or nothing has come.</param>
    private readonly record struct Spot(Vector2 Place, float Seconds = 0f, float Pause = 0f);

    public void Step(float seconds)
    {
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var (place, since, pause) = m_Spots[i];
            since += seconds;
            m_Spots[i] = new(place, since, since > pause ? 0f : pause);
            if (since > LONG_PAUSE && i < m_Spots.Count - 1)
                m_Spots.RemoveAt(i);
        }
        m_IsPauseDue &= m_Spots is [.., { Seconds: < PAUSE }];
    }

    /// <inheritdoc cref="Touches.AwaitPause"/>
    public void AwaitPause(bool isCostly)
    {
        m_IsPauseDue |= isCostly;

        // what comes next doesn't shorten a long pause: the drawer slides out behind a gate
        for (int i = 0; i < m_Spots.Count; i++)
            m_Spots[i] = m_Spots[i] with { Pause = Math.Max(m_Spots[i].Pause, isCostly ? LONG_PAUSE : PAUSE) };

        // also who has tapped there long ago can't have seen yet what is there now
        if (m_Spots is [.., var last])
            m_Spots[^1] = last with { Seconds = Math.Min(last.Seconds, last.Pause - TOO_SOON) };
    }

    /// <inheritdoc cref="Touches.EndPause"/>
    public void EndPause() => m_Spots.Clear();

    /// <summary>She only taps on there, however calmly.</summary>
    public bool IsTappingOn(Vector2 place) => m_Spots.Exists(spot => spot.Pause > 0f && IsSamePlace(spot.Place, place));

    /// <summary>She was busy elsewhere just before. While a pause is due, who goes on means only what she tries again because nothing has happened.</summary>
    public bool IsAmidTaps(Vector2 place)
        => m_IsPauseDue && m_Spots is [.., var last]
            ? last.Seconds < TOO_SOON || !IsSamePlace(last.Place, place)
            : m_Spots.Exists(spot => spot.Seconds < TOO_SOON && !IsSamePlace(spot.Place, place));

    /// <summary>A finger comes down there, or lifts. True: she only taps on, and quickly. A calm tap is heard by whatever costs her nothing.</summary>
    public bool Touch(Vector2 place)
    {
        float pause = 0f;
        bool isQuick = false;
        for (int i = m_Spots.Count - 1; i >= 0; i--)
        {
            var spot = m_Spots[i];
            if (!IsSamePlace(spot.Place, place))
                continue;
            pause = Math.Max(pause, spot.Pause);
            isQuick |= spot.Pause > 0f && spot.Seconds <= PAUSE;
            m_Spots.RemoveAt(i);
        }
        m_Spots.Add(new(place, Pause: pause));
        return isQuick;
    }

    public static bool IsSamePlace(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < REACH;
}
