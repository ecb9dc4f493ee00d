using System.Collections.Concurrent;

namespace Vantor;

/// <summary>Where the answers of other threads wait for the next frame.</summary>
internal sealed class MainThread
{
    private static readonly EngineLocal<MainThread> s_Current = new(() => new MainThread());

    private readonly ConcurrentQueue<Action> m_Waiting = new();
    private int m_UnderWay;

    /// <summary>Threads that the game starts find it by themselves. For a foreign one (a callback of the system) take it along.</summary>
    public static MainThread Current => s_Current.Value;

    /// <summary>How many awaited tasks have no result yet that the next frame could deliver.</summary>
    public int UnderWay => Volatile.Read(ref m_UnderWay);

    /// <summary>Hands the task's result over at the start of a frame. What the task throws is logged there instead.</summary>
    public void Await<T>(Task<T> task, Action<T> take)
    {
        Interlocked.Increment(ref m_UnderWay);
        task.ContinueWith(_ =>
        {
            Post(() => take(task.Result));
            Interlocked.Decrement(ref m_UnderWay);
        }, TaskScheduler.Default);
    }

    /// <summary>Runs the work at the start of a later frame. From any thread.</summary>
    public void Post(Action work) => m_Waiting.Enqueue(work);

    public void Deliver()
    {
        // what the work itself posts belongs to the next frame
        for (int left = m_Waiting.Count; left > 0 && m_Waiting.TryDequeue(out var work); left--)
        {
            try
            {
                work();
            }
            catch (Exception e)
            {
                Log.Exception("Frame", e);
            }
        }
    }
}
