using System.Collections.Concurrent;
using SkiaSharp;

namespace Vantor;

/// <summary>Pictures of the content, decoded once for all engines of a process; see <see cref="EngineOptions.IsOneOfMany"/>.</summary>
internal static class KeptPictures
{
    private static readonly ConcurrentDictionary<string, Lazy<SKBitmap>> s_Pixels = new();

    /// <summary>The image is the caller's to dispose; its pixels are shared and stay, and so do their smaller copies. On any thread.</summary>
    public static SKImage Decode(string file) => SKImage.FromBitmap(s_Pixels.GetOrAdd(file, file => new(() => Read(file))).Value);

    private static SKBitmap Read(string file)
    {
        using var image = PictureFile.Read(file);
        var pixels = SKBitmap.FromImage(image);
        pixels.SetImmutable();
        return pixels;
    }
}
