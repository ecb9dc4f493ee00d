/*
 * Reads JSON string tables from a folder named by the locale's ID. ContentFiles.Merge finds the
 * files and calls Read for those that aren't empty; Read turns the decoded object into texts.
 */
using System.Collections;
using System.Globalization;

namespace Korvo.Localization.IO;

/// <summary>Tables of one JSON object each, keys to texts.</summary>
public sealed class JsonContentProvider : IContentProvider
{
    private const string FOLDER = "Configs/Localization/{0}";

    public Dictionary<string, string?> GetStrings(Locale locale, string? fileName)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return ContentFiles.Merge(string.Format(null, FOLDER, locale.ID), fileName, Read);
    }

    public static Dictionary<string, string?> Read(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        var table = KorvoJson.jsonDecode(content) as Hashtable
            ?? throw new FormatException($"A string table is one JSON object: there is none before '{KorvoJson.getLastErrorSnippet()}'.");
        // Null stays null, and numbers are written the same under any culture, so 1.5 never
        // becomes 1,5. One nested object or array rejects the whole table.
        return table.Cast<DictionaryEntry>().ToDictionary(entry => (string)entry.Key, entry => entry.Value switch
        {
            null => null,
            Hashtable or ArrayList => throw new FormatException($"The text '{entry.Key}' is no text."),
            var value => Convert.ToString(value, CultureInfo.InvariantCulture),
        });
    }
}
