namespace Vantor;

/// <summary>
/// One direction of a stretched sprite: three spans, of which only the middle one stretches. A sprite without
/// borders is all middle.
/// </summary>
internal readonly record struct SpriteStretch(float Start, float InnerStart, float InnerEnd, float End)
{
    public float this[int index] => index switch { 0 => Start, 1 => InnerStart, 2 => InnerEnd, _ => End };

    /// <summary>
    /// Where drawing the middle ends when it gets that many pixels. Squeezed, it would blur, and an outline that runs along it would have
    /// a notch: between borders only as much of it is drawn as there is room for.
    /// </summary>
    public float MiddleEnd(float room) => Start < InnerStart || InnerEnd < End ? Math.Min(InnerStart + room, InnerEnd) : InnerEnd;

    /// <summary>The spans in pixels of the full picture, without its cut-off edges.</summary>
    public static SpriteStretch Source(float offset, float length, float fullLength, float borderStart, float borderEnd)
    {
        float end = offset + length;
        return new(offset, Math.Clamp(borderStart, offset, end), Math.Clamp(fullLength - borderEnd, offset, end), end);
    }

    /// <summary>The same spans in units around the pivot, when the full picture takes that size.</summary>
    public SpriteStretch Target(float fullLength, float borderStart, float borderEnd, float pixelsPerUnit, float pivot, float size)
    {
        // too small for its borders: those shrink together
        float borders = (borderStart + borderEnd) / pixelsPerUnit;
        float pixel = borders > size ? size / (borderStart + borderEnd) : 1f / pixelsPerUnit;
        float inner = fullLength - borderStart - borderEnd;
        float innerPixel = inner > 0f ? Math.Max(0f, size - borders) / inner : 0f;

        return new(Place(Start), Place(InnerStart), Place(InnerEnd), Place(End));

        float Place(float x)
        {
            float place = Math.Min(x, borderStart) * pixel + Math.Clamp(x - borderStart, 0f, inner) * innerPixel + Math.Max(0f, x - borderStart - inner) * pixel;
            return place - pivot * size;
        }
    }

    /// <summary>The same spans with their ends on whole pixels of the canvas: the background would shine through between them.</summary>
    /// <param name="scale">Pixels for a unit.</param>
    /// <param name="offset">Where the pivot lies on the canvas.</param>
    public SpriteStretch OnWholePixels(float scale, float offset)
    {
        return scale == 0f ? this : new(Snap(Start), Snap(InnerStart), Snap(InnerEnd), Snap(End));

        float Snap(float place) => (MathF.Floor(place * scale + offset + 0.5f) - offset) / scale;
    }
}
