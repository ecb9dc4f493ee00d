namespace Vantor;

/// <summary>Calls all who listen to an event. What one of them throws is logged, and the others hear of it all the same.</summary>
internal static class Callbacks
{
    public static void Tell(this Action? listeners) => Tell(listeners, 0, static (listener, _) => listener());

    public static void Tell<T>(this Action<T>? listeners, T news) => Tell(listeners, news, static (listener, n) => listener(n));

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
