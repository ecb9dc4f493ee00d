using System.Collections.Concurrent;
using Xunit.v3;

namespace Vantor;

/// <summary>An engine without a window whose clock is moved by hand.</summary>
internal sealed class TestEngine : IDisposable
{
    public const double FRAME = 1.0 / 64;

    private const string ONE_THREAD = "An engine belongs to its thread, which an await may leave: test it without async, and wait with StepUntil.";

    /// <summary>For tests that look at the window's picture.</summary>
    public static readonly EngineOptions FullPicture = new() { WindowSize = (Screen.Width, Screen.Height) };

    // drawing would take most of the time of all others
    private static readonly (int Width, int Height) s_SmallPicture = (Screen.Width / 8, Screen.Height / 8);

    // each of the many threads would keep the room of its largest test, together two gigabytes
    private static readonly System.Threading.Timer s_Trimming = new(_ => Allocator.GiveBackHoles(), null, 2000, 2000);

    // by tests that came back from an await in another thread, where an engine can't end
    private static readonly ConcurrentDictionary<Thread, Engine> s_Left = [];

    private readonly Thread m_Thread = Thread.CurrentThread;
    private readonly ManualClock m_Clock = new();

    public TestEngine(EngineOptions? options = null)
    {
        GC.KeepAlive(s_Trimming);

        // after an await such a test would go on in another thread, and leave its engine to the next tests of this one
        if (TestContext.Current.TestMethod is IXunitTestMethod { Method: var test } && test.ReturnType != typeof(void))
            throw new InvalidOperationException(ONE_THREAD);

        if (s_Left.TryRemove(Thread.CurrentThread, out var left))
            left.Dispose();
        options ??= new EngineOptions();
        Engine = new Engine(options with
        {
            Clock = m_Clock,
            ConsoleLevel = LogLevel.Error + 1,
            WindowSize = options.WindowSize ?? s_SmallPicture,
            IsOneOfMany = true,
        });

        // the same throws in every run, so that what has failed can be played again
        Dice.State = 1;
        Log.Written += line => Lines.Add(line.ToString());
    }

    public Engine Engine { get; }

    /// <summary>What was logged, oldest first.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>The errors among them.</summary>
    public IEnumerable<string> Errors => Lines.Where(line => line.StartsWith("Error", StringComparison.Ordinal));

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            m_Clock.Advance(FRAME);
            Engine.Step();
        }
    }

    public void Run(double seconds) => Step((int)Math.Ceiling(seconds / FRAME));

    /// <summary>For what another thread does, however busy the machine is.</summary>
    public void StepUntil(Func<bool> condition)
        => Assert.True(SpinWait.SpinUntil(() => { Thread.Sleep(2); Step(); return condition(); }, TimeSpan.FromMinutes(1)));

    /// <summary>Frames go on, but the clock stands still: no time-out fires, however long another thread takes.</summary>
    public void WaitUntil(Func<bool> condition)
        => Assert.True(SpinWait.SpinUntil(() => { Thread.Sleep(2); Engine.Step(); return condition(); }, TimeSpan.FromMinutes(1)));

    /// <summary>As with servers that answer within a frame: the clock waits for every web request. Not for one that is held back.</summary>
    public void RunOnline(double seconds)
    {
        for (double end = m_Clock.Seconds + seconds; m_Clock.Seconds < end;)
            StepOnline();
    }

    /// <summary>As <see cref="RunOnline"/>, for two minutes of the game at most.</summary>
    public void RunOnlineUntil(Func<bool> condition)
    {
        for (double end = m_Clock.Seconds + 120; !condition(); StepOnline())
            Assert.True(m_Clock.Seconds < end, "It has not happened within two minutes of the game.");
    }

    private void StepOnline()
    {
        Step();
        Assert.True(SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0, TimeSpan.FromMinutes(2)));
    }

    public void Dispose()
    {
        if (Thread.CurrentThread != m_Thread)
        {
            s_Left[m_Thread] = Engine;
            throw new InvalidOperationException(ONE_THREAD);
        }
        Engine.Dispose();
    }
}
