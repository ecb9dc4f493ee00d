namespace Vantor;

/// <summary>Work that would stop the game, such as writing many files, done on another thread.</summary>
public static class BackgroundWork
{
    /// <param name="work">Must touch nothing of the scenes.</param>
    /// <param name="done">Called on the main thread with the work's result; not at all when that throws.</param>
    public static void Run<T>(Func<T> work, Action<T> done) => MainThread.Current.Await(Task.Run(work), done);
}
