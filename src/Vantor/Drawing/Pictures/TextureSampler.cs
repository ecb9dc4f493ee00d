namespace Vantor;

/// <summary>A texture's colours as they are now, read once for asking many times. Beyond its edges it goes on as its last pixels.</summary>
public sealed class TextureSampler(Texture texture)
{
    private readonly Color[] m_Pixels = texture.GetPixels();

    /// <summary>Pixels count from the lower left.</summary>
    public Color this[int x, int y] => m_Pixels[Math.Clamp(x, 0, texture.Width - 1) + Math.Clamp(y, 0, texture.Height - 1) * texture.Width];

    /// <summary>The four pixels around a place, mixed by their nearness. Places run from 0 to 1, edge to edge.</summary>
    public Color Bilinear(float u, float v)
    {
        float x = u * texture.Width - 0.5f, y = v * texture.Height - 0.5f;
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        return Color.Lerp(Color.Lerp(this[left, bottom], this[left + 1, bottom], x - left),
            Color.Lerp(this[left, bottom + 1], this[left + 1, bottom + 1], x - left), y - bottom);
    }
}
