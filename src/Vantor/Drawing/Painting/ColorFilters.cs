/*
 * Turns a tint and a material's effects into one colour filter. For picks the effect in a fixed
 * order: value contrast, then a ramp texture, then greyscale, then the bare tint. The choice
 * becomes a Key, and Make runs only when no filter is held under it. The cache owns its filters,
 * so callers must not dispose them, and a later call that finds it full disposes them all.
 */
using SkiaSharp;

namespace Vantor;

/// <summary>Tints and grey ramps. Making one is costly, so each colour has its filter once.</summary>
internal sealed class ColorFilters
{
    // a colour that changes each frame fills this up; the steady ones are soon made again
    private const int MOST = 500;

    /// <summary>
    /// Whatever decides the look of a filter must be in here, or two looks would share one;
    /// RampImage 0 means no ramp texture.
    /// </summary>
    private readonly record struct Key(uint Tint, bool IsGrey, uint Dark, uint Middle, uint Light, uint RampImage = 0);

    /// <summary>
    /// Brightness times 1.5 less 0.25, the same in red, green and blue: 0.5 stays 0.5, while 0.1
    /// falls below 0 and turns black. It ignores the tint and stands outside the cache, so emptying
    /// that never disposes it.
    /// </summary>
    private static readonly SKColorFilter s_ValueContrast
        = SKColorFilter.CreateColorMatrix([.45f, .885f, .165f, 0, -.25f, .45f, .885f, .165f, 0, -.25f, .45f, .885f, .165f, 0, -.25f, 0, 0, 0, 1, 0]);

    private readonly Dictionary<Key, SKColorFilter> m_Filters = [];

    /// <summary>None for plain white. Alpha is no matter of the filter.</summary>
    public SKColorFilter? For(Color color, Material? material)
    {
        if (material is not null && material.Shader.Has(Effects.ValueContrast))
            return s_ValueContrast;
        // Alpha is forced to 1 so that a fading colour keeps one key instead of filling the cache.
        uint tint = (uint)color.WithAlpha(1f).ToSkia();
        var key = new Key(tint, false, 0, 0, 0);
        var ramp = material is not null && material.Shader.Has(Effects.Ramp) ? material.GetTexture("_RampTex") : null;
        if (ramp.Exists())
            key = key with { RampImage = ramp.Image.UniqueId };
        else if (material is not null && material.Shader.Has(Effects.Greyscale))
        {
            // The base colour switches the other two on: without it, outline and highlight are
            // ignored and the ramp runs black, grey, white.
            bool hasRamp = material.TryGetColor("_GrayscaleBaseColor", out var middle);
            key = new(tint, true, Ramp("_GrayscaleOutlineColor", Color.Black), (uint)(hasRamp ? middle : Color.Grey).ToSkia(), Ramp("_GrayscaleHighlightColor", Color.White));

            uint Ramp(string name, Color usual) => (uint)(hasRamp && material.TryGetColor(name, out var set) ? set : usual).ToSkia();
        }
        else if (tint == 0xFFFFFFFF)
            return null;

        if (m_Filters.TryGetValue(key, out var filter))
            return filter;
        if (m_Filters.Count >= MOST)
        {
            // The dictionary holds the filters to be released, so they are disposed before it is
            // cleared.
            foreach (var old in m_Filters.Values)
                old.Dispose();
            m_Filters.Clear();
        }
        return m_Filters[key] = Make(key, ramp);
    }

    private static SKColorFilter Make(in Key key, Texture? ramp)
    {
        var tint = key.Tint == 0xFFFFFFFF ? null : SKColorFilter.CreateBlendMode(new SKColor(key.Tint), SKBlendMode.Modulate);
        // The tint isn't null here, because For has already returned for white without grey or
        // ramp.
        if (!key.IsGrey && key.RampImage == 0)
            return tint!;

        // Writes the brightness into red, green and blue alike, so that each channel's table is
        // looked up at the same grey level; alpha passes through.
        ReadOnlySpan<float> luminance = [.3f, .59f, .11f, 0, 0, .3f, .59f, .11f, 0, 0, .3f, .59f, .11f, 0, 0, 0, 0, 0, 1, 0];
        var (dark, middle, light) = (new SKColor(key.Dark), new SKColor(key.Middle), new SKColor(key.Light));
        var table = key.RampImage != 0 ? TableOf(ramp!) : SKColorFilter.CreateTable(Row(0, 128, 255),
            Row(dark.Red, middle.Red, light.Red), Row(dark.Green, middle.Green, light.Green), Row(dark.Blue, middle.Blue, light.Blue));
        // The second filter of a compose runs first: brightness, then the table, then the tint
        // over the result.
        var grey = SKColorFilter.CreateCompose(table, SKColorFilter.CreateColorMatrix(luminance));
        return tint is null ? grey : SKColorFilter.CreateCompose(tint, grey);
    }

    private static SKColorFilter TableOf(Texture ramp)
    {
        // One row of pixels is the whole ramp, dark end at the left. Levels pick a pixel without
        // blending: with 4 pixels, levels 0 to 63 take the first and 255 the last.
        var colors = ramp.GetPixels(0, 0, ramp.Width, 1);
        return SKColorFilter.CreateTable(Row(0, 128, 255), Channel(c => c.Red), Channel(c => c.Green), Channel(c => c.Blue));

        byte[] Channel(Func<SKColor, byte> read) => [.. Enumerable.Range(0, 256).Select(i => read(colors[i * colors.Length / 256].ToSkia()))];
    }

    /// <summary>
    /// Two straight slopes that meet at level 128: 0, 200, 255 gives 100 at level 64, 200 at 128
    /// and 255 at 255. The upper one divides by 127 so that the last level reaches light exactly.
    /// With 0, 128, 255 each level maps to itself, which leaves alpha unchanged.
    /// </summary>
    private static byte[] Row(int dark, int middle, int light)
    {
        var row = new byte[256];
        for (int i = 0; i < 256; i++)
            row[i] = (byte)(i < 128 ? dark + (middle - dark) * i / 128 : middle + (light - middle) * (i - 128) / 127);
        return row;
    }
}
