using System.Globalization;

namespace KorvoStudios.SaveManagerModule;

/// <summary>Values as texts that don't depend on the machine's language.</summary>
internal static class InvariantText
{
    /// <summary>A whole double reads like the int it was before it went through a file.</summary>
    public static string ToInvariantText(this object? value) => value switch
    {
        null => "",
        double number => RoundTrip(number),
        float number => RoundTrip(number),
        IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    private static string RoundTrip(double number)
    {
        // the sign of a zero does not outlive a file
        if (number == 0)
            return "0";
        string text = number.ToString("G15", CultureInfo.InvariantCulture);
        return double.Parse(text, CultureInfo.InvariantCulture) == number ? text : number.ToString("G17", CultureInfo.InvariantCulture);
    }
}
