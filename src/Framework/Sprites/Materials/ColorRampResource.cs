namespace KorvoStudios.Rendering.ColorRamps;

/// <param name="Time">0 to 1.</param>
/// <param name="Color">The colour there.</param>
public readonly record struct GradientKey(float Time, Color Color);

/// <summary>Colours that run into each other. Before the first key and after the last, theirs go on.</summary>
public sealed record Gradient(params GradientKey[] Keys)
{
    public Color Evaluate(float time)
    {
        int next = Array.FindIndex(Keys, key => key.Time >= time);
        if (next <= 0)
            return next == 0 ? Keys[0].Color : Keys[^1].Color;
        var (before, after) = (Keys[next - 1], Keys[next]);
        return Color.Lerp(before.Color, after.Color, (time - before.Time) / (after.Time - before.Time));
    }
}

/// <summary>A gradient as a texture.</summary>
public sealed class ColorRampResource : SettingsAsset
{
    private Texture? m_Texture;

    public Gradient? Gradient { get; set; }
    public int Width { get; set; } = 256;
    public int Height { get; set; } = 1;

    /// <inheritdoc cref="GetTexture"/>
    public Texture? Texture => GetTexture();

    /// <summary>Drawn anew whenever it is asked for; none without a gradient.</summary>
    public Texture? GetTexture()
    {
        if (Gradient is null)
            return null;
        if (!m_Texture.Exists() || m_Texture.Width != Width || m_Texture.Height != Height)
            m_Texture = new Texture(Width, Height);
        m_Texture.SetPixels(ExtrudeColors(RasterizeGradient(Gradient, Width), Height));
        return m_Texture;
    }

    internal static Color[] RasterizeGradient(Gradient gradient, int width)
        => [.. Enumerable.Range(0, width).Select(x => gradient.Evaluate((float)x / width))];

    internal static Color[] ExtrudeColors(Color[] colors, int height) => [.. Enumerable.Repeat(colors, height).SelectMany(row => row)];
}
