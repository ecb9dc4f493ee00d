/*
 * Walks the chunks of a WebP for its size and for an estimate of the memory that decoding takes.
 * Read hands the first picture chunk to ReadFrame, which has LosslessWebp count the code groups
 * where data is lossless. Read must come before OpenDecoder, which needs the length stored by it.
 */
using System.Text;
using SkiaSharp;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Vantor;

/// <summary>The decoder holds all of a WebP file, and all pixels of what is lossless in it: the picture, or its transparency. Of a moving one it takes the first frame.</summary>
internal sealed class WebpFile : PhotoFile
{
    private const int FRAME_HEAD_BYTES = 16;
    private const int BYTES_PER_CHUNK = 128;

    // four for the pixel, the rest for the small pictures that help to decode it
    private const int BYTES_PER_LOSSLESS_PIXEL = 5;
    /// <summary>
    /// 3,121 groups alone exceed the 64 MiB that PictureFile allows.
    /// </summary>
    private const int BYTES_PER_CODE_GROUP = 21 << 10;
    private const int SIDE_MASK = 0x3FFF;

    private long m_Length;

    public override bool Read(Stream file)
    {
        file.Position = 4;
        DecoderBytes = m_Length = 8L + ReadUInt32LittleEndian(Take(file, 4));
        long start = 12;
        long? alpha = null;
        bool hasFrame = false;
        for (int part = 0; start + 8 <= m_Length; part++)
        {
            if (part == MOST_PARTS)
                return false;
            file.Position = start;
            byte[] head = Take(file, 8);
            string name = Encoding.ASCII.GetString(head, 0, 4);
            // Only the head of a moving picture's frame is stepped over, so the chunks inside it
            // are walked like any others.
            long length = name == "ANMF" ? FRAME_HEAD_BYTES : ReadUInt32LittleEndian(head.AsSpan(4));
            // The sides end at byte 10, but the four-byte read from 7 needs an eleventh.
            if (name == "VP8X" && part == 0 && Take(file, 12) is var canvas)
                Size = new(1 + (ReadInt32LittleEndian(canvas.AsSpan(4)) & 0xFFFFFF), 1 + (ReadInt32LittleEndian(canvas.AsSpan(7)) & 0xFFFFFF));
            else if (name == "ALPH")
                alpha ??= file.Position;
            else if (name is "VP8 " or "VP8L" && !hasFrame)
            {
                hasFrame = true;
                ReadFrame(file, isLossless: name == "VP8L", alpha);
            }
            else if (name is "ICCP" or "EXIF")
                DecoderBytes += length;
            DecoderBytes += BYTES_PER_CHUNK;
            // Chunks are padded to even lengths: 5 bytes of content move the start by 14.
            start += 8 + length + length % 2;
        }
        return hasFrame;
    }

    public override SKCodec? OpenDecoder(Stream file) => OpenParts(file, [(0, m_Length)]);

    private void ReadFrame(Stream file, bool isLossless, long? alpha)
    {
        byte[] head = Take(file, isLossless ? 5 : 10);
        // The five bytes of a lossless head end just where LosslessWebp has to begin.
        int sides = ReadInt32LittleEndian(head.AsSpan(isLossless ? 1 : 6));
        var frame = isLossless ? new SKSizeI(1 + (sides & SIDE_MASK), 1 + (sides >> 14 & SIDE_MASK)) : new(sides & SIDE_MASK, sides >> 16 & SIDE_MASK);
        if (Size.IsEmpty)
            Size = frame;
        if (!isLossless && alpha is { } place)
        {
            DecoderBytes += Pixels;
            file.Position = place;
            // Behind this byte the transparency has no head with sides of its own, so those of the
            // frame serve for it.
            isLossless = (TakeByte(file) & 3) != 0;
        }
        if (isLossless)
            DecoderBytes += Pixels * BYTES_PER_LOSSLESS_PIXEL + (long)new LosslessWebp(file).CountCodeGroups(frame.Width, frame.Height) * BYTES_PER_CODE_GROUP;
    }
}
