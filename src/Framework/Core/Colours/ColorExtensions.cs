/*
 * Derives colours from others and converts them to and from text. The four HSL methods go through
 * HSLColor's implicit operators, shift one component and convert back, while the Color32 forms
 * take the detour through Color. Parse and FromHex log malformed input that they detect and return
 * a fixed colour.
 */
using System.Globalization;

namespace Framework;

public static class ColorExtensions
{
    public const float divisor = 255f;

    /// <summary>The grey that looks as bright as the colour.</summary>
    public static Color ToLuminosity(this Color color)
    {
        // Green weighs most: pure green gives a grey of 0.71, pure blue one of 0.07.
        float grey = color.R * 0.21f + color.G * 0.71f + color.B * 0.07f;
        return new Color(grey, grey, grey, color.A);
    }

    public static Color Darken(this Color color, float amount)
    {
        HSLColor hsl = color;
        // The amount is a share of the present lightness: 0.8 darkened by 0.25 gives 0.6, and 1
        // gives black.
        hsl.l -= hsl.l * amount;
        return hsl;
    }

    public static Color Lighten(this Color color, float amount)
    {
        HSLColor hsl = color;
        // Takes a share of what is missing to white: 0.6 lightened by 0.5 gives 0.8.
        hsl.l += (1f - hsl.l) * amount;
        return hsl;
    }

    public static Color Desaturate(this Color color, float amount)
    {
        HSLColor hsl = color;
        hsl.s -= hsl.s * amount;
        return hsl;
    }

    public static Color Saturate(this Color color, float amount)
    {
        HSLColor hsl = color;
        // A grey comes out of the conversion with hue 0, so saturating it tints it red.
        hsl.s += (1f - hsl.s) * amount;
        return hsl;
    }

    /// <summary>Reads "RGBA(0.1, 0.2, 0.3, 1)"; white when it can't.</summary>
    public static Color Parse(this Color color, string colorString)
    {
        // Without a "(" IndexOf gives -1 and the text is read from its start, so bare numbers work
        // too.
        string[] parts = colorString[(colorString.IndexOf('(') + 1)..].TrimEnd(')', ' ').Split(',');
        float[] channels = new float[4];
        bool isSound = parts.Length == 4;
        for (int i = 0; i < 4 && isSound; i++)
            isSound = float.TryParse(parts[i], CultureInfo.InvariantCulture, out channels[i]);
        if (isSound)
            return new Color(channels[0], channels[1], channels[2], channels[3]);

        Dekorvo.LogWarning($"Invalid color from parsing: {colorString} returning white instead.");
        return Color.White;
    }

    /// <summary>Reads "FF8000", without "#"; clear when the length is wrong.</summary>
    public static Color FromHex(string hex, float alpha = 1f)
    {
        if (hex.Length == 6)
            return Color.Parse(hex).WithAlpha(alpha);
        Dekorvo.LogError("ColorExtensions FromHex: string passed in is not 6 characters long!");
        return Color.Clear;
    }

    /// <summary>
    /// Fractions are cut, not rounded: 0.5 becomes 127, "7F". Alpha is left out.
    /// </summary>
    public static string ToHex(this Color color)
        => $"{(int)(color.R * divisor):X2}{(int)(color.G * divisor):X2}{(int)(color.B * divisor):X2}";

    public static Color32 Darken(this Color32 color, float amount) => (Color32)((Color)color).Darken(amount);

    public static Color32 Lighten(this Color32 color, float amount) => (Color32)((Color)color).Lighten(amount);
}
