using System.Collections;

namespace KorvoStudios.Extensions;

public static class DictionaryExtensions
{
    /// <summary>A number equals only one of its own kind: what was read from JSON is a double.</summary>
    public static bool ValueEquals(this IDictionary dictionary, object key, object? testValue)
        => dictionary[key]?.Equals(testValue) ?? false;

    public static bool TryGetValue<T>(this IDictionary dictionary, object key, out T? value)
    {
        value = default;
        return dictionary.Contains(key) && IDictionaryExtensions.TryConvert(dictionary[key], out value);
    }

    public static T? GetOrNull<T>(this IDictionary<string, object> dictionary, string key) where T : class
        => dictionary.TryGetValue(key, out object? value) ? value as T : null;
}
