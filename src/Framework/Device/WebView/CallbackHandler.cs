namespace KorvoStudios.NativeUtilities.NativeWebView.Utilities;

/// <summary>One callback a key.</summary>
public sealed class CallbackHandler<T> where T : notnull
{
    private readonly Dictionary<T, Action?> m_NativeCallbacks = [];

    /// <exception cref="ArgumentException">The key has one already, which stays.</exception>
    public void Register(T key, Action? callback) => m_NativeCallbacks.Add(key, callback);

    public void Unregister(T key) => m_NativeCallbacks.Remove(key);

    public void Invoke(T key) => m_NativeCallbacks.GetValueOrDefault(key)?.Invoke();

    public void Clear() => m_NativeCallbacks.Clear();
}

public static class CallbackHandler
{
    private static readonly EngineLocal<CallbackHandler<eKey>> s_Native = new(() => new());
    private static readonly EngineLocal<CallbackHandler<NativeWebViewOption.eType>> s_User = new(() => new());

    public enum eKey { CLOSE, TIMEOUT, PAGE_LOAD }

    /// <summary>For what the device reports.</summary>
    public static CallbackHandler<eKey> Native => s_Native.Value;

    /// <summary>Of whoever has opened the present page.</summary>
    public static CallbackHandler<NativeWebViewOption.eType> User => s_User.Value;
}
