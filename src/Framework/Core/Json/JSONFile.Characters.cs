using System.Text;

namespace KorvoStudios.JsonUtilities;

public sealed partial class JSONFile
{
    public string DecodeChars(string source) => DecodeHtmlChars(DecodeHtmlChars(source, false), true);

    /// <summary>Replaces references such as "&amp;#233;", or "&amp;#xE9;" when hexadecimal. Named ones stay.</summary>
    public static string DecodeHtmlChars(string source, bool hexadecimal)
    {
        string marker = hexadecimal ? "&#x" : "&#";
        int start = source.IndexOf(marker, StringComparison.Ordinal);
        if (start < 0)
            return source;

        var builder = new StringBuilder(source.Length);
        int done = 0;
        for (; start >= 0; start = source.IndexOf(marker, start, StringComparison.Ordinal))
        {
            int digits = start + marker.Length;
            int end = source.IndexOf(';', digits);
            if (end >= 0 && TryReadNumber(source[digits..end], hexadecimal ? 16 : 10, out int number))
            {
                builder.Append(source, done, start - done).Append(unchecked((char)number));
                done = start = end + 1;
            }
            else
            {
                start = digits;
            }
        }
        return builder.Append(source, done, source.Length - done).ToString();
    }

    private static bool TryReadNumber(string digits, int numberBase, out int number)
    {
        number = 0;
        try
        {
            number = Convert.ToInt32(digits, numberBase);
            return digits != "";
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            return false;
        }
    }
}
