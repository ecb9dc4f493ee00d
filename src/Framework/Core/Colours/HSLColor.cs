/*
 * Converts between RGB and HSL, so that hue, saturation or lightness can be changed alone. The
 * implicit operators lead to FromRGBA and ToRGBA, and constructor and setters clamp what they
 * store. Value and Wrap do the arithmetic on the circle of hues.
 */
namespace Framework;

/// <summary>A colour as hue (degrees), saturation and lightness. Values outside their range are held at its ends.</summary>
public struct HSLColor(float h, float s, float l, float a = 1f)
{
    private float m_h = Math.Clamp(h, 0f, 360f);
    private float m_s = Math.Clamp(s, 0f, 1f);
    private float m_l = Math.Clamp(l, 0f, 1f);
    private float m_a = Math.Clamp(a, 0f, 1f);

    public HSLColor(Color c) : this(0f, 0f, 0f) => this = FromRGBA(c);

    public float h { readonly get => m_h; set => m_h = Math.Clamp(value, 0f, 360f); }
    public float s { readonly get => m_s; set => m_s = Math.Clamp(value, 0f, 1f); }
    public float l { readonly get => m_l; set => m_l = Math.Clamp(value, 0f, 1f); }
    public float a { readonly get => m_a; set => m_a = Math.Clamp(value, 0f, 1f); }

    public static implicit operator HSLColor(Color c) => FromRGBA(c);
    public static implicit operator Color(HSLColor c) => c.ToRGBA();

    public static HSLColor FromRGBA(Color c)
    {
        float min = Math.Min(c.R, Math.Min(c.G, c.B));
        float max = Math.Max(c.R, Math.Max(c.G, c.B));
        float l = (min + max) * 0.5f;
        // A grey has no hue, and the divisions by d below would divide by zero.
        if (min == max)
            return new HSLColor(0f, 0f, l, c.A);

        float d = max - min;
        float s = l <= 0.5f ? d / (min + max) : d / (2f - (min + max));
        // The largest channel picks the part of the circle: red lies around 0, green around 2,
        // blue around 4. For (1, 0, 0.5) this is -0.5, thus -30 degrees, which Wrap turns into
        // 330.
        float sextant = c.R == max ? (c.G - c.B) / d
            : c.G == max ? (c.B - c.R) / d + 2f
            : (c.R - c.G) / d + 4f;
        return new HSLColor(Wrap(sextant * 60f), s, l, c.A);
    }

    public readonly Color ToRGBA()
    {
        if (m_s == 0f)
            return new Color(m_l, m_l, m_l, m_a);

        // These are the largest and smallest channel. Each channel reads the same curve 120
        // degrees apart: hue 30 with full saturation and lightness 0.5 gives (1, 0.5, 0).
        float high = m_l <= 0.5f ? m_l * (1f + m_s) : m_l + m_s - m_l * m_s;
        float low = 2f * m_l - high;
        return new Color(Value(low, high, m_h + 120f), Value(low, high, m_h), Value(low, high, m_h - 120f), m_a);
    }

    /// <summary>One channel: it rises, stays high, falls and stays low around the circle of hues.</summary>
    public static float Value(float low, float high, float hue)
    {
        hue = Wrap(hue);
        return hue < 60f ? low + (high - low) * hue / 60f
            : hue < 180f ? high
            : hue < 240f ? low + (high - low) * (240f - hue) / 60f
            : low;
    }

    /// <summary>
    /// Floor makes negative hues work too: -120 becomes 240. The clamp catches rounding at the
    /// ends.
    /// </summary>
    private static float Wrap(float hue) => Math.Clamp(hue - 360f * MathF.Floor(hue / 360f), 0f, 360f);
}
