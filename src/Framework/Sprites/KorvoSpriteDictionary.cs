namespace Framework;

/// <summary>A storable dictionary that also shows the two lists in which it is stored.</summary>
public class KorvoSpriteDictionary<TKey, TValue> : SerializableDictionary<TKey, TValue> where TKey : notnull
{
    public IDictionary<TKey, TValue> KorvoSpriteDictionaryData => this;

    /// <summary>As they were last stored or loaded, like the values.</summary>
    public new List<TKey> Keys => keys;

    public new List<TValue> Values => values;
}

public sealed class DictionaryStringSpriteData : KorvoSpriteDictionary<string, SpriteData>;
