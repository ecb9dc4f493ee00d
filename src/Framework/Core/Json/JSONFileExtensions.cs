/*
 * Copies, compares and writes JSON documents as trees of Hashtable and ArrayList. The public
 * methods hand their trees to two recursive private ones: Copy rebuilds each container, and
 * AreEqual picks the comparison by runtime type and comes back through AreTablesEqual for nested
 * tables. Both walk without a depth limit, so a tree must not contain itself.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Framework;

/// <summary>Documents as values: copied whole and compared by what they say.</summary>
public static class JSONFileExtensions
{
    public static JSONFile Clone(this JSONFile document)
    {
        ArgumentNullException.ThrowIfNull(document);
        // The type argument matters: a plain Clone() would pick Hashtable's own method, which is
        // shallow and would share nested tables with the source.
        return new JSONFile { FileKey = document.FileKey, Values = document.Values.Clone<Hashtable>() };
    }

    /// <summary>A table or list with all tables and lists in it.</summary>
    [return: NotNullIfNotNull(nameof(tree))]
    public static T? Clone<T>(this T? tree) where T : class, ICollection => (T?)Copy(tree);

    /// <summary>Whether both say the same. The hashes that the server adds don't count.</summary>
    public static bool IsEqualByValue(this JSONFile? a, JSONFile? b) => a == null || b == null ? a == b : AreEqual(a.Values, b.Values);

    public static bool IsEqualByValue(this Hashtable? a, Hashtable? b) => AreEqual(a, b);

    public static bool IsEqualByValue(this ArrayList? a, ArrayList? b) => AreEqual(a, b);

    /// <summary>Writes the document for people to read. An empty path writes nothing.</summary>
    public static void WriteFile(this JSONFile document, string path)
    {
        ArgumentNullException.ThrowIfNull(document);
        ArgumentNullException.ThrowIfNull(path);
        if (path.Length > 0)
            SafeFile.Write(path, KorvoJson.jsonEncode(document.Values, humanReadable: true) ?? "");
    }

    /// <summary>
    /// Counts the entries that matter to a comparison: a table with ":hash", "a" and "b" gives 2.
    /// </summary>
    internal static int CountWithoutHash(this Hashtable table) => table.ContainsKey(JSONFile.HASH_KEY) ? table.Count - 1 : table.Count;

    private static object? Copy(object? value)
    {
        switch (value)
        {
            case Hashtable table:
                var copy = new Hashtable(table.Count);
                foreach (DictionaryEntry entry in table)
                    copy[entry.Key] = Copy(entry.Value);
                return copy;
            case ArrayList list:
                return new ArrayList(list.Cast<object?>().Select(Copy).ToArray());
            // Strings, numbers and flags can't change, so both trees may share them.
            default:
                return value;
        }
    }

    /// <summary>
    /// Leaves are compared with their type: a double 1 read from JSON differs from an int 1 put in
    /// by hand. Two nulls are equal, while null and an empty table are not.
    /// </summary>
    private static bool AreEqual(object? a, object? b) => (a, b) switch
    {
        (Hashtable first, Hashtable second) => AreTablesEqual(first, second),
        (ArrayList first, ArrayList second) => first.Count == second.Count
            && first.Cast<object?>().Zip(second.Cast<object?>(), AreEqual).All(same => same),
        _ => Equals(a, b),
    };

    private static bool AreTablesEqual(Hashtable a, Hashtable b)
    {
        if (a == b)
            return true;
        if (CountWithoutHash(a) != CountWithoutHash(b))
            return false;
        // With equal counts and unique keys, one pass over a is enough. ContainsKey tells a
        // missing key from a stored null: without it {"x":null} would equal {"y":null}.
        foreach (DictionaryEntry entry in a)
            if (entry.Key is not JSONFile.HASH_KEY && !(b.ContainsKey(entry.Key) && AreEqual(entry.Value, b[entry.Key])))
                return false;
        return true;
    }
}
