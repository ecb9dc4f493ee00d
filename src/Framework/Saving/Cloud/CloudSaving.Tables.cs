using static com.korvo.saving.cloud.TableKey.KeyValue;

namespace com.korvo.saving.cloud;

// the local tables: for each key, what the cloud is taken to hold
public sealed partial class CloudSaving
{
    // the keys that have matched a pattern are saved as "Table*key~key|Table*key"
    private const char BETWEEN_TABLES = '|';
    private const char BEHIND_NAME = '*';
    private const char BETWEEN_KEYS = '~';

    private CloudKeys m_CloudKeys = new();

    /// <summary>As they stand now, without the patterns: whatever is saved meanwhile may add to the tables.</summary>
    private List<(string TableName, TableKey.KeyValue Entry)> LocalEntries()
        => [.. m_CloudKeys.Keys.SelectMany(table => table.SaveKeys.Where(entry => !entry.IsWildcard).Select(entry => (table.TableName, entry)))];

    private IEnumerable<TableKey> LocalTables(string tableName) => m_CloudKeys.Keys.Where(table => table.TableName == tableName);

    private List<TableKey.KeyValue> LocalEntries(string tableName, string keyName)
        => [.. LocalTables(tableName).Select(table => table.GetKeyValue(keyName)).OfType<TableKey.KeyValue>()];

    private void LoadWildcardKeys()
    {
        foreach (string part in (Store.Load(WILDCARD_KEYS_SAVE_KEY, "") ?? "").Split(BETWEEN_TABLES))
        {
            if (part.Split(BEHIND_NAME) is not [var tableName, var keys])
                continue;
            foreach (var table in LocalTables(tableName))
            {
                foreach (string key in keys.Split(BETWEEN_KEYS))
                {
                    if (!table.ContainsKey(key) && table.GetWildcardKeyValue(key) is { } pattern)
                        table.SaveKeys.Add(new(pattern) { KeyName = key, ForceSend = false, Undeclared = false, IsWildcard = false });
                }
            }
        }
    }

    private TableKey.KeyValue SaveWildcardKey(string tableName, string keyName, string type, object? value, bool isEncrypted, bool cancelRead)
        => SaveWildcardKey(tableName, new(keyName, type, value, isEncrypted, forceSend: false, cancelRead, undeclared: true, isWildcard: false));

    private TableKey.KeyValue SaveWildcardKey(string tableName, TableKey.KeyValue keyValue)
    {
        foreach (var table in LocalTables(tableName).Where(table => !table.ContainsKey(keyValue.KeyName)))
            table.SaveKeys.Add(keyValue);

        string head = tableName + BEHIND_NAME;
        var parts = (Store.Load(WILDCARD_KEYS_SAVE_KEY, "") ?? "").Split(BETWEEN_TABLES, StringSplitOptions.RemoveEmptyEntries).ToList();
        int own = parts.FindIndex(part => part.StartsWith(head, StringComparison.Ordinal));
        if (own < 0)
            parts.Add(head + keyValue.KeyName);
        else if (!parts[own][head.Length..].Split(BETWEEN_KEYS).Contains(keyValue.KeyName))
            parts[own] += BETWEEN_KEYS + keyValue.KeyName;
        else
            return keyValue;
        Store.Save(WILDCARD_KEYS_SAVE_KEY, string.Join(BETWEEN_TABLES, parts));
        return keyValue;
    }

    /// <summary>At the start, the cloud is taken to hold what the device holds.</summary>
    private void UpdateLocalTable()
    {
        foreach (var (_, entry) in LocalEntries())
        {
            SecureIfEncrypted(entry);
            string? stored = LoadStored(entry);
            entry.Undeclared = stored == null;
            entry.Value = stored ?? entry.Type switch
            {
                nameof(eType.INT) or nameof(eType.FLOAT) => "0",
                nameof(eType.STRING) => "",
                _ => entry.Value,
            };
        }
    }

    private void UpdateLocalTable(TableKey updatedTable)
    {
        foreach (var updated in updatedTable.SaveKeys)
            LocalEntries(updatedTable.TableName, updated.KeyName).ForEach(local => local.Value = updated.Value);
    }

    private void SetForceSend(string tableName, string keyName, bool forceSend) => LocalEntries(tableName, keyName).ForEach(local => local.ForceSend = forceSend);

    // also when the signed file holds it already: unregistered, its next value would be saved in the clear
    private static void SecureIfEncrypted(TableKey.KeyValue entry)
    {
        if (entry.IsEncrypted)
            Store.AddEncryptedKey(entry.KeyName);
    }

    /// <summary>
    /// The text of the key's value; none when the store holds none. The store "contains" every secure key that was registered,
    /// so it is asked with two defaults: only a real value gives the same answer twice.
    /// </summary>
    private static string? LoadStored(TableKey.KeyValue entry)
    {
        string key = entry.KeyName;
        (object? one, object? other) = entry.Type switch
        {
            nameof(eType.INT) => (Store.Load(key, 0), Store.Load(key, 1)),
            nameof(eType.FLOAT) => (Store.Load(key, 0f), Store.Load(key, 1f)),
            nameof(eType.STRING) => (Store.Load(key, "0"), Store.Load(key, "1")),
            _ => default((object?, object?)),
        };
        return one != null && one.Equals(other) ? TextOf(one) : null;
    }
}
