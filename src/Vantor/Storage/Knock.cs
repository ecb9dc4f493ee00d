namespace Vantor;

/// <summary>
/// How a second start asks the running game to come forward: an empty file in the data folder, which the game takes away.
/// </summary>
public sealed class Knock(EngineOptions options)
{
    private readonly string m_Path = Path.Combine(Folders.ChooseData(options), "knock");
    private bool m_IsLeft;

    /// <summary>A game that is ending, or hangs, doesn't answer.</summary>
    public bool IsAnswered => m_IsLeft && !File.Exists(m_Path);

    /// <summary>Only the first call that succeeds knocks.</summary>
    public void Leave()
    {
        Foreground.PassOn();
        m_IsLeft = m_IsLeft || Try(() => File.WriteAllBytes(m_Path, []));
    }

    /// <summary>True when somebody has knocked since the last time.</summary>
    internal bool Answer() => File.Exists(m_Path) && Try(() => File.Delete(m_Path));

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
