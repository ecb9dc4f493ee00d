using System.Text;

namespace KorvoStudios.JsonUtilities;

/// <summary>
/// Reads and writes JSON as a tree of plain values: an object is a <see cref="System.Collections.Hashtable"/>,
/// an array an <see cref="System.Collections.ArrayList"/>, every number a double.
/// </summary>
public static partial class KorvoJson
{
    public const int TOKEN_NONE = 0;
    public const int TOKEN_CURLY_OPEN = 1;
    public const int TOKEN_CURLY_CLOSE = 2;
    public const int TOKEN_SQUARED_OPEN = 3;
    public const int TOKEN_SQUARED_CLOSE = 4;
    public const int TOKEN_COLON = 5;
    public const int TOKEN_COMMA = 6;
    public const int TOKEN_STRING = 7;
    public const int TOKEN_NUMBER = 8;
    public const int TOKEN_TRUE = 9;
    public const int TOKEN_FALSE = 10;
    public const int TOKEN_NULL = 11;

    public const int BUILDER_CAPACITY = 2000;
    public const string INDENT_STRING = "    ";

    /// <summary>Deeper trees are neither read nor written: an answer from outside must not exhaust the stack.</summary>
    public const int MAX_DEPTH = 512;

    // One record a thread: downloads decode their answers beside the main thread.
    [ThreadStatic] private static string? s_LastDecode;
    [ThreadStatic] private static int s_ErrorPosition; // counted from 1, so that a new thread starts without an error

    public static string lastDecode => s_LastDecode ?? "";

    public static int lastErrorIndex => s_ErrorPosition - 1;

    /// <summary>The first value of the text; null when it is malformed, see <see cref="getLastErrorIndex"/>.</summary>
    public static object? jsonDecode(string? json)
    {
        s_LastDecode = json;
        if (json is null)
            return null;

        int index = 0;
        bool success = true;
        object? value = parseValue(json, ref index, 0, ref success);
        s_ErrorPosition = success ? 0 : index + 1;
        return success ? value : null;
    }

    /// <summary>Null when the tree holds something that JSON has no form for.</summary>
    public static string? jsonEncode(object? json, bool humanReadable = false, bool sortKeysAlphabetically = false)
    {
        var builder = new StringBuilder(BUILDER_CAPACITY);
        if (!serializeValue(json, builder, sortKeysAlphabetically, 0))
            return null;
        return humanReadable ? jsonFormat(builder.ToString()) : builder.ToString();
    }

    public static bool lastDecodeSuccessful() => lastErrorIndex == -1;

    /// <summary>Where the last text stopped making sense; -1 when it was sound.</summary>
    public static int getLastErrorIndex() => lastErrorIndex;

    public static string getLastErrorSnippet()
    {
        if (lastErrorIndex == -1)
            return "";
        int start = System.Math.Max(0, lastErrorIndex - 5);
        int end = System.Math.Min(lastErrorIndex + 16, lastDecode.Length);
        return start < end ? lastDecode[start..end] : "";
    }

    /// <summary>Breaks a compact text into lines, indented by four blanks a level.</summary>
    public static string jsonFormat(string json)
    {
        var builder = new StringBuilder(json.Length * 2);
        int level = 0;
        int backslashes = 0;
        bool inString = false;
        foreach (char c in json)
        {
            if (c == '"' && backslashes % 2 == 0)
                inString = !inString;
            backslashes = c == '\\' ? backslashes + 1 : 0;

            if (inString || c is not ('{' or '[' or '}' or ']' or ',' or ':' or ' '))
                builder.Append(c);
            else if (c is '{' or '[')
                startLine(builder.Append(c), ++level);
            else if (c is '}' or ']')
                startLine(builder, --level).Append(c);
            else if (c == ',')
                startLine(builder.Append(c), level);
            else if (c == ':')
                builder.Append(": ");
        }
        return builder.ToString();
    }

    private static StringBuilder startLine(StringBuilder builder, int level)
    {
        builder.Append('\n');
        for (int i = 0; i < level; i++)
            builder.Append(INDENT_STRING);
        return builder;
    }
}
