using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace KorvoStudios.Extensions;

public static class HashtableExtensions
{
    /// <summary>
    /// The value under the key as a T, the default when there is none. A value that cannot become a T throws,
    /// except the name of an enumeration member that doesn't exist.
    /// </summary>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T? GetValue<T>(this Hashtable hashtable, object? key, T? defaultValue = default)
        => hashtable.GetValue(key, CultureInfo.CurrentCulture, defaultValue);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T? GetValue<T>(this Hashtable hashtable, object? key, IFormatProvider provider, T? defaultValue = default)
        => key is null || hashtable[key] is null ? defaultValue : hashtable.Get(key, value => Convert(hashtable, key, value!, provider, defaultValue));

    public static Dictionary<TKey, TValue> ToDictionary<TKey, TValue>(this Hashtable hashtable, Func<object?, TValue> valueConverter)
        where TKey : notnull
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        return hashtable.Cast<DictionaryEntry>().ToDictionary(entry => (TKey)entry.Key, entry => valueConverter(entry.Value));
    }

    private static T? Convert<T>(Hashtable hashtable, object key, object value, IFormatProvider provider, T? defaultValue)
    {
        if (!typeof(T).IsValueType)
            return (T)value;
        if (!typeof(T).IsEnum)
            return value is "" ? defaultValue : (T)System.Convert.ChangeType(value, typeof(T), provider);
        if (EnumLookup.TryFind(typeof(T), value, out object? member))
            return (T)member!;
        DocumentReading.NoteWrongKind(hashtable, key, typeof(T));
        return defaultValue;
    }
}
