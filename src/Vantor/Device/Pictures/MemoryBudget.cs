namespace Vantor;

/// <summary>Lets pieces of work run side by side for as long as their memory fits. They begin in the order of asking, so small ones starve no large one.</summary>
internal sealed class MemoryBudget(long bytes)
{
    private readonly Lock m_Lock = new();
    private long m_Taken;
    private Task m_LastTurn = Task.CompletedTask;
    private TaskCompletionSource? m_Freed;

    /// <summary>The work is done on another thread. No thread is held while it waits.</summary>
    /// <param name="need">The most that the work holds at once.</param>
    public async Task<T> Run<T>(long need, Func<T> work)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(need, bytes);
        Task turn;
        lock (m_Lock)
            turn = m_LastTurn = Take(need, after: m_LastTurn);
        await turn.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            return work();
        }
        finally
        {
            lock (m_Lock)
            {
                m_Taken -= need;
                m_Freed?.TrySetResult();
            }
        }
    }

    private async Task Take(long need, Task after)
    {
        while (true)
        {
            await after.ConfigureAwait(false);
            lock (m_Lock)
            {
                if (m_Taken + need <= bytes)
                {
                    m_Taken += need;
                    return;
                }
                m_Freed = new(TaskCreationOptions.RunContinuationsAsynchronously);
                after = m_Freed.Task;
            }
        }
    }
}
