/*
 * Turns untyped lists into typed ones, by cast and without conversion, or into comma-separated
 * text.
 */
using System.Collections;
using System.Text;

namespace KorvoStudios.Extensions;

public static class ArrayListExtensions
{
    public const int CSV_STRING_BUILDER_CAPACITY = 1024;

    public static List<T> ToList<T>(this ArrayList arrayList) => [.. arrayList.Cast<T>()];

    /// <summary>
    /// Items aren't quoted, and a null leaves an empty place: "a", null, "b" gives a,,b.
    /// </summary>
    public static string ToCSV(this IList list)
        => new StringBuilder(CSV_STRING_BUILDER_CAPACITY).AppendJoin(',', list.Cast<object>()).ToString();
}
