namespace Vantor;

internal static class Garbage
{
    private const int ROUNDS = 10;

    /// <summary>
    /// Bytes that the work leaves behind each time. A collection meanwhile books up to some kilobytes that nobody has
    /// asked for, so the best of some rounds counts.
    /// </summary>
    public static long Of(Action work)
    {
        long least = long.MaxValue;
        for (int i = 0; i < ROUNDS; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
