/*
 * Holds a colour as four floats and does its arithmetic channel by channel. Neither the
 * constructor nor the operators clamp, so results may leave 0 to 1; channels are held in range
 * only when written as text. TryParse packs the digits into one number and unpacks it through
 * FromBytes, Parse turns its failure into an exception, and ToString writes eight digits that both
 * can read back.
 */
using System.Globalization;

namespace Vantor;

/// <summary>A colour with straight (not premultiplied) alpha; 0 to 1 a channel.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1f)
{
    public static readonly Color White = new(1f, 1f, 1f);
    public static readonly Color Black = new(0f, 0f, 0f);
    public static readonly Color Clear = new(0f, 0f, 0f, 0f);
    public static readonly Color Grey = new(0.5f, 0.5f, 0.5f);
    public static readonly Color Red = new(1f, 0f, 0f);
    public static readonly Color Green = new(0f, 1f, 0f);
    public static readonly Color Blue = new(0f, 0f, 1f);
    public static readonly Color Yellow = new(1f, 1f, 0f);

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Reads "#rrggbb" or "#rrggbbaa", with or without "#".</summary>
    public static bool TryParse(string? text, out Color color)
    {
        // A failed read still hands out white, so a caller that ignores the result has a usable
        // colour.
        color = White;
        // Null becomes an empty span, which the length check turns down.
        var digits = text.AsSpan().Trim().TrimStart('#');
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Six digits carry no alpha, so an opaque one is appended: ff8000 becomes ff8000ff, which
        // unpacks to 255, 128, 0, 255.
        if (digits.Length == 6)
            value = (value << 8) | 0xFF;
        color = FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    /// <summary>Reads a colour that stands in code; throws on a wrong text.</summary>
    public static Color Parse(string text)
        => TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour: write #rrggbb or #rrggbbaa.");

    /// <summary>A part outside 0 to 1 is held at the nearer end.</summary>
    public static Color Lerp(Color from, Color to, float part)
    {
        part = Math.Clamp(part, 0f, 1f);
        return new(from.R + (to.R - from.R) * part, from.G + (to.G - from.G) * part,
            from.B + (to.B - from.B) * part, from.A + (to.A - from.A) * part);
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    /// <summary>
    /// Alpha is scaled along with the rest; WithAlpha changes it alone.
    /// </summary>
    public static Color operator *(Color a, float factor) => new(a.R * factor, a.G * factor, a.B * factor, a.A * factor);
    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);

    /// <summary>
    /// Rounds to the nearest byte, where Color32 cuts off: 0.5 gives 127.5 and so 128, written as
    /// 80.
    /// </summary>
    private static byte Byte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0f, 1f) * 255f);

    public override string ToString() => $"#{Byte(R):x2}{Byte(G):x2}{Byte(B):x2}{Byte(A):x2}";
}
