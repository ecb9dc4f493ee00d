using System.Buffers.Binary;
using SkiaSharp;

namespace Vantor;

/// <summary>Encoded pictures: what is in them, and their pixels ready for drawing.</summary>
internal static class PictureFile
{
    // a file of a few kilobytes can claim gigabytes
    private const long MOST_PIXELS = 4096 * 4096;

    /// <summary>None when the data is no picture. Photos lie as they were held.</summary>
    public static SKSizeI? SizeOf(byte[] data)
    {
        using var copy = SKData.CreateCopy(WithoutPackedTexts(data));
        using var codec = SKCodec.Create(copy);
        if (codec is null)
            return null;
        var size = codec.Info.Size;
        return codec.EncodedOrigin >= SKEncodedOrigin.LeftTop ? new SKSizeI(size.Height, size.Width) : size;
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

    /// <summary>None unless every pixel could be read.</summary>
    public static SKImage? DecodeWhole(byte[] data)
    {
        using var copy = SKData.CreateCopy(WithoutPackedTexts(data));
        using var codec = SKCodec.Create(copy);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MOST_PIXELS)
            return null;
        using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
            return null;

        // the picture then shares the pixels instead of copying them
        pixels.SetImmutable();
        return WithoutNeedlessAlpha(SKImage.FromBitmap(pixels));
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

    /// <summary>Merely to tell a PNG's size, the library unpacks and holds all its comments: up to a thousand, of 8 MB each.</summary>
    public static ReadOnlySpan<byte> WithoutPackedTexts(byte[] data)
    {
        const int SIGNATURE_BYTES = 8, CHUNK_FRAME_BYTES = 12;
        if (data is not [0x89, (byte)'P', (byte)'N', (byte)'G', ..])
            return data;
        MemoryStream? kept = null;
        int from = 0;
        for (int at = SIGNATURE_BYTES, end; at <= data.Length - CHUNK_FRAME_BYTES; at = end)
        {
            end = (int)Math.Min(data.Length, (long)at + CHUNK_FRAME_BYTES + BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(at)));
            var type = data.AsSpan(at + 4, 4);
            if (!type.SequenceEqual("zTXt"u8) && !type.SequenceEqual("iTXt"u8))
                continue;
            (kept ??= new()).Write(data.AsSpan(from..at));
            from = end;
        }
        kept?.Write(data.AsSpan(from));
        return kept?.ToArray() ?? data;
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
