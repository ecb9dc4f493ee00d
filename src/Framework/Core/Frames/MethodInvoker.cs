using System.Collections.Concurrent;
using System.Reflection;

namespace Framework;

public static class MethodInvoker
{
    private static readonly ConcurrentDictionary<Type, MethodInfo[]> s_MethodInfos = new();

    /// <summary>Calls every method, hidden ones included, whose name contains the text.</summary>
    public static void CallMethodWithNameContaining<T>(T instance, string methodName, params object?[]? parameters) where T : class
    {
        var methods = s_MethodInfos.GetOrAdd(typeof(T),
            type => type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic));
        foreach (var method in methods.Where(m => m.Name.Contains(methodName, StringComparison.Ordinal)))
            method.Invoke(instance, parameters);
    }
}
