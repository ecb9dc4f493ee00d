/*
 * Parses JSON text by recursive descent. jsonDecode enters at parseValue, which peeks at the next
 * token and hands over to the parser for its kind; parseObject and parseArray call parseValue
 * again for what they contain. Position and success flag travel by reference through these
 * parsers, so a caller has to test the flag before it uses a result. Peeking doesn't move the
 * position: a parser starts in front of its own first character, with any blanks still ahead.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace KorvoStudios.JsonUtilities;

// When a step fails, it clears the success flag and leaves the position where the text went wrong.
public static partial class KorvoJson
{
    /// <summary>
    /// Steps over the token it reports, but over no more than the opening quote of a string or the
    /// first character of a number in digits. That is why parseValue only peeks at these and leaves
    /// the reading to their parsers.
    /// </summary>
    private static int nextToken(string json, ref int index)
    {
        eatWhitespace(json, ref index);
        if (index == json.Length)
            return TOKEN_NONE;

        int token = json[index] switch
        {
            '{' => TOKEN_CURLY_OPEN,
            '}' => TOKEN_CURLY_CLOSE,
            '[' => TOKEN_SQUARED_OPEN,
            ']' => TOKEN_SQUARED_CLOSE,
            ':' => TOKEN_COLON,
            ',' => TOKEN_COMMA,
            '"' => TOKEN_STRING,
            '-' or (>= '0' and <= '9') => TOKEN_NUMBER,
            _ => TOKEN_NONE,
        };
        if (token != TOKEN_NONE)
        {
            index++;
            return token;
        }

        // NaN and Infinity are not standard JSON but count as numbers here. "-Infinity" was
        // already recognised by its minus sign above.
        return eatWord(json, ref index, "false") ? TOKEN_FALSE
            : eatWord(json, ref index, "true") ? TOKEN_TRUE
            : eatWord(json, ref index, "null") ? TOKEN_NULL
            : eatWord(json, ref index, "NaN") || eatWord(json, ref index, "Infinity") ? TOKEN_NUMBER
            : TOKEN_NONE;
    }

    /// <summary>
    /// The position comes by value, so nextToken moves a copy and the caller stays where it was.
    /// </summary>
    private static int lookAhead(string json, int index) => nextToken(json, ref index);

    private static void eatWhitespace(string json, ref int index)
    {
        while (index < json.Length && json[index] is ' ' or '\t' or '\n' or '\r')
            index++;
    }

    private static bool eatWord(string json, ref int index, string word)
    {
        // A text that ends within the word compares as different and doesn't throw, so "tr" at the
        // end is simply no match.
        if (string.CompareOrdinal(json, index, word, 0, word.Length) != 0)
            return false;
        index += word.Length;
        return true;
    }

    private static object? parseValue(string json, ref int index, int depth, ref bool success)
    {
        int token = lookAhead(json, index);
        switch (token)
        {
            case TOKEN_STRING:
                return parseString(json, ref index, ref success);
            case TOKEN_NUMBER:
                return parseNumber(json, ref index, ref success);
            // The outermost container arrives with depth 0, so 512 nested levels are read and the
            // 513th falls through to the failure below.
            case TOKEN_CURLY_OPEN when depth < MAX_DEPTH:
                return parseObject(json, ref index, depth + 1, ref success);
            case TOKEN_SQUARED_OPEN when depth < MAX_DEPTH:
                return parseArray(json, ref index, depth + 1, ref success);
            case TOKEN_TRUE or TOKEN_FALSE or TOKEN_NULL:
                nextToken(json, ref index);
                return token == TOKEN_NULL ? null : token == TOKEN_TRUE;
            default:
                success = false;
                return null;
        }
    }

    // Commas may be missing, repeated or left over at either end: hand-written documents have them so.
    private static Hashtable? parseObject(string json, ref int index, int depth, ref bool success)
    {
        var table = new Hashtable();
        nextToken(json, ref index);
        while (true)
        {
            switch (lookAhead(json, index))
            {
                case TOKEN_COMMA:
                    nextToken(json, ref index);
                    break;
                case TOKEN_CURLY_CLOSE:
                    nextToken(json, ref index);
                    return table;
                case TOKEN_STRING:
                    string? name = parseString(json, ref index, ref success);
                    if (success && lookAhead(json, index) != TOKEN_COLON)
                        success = false;
                    if (!success)
                        return null;
                    nextToken(json, ref index);
                    object? value = parseValue(json, ref index, depth, ref success);
                    if (!success)
                        return null;
                    // The indexer lets a repeated name overwrite the earlier one, so {"a":1,"a":2}
                    // yields 2; Add would throw.
                    table[name!] = value;
                    break;
                default:
                    success = false;
                    return null;
            }
        }
    }

    private static ArrayList? parseArray(string json, ref int index, int depth, ref bool success)
    {
        var list = new ArrayList();
        nextToken(json, ref index);
        while (true)
        {
            switch (lookAhead(json, index))
            {
                case TOKEN_COMMA:
                    nextToken(json, ref index);
                    break;
                case TOKEN_SQUARED_CLOSE:
                    nextToken(json, ref index);
                    return list;
                default:
                    // The end of the text lands here as well: parseValue finds no token and fails,
                    // which ends the loop for an array that is never closed.
                    object? value = parseValue(json, ref index, depth, ref success);
                    if (!success)
                        return null;
                    list.Add(value);
                    break;
            }
        }
    }

    private static string? parseString(string json, ref int index, ref bool success)
    {
        eatWhitespace(json, ref index);
        int start = ++index;

        // most strings hold no escape and are taken in one piece
        while (index < json.Length && json[index] is not ('"' or '\\'))
            index++;
        if (index < json.Length && json[index] == '"')
            return json[start..index++];

        // Reached at a backslash or at the end of the text. What has been passed so far is taken
        // over in one piece; at the end of the text the loop doesn't run and the string fails as
        // unclosed.
        var builder = new StringBuilder().Append(json, start, index - start);
        while (index < json.Length)
        {
            char c = json[index];
            if (c == '"')
            {
                index++;
                return builder.ToString();
            }
            if (c != '\\')
            {
                builder.Append(c);
                index++;
            }
            else if (!parseEscape(json, ref index, builder))
            {
                break;
            }
        }
        success = false;
        return null;
    }

    private static bool parseEscape(string json, ref int index, StringBuilder builder)
    {
        if (index + 1 == json.Length)
            return false;

        char c = json[index + 1];
        if (c == 'u')
        {
            if (index + 6 > json.Length
                || !ushort.TryParse(json.AsSpan(index + 2, 4), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out ushort unit))
                return false;
            // Each escape gives one UTF-16 unit. A character beyond 16 bits is written as two
            // escapes in a row, and its halves meet again in the builder.
            builder.Append((char)unit);
            index += 6;
            return true;
        }

        // an escape without a meaning leaves nothing behind
        int place = "\"\\/bfnrt".IndexOf(c);
        // The two strings run in parallel: 'n' is at place 5 in the first, and the line feed at
        // place 5 in the second.
        if (place >= 0)
            builder.Append("\"\\/\b\f\n\r\t"[place]);
        index += 2;
        return true;
    }

    private static double parseNumber(string json, ref int index, ref bool success)
    {
        eatWhitespace(json, ref index);
        // The words must be tried before the digits: getLastIndexOfNumber stops at their letters
        // and would leave nothing, or a lone minus, to parse.
        if (eatWord(json, ref index, "NaN"))
            return double.NaN;
        if (eatWord(json, ref index, "Infinity"))
            return double.PositiveInfinity;
        if (eatWord(json, ref index, "-Infinity"))
            return double.NegativeInfinity;

        // For "12.5," read from 0, the last index is 3 and end is 4, so the comma stays for the
        // caller.
        int end = getLastIndexOfNumber(json, index) + 1;
        // The trailing sign makes "5-" read as -5. The characters are gathered without a look at
        // their order, so "1-2" is taken whole and refused by TryParse, with the position left at
        // its start.
        const NumberStyles style = NumberStyles.Float | NumberStyles.AllowTrailingSign;
        if (double.TryParse(json.AsSpan(index, end - index), style, CultureInfo.InvariantCulture, out double number))
            index = end;
        else
            success = false;
        return number;
    }

    private static int getLastIndexOfNumber(string json, int index)
    {
        while (index < json.Length && json[index] is (>= '0' and <= '9') or '+' or '-' or '.' or 'e' or 'E')
            index++;
        return index - 1;
    }
}
