using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Framework;

/// <summary>What the storable dictionaries share: at run time each is a dictionary like any other.</summary>
[Authored]
public abstract class StoredDictionary<TKey, TValue> : IDictionary<TKey, TValue>, IStoredAsList where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> m_Dictionary = [];

    public TValue this[TKey key]
    {
        get => m_Dictionary[key];
        set => m_Dictionary[key] = value;
    }

    public ICollection<TKey> Keys => m_Dictionary.Keys;
    public ICollection<TValue> Values => m_Dictionary.Values;
    public int Count => m_Dictionary.Count;
    public bool IsReadOnly => false;

    public abstract void OnBeforeSerialize();
    public abstract void OnAfterDeserialize();

    public void Add(TKey key, TValue value) => m_Dictionary.Add(key, value);
    public void Add(KeyValuePair<TKey, TValue> item) => m_Dictionary.Add(item.Key, item.Value);
    public bool ContainsKey(TKey key) => m_Dictionary.ContainsKey(key);
    public bool Contains(KeyValuePair<TKey, TValue> item) => m_Dictionary.Contains(item);
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => m_Dictionary.TryGetValue(key, out value);
    public bool Remove(TKey key) => m_Dictionary.Remove(key);

    /// <summary>Removes the pair's key, whatever value stands under it.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item) => m_Dictionary.Remove(item.Key);

    public void Clear() => m_Dictionary.Clear();

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex)
        => ((ICollection<KeyValuePair<TKey, TValue>>)m_Dictionary).CopyTo(array, arrayIndex);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => m_Dictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
