using SkiaSharp;

namespace Vantor;

/// <summary>How a photo is wanted.</summary>
/// <param name="LongestSide">In pixels; a smaller photo is not enlarged.</param>
public readonly record struct PhotoShape(int LongestSide)
{
    /// <summary>The longest side of a photo that is to fill the screen.</summary>
    public const int FULL_SIDE = 2048;

    /// <summary>Width by height, to which it is cut. None: all of it.</summary>
    public float? Aspect { get; init; }

    /// <summary>What a cut keeps of a photo that is too high: 0 its top, 1 its bottom.</summary>
    public float KeptHeight { get; init; } = 0.5f;

    /// <summary>The radius of its corners, as a part of its longest side.</summary>
    public float Rounding { get; init; }

    /// <summary>The part of an upright photo that is kept, in its own pixels.</summary>
    internal Vector2 Cut(Vector2 photo) => Aspect is { } aspect ? Vector2.Min(photo, new(photo.Y * aspect, photo.X / aspect)) : photo;

    internal float ScaleOf(Vector2 photo) => Math.Min(1f, LongestSide / Math.Max(Cut(photo).X, Cut(photo).Y));

    /// <summary>The scale at which it is decoded: a JPEG knows only eighths.</summary>
    internal float CoarseScaleOf(Vector2 photo) => MathF.Ceiling(ScaleOf(photo) * 8f) / 8f;
}

/// <summary>
/// The player's own pictures. Anything may lie among them, so nothing is believed before it has been decoded, and nothing is done on
/// the main thread. Their names are her business: none gets into the log.
/// </summary>
public static class PhotoLibrary
{
    // more would take too long
    private const long MOST_PIXELS_IN_FILE = 120_000_000;

    // for all decodings together; a progressive JPEG of 50 megapixels in full colour just fits
    private const long MOST_BYTES = 320L << 20;
    private const int BYTES_PER_PIXEL = 4;

    // a decoder works on some rows at a time
    private const int BYTES_PER_COLUMN = 128;
    private const long BYTES_WORTH_GIVING_BACK = 2L << 20;
    private const int FILES_SORTED_AT_ONCE = 20_000;

    // the process's and not an engine's: a decoding outlives whoever has asked for it
    private static readonly MemoryBudget s_Budget = new(MOST_BYTES);

    private static readonly SKSamplingOptions s_Smooth = new(SKFilterMode.Linear);

    /// <summary>The paths of the newest files that begin like a JPEG, PNG or WebP, whatever they are named.</summary>
    public static Task<List<string>> FindNewest(int count, CancellationToken cancel) => PhotoSearch.Run(Folders.Pictures, search =>
    {
        // pipes and devices have no length, and opening one might never end
        var files = search.Files().Where(file => file is { Exists: true, Length: > 0 });
        List<FileInfo> newest = [];
        foreach (var some in files.Chunk(FILES_SORTED_AT_ONCE))
        {
            newest = [.. newest.Concat(some).OrderByDescending(file => file.LastWriteTimeUtc).ThenBy(file => file.Name, StringComparer.Ordinal)
                .Where(file => search.MayAsk(file.DirectoryName!) && IsPicture(file)).Take(count)];
        }
        return newest.ConvertAll(file => file.FullName);
    }, cancel);

    /// <summary>
    /// Upright, as the camera was held. None for a file that is no whole picture, or too large a one; what gives a thumbnail fits in full
    /// size too. It waits while other decodings hold the memory that it needs. The texture is the caller's.
    /// </summary>
    /// <param name="cancel">A decoding that has not begun by then gives none.</param>
    public static Task<Texture?> Load(string path, PhotoShape shape, CancellationToken cancel) => Task.Run(async () =>
    {
        try
        {
            if (Inspect(path) is not { } photo || Math.Max(BytesFor(photo, shape), BytesFor(photo, new(PhotoShape.FULL_SIDE))) > MOST_BYTES)
                return null;
            var image = await s_Budget.Run(BytesFor(photo, shape), () => cancel.IsCancellationRequested ? null : Decode(path, photo, shape));
            return image is null ? null : new Texture(image.Width, image.Height, Task.FromResult(image));
        }
        catch (Exception e)
        {
            // whatever a forged file makes the decoder throw
            Log.Info("Photos", $"A picture cannot be decoded: {e.GetType().Name}");
            return null;
        }
    }, CancellationToken.None);

    private static FileStream Open(string path) => new(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);

    private static bool IsPicture(FileInfo found)
    {
        try
        {
            if (found.LinkTarget is not null)
                return false;
            using var file = Open(found.FullName);
            return PhotoFile.Recognize(file) is not null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static PhotoFile? Inspect(string path)
    {
        using var file = Open(path);
        return PhotoFile.Recognize(file) is { } photo && photo.Read(file)
            && photo.Size is { Width: > 0, Height: > 0 } size && (long)size.Width * size.Height <= MOST_PIXELS_IN_FILE ? photo : null;
    }

    /// <summary>The most that <see cref="Decode"/> holds at once, however the camera was held.</summary>
    private static long BytesFor(PhotoFile photo, PhotoShape shape)
    {
        var (width, height) = (photo.Size.Width, photo.Size.Height);
        double scale = photo.CanShrink ? Math.Max(shape.CoarseScaleOf(new(width, height)), shape.CoarseScaleOf(new(height, width))) : 1.0;
        long decoded = (long)((width * scale + 1.0) * (height * scale + 1.0)) * BYTES_PER_PIXEL;
        long result = Math.Min(decoded, (long)shape.LongestSide * shape.LongestSide * BYTES_PER_PIXEL);

        // beside the decoded pixels lies first the decoder, then their halving or the result
        return decoded + Math.Max(photo.DecoderBytes + (long)width * BYTES_PER_COLUMN, Math.Max(decoded / 2, result));
    }

    private static SKImage? Decode(string path, PhotoFile photo, PhotoShape shape)
    {
        SKBitmap? raw = null;
        try
        {
            SKEncodedOrigin origin;
            Vector2 upright;
            using (var file = Open(path))
            using (var codec = photo.OpenDecoder(file))
            {
                // the file may have become another while it waited
                if (codec is null || codec.Info.Size != photo.Size)
                    return null;
                origin = photo.OriginBy(codec);
                var turned = PhotoFile.Upright(photo.Size, origin);
                upright = new(turned.Width, turned.Height);
                var decoded = codec.GetScaledDimensions(shape.CoarseScaleOf(upright));
                using var colours = SKColorSpace.CreateSrgb();
                raw = new SKBitmap(new SKImageInfo(decoded.Width, decoded.Height, SKImageInfo.PlatformColorType,
                    codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul, colours));
                if (codec.GetPixels(raw.Info, raw.GetPixels()) != SKCodecResult.Success)
                    return null;
            }

            // the library's own halvings would stay in its cache, outside the budget
            while (Math.Max(raw.Width, raw.Height) > 2f * shape.ScaleOf(upright) * Math.Max(upright.X, upright.Y))
            {
                using var larger = raw;
                larger.SetImmutable();
                raw = larger.Resize(new SKSizeI((larger.Width + 1) / 2, (larger.Height + 1) / 2), s_Smooth);
            }
            return Shape(raw, origin, upright, shape);
        }
        finally
        {
            raw?.Dispose();
            if (photo.DecoderBytes > BYTES_WORTH_GIVING_BACK)
                Allocator.GiveBackHoles();
        }
    }

    /// <param name="upright">The size of the photo in its file, once it is turned.</param>
    private static SKImage Shape(SKBitmap raw, SKEncodedOrigin origin, Vector2 upright, PhotoShape shape)
    {
        var kept = shape.Cut(upright);
        var size = Vector2.Max(Vector2.One, Vector2.Round(kept * shape.ScaleOf(upright)));
        bool isOpaque = raw.AlphaType == SKAlphaType.Opaque && shape.Rounding == 0f;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        using var corners = new SKRoundRect(SKRect.Create(size.X, size.Y), shape.Rounding * Math.Max(size.X, size.Y));
        surface.Canvas.ClipRoundRect(corners, antialias: true);
        var place = Matrix3x2.CreateScale(1f / raw.Width, 1f / raw.Height) * PhotoFile.TurnBy(origin) * Matrix3x2.CreateScale(upright)
            * Matrix3x2.CreateTranslation((kept - upright) * new Vector2(0.5f, shape.KeptHeight)) * Matrix3x2.CreateScale(size / kept);
        surface.Canvas.SetMatrix(place.ToSkia());

        // the picture then shares the pixels instead of copying them
        raw.SetImmutable();
        using var picture = SKImage.FromBitmap(raw);
        surface.Canvas.DrawImage(picture, 0f, 0f, s_Smooth);
        return surface.Snapshot();
    }
}
