using SkiaSharp;

namespace Vantor;

/// <summary>
/// The art for a picture that is finer than the window. What the camera sees is read anew, everything at once, and its textures
/// have their own images back when the drawing is over.
/// </summary>
internal sealed class DenserPictures : IDisposable
{
    private readonly Dictionary<Texture, Task<SKImage>> m_Images = [];

    /// <param name="isRecorded">The pictures are only opened; whoever draws the recording decodes them.</param>
    public DenserPictures(Studio studio, Camera camera, int density, bool isRecorded = false)
    {
        foreach (var (renderer, _, _) in studio.Things)
        {
            var texture = renderer is SpriteRenderer sprite ? sprite.Sprite?.Texture : renderer.SharedMaterial?.MainTexture;
            if ((camera.LayerMask & (1 << renderer.Owner.Layer)) != 0 && texture is { Decode: { } decode } && !m_Images.ContainsKey(texture))
                m_Images.Add(texture, isRecorded && Open(texture.FileOf?.Invoke(density)) is { } opened ? Task.FromResult(opened) : decode(density));
        }

        // when one can't be read, none is lent: nobody would ever take it back
        Task.WaitAll(m_Images.Values);
        foreach (var (texture, image) in m_Images)
            texture.Borrow(image.Result);
    }

    public void Dispose()
    {
        foreach (var (texture, image) in m_Images)
        {
            texture.Borrow(null);
            image.Result.Dispose();
        }
    }

    private static SKImage? Open(string? file) => File.Exists(file) ? SKImage.FromEncodedData(file) : null;
}
