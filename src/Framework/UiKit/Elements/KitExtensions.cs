/*
 * Small helpers for colours, engine objects and textures, which keep no state; the object and
 * texture helpers accept null.
 */
namespace KorvoStudios.KorvoUI.Extensions;

public static class ColorExtensions
{
    public static Color Invert(this Color color, bool includeAlpha)
        => new(1f - color.R, 1f - color.G, 1f - color.B, includeAlpha ? 1f - color.A : color.A);
}

public static class Color32Extensions
{
    /// <summary>
    /// Flipping all bits of a byte is the same as 255 minus its value, so 200 becomes 55; the cast
    /// drops the upper bits of the int that ~ yields.
    /// </summary>
    public static Color32 Invert(this Color32 color, bool includeAlpha)
        => new((byte)~color.R, (byte)~color.G, (byte)~color.B, includeAlpha ? (byte)~color.A : color.A);
}

public static class ObjectExtensions
{
    /// <summary>At the end of the frame.</summary>
    public static void SafeDestroy(this EngineObject? thing) => thing?.Destroy();

    public static void SafeDestroyImmediate(this EngineObject? thing) => thing?.DestroyNow();
}

public static class Texture2DExtensions
{
    /// <summary>All of the texture, around its middle.</summary>
    public static Sprite? ToSprite(this Texture? texture) => texture is null ? null : new Sprite(texture);
}
