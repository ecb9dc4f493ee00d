using System.Globalization;

namespace com.korvo.saving.cloud;

/// <summary>A named set of saved values that are mirrored together. Its public fields are what goes over the wire, in this order.</summary>
public sealed class TableKey
{
    public const string WILDCARD_CHARACTER = "*";

    public string TableName = "";
    public List<KeyValue> SaveKeys = [];

    public TableKey()
    {
    }

    /// <param name="keyValues">Is kept, not copied.</param>
    public TableKey(string tableName, List<KeyValue> keyValues) => (TableName, SaveKeys) = (tableName, keyValues);

    public static implicit operator string(TableKey table) => table.ToString();

    public static bool IsWildcard(string keyName) => keyName.Contains(WILDCARD_CHARACTER);

    /// <summary>A star counts at the pattern's beginning and at its end, each on its own; elsewhere it is passed over.</summary>
    public static bool IsKeyWildcardValid(string wildcard, string keyName)
    {
        string stem = wildcard.Replace(WILDCARD_CHARACTER, "");
        return (wildcard.EndsWith(WILDCARD_CHARACTER, StringComparison.Ordinal) && keyName.StartsWith(stem, StringComparison.Ordinal))
            || (wildcard.StartsWith(WILDCARD_CHARACTER, StringComparison.Ordinal) && keyName.EndsWith(stem, StringComparison.Ordinal));
    }

    // these two run for every value that the game saves, so they make no closures
    public KeyValue? GetKeyValue(string keyName)
    {
        foreach (var entry in SaveKeys)
        {
            if (entry.KeyName == keyName)
                return entry;
        }
        return null;
    }

    public KeyValue? GetWildcardKeyValue(string keyName)
    {
        foreach (var entry in SaveKeys)
        {
            if (entry.IsWildcard && IsKeyWildcardValid(entry.KeyName, keyName))
                return entry;
        }
        return null;
    }

    public bool ContainsKey(string key) => GetKeyValue(key) != null;

    public override string ToString()
        => $"\"Table\": \"{TableName}\"{(SaveKeys.Count > 0 ? ", \"Keys\": " : "")}{string.Concat(SaveKeys.Select(entry => $", {entry}"))}";

    internal TableKey Copy() => new(TableName, [.. SaveKeys.Select(entry => new KeyValue(entry))]);

    /// <summary>A key of the save store, or a pattern for such keys.</summary>
    public sealed class KeyValue
    {
        public string KeyName = "";

        /// <summary>The name of an <see cref="eType"/>; the service may also say "UNKNOWN".</summary>
        public string Type = nameof(eType.INT);

        /// <summary>What the cloud is taken to hold: a text, or a number where the service has sent one.</summary>
        public object? Value;

        public bool IsEncrypted;

        /// <summary>Is sent even when it equals <see cref="Value"/>.</summary>
        public bool ForceSend;

        /// <summary>A change before the first validation means that the cloud's copy is never read on this device.</summary>
        public bool CancelRead = true;

        /// <summary>Nobody knows what the cloud holds.</summary>
        public bool Undeclared = true;

        public bool IsWildcard;

        public KeyValue()
        {
        }

        public KeyValue(KeyValue other)
            : this(other.KeyName, other.Type, other.Value, other.IsEncrypted, other.ForceSend, other.CancelRead, other.Undeclared, other.IsWildcard)
        {
        }

        public KeyValue(string keyName, string type, object? value, bool isEncrypted, bool forceSend, bool cancelRead, bool undeclared, bool isWildcard)
        {
            (KeyName, Type, Value, IsEncrypted) = (keyName, type, value, isEncrypted);
            (ForceSend, CancelRead, Undeclared, IsWildcard) = (forceSend, cancelRead, undeclared, isWildcard);
        }

        public enum eType { INT = 0, FLOAT = 1, STRING = 2 }

        public static implicit operator string(KeyValue entry) => entry.ToString();

        public bool IsDifferent(object? value) => ForceSend || Undeclared || !Equals(Value, value);

        public override string ToString() => $"\"{KeyName}\", \"{Type}\", \"{Show(Value)}\", \"IsEncrypted\": \"{IsEncrypted}\"";

        /// <summary>The same in every culture.</summary>
        internal static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

        /// <summary>A value of this key as the log may see it.</summary>
        internal string Show(object? value)
        {
            bool isSecret = IsEncrypted || KeyName is PersistentData.PRIVATE_SAVE_KEY or PersistentData.PUBLIC_SAVE_KEY
                || SaveManager.Current?.ContainsEncryptedKey(KeyName) == true;
            return value == null ? "null" : isSecret ? "(secret)" : TextOf(value);
        }
    }
}
