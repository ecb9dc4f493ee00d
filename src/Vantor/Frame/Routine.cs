using System.Collections;

namespace Vantor;

/// <summary>A method that runs over several frames. Its enumerators are disposed however it ends.</summary>
public sealed class Routine : Operation
{
    private readonly Stack<IEnumerator> m_Steps = new();
    private readonly RoutineRunner m_Runner;
    private Component? m_Owner;
    private bool m_HasBegun;
    private bool m_IsStepping;

    internal Routine(RoutineRunner runner, Component owner, IEnumerator steps)
    {
        m_Runner = runner;
        m_Owner = owner;
        m_Steps.Push(steps);
        Method = NameOf(steps);
        (owner.Routines ??= []).Add(this);
    }

    /// <summary>Name of the method that made it.</summary>
    public string Method { get; }

    internal object? WaitsFor { get; private set; }
    internal double ReadyTime { get; private set; }
    internal int ReadyFrame { get; private set; }

    /// <summary>Ends it where it stands. It may stop itself.</summary>
    public void Stop()
    {
        if (!IsStopped)
            StopAll([this]);
    }

    /// <summary>Stops them together: none goes on because another one that it waits for has ended.</summary>
    internal static void StopAll(ReadOnlySpan<Routine> routines)
    {
        foreach (var routine in routines)
        {
            routine.m_Owner?.Routines!.Remove(routine);
            routine.m_Owner = null;
        }
        // the newest first, as an inner one cleans up before the one that waits for it
        for (int i = routines.Length - 1; i >= 0; i--)
        {
            // a running enumerator can't be disposed: the step that called us does it when it comes back
            if (!routines[i].m_IsStepping)
                routines[i].End();
        }
    }

    internal bool IsStopped => m_Owner == null;

    /// <summary>Runs to the next wait.</summary>
    internal void Advance()
    {
        m_HasBegun = true;
        WaitsFor = null;
        while (m_Steps.Count > 0)
        {
            var steps = m_Steps.Peek();
            bool hasMore;
            m_IsStepping = true;
            try
            {
                hasMore = steps.MoveNext();
            }
            catch (Exception e)
            {
                Log.Exception("Routines", new InvalidOperationException($"'{Method}' on '{m_Owner?.Name}' ends early.", e));
                Stop();
                hasMore = false;
            }
            m_IsStepping = false;

            if (IsStopped)
            {
                End();
                return;
            }
            if (!hasMore)
                m_Steps.Pop(); // not disposed: an iterator has cleaned up by now, and what else was waited for is still to be read
            else if (steps.Current is IEnumerator inner)
                m_Steps.Push(inner);
            else if (!CanGoOn(steps.Current))
                return;
        }
        Stop();
    }

    private bool CanGoOn(object? wait)
    {
        switch (wait)
        {
            case Routine { m_HasBegun: false }:
                break; // it couldn't start. Going on at once, a loop would try that again and again within this frame
            case Operation { IsDone: true }:
                return true;
            case Routine other:
                WaitsFor = other;
                other.Completed += GoOn;
                return false;
            case Wait.Span span:
                ReadyTime = m_Runner.Time.Now + span.Seconds;
                break;
        }
        Queue(wait);
        return false;
    }

    private void Queue(object? wait)
    {
        WaitsFor = wait;
        ReadyFrame = m_Runner.Time.Count + 1;
        m_Runner.Queue(this);
    }

    private void End()
    {
        while (m_Steps.TryPop(out var steps))
            CleanUp(steps);
        Complete();
    }

    private void GoOn()
    {
        // its object is just being switched off: that stops this one too, unless a hook switches the object on again
        if (m_Owner?.Owner.IsActiveInHierarchy == false)
            Queue(null);
        else if (!IsStopped)
            Advance();
    }

    private void CleanUp(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception e)
        {
            Log.Exception("Routines", new InvalidOperationException($"'{Method}' can't clean up.", e));
        }
    }

    // the compiler names an iterator's class "<Method>d__1"
    private static string NameOf(IEnumerator steps)
    {
        string name = steps.GetType().Name;
        int end = name.IndexOf('>');
        return name.StartsWith('<') && end > 1 ? name[1..end] : name;
    }
}

/// <summary>Keeps the waiting routines and lets them go on when their time has come.</summary>
internal sealed class RoutineRunner(FrameTime time)
{
    private readonly List<Routine> m_Waiting = [];
    private readonly List<Routine> m_AtFrameEnd = [];

    public FrameTime Time => time;

    public Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(this, owner, steps);
        if (owner.Owner.IsLive && !owner.IsDemolished)
            routine.Advance();
        else
        {
            Log.Warning("Routines", $"'{routine.Method}' can't start: '{owner.Name}' is {(owner.IsDemolished ? "destroyed" : "not active")}.");
            routine.Stop();
        }
        return routine;
    }

    public void Queue(Routine routine) => (routine.WaitsFor == Wait.EndOfFrame ? m_AtFrameEnd : m_Waiting).Add(routine);

    public void Run()
    {
        // what starts to wait during this walk waits for a later frame, so the end is fixed here
        int count = m_Waiting.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var routine = m_Waiting[i];
            if (routine.IsStopped)
                continue;
            if (IsReady(routine))
                routine.Advance();
            else
                m_Waiting[kept++] = routine;
        }
        m_Waiting.RemoveRange(kept, count - kept);
    }

    public void RunFrameEnd()
    {
        int count = m_AtFrameEnd.Count;
        for (int i = 0; i < count; i++)
            if (!m_AtFrameEnd[i].IsStopped)
                m_AtFrameEnd[i].Advance();
        m_AtFrameEnd.RemoveRange(0, count);
    }

    private bool IsReady(Routine routine) => routine.WaitsFor switch
    {
        Wait.Span => time.Now >= routine.ReadyTime - 1e-6 && time.Count >= routine.ReadyFrame,
        Operation operation => operation.IsDone,
        _ => time.Count >= routine.ReadyFrame,
    };
}
