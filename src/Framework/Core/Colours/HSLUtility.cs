namespace Framework;

/// <summary>Colours between others. They stay as bright and as vivid as those, where a mean of red, green and blue turns grey.</summary>
public static class HSLUtility
{
    public static Color AverageColor(Color color1, Color color2, float t) => Average(color1, color2, t);

    /// <summary>Goes the shorter way round the circle of hues.</summary>
    public static HSLColor Average(HSLColor color1, HSLColor color2, float t)
    {
        float h1 = color1.h;
        float h2 = color2.h;
        float direct = MathF.Abs(h1 - h2);
        float overFirst = MathF.Abs(h1 + 360f - h2);
        float overSecond = MathF.Abs(h1 - (h2 + 360f));
        if (overSecond < Math.Min(overFirst, direct))
            h2 += 360f;
        else if (overFirst < direct)
            h1 += 360f;

        return new HSLColor(float.Lerp(h1, h2, t) % 360f, float.Lerp(color1.s, color2.s, t), float.Lerp(color1.l, color2.l, t),
            float.Lerp(color1.a, color2.a, t));
    }

    /// <summary>White when there are none.</summary>
    public static Color AverageColor(IEnumerable<Color> colors)
    {
        var all = colors.Select(HSLColor.FromRGBA).ToList();
        return all.Count == 0 ? Color.White : Average(all);
    }

    public static HSLColor Average(IReadOnlyList<HSLColor> colors)
    {
        float count = colors.Count;

        // hues are directions: 350 and 10 meet at 0, not at 180
        float x = colors.Sum(c => MathF.Cos(c.h / 180f * MathF.PI)) / count;
        float y = colors.Sum(c => MathF.Sin(c.h / 180f * MathF.PI)) / count;
        float hue = MathF.Atan2(y, x) * 180f / MathF.PI % 360f;
        return new HSLColor(hue < 0f ? hue + 360f : hue, colors.Sum(c => c.s) / count,
            colors.Sum(c => c.l) / count, colors.Sum(c => c.a) / count);
    }
}
