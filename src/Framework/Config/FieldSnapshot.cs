using System.Collections;
using System.Reflection;

namespace Framework;

/// <summary>What an object's fields hold at one moment, with the entries of its lists and tables, so that a change can be taken back.</summary>
internal sealed class FieldSnapshot
{
    private const BindingFlags OWN_FIELDS = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly object m_Target;
    private readonly List<(FieldInfo Field, object? Value, object?[] Entries)> m_Fields = [];

    /// <param name="baseType">Its fields, and those that it inherits, are left alone.</param>
    public FieldSnapshot(object target, Type baseType)
    {
        m_Target = target;
        for (var type = target.GetType(); type != baseType; type = type.BaseType!)
        {
            foreach (var field in type.GetFields(OWN_FIELDS))
            {
                object? value = field.GetValue(target);
                m_Fields.Add((field, value, EntriesOf(value)));
            }
        }
    }

    /// <summary>Forgets the fields that are still as they were. What the earlier snapshot holds is taken from that.</summary>
    public FieldSnapshot OnlyChanged(FieldSnapshot? earlier)
    {
        m_Fields.RemoveAll(kept => Equals(kept.Field.GetValue(m_Target), kept.Value) && EntriesOf(kept.Value).SequenceEqual(kept.Entries));
        foreach (var older in earlier?.m_Fields ?? [])
        {
            m_Fields.RemoveAll(kept => kept.Field == older.Field);
            m_Fields.Add(older);
        }
        return this;
    }

    public void Restore()
    {
        foreach (var (field, value, entries) in m_Fields)
        {
            field.SetValue(m_Target, value);
            if (value is IDictionary { IsReadOnly: false } table)
            {
                table.Clear();
                foreach (var (key, entry) in entries.Cast<DictionaryEntry>())
                    table[key] = entry;
            }
            else if (value is IList { IsFixedSize: false } list)
            {
                list.Clear();
                foreach (object? entry in entries)
                    list.Add(entry);
            }
        }
    }

    private static object?[] EntriesOf(object? value) => value switch
    {
        IDictionary table => [.. table.Keys.Cast<object>().Select(key => new DictionaryEntry(key, table[key]))],
        IList list => [.. list],
        _ => [],
    };
}
