/*
 * Offers KorvoJson's decoding and encoding as calls on strings and tables; decoding also replaces
 * the thread's record of the last text.
 */
using System.Collections;

namespace KorvoStudios.JsonUtilities;

public static class KorvoJsonExtensions
{
    /// <summary>An empty table when the text holds no object.</summary>
    public static Hashtable hashtableFromJson(this string? json) => KorvoJson.jsonDecode(json) as Hashtable ?? [];

    public static ArrayList? arrayListFromJson(this string? json) => KorvoJson.jsonDecode(json) as ArrayList;

    public static string? toJson(this Hashtable table, bool sortKeysAlphabetically = false)
        => KorvoJson.jsonEncode(table, false, sortKeysAlphabetically);

    public static string? toJson(this Dictionary<string, string> table) => KorvoJson.jsonEncode(table);

    public static bool isValidJson(this string? json)
    {
        KorvoJson.jsonDecode(json);
        // The decoded value can't tell, as the text "null" is valid and gives null too. A null
        // string leaves the earlier error position standing, hence the separate test.
        return json is not null && KorvoJson.lastDecodeSuccessful();
    }
}
