using SkiaSharp;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Vantor;

/// <summary>A JPEG of one scan is decoded row by row. One of several, such as a progressive one, is held whole, however small it is wanted.</summary>
internal sealed class JpegFile : PhotoFile
{
    private const int BASELINE = 0xC0, EXTENDED = 0xC1, PROGRESSIVE = 0xC2, ARITHMETIC = 0xC9, ARITHMETIC_PROGRESSIVE = 0xCA;
    private const int FIRST_RESTART = 0xD0, START = 0xD8, END = 0xD9, SCAN = 0xDA, FIRST_NOTE = 0xE0;
    private const int BYTES_PER_SAMPLE = 2;
    private const int PIXELS_PER_BLOCK = 64;
    private const long MOST_BYTES = 256L << 20;
    private const int END_OF_FILE = -1;

    private bool m_LacksEnd;

    public override bool Read(Stream file)
    {
        var (kind, frame, isHeldWhole, isDetail) = (0, Array.Empty<byte>(), false, false);
        file.Position = 0;
        for (int part = 0; part < MOST_PARTS; part++)
        {
            int marker = NextMarker(file);
            if (marker is END or END_OF_FILE)
                return isHeldWhole && (marker == END || isDetail) && (kind >= ARITHMETIC || HasABitForEachBlock(file.Position));
            int length = Math.Max(0, (TakeByte(file) << 8 | TakeByte(file)) - 2);
            long next = file.Position + length;
            if (marker is BASELINE or EXTENDED or PROGRESSIVE or ARITHMETIC or ARITHMETIC_PROGRESSIVE && kind == 0)
            {
                (kind, frame) = (marker, Take(file, length));
                Size = new(ReadUInt16BigEndian(frame.AsSpan(3)), ReadUInt16BigEndian(frame.AsSpan(1)));
            }
            else if (marker == SCAN && kind != 0)
            {
                // the colours of all blocks come first; a picture that breaks off behind them is seen whole
                byte[] scan = Take(file, length);
                isDetail = scan[^3] > 0 || scan[^1] >> 4 > 0;
                if (isHeldWhole)
                    continue;
                int colours = frame[5];
                isHeldWhole = kind is PROGRESSIVE or ARITHMETIC_PROGRESSIVE || scan[0] < colours;
                if (!isHeldWhole)
                {
                    file.Position = file.Length - 2;
                    m_LacksEnd = Take(file, 2) is not [0xFF, END];
                    DecoderBytes += m_LacksEnd ? file.Length : 0;
                    return kind >= ARITHMETIC || HasABitForEachBlock(file.Length);
                }
                DecoderBytes += (long)(Pixels * SamplesPerPixel(frame[6..]) * BYTES_PER_SAMPLE);
            }
            else if (marker >= FIRST_NOTE)
            {
                // the decoder keeps a copy of each, and puts some of them together once more
                DecoderBytes += 2 * (length + 64);
            }
            file.Position = next;
        }
        return false;
    }

    public override SKCodec? OpenDecoder(Stream file)
        => file is FileStream onDisk && !m_LacksEnd ? SKCodec.Create(onDisk.Name) : OpenParts(file, [(0, file.Length + MOST_MISSING_BYTES)]);

    // the decoder would fill what is missing with grey, and call that a success
    private bool HasABitForEachBlock(long bytes) => bytes * 8 >= (long)Size.Width * Size.Height / PIXELS_PER_BLOCK;

    /// <param name="colours">Three bytes for each; the second tells how densely it is sampled, across and down.</param>
    private static double SamplesPerPixel(byte[] colours)
    {
        var densities = colours.Chunk(3).Select(colour => (Across: colour[1] >> 4, Down: colour[1] & 15)).ToList();
        return densities.Sum(density => density.Across * density.Down) / (double)Math.Max(1, densities.Max(density => density.Across) * densities.Max(density => density.Down));
    }

    /// <summary>Passes over a scan's data and over rubbish, as the decoder does.</summary>
    private static int NextMarker(Stream file)
    {
        int before = 0;
        for (long left = MOST_BYTES - file.Position; left > 0; left--)
        {
            int value = file.ReadByte();
            if (value < 0)
                return END_OF_FILE;
            if (before == 0xFF && value is >= BASELINE and < 0xFF and not (>= FIRST_RESTART and <= START))
                return value;
            before = value;
        }
        throw new InvalidDataException("No photo is that long.");
    }
}
