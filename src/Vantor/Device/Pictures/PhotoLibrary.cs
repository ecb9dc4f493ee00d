using SkiaSharp;

namespace Vantor;

/// <summary>How a photo is wanted.</summary>
/// <param name="LongestSide">In pixels; a smaller photo is not enlarged.</param>
public readonly record struct PhotoShape(int LongestSide)
{
    /// <summary>Width by height, to which it is cut. None: all of it.</summary>
    public float? Aspect { get; init; }

    /// <summary>What a cut keeps of a photo that is too high: 0 its top, 1 its bottom.</summary>
    public float KeptHeight { get; init; } = 0.5f;

    /// <summary>The radius of its corners, as a part of its longest side.</summary>
    public float Rounding { get; init; }
}

/// <summary>
/// The player's own pictures. Anything may lie among them, so nothing is believed before it has been decoded, and nothing is done on
/// the main thread. Their names are her business: none gets into the log.
/// </summary>
public static class PhotoLibrary
{
    // a progressive JPEG is held whole while it is decoded
    private const long MOST_PIXELS_IN_FILE = 120_000_000;

    // only a JPEG or WebP shrinks while it is decoded
    private const long MOST_DECODED_PIXELS = 25_000_000;

    private static readonly EnumerationOptions s_Search = new()
    {
        RecurseSubdirectories = true,
        MaxRecursionDepth = 3,
        AttributesToSkip = FileAttributes.Hidden | FileAttributes.System | FileAttributes.ReparsePoint | FileAttributes.Offline,
    };

    /// <summary>The paths of the newest files that begin like a JPEG, PNG or WebP, whatever they are named.</summary>
    public static Task<List<string>> FindNewest(int count, CancellationToken cancel)
    {
        var folder = new DirectoryInfo(Folders.Pictures);
        return Task.Run(() =>
        {
            try
            {
                // pipes and devices have no length, and opening one might never end
                return folder.EnumerateFiles("*", s_Search).TakeWhile(_ => !cancel.IsCancellationRequested).Where(file => file is { Exists: true, Length: > 0 })
                    .OrderByDescending(file => file.LastWriteTimeUtc).ThenBy(file => file.Name, StringComparer.Ordinal)
                    .TakeWhile(_ => !cancel.IsCancellationRequested).Select(file => file.FullName).Where(BeginsLikePicture).Take(count).ToList();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return [];
            }
        }, CancellationToken.None);
    }

    /// <summary>Upright, as the camera was held. None for a file that is no whole picture, or too large a one. The texture is the caller's.</summary>
    public static Task<Texture?> Load(string path, PhotoShape shape) => Task.Run(() =>
    {
        try
        {
            return Decode(path, shape) is { } image ? new Texture(image.Width, image.Height, Task.FromResult(image)) : null;
        }
        catch (Exception e)
        {
            // whatever a forged file makes the decoder throw
            Log.Info("Photos", $"A picture cannot be decoded: {e.GetType().Name}");
            return null;
        }
    });

    private static bool BeginsLikePicture(string path)
    {
        try
        {
            Span<byte> head = stackalloc byte[12];
            using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
            RandomAccess.Read(file, head, 0);
            return head is [0xFF, 0xD8, 0xFF, ..] || (head[0] == 0x89 && head[1..].StartsWith("PNG"u8)) || (head.StartsWith("RIFF"u8) && head.EndsWith("WEBP"u8));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static SKImage? Decode(string path, PhotoShape shape)
    {
        using var codec = BeginsLikePicture(path) ? SKCodec.Create(path) : null;
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MOST_PIXELS_IN_FILE)
            return null;

        var upright = codec.EncodedOrigin >= SKEncodedOrigin.LeftTop ? new Vector2(codec.Info.Height, codec.Info.Width) : new(codec.Info.Width, codec.Info.Height);
        var kept = shape.Aspect is { } aspect ? Vector2.Min(upright, new(upright.Y * aspect, upright.X / aspect)) : upright;
        float scale = Math.Min(1f, shape.LongestSide / Math.Max(kept.X, kept.Y));
        var decoded = codec.GetScaledDimensions(MathF.Ceiling(scale * 8f) / 8f);
        if ((long)decoded.Width * decoded.Height > MOST_DECODED_PIXELS)
            return null;
        using var colours = SKColorSpace.CreateSrgb();
        using var raw = new SKBitmap(new SKImageInfo(decoded.Width, decoded.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul, colours));
        if (codec.GetPixels(raw.Info, raw.GetPixels()) != SKCodecResult.Success)
            return null;
        raw.SetImmutable();

        var size = Vector2.Max(Vector2.One, Vector2.Round(kept * scale));
        bool isOpaque = codec.Info.AlphaType == SKAlphaType.Opaque && shape.Rounding == 0f;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        using var corners = new SKRoundRect(SKRect.Create(size.X, size.Y), shape.Rounding * Math.Max(size.X, size.Y));
        surface.Canvas.ClipRoundRect(corners, antialias: true);
        var place = Matrix3x2.CreateScale(1f / decoded.Width, 1f / decoded.Height) * Turn(codec.EncodedOrigin) * Matrix3x2.CreateScale(upright)
            * Matrix3x2.CreateTranslation((kept - upright) * new Vector2(0.5f, shape.KeptHeight)) * Matrix3x2.CreateScale(size / kept);
        surface.Canvas.SetMatrix(place.ToSkia());
        using var picture = SKImage.FromBitmap(raw);
        surface.Canvas.DrawImage(picture, 0f, 0f, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>From the picture as it is stored to the upright one, both from 0 to 1 across and down.</summary>
    private static Matrix3x2 Turn(SKEncodedOrigin origin) => origin switch
    {
        SKEncodedOrigin.TopRight => new(-1f, 0f, 0f, 1f, 1f, 0f),
        SKEncodedOrigin.BottomRight => new(-1f, 0f, 0f, -1f, 1f, 1f),
        SKEncodedOrigin.BottomLeft => new(1f, 0f, 0f, -1f, 0f, 1f),
        SKEncodedOrigin.LeftTop => new(0f, 1f, 1f, 0f, 0f, 0f),
        SKEncodedOrigin.RightTop => new(0f, 1f, -1f, 0f, 1f, 0f),
        SKEncodedOrigin.RightBottom => new(0f, -1f, -1f, 0f, 1f, 1f),
        SKEncodedOrigin.LeftBottom => new(0f, -1f, 1f, 0f, 0f, 1f),
        _ => Matrix3x2.Identity,
    };
}
