using SkiaSharp;

namespace Vantor;

/// <summary>
/// The pictures of a drawing that is no frame on the screen. The content's are opened in the density that they need there, which may be
/// finer than the window's. Of what is lent there is a copy: a film or a camera will soon have other pixels in its place, or none.
/// </summary>
internal sealed class StillPictures : IDisposable
{
    private readonly Brushes m_Brushes;

    // the finest that was needed of each. A key of texture and density would have to be compiled while she waits for her first picture
    private readonly Dictionary<Texture, SKImage> m_Images = [];

    /// <summary>All is drawn with them until they are disposed.</summary>
    public StillPictures(Brushes brushes) => (m_Brushes, brushes.Stills) = (brushes, this);

    /// <param name="scale">Pixels of the drawing for each of the texture's.</param>
    public SKImage Of(Texture texture, float scale)
    {
        int density = texture.FinerDensity(scale);
        if (density == 0 && !texture.IsBorrowed)
            return texture.Image;
        if (m_Images.TryGetValue(texture, out var image) && (texture.IsBorrowed || image.Width >= density * texture.Width))
            return image;
        if ((texture.IsBorrowed ? Copy(texture.Image) : texture.Open(density)) is not { } finer)
            return texture.Image;

        // what is drawn already holds on to what it needs
        image?.Dispose();
        return m_Images[texture] = finer;
    }

    public void Dispose()
    {
        m_Brushes.Stills = null;
        foreach (var image in m_Images.Values)
            image.Dispose();
    }

    private static SKImage Copy(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return SKImage.FromPixelCopy(pixels);
    }
}
