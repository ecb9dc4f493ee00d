namespace Framework;

/// <summary>A dictionary stored as a list of keys beside a list of values.</summary>
public class SerializableDictionary<TKey, TValue> : StoredDictionary<TKey, TValue> where TKey : notnull
{
    protected readonly List<TKey> keys = [];
    protected readonly List<TValue> values = [];

    public override void OnBeforeSerialize()
    {
        keys.Clear();
        values.Clear();
        keys.AddRange(Keys);
        values.AddRange(Values);
    }

    public override void OnAfterDeserialize()
    {
        Clear();
        if (keys.Count != values.Count)
            throw new InvalidDataException($"There are {keys.Count} keys and {values.Count} values after deserialization. "
                + "Make sure that both key and value types are serializable.");
        for (int i = 0; i < keys.Count; i++)
            Add(keys[i], values[i]);
    }
}
