namespace Vantor;

/// <summary>Those who listen to an event.</summary>
public static class Callbacks
{
    /// <summary>Each listener is held once: one that is there already moves to the end.</summary>
    public static void AddOnce<T>(ref T? listeners, T? added) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(added))
            listeners = (T)Delegate.Combine(Delegate.Remove(listeners, listener), listener);
    }

    /// <summary>What one of them throws is logged, and the others hear of it all the same.</summary>
    internal static void Tell(this Action? listeners) => Tell(listeners, 0, static (listener, _) => listener());

    internal static void Tell<T>(this Action<T>? listeners, T news) => Tell(listeners, news, static (listener, n) => listener(n));

    private static void Tell<TListener, T>(TListener? listeners, T news, Action<TListener, T> call) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener, news);
            }
            catch (Exception e)
            {
                Log.Exception("Callbacks", e);
            }
        }
    }
}
