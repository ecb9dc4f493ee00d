/*
 * Reads typed values from dictionaries and merges pairs into them. The readers for untyped
 * dictionaries go through TryConvert, which answers false where a conversion fails, so that they
 * can fall back on the default. The generic GetValue returns what is stored without converting it.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Korvo.Core.Extensions;

public static class IDictionaryExtensions
{
    /// <summary>The value under the key converted to T; the default when it is absent or doesn't convert.</summary>
    public static T? GetValue<T>(this IDictionary dictionary, object key, T? defaultValue = default)
        => dictionary.Contains(key) && TryConvert(dictionary[key], out T? value) ? value : defaultValue;

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static TValue? GetValue<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue? defaultValue = default)
        => dictionary.TryGetValue(key, out var value) ? value : defaultValue;

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T[]? GetArray<T>(this IDictionary dictionary, object key, T[]? defaultValue = null)
    {
        ArgumentNullException.ThrowIfNull(dictionary);
        // Only the list is subject to the default. Its items are cast, not converted, so a double
        // in an array asked for as int throws.
        return dictionary.GetValue<ArrayList>(key)?.Cast<T>().ToArray() ?? defaultValue;
    }

    /// <summary>
    /// Pairs are added one by one: when a duplicate throws, those before it stay in. A key repeated
    /// within values counts as a duplicate too.
    /// </summary>
    public static void AddRange<TKey, TValue>(this IDictionary<TKey, TValue> self, IEnumerable<KeyValuePair<TKey, TValue>> values,
        bool overwriteExisting)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(values);
        foreach (var (key, value) in values)
        {
            if (key is null)
                continue;
            if (!overwriteExisting && self.ContainsKey(key))
                throw new ArgumentException($"An element with the same key already exists in the Dictionary<TKey, TValue>: {key}");
            self[key] = value;
        }
    }

    internal static bool TryConvert<T>(object? value, out T? result)
    {
        result = default;
        try
        {
            // Enumerations go their own way because Convert.ChangeType makes a member of neither a
            // name nor a double. A null goes on below, where it fails for value types and succeeds
            // as null for classes.
            if (typeof(T).IsEnum && value is not null)
            {
                bool found = EnumLookup.TryFind(typeof(T), value, out object? member);
                // For an unknown name member is null, and unboxing it would throw an exception
                // that the filter below lets through.
                result = found ? (T?)member : default;
                return found;
            }
            // Converting to a whole number rounds, with halves going to the even neighbour: 2.7
            // becomes 3 and 2.5 becomes 2.
            result = (T?)Convert.ChangeType(value, typeof(T), CultureInfo.CurrentCulture);
            return true;
        }
        catch (Exception e) when (e is InvalidCastException or FormatException or OverflowException or ArgumentException or IndexOutOfRangeException)
        {
            return false;
        }
    }
}
