using System.IO.Compression;
using System.IO.Hashing;
using System.Text;

namespace Game;

/// <summary>Small files of one colour that cost a decoder as much as any of their size can. The bench uses them too.</summary>
internal static class CostlyPhotos
{
    /// <param name="isProgressive">Otherwise each colour has a scan of its own.</param>
    /// <param name="brightness">How densely it is sampled: 0x11 like the colours, 0x22 as most cameras do.</param>
    /// <param name="mostScanBytes">Too few, and it only claims its size.</param>
    public static byte[] Jpeg(int width, int height, bool isProgressive = true, byte brightness = 0x11, int mostScanBytes = int.MaxValue)
    {
        // each table has one code, a single bit: no change, and the end of a block
        byte[] table = [1, .. new byte[16]], blocks = new byte[Math.Min(mostScanBytes, (width / 8 + 2) * (height / 8 + 2) / 2)];
        byte[] scans = isProgressive ? [.. Segment(0xDA, [3, 1, 0, 2, 0, 3, 0, 0, 0, 0]), .. blocks] : [.. Scan(1), .. Scan(2), .. Scan(3)];
        return
        [
            0xFF, 0xD8, .. Segment(0xDB, [0, .. Enumerable.Repeat((byte)1, 64)]), .. Segment(0xC4, [0x00, .. table, 0x10, .. table]),
            .. Segment(isProgressive ? 0xC2 : 0xC0, [8, .. Big(height)[2..], .. Big(width)[2..], 3, 1, brightness, 0, 2, 0x11, 0, 3, 0x11, 0]), .. scans, 0xFF, 0xD9,
        ];

        byte[] Scan(byte colour) => [.. Segment(0xDA, [1, colour, 0, 0, 63, 0]), .. blocks];
    }

    public static byte[] Segment(int marker, byte[] content) => [0xFF, (byte)marker, .. Big(content.Length + 2)[2..], .. content];

    /// <summary>Interlaced, with alpha.</summary>
    /// <param name="notes">Chunks that come before its pixels.</param>
    public static byte[] Png(int side, byte depth, params IEnumerable<byte[]> notes) =>
    [
        0x89, .. "PNG\r\n\x1A\n"u8, .. Chunk("IHDR", [.. Big(side), .. Big(side), depth, 6, 0, 0, 1]), .. notes.SelectMany(note => note),
        .. Chunk("IDAT", Packed(side * (side * depth / 2L + 2), 0)), .. Chunk("IEND", []),
    ];

    public static byte[] Chunk(string name, byte[] content)
    {
        byte[] named = [.. Encoding.ASCII.GetBytes(name), .. content];
        return [.. Big(content.Length), .. named, .. Big((int)Crc32.HashToUInt32(named))];
    }

    /// <summary>So many times the same byte, as a PNG packs them.</summary>
    public static byte[] Packed(long count, byte value)
    {
        using var packed = new MemoryStream();
        using (var packer = new ZLibStream(packed, CompressionLevel.Optimal))
        {
            byte[] some = [.. Enumerable.Repeat(value, 1 << 16)];
            for (; count > 0; count -= some.Length)
                packer.Write(some, 0, (int)Math.Min(count, some.Length));
        }
        return packed.ToArray();
    }

    /// <summary>Lossless. The blocks of 4 × 4 pixels take turns among the groups of prefix codes, if there are several.</summary>
    public static byte[] Webp(int side, int codeGroups = 1)
    {
        var bits = new List<bool>();
        Put((0x2F, 8), (side - 1, 14), (side - 1, 14), (0, 6), (codeGroups > 1 ? 1 : 0, 1));
        if (codeGroups > 1)
        {
            // green and red take eight bits each, the highest first
            Put((0, 4));
            for (int colour = 0; colour < 2; colour++)
                Put((0, 1), (8, 4), (0, 30), (8, 6), (1, 1), (3, 3), (254, 8));
            PutCodesOfOneSymbol(3);
            for (int block = 0; block < side / 4 * (side / 4); block++)
                bits.AddRange(Enumerable.Range(0, 16).Select(bit => (block % codeGroups >> (bit ^ 7) & 1) == 1));
        }
        PutCodesOfOneSymbol(5 * codeGroups);
        Put((0, 16), (0, 16 - bits.Count % 16));
        byte[] stream = [.. bits.Chunk(8).Select(eight => (byte)eight.Select((bit, place) => bit ? 1 << place : 0).Sum())];
        return [.. "RIFF"u8, .. Big(stream.Length + 12).Reverse(), .. "WEBPVP8L"u8, .. Big(stream.Length).Reverse(), .. stream];

        void Put(params (int Value, int Bits)[] numbers) => bits.AddRange(numbers.SelectMany(number => Enumerable.Range(0, number.Bits).Select(bit => (number.Value >> bit & 1) == 1)));

        void PutCodesOfOneSymbol(int count) => Put([.. Enumerable.Repeat((1, 4), count)]);
    }

    private static byte[] Big(int number) => [(byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number];
}
