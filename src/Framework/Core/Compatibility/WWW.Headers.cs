/*
 * Prepares headers for a request and reads those of the answer. Going out, a dictionary is
 * flattened into an array of alternating keys and values and expanded again when the request is
 * built. Coming back, ParseHTTPHeaderString turns the header text into a dictionary, from which
 * GetTextEncoder picks the encoding for the body's text.
 */
using System.Text;

namespace KorvoStudios.Core.Compatibility;

public sealed partial class WWW
{
    /// <summary>
    /// Codes 0 to 31 and 127. Carriage return and line feed are among them, which would end a
    /// header's line early.
    /// </summary>
    private static readonly char[] forbiddenCharacters = [.. Enumerable.Range(0, 32).Append(127).Select(code => (char)code)];
    private static readonly char[] forbiddenCharactersForNames = [' '];

    private static readonly string[] forbiddenHeaderKeys =
    [
        "Accept-Charset", "Accept-Encoding", "Access-Control-Request-Headers", "Access-Control-Request-Method", "Connection", "Content-Length",
        "Cookie", "Cookie2", "Date", "DNT", "Expect", "Host", "Keep-Alive", "Origin", "Referer", "TE", "Trailer", "Transfer-Encoding", "Upgrade",
        "User-Agent", "Via", "X-Vantor-Version",
    ];

    /// <summary>By its exact spelling.</summary>
    public static bool IsForbiddenHeader(string headerKey) => forbiddenHeaderKeys.Contains(headerKey);

    /// <summary>Key, value, key, value.</summary>
    public static string[]? FlattenedHeadersFrom(Dictionary<string, string>? headers)
        => headers?.SelectMany(header => new[] { header.Key, header.Value }).ToArray();

    public static Dictionary<string, string> ExpandHeaders(string[]? headers)
    {
        var expanded = new Dictionary<string, string>();
        // Null gives an empty dictionary, a last key without a value is dropped, and of repeated
        // keys the later value wins.
        for (int i = 0; i + 1 < headers?.Length; i += 2)
            expanded[headers[i]] = headers[i + 1];
        return expanded;
    }

    /// <exception cref="ArgumentException">One of them is not the caller's to set, or could break out of its line.</exception>
    public static void CheckSecurityOnHeaders(string[] headers)
    {
        for (int i = 0; i + 1 < headers.Length; i += 2)
        {
            var (key, value) = (headers[i], headers[i + 1]);
            if (forbiddenHeaderKeys.Contains(key, StringComparer.OrdinalIgnoreCase)
                || key.StartsWith("Sec-", StringComparison.Ordinal) || key.StartsWith("Proxy-", StringComparison.Ordinal))
                throw new ArgumentException("Cannot overwrite header: " + key);
            // A space is refused in a key but allowed in a value.
            if ((key + value).IndexOfAny(forbiddenCharacters) >= 0 || key.IndexOfAny(forbiddenCharactersForNames) >= 0)
                throw new ArgumentException("Cannot include control characters in a HTTP header, either as key or value.");
        }
    }

    /// <summary>The keys in upper case, found in any case; a status line stands under "STATUS".</summary>
    public static Dictionary<string, string> ParseHTTPHeaderString(string? input)
    {
        // Only null is refused; an empty text gives an empty dictionary.
        if (input == null)
            throw new ArgumentException("input was null to ParseHTTPHeaderString");
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (number, line) in input.ReplaceLineEndings("\n").Split('\n').Index())
        {
            // Only the first line can be the status. Others split at their first ": ", so a value
            // may contain another; lines without one are skipped, and a repeated header keeps its
            // last value.
            if (number == 0 && line.StartsWith("HTTP", StringComparison.Ordinal))
                headers["STATUS"] = line;
            else if (line.Split(": ", 2) is [var key, var value])
                headers[key.ToUpperInvariant()] = value;
        }
        return headers;
    }

    private Encoding GetTextEncoder()
    {
        string type = responseHeaders.GetValueOrDefault("CONTENT-TYPE", "");
        int charset = type.IndexOf("charset", StringComparison.OrdinalIgnoreCase);
        // For 'text/html; charset="utf-8"; x=1' the rest is '"utf-8"; x=1', and the next line cuts
        // it down to utf-8. Without a charset or its "=" the text counts as UTF-8.
        if (charset < 0 || type[charset..].Split('=', 2) is not [_, var rest])
            return Encoding.UTF8;
        string name = rest.Split(';')[0].Trim().Trim('\'', '"').Trim();
        try
        {
            // Throws for a name it doesn't know. A server may send any name, so that is logged and
            // the text is still decoded, as UTF-8.
            return Encoding.GetEncoding(name);
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException)
        {
            Log.Info(nameof(WWW), $"Unsupported encoding: '{name}'");
            return Encoding.UTF8;
        }
    }
}
