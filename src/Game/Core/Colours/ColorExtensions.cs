namespace Game;

public static class ColorExtensions
{
    public const float divisor = 255f;

    /// <summary>The grey that looks as bright as the colour.</summary>
    public static Color ToLuminosity(this Color color)
    {
        float grey = color.R * 0.21f + color.G * 0.71f + color.B * 0.07f;
        return new Color(grey, grey, grey, color.A);
    }

    public static Color Darken(this Color color, float amount)
    {
        HSLColor hsl = color;
        hsl.l -= hsl.l * amount;
        return hsl;
    }

    public static Color Lighten(this Color color, float amount)
    {
        HSLColor hsl = color;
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
        hsl.s += (1f - hsl.s) * amount;
        return hsl;
    }

    public static string ToHex(this Color color)
        => $"{(int)(color.R * divisor):X2}{(int)(color.G * divisor):X2}{(int)(color.B * divisor):X2}";
}
