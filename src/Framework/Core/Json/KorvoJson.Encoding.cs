/*
 * Writes a tree of values as JSON text into one StringBuilder. jsonEncode starts at
 * serializeValue, which chooses the form by runtime type; containers go on to serializeMembers or
 * serializeArray, which call serializeValue for each child one level deeper. A false from a child
 * ends the whole walk and leaves half a text in the builder, which jsonEncode throws away. The
 * sort flag is passed down, so nested objects are ordered too.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace KorvoStudios.JsonUtilities;

// Each step answers false when its value has no form in JSON.
public static partial class KorvoJson
{
    private static bool serializeValue(object? value, StringBuilder builder, bool sort, int depth)
    {
        switch (value)
        {
            case null:
                builder.Append("null");
                return true;
            case string text:
                serializeString(text, builder);
                return true;
            case char c:
                serializeString(c.ToString(), builder);
                return true;
            // Written in quotes, so it reads back as a string and not as a double.
            case decimal number:
                serializeString(number.ToString(CultureInfo.CurrentCulture), builder);
                return true;
            case bool flag:
                builder.Append(flag ? "true" : "false");
                return true;
            // Writes the member's own value, not its name. A value outside the range of int
            // throws.
            case Enum member:
                serializeNumber(Convert.ToInt32(member, CultureInfo.InvariantCulture), builder);
                return true;
            case IDictionary table when depth < MAX_DEPTH:
                return serializeObject(table, builder, sort, depth);
            case List<KeyValuePair<string, object?>> pairs when depth < MAX_DEPTH:
                return serializeList(pairs, builder, sort, depth);
            case HashSet<string> or IList when depth < MAX_DEPTH:
                return serializeArray((IEnumerable)value, builder, sort, depth);
            case IConvertible when value.GetType().IsPrimitive:
                // Everything passes through double, so a long beyond 2^53 can lose its last
                // digits: 9007199254740993 becomes 9007199254740992.
                serializeNumber(Convert.ToDouble(value, CultureInfo.InvariantCulture), builder);
                return true;
            default:
                return false;
        }
    }

    private static bool serializeObject(IDictionary table, StringBuilder builder, bool sort, int depth)
    {
        // A key that isn't a string throws while the members are written, instead of answering
        // false.
        var keys = table.Keys.Cast<string>();
        // The invariant culture puts "a" before "B", where an ordinal order would do the reverse.
        if (sort)
            keys = keys.Order(StringComparer.InvariantCulture);
        return serializeMembers(keys.Select(key => KeyValuePair.Create(key, table[key])), builder, sort, depth);
    }

    /// <summary>
    /// Unsorted pairs keep the order of the list. A name that occurs twice is written twice, though
    /// parseObject keeps only the last.
    /// </summary>
    private static bool serializeList(List<KeyValuePair<string, object?>> pairs, StringBuilder builder, bool sort, int depth)
    {
        // the caller's own list comes out sorted too
        if (sort)
            pairs.Sort((a, b) => StringComparer.InvariantCulture.Compare(a.Key, b.Key));
        return serializeMembers(pairs, builder, sort, depth);
    }

    private static bool serializeMembers(IEnumerable<KeyValuePair<string, object?>> members, StringBuilder builder, bool sort, int depth)
    {
        builder.Append('{');
        string separator = "";
        foreach (var (name, value) in members)
        {
            // The separator is empty before the first member and ", " afterwards, as in {"a":true,
            // "b":null}. jsonFormat relies on dropping that blank outside strings.
            serializeString(name, builder.Append(separator));
            if (!serializeValue(value, builder.Append(':'), sort, depth + 1))
                return false;
            separator = ", ";
        }
        builder.Append('}');
        return true;
    }

    private static bool serializeArray(IEnumerable values, StringBuilder builder, bool sort, int depth)
    {
        builder.Append('[');
        string separator = "";
        foreach (object? value in values)
        {
            builder.Append(separator);
            if (!serializeValue(value, builder, sort, depth + 1))
                return false;
            separator = ", ";
        }
        builder.Append(']');
        return true;
    }

    private static void serializeString(string text, StringBuilder builder)
    {
        builder.Append('"');
        foreach (char c in text)
        {
            int place = "\"\\\b\f\n\r\t".IndexOf(c);
            if (place >= 0)
                builder.Append('\\').Append("\"\\bfnrt"[place]);
            else if (c is >= ' ' and <= '~')
                builder.Append(c);
            else
                builder.Append("\\u").Append(((int)c).ToString("x4", CultureInfo.InvariantCulture));
        }
        builder.Append('"');
    }

    private static void serializeNumber(double number, StringBuilder builder) => builder.Append(InvariantText.Of(number));
}
