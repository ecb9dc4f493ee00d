namespace Utilities
{
    public class SerializableKeyValuePair<TKey, TValue>
    {
        public TKey Key = default!;
        public TValue Value = default!;
    }
}

namespace KorvoStudios.Utilities.Serializable
{
    public class SerializableKeyValuePair<TKey, TValue>
    {
        public TKey Key { get; set; } = default!;
        public TValue Value { get; set; } = default!;
    }
}
