namespace Bench;

/// <summary>The whole game, started without a window; its time goes by in sixtieths of a second.</summary>
internal abstract class PlayedGame : IDisposable
{
    private readonly ManualClock m_Clock = new();
    private readonly Engine m_Engine;

    /// <param name="servers">None: the game as it is shipped.</param>
    /// <param name="change">May register things in the place of the game's own.</param>
    protected PlayedGame(Servers? servers = null, Action? change = null)
    {
        m_Engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Error, Clock = m_Clock });
        var start = GameStart.With(servers ?? Servers.None).WithoutFilm();
        m_Engine.Start(change is null ? start : start with { BeforeFirstScene = [.. start.BeforeFirstScene, change] });
    }

    public void Step()
    {
        m_Clock.Advance(1.0 / 60.0);
        m_Engine.Step();
    }

    /// <summary>The frame's milliseconds. The clock then stands still until every server has answered.</summary>
    public double StepAndWait()
    {
        double milliseconds = Table.MillisecondsOf(Step);
        SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0);
        return milliseconds;
    }

    public void Run(int seconds)
    {
        for (int i = 0; i < 60 * seconds; i++)
            Step();
    }

    public void Dispose() => m_Engine.Dispose();
}
