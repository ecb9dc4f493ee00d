using System.Collections;
using System.Globalization;

namespace Framework;

/// <summary>Values as texts that don't depend on the machine's language.</summary>
internal static class InvariantText
{
    /// <summary>A whole double reads like the int it was before it went through a file.</summary>
    public static string ToInvariantText(this object? value) => value switch
    {
        null => "",
        double number => Of(number),
        float number => Of(number),
        IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    public static List<string> ToInvariantTexts(this ArrayList list) => [.. list.Cast<object?>().Select(ToInvariantText)];

    public static string Of(double number)
    {
        // minus zero is written without its sign
        if (number == 0)
            return "0";

        // 15 digits read best; 17 are needed where those don't give the same number back
        string text = number.ToString("G15", CultureInfo.InvariantCulture);
        return double.Parse(text, CultureInfo.InvariantCulture) == number ? text : number.ToString("G17", CultureInfo.InvariantCulture);
    }
}
