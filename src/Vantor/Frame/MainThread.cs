using System.Collections.Concurrent;

namespace Vantor;

/// <summary>Where the answers of other threads wait for the next frame.</summary>
internal sealed class MainThread
{
    private static readonly EngineLocal<MainThread> s_Current = new(() => new MainThread());

    private readonly ConcurrentQueue<Action> m_Waiting = new();

    /// <summary>Threads that the game starts find it by themselves. For a foreign one (a callback of the system) take it along.</summary>
    public static MainThread Current => s_Current.Value;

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
