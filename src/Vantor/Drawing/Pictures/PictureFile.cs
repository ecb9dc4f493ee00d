using SkiaSharp;

namespace Vantor;

/// <summary>Encoded pictures: what is in them, and their pixels ready for drawing.</summary>
internal static class PictureFile
{
    // a file of a few kilobytes can claim gigabytes
    public const int MOST_PIXELS = 4096 * 4096;
    private const long MOST_DECODER_BYTES = 64 << 20;

    private static ReadOnlySpan<byte> PngEnd => [(byte)'I', (byte)'E', (byte)'N', (byte)'D', 0xAE, 0x42, 0x60, 0x82];

    /// <summary>Whether nothing is cut off. Nothing is decoded.</summary>
    public static bool EndsLikePng(ReadOnlySpan<byte> data) => data.EndsWith(PngEnd);

    /// <summary>None when the data is no picture. Photos lie as they were held.</summary>
    public static SKSizeI? SizeOf(byte[] data)
    {
        using var copy = SKData.CreateCopy(data);
        using var codec = SKCodec.Create(copy);
        return codec is null ? null : PhotoFile.Upright(codec.Info.Size, codec.EncodedOrigin);
    }

    /// <summary>Damaged parts stay empty. On any thread.</summary>
    public static SKImage Decode(byte[] data)
    {
        // decoded here and for good: the library's own pictures would be decoded again whenever its cache is full
        using var lazy = SKImage.FromEncodedData(data);
        var image = lazy?.ToRasterImage(true);
        if (image?.ColorType == SKImageInfo.PlatformColorType)
            return WithoutNeedlessAlpha(image);

        // other formats, such as grey ones, draw slowly
        using var surface = SKSurface.Create(new SKImageInfo(lazy?.Width ?? 1, lazy?.Height ?? 1));
        if (image is not null)
            surface.Canvas.DrawImage(image, 0f, 0f, Texture.Smooth);
        else
            Log.Warning("Drawing", "A damaged picture stays empty.");
        image?.Dispose();
        return surface.Snapshot();
    }

    /// <summary>One of many that come in one size, into memory that is used for each of them. False when it is damaged, or no such JPEG.</summary>
    public static bool DecodeJpeg(SKData jpeg, in SKImageInfo info, nint pixels)
    {
        // merely opening a forged picture of another format can take gigabytes
        using var codec = jpeg.Span is [0xFF, 0xD8, ..] ? SKCodec.Create(jpeg) : null;
        return codec is { EncodedFormat: SKEncodedImageFormat.Jpeg } && codec.Info.Size == info.Size && codec.GetPixels(info, pixels) == SKCodecResult.Success;
    }

    /// <summary>A picture of the content. On any thread.</summary>
    /// <exception cref="InvalidDataException">Not every pixel can be read.</exception>
    public static SKImage Read(string file) => DecodeWhole(File.ReadAllBytes(file)) ?? throw new InvalidDataException($"{file} is damaged.");

    /// <summary>Upright. None unless every pixel could be read.</summary>
    public static SKImage? DecodeWhole(byte[] data, int mostPixels = MOST_PIXELS)
    {
        using var codec = OpenWithinLimits(data, mostPixels, out var origin);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > mostPixels)
            return null;
        using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
            return null;

        // the picture then shares the pixels instead of copying them
        pixels.SetImmutable();
        return WithoutNeedlessAlpha(Turn(SKImage.FromBitmap(pixels), origin));
    }

    /// <summary>The image itself where it fits; else a smaller one of the same shape takes its place.</summary>
    public static SKImage Shrink(SKImage image, int longestSide)
    {
        float scale = (float)longestSide / Math.Max(image.Width, image.Height);
        if (scale >= 1f)
            return image;
        using var large = image;
        using var pixels = new SKBitmap(image.Info.WithSize(Scaled(image.Width), Scaled(image.Height)));
        using var target = pixels.PeekPixels();
        image.ScalePixels(target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);

        int Scaled(int side) => Math.Max(1, (int)MathF.Round(side * scale));
    }

    private static SKCodec? OpenWithinLimits(byte[] data, long mostPixels, out SKEncodedOrigin origin)
    {
        origin = SKEncodedOrigin.TopLeft;
        try
        {
            using var file = new MemoryStream(data, writable: false);
            if (PhotoFile.Recognize(file) is not { } photo || !photo.Read(file) || photo.DecoderBytes > MOST_DECODER_BYTES
                || (long)photo.Size.Width * photo.Size.Height > mostPixels || photo.OpenDecoder(file) is not { } codec)
                return null;
            origin = photo.OriginBy(codec);
            return codec;
        }
        catch (Exception e)
        {
            // whatever a forged file makes its reader throw
            Log.Debug("Drawing", $"A picture cannot be read: {e.GetType().Name}");
            return null;
        }
    }

    /// <summary>The image itself where it stands upright; else another takes its place.</summary>
    private static SKImage Turn(SKImage image, SKEncodedOrigin origin)
    {
        if (origin == SKEncodedOrigin.TopLeft)
            return image;
        using var stored = image;
        var size = PhotoFile.Upright(image.Info.Size, origin);
        using var surface = SKSurface.Create(image.Info.WithSize(size));
        surface.Canvas.SetMatrix((Matrix3x2.CreateScale(1f / image.Width, 1f / image.Height) * PhotoFile.TurnBy(origin) * Matrix3x2.CreateScale(size.Width, size.Height)).ToSkia());
        surface.Canvas.DrawImage(image, 0f, 0f, SKSamplingOptions.Default);
        return surface.Snapshot();
    }

    // most backgrounds were saved with an alpha that is full everywhere; without it they need no blending
    private static SKImage WithoutNeedlessAlpha(SKImage image)
    {
        using var pixels = image.PeekPixels();
        if (image.AlphaType == SKAlphaType.Opaque || !pixels.ComputeIsOpaque())
            return image;
        using var solid = pixels.WithAlphaType(SKAlphaType.Opaque);
        var copy = SKImage.FromPixelCopy(solid);
        image.Dispose();
        return copy;
    }
}
