namespace Vantor;

/// <summary>
/// How a second start asks the running game to come forward: an empty file in the data folder, which the game takes away.
/// </summary>
public sealed class Knock(EngineOptions options)
{
    private const int MILLISECONDS_BETWEEN_LOOKS = 250;

    // a game that takes longer hangs
    private const int LONGEST_START = 60_000;

    private readonly string m_Path = Path.Combine(Folders.ChooseData(options), "knock");
    private bool m_IsLeft;
    private bool m_IsAnswered;
    private volatile bool m_IsAsked;
    private bool m_IsHeard;

    /// <summary>A game that is ending, or hangs, doesn't answer. Once it has, the next one may knock.</summary>
    public bool IsAnswered => m_IsAnswered = m_IsAnswered || (m_IsLeft && !File.Exists(m_Path));

    /// <summary>Only the first call that succeeds knocks.</summary>
    public void Leave()
    {
        Foreground.PassOn();
        m_IsLeft = m_IsLeft || Try(() => File.WriteAllBytes(m_Path, []));
    }

    /// <summary>True when somebody has knocked since the last time.</summary>
    internal bool Answer()
    {
        m_IsAsked = true;
        return TakeAway() | Interlocked.Exchange(ref m_IsHeard, false);
    }

    /// <summary>
    /// Beside the start of the running game, whose first frame may be long in coming: an impatient second start complains when nobody answers it
    /// for five seconds.
    /// </summary>
    internal async Task AnswerUntilAsked()
    {
        // this one was for the last game, or comes so early that the opening window is the answer
        TakeAway();
        for (int waited = 0; !m_IsAsked && waited < LONGEST_START; waited += MILLISECONDS_BETWEEN_LOOKS)
        {
            await Task.Delay(MILLISECONDS_BETWEEN_LOOKS).ConfigureAwait(false);
            if (TakeAway())
                Volatile.Write(ref m_IsHeard, true);
        }
    }

    private bool TakeAway() => File.Exists(m_Path) && Try(() => File.Delete(m_Path));

    private static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // the second start then says that the game is open already
            return false;
        }
    }
}
