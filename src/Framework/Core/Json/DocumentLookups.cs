using System.Collections;

namespace KorvoStudios.JsonUtilities;

/// <summary>
/// Lookups for documents that people write by hand. Where a value of another kind stands, those that find go on without it, and those
/// that get refuse the whole document, as GetValue does. Either way the log names it; see <see cref="DocumentReading"/>.
/// </summary>
public static class DocumentLookups
{
    /// <summary>
    /// Says that the table may have these members, of that kind. A member that nobody asks for is named in the log as a mistake: call this
    /// where one member decides whether another is read at all.
    /// </summary>
    public static void Expect<T>(this Hashtable table, params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys)
        {
            if (table.ContainsKey(key) && !DocumentReading.IsOfKind(table[key], typeof(T)))
                DocumentReading.NoteWrongKind(table, key, typeof(T));
        }
    }

    /// <summary>The object, list or text under the key. None when there is none, or something else.</summary>
    public static T? Find<T>(this Hashtable table, string key) where T : class
    {
        table.Expect<T>(key);
        return table[key] as T;
    }

    /// <summary>True or false. None when there is neither.</summary>
    public static bool? FindSwitch(this Hashtable table, string key)
    {
        table.Expect<bool>(key);
        return table[key] as bool?;
    }

    /// <summary>The list under the key, without the elements that are no T. None when there is no list.</summary>
    public static List<T>? FindList<T>(this Hashtable table, string key) where T : class => table.FindWithGaps<T>(key)?.OfType<T>().ToList();

    /// <summary>The list under the key, with a gap for each element that is no T. None when there is no list.</summary>
    public static List<T?>? FindWithGaps<T>(this Hashtable table, string key) where T : class
    {
        table.Expect<List<T>>(key);
        return (table[key] as ArrayList)?.Cast<object?>().Select(element => element as T).ToList();
    }

    /// <summary>The texts of the list under the key. A single text counts as a list of one, and nothing as an empty one.</summary>
    public static List<string> FindTextOrList(this Hashtable table, string key)
        => table[key] is string text ? [text] : table.FindList<string>(key) ?? [];

    /// <summary>All members that are texts, by their names.</summary>
    public static Dictionary<string, string> TextsByName(this Hashtable table)
    {
        var texts = new Dictionary<string, string>();
        foreach (string key in table.Keys)
        {
            if (key != JSONFile.HASH_KEY && table.Find<string>(key) is { } text)
                texts.Add(key, text);
        }
        return texts;
    }

    /// <summary>What the conversion makes of the value. When it fails, the document is refused.</summary>
    public static T Get<T>(this Hashtable table, object key, Func<object?, T> convert)
    {
        object? value = table[key];
        try
        {
            return convert(value);
        }
        catch (Exception e) when (DocumentReading.Explain(e, table, key, typeof(T)) is { } sentence)
        {
            throw sentence;
        }
    }

    /// <summary>As <see cref="FindList"/>, but what is no list refuses the document.</summary>
    public static List<T>? GetList<T>(this Hashtable table, string key) where T : class
        => table.GetValue<ArrayList>(key) is null ? null : table.FindList<T>(key);

    /// <summary>The list under the key. What is no list refuses the document, and so does an element that is no text.</summary>
    public static List<string>? GetTexts(this Hashtable table, string key) => table.Get(key, value => ((ArrayList?)value)?.ToList<string>());

    /// <summary>As <see cref="GetTexts"/>, but what is no list is left out. An element that is no text still refuses the document.</summary>
    public static List<string>? GetTextsIfList(this Hashtable table, string key) => table.Find<ArrayList>(key) is null ? null : table.GetTexts(key);
}
