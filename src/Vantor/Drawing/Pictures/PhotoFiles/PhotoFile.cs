using SkiaSharp;

namespace Vantor;

/// <summary>
/// What a file says of itself, read before any decoder sees it: decoders believe a file, and don't tell beforehand what they will take.
/// Reading it needs next to no memory, whatever it holds.
/// </summary>
internal abstract class PhotoFile
{
    /// <summary>Chunks or segments. No program writes that many, and each costs time and a little memory.</summary>
    protected const int MOST_PARTS = 100_000;

    /// <summary>
    /// So many may be missing at a file's end, as where a program has left out a JPEG's end marker; zeros take their place. A decoder looks no
    /// further ahead, so they complete no picture that is cut off earlier.
    /// </summary>
    protected const int MOST_MISSING_BYTES = 8;

    /// <summary>As it is stored.</summary>
    public SKSizeI Size { get; protected set; }

    /// <summary>The most that the decoder holds beside the pixels that it hands out, in bytes.</summary>
    public long DecoderBytes { get; protected set; }

    /// <summary>Whether the decoder can hand out some eighths of its size instead of the whole.</summary>
    public virtual bool CanShrink => true;

    /// <summary>With the margin to which decoders round its sides up.</summary>
    protected long Pixels => (Size.Width + 32L) * (Size.Height + 32L);

    /// <summary>None unless it begins like a JPEG, PNG or WebP. Nothing more is read yet.</summary>
    public static PhotoFile? Recognize(Stream file)
    {
        Span<byte> head = stackalloc byte[12];
        file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        if (head is [0xFF, 0xD8, 0xFF, ..])
            return new JpegFile();
        if (head[0] == 0x89 && head[1..].StartsWith("PNG"u8))
            return new PngFile();
        return head.StartsWith("RIFF"u8) && head.EndsWith("WEBP"u8) ? new WebpFile() : null;
    }

    /// <summary>False, or an exception, when it is cut off or forged.</summary>
    public abstract bool Read(Stream file);

    public abstract SKCodec? OpenDecoder(Stream file);

    /// <summary>How the camera was held.</summary>
    public virtual SKEncodedOrigin OriginBy(SKCodec decoder) => decoder.EncodedOrigin;

    /// <summary>From the picture as it is stored to the upright one, both from 0 to 1 across and down.</summary>
    public static Matrix3x2 TurnBy(SKEncodedOrigin origin) => origin switch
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

    public static SKSizeI Upright(SKSizeI size, SKEncodedOrigin origin) => origin >= SKEncodedOrigin.LeftTop ? new(size.Height, size.Width) : size;

    protected static byte[] Take(Stream file, int count)
    {
        var bytes = new byte[count];
        file.ReadExactly(bytes);
        return bytes;
    }

    internal static int TakeByte(Stream file) => file.ReadByte() is >= 0 and var value ? value : throw new EndOfStreamException();

    /// <summary>A decoder that sees only these parts of the file. Their length counts among its bytes.</summary>
    protected static SKCodec? OpenParts(Stream file, List<(long Start, long Length)> parts)
    {
        using var data = SKData.Create(parts.Sum(part => part.Length));
        var rest = data.Span;
        foreach (var (start, length) in parts)
        {
            file.Position = start;
            int missing = (int)length - file.ReadAtLeast(rest[..(int)length], (int)length, throwOnEndOfStream: false);
            if (missing > MOST_MISSING_BYTES)
                throw new EndOfStreamException();
            rest.Slice((int)length - missing, missing).Clear();
            rest = rest[(int)length..];
        }
        return SKCodec.Create(data);
    }
}
