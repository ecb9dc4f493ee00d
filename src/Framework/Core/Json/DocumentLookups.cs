using System.Collections;

namespace KorvoStudios.JsonUtilities;

/// <summary>
/// Lookups for documents that people write by hand. What stands there in another kind is named in the log while the document is
/// being read; see <see cref="DocumentReading"/>. What finds goes on without it, and what reads throws, so that the document is refused.
/// </summary>
public static class DocumentLookups
{
    /// <summary>The object, list or text under the key. None when there is none, or something else.</summary>
    public static T? Find<T>(this Hashtable table, string key) where T : class
    {
        object? value = table[key];
        if (value is not (null or T))
            DocumentReading.NoteWrongKind(table, key, typeof(T));
        return value as T;
    }

    /// <summary>The list under the key, without the elements that are no T. None when there is no list.</summary>
    public static List<T>? FindList<T>(this Hashtable table, string key) where T : class
    {
        if (table.Find<ArrayList>(key) is not { } list)
            return null;
        List<T> known = [.. list.OfType<T>()];
        if (known.Count < list.Count)
            DocumentReading.NoteWrongKind(table, key, typeof(List<T>));
        return known;
    }

    /// <summary>The same for what must be a list.</summary>
    public static List<T>? ReadList<T>(this Hashtable table, string key) where T : class
        => table.GetValue<ArrayList>(key) is null ? null : table.FindList<T>(key);

    /// <summary>The list under the key, with a gap for each element that is no T. None when there is no list.</summary>
    public static List<T?>? FindWithGaps<T>(this Hashtable table, string key) where T : class
        => table.FindList<T>(key) is null ? null : [.. ((ArrayList)table[key]!).Cast<object?>().Select(element => element as T)];

    /// <summary>True or false. None when there is neither.</summary>
    public static bool? FindSwitch(this Hashtable table, string key)
    {
        object? value = table[key];
        if (value is not (null or bool))
            DocumentReading.NoteWrongKind(table, key, typeof(bool));
        return value as bool?;
    }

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

    /// <summary>The list under the key, of which every element must be a text. None when there is none, or something else.</summary>
    public static List<string>? FindTexts(this Hashtable table, string key) => table.Find<ArrayList>(key) is null ? null : table.ReadTexts(key);

    /// <summary>The same for what must be a list.</summary>
    public static List<string>? ReadTexts(this Hashtable table, string key) => table.Read(key, value => ((ArrayList?)value)?.ToList<string>());

    /// <summary>What the conversion makes of the value. One that fails names the member and what it must be.</summary>
    public static T Read<T>(this Hashtable table, string key, Func<object?, T> convert)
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
}
