using System.Collections.Concurrent;
using SkiaSharp;

namespace Vantor;

/// <summary>Pictures of the content, decoded once for all engines of a process; see <see cref="EngineOptions.IsOneOfMany"/>.</summary>
internal static class KeptPictures
{
    private static readonly ConcurrentDictionary<string, Lazy<SKImage>> s_Images = new();

    /// <summary>The image is the caller's to dispose; its pixels are shared and stay. On any thread.</summary>
    public static SKImage Decode(string file)
    {
        var kept = s_Images.GetOrAdd(file, file => new(() => PictureFile.Decode(File.ReadAllBytes(file)))).Value;
        using var pixels = kept.PeekPixels();
        return SKImage.FromPixels(pixels);
    }
}
