namespace Utilities;

/// <summary>A dictionary stored as one list of pairs that may be written by hand: of a repeated key the first pair counts.</summary>
public class EditableSerializableDictionary<TKey, TValue, TKeyValuePair> : StoredDictionary<TKey, TValue>
    where TKey : notnull
    where TKeyValuePair : SerializableKeyValuePair<TKey, TValue>, new()
{
    protected readonly List<TKeyValuePair> m_KeyValuePairList = [];

    public override void OnBeforeSerialize()
    {
        m_KeyValuePairList.Clear();
        foreach (var (key, value) in this)
            m_KeyValuePairList.Add(new TKeyValuePair { Key = key, Value = value });
    }

    public override void OnAfterDeserialize()
    {
        Clear();
        foreach (var pair in m_KeyValuePairList)
        {
            if (!ContainsKey(pair.Key))
                Add(pair.Key, pair.Value);
        }
    }
}
