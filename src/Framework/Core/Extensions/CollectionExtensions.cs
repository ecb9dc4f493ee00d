using System.Diagnostics.CodeAnalysis;

namespace KorvoStudios.Extensions;

public static partial class ListExtensions
{
    public static void AddRangeReverse<T>(this List<T> list, IEnumerable<T> items) => list.AddRange(items.Reverse());

    public static void Shuffle<T>(this IList<T> list) => list.Shuffle(new Random());

    public static void Shuffle<T>(this IList<T> list, Random rnd)
    {
        for (int n = list.Count; n > 1;)
        {
            int k = rnd.Next(n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    /// <summary>Both ends count. Ends that don't lie in the list in this order give false.</summary>
    public static bool ContainsWithin<T>(this IList<T> list, T item, int startIndex, int endIndex)
        => startIndex >= 0 && startIndex < endIndex && endIndex < list.Count
            && Enumerable.Range(startIndex, endIndex - startIndex + 1).Any(i => EqualityComparer<T>.Default.Equals(list[i], item));

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IList<T>? list) => list is null || list.Count == 0;

    /// <summary>Paths by key; of a repeated key the last path counts.</summary>
    public static Dictionary<string, string> ConvertLoaderAssetKeyValuePairToDictionary(this IEnumerable<sAssetKeyValuePair> list)
        => ToLatest(list, pair => pair.key, pair => pair.AssetPath);

    /// <inheritdoc cref="ConvertLoaderAssetKeyValuePairToDictionary"/>
    public static Dictionary<string, string> ConvertLoaderAssetKeyValuePairToPrefixDictionary(this IEnumerable<sAssetKeyValuePair> list)
        => ToLatest(list, pair => pair.key, pair => pair.PrefixAssetPath);

    private static Dictionary<TKey, TValue> ToLatest<T, TKey, TValue>(IEnumerable<T> list, Func<T, TKey> key, Func<T, TValue> value)
        where TKey : notnull
    {
        var latest = new Dictionary<TKey, TValue>();
        foreach (var entry in list)
            latest[key(entry)] = value(entry);
        return latest;
    }
}

public static class HashSetExtensions
{
    public static void AddRange<T>(this HashSet<T> set, IEnumerable<T> items) => set.UnionWith(items);
}

public static class IEnumerableExtensions
{
    public static void ForEach<T>(this IEnumerable<T> ie, Action<T> action)
    {
        foreach (var element in ie)
            action(element);
    }
}
