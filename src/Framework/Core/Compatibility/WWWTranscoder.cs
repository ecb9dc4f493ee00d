using System.Text;

namespace KorvoStudios.Core.Compatibility;

/// <summary>Escapes for addresses and for quoted-printable text. Texts are UTF-8 unless an encoding is given.</summary>
public static class WWWTranscoder
{
    private const byte urlEscapeChar = (byte)'%';
    private const byte urlSpace = (byte)'+';
    private const byte qpEscapeChar = (byte)'=';
    private const byte qpSpace = (byte)'_';

    private static readonly byte[] ucHexChars = [.. "0123456789ABCDEF"u8];
    private static readonly byte[] lcHexChars = [.. "0123456789abcdef"u8];
    private static readonly byte[] urlForbidden = [.. "@&;:<>=?\"'/\\!#%+$,{}|^[]`"u8];
    private static readonly byte[] qpForbidden = [.. "&;=?\"'%+_"u8];

    public static byte[] URLEncode(byte[] toEncode) => Encode(toEncode, urlEscapeChar, urlSpace, urlForbidden, uppercase: false);

    public static byte[] QPEncode(byte[] toEncode) => Encode(toEncode, qpEscapeChar, qpSpace, qpForbidden, uppercase: true);

    public static byte[] URLDecode(byte[] toDecode) => Decode(toDecode, urlEscapeChar, urlSpace);

    public static byte[] QPDecode(byte[] toDecode) => Decode(toDecode, qpEscapeChar, qpSpace);

    public static string URLEncode(string toEncode, Encoding? e = null) => Encoding.ASCII.GetString(URLEncode((e ?? Encoding.UTF8).GetBytes(toEncode)));

    public static string QPEncode(string toEncode, Encoding? e = null) => Encoding.ASCII.GetString(QPEncode((e ?? Encoding.UTF8).GetBytes(toEncode)));

    public static string URLDecode(string toDecode, Encoding? e = null) => (e ?? Encoding.UTF8).GetString(URLDecode(Encoding.ASCII.GetBytes(toDecode)));

    public static string QPDecode(string toDecode, Encoding? e = null) => (e ?? Encoding.UTF8).GetString(QPDecode(Encoding.ASCII.GetBytes(toDecode)));

    public static byte[] Encode(byte[] input, byte escapeChar, byte space, byte[] forbidden, bool uppercase)
    {
        var output = new List<byte>(input.Length);
        foreach (byte b in input)
        {
            if (b == ' ')
                output.Add(space);
            else if (!IsPrintable(b) || ByteArrayContains(forbidden, b))
                output.AddRange([escapeChar, .. Byte2Hex(b, uppercase ? ucHexChars : lcHexChars)]);
            else
                output.Add(b);
        }
        return [.. output];
    }

    public static byte[] Decode(byte[] input, byte escapeChar, byte space)
    {
        var output = new List<byte>(input.Length);
        for (int i = 0; i < input.Length; i++)
        {
            if (input[i] == escapeChar && i + 2 < input.Length)
            {
                output.Add(Hex2Byte(input, i + 1));
                i += 2;
            }
            else
            {
                output.Add(input[i] == space ? (byte)' ' : input[i]);
            }
        }
        return [.. output];
    }

    /// <summary>A question mark where the two are no hexadecimal digits.</summary>
    public static byte Hex2Byte(byte[] b, int offset)
        => char.IsAsciiHexDigit((char)b[offset]) && char.IsAsciiHexDigit((char)b[offset + 1]) ? Convert.FromHexString(b.AsSpan(offset, 2))[0] : (byte)'?';

    public static byte[] Byte2Hex(byte b, byte[] hexChars) => [hexChars[b >> 4], hexChars[b & 0xF]];

    public static bool ByteArrayContains(byte[] array, byte b) => array.Contains(b);

    public static bool SevenBitClean(string s, Encoding? e = null) => SevenBitClean((e ?? Encoding.UTF8).GetBytes(s));

    public static bool SevenBitClean(byte[] input) => input.All(IsPrintable);

    private static bool IsPrintable(byte b) => b is >= 0x20 and <= 0x7E;
}
