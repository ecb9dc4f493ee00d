using System.Text;
using SkiaSharp;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Vantor;

/// <summary>
/// Of a PNG the decoder gets only what makes the picture. It would unpack every text, which turns a megabyte into a gigabyte, and take
/// minutes over one long chunk that it doesn't know.
/// </summary>
internal sealed class PngFile : PhotoFile
{
    private const int SIGNATURE_BYTES = 8;

    // length, name and checksum
    private const int BYTES_AROUND_CHUNK = 12;
    private const int MOST_SMALL_CHUNK_BYTES = 1 << 20;

    // a colour profile is packed too
    private const int MOST_PROFILE_BYTES = 16 << 20;
    private const int ORIENTATION_TAG = 0x112;

    private readonly List<(long Start, long Length)> m_Parts = [(0, SIGNATURE_BYTES)];
    private SKEncodedOrigin m_Origin = SKEncodedOrigin.TopLeft;

    public override bool CanShrink => false;

    public override bool Read(Stream file)
    {
        HashSet<string> wanted = ["IHDR", "PLTE", "tRNS", "sBIT", "iCCP", "sRGB", "gAMA", "cHRM", "cICP", "IEND"];
        long start = SIGNATURE_BYTES, end = file.Length;
        string name = "";
        for (int part = 0; name != "IEND" && start + BYTES_AROUND_CHUNK <= end; part++)
        {
            if (part == MOST_PARTS)
                return false;
            file.Position = start;
            byte[] head = Take(file, 8);
            long length = ReadUInt32BigEndian(head);
            name = Encoding.ASCII.GetString(head, 4, 4);
            if (name == "IDAT" || (length <= MOST_SMALL_CHUNK_BYTES && wanted.Remove(name)))
                m_Parts.Add((start, length + BYTES_AROUND_CHUNK));
            if (name == "IHDR" && start == SIGNATURE_BYTES)
                ReadHeader(Take(file, 13));
            else if (name == "iCCP")
                DecoderBytes += Math.Min(MOST_PROFILE_BYTES, length << 11);
            else if (name == "eXIf")
                m_Origin = OriginIn(Take(file, (int)Math.Min(length, ushort.MaxValue)));
            start += length + BYTES_AROUND_CHUNK;
        }
        DecoderBytes += m_Parts.Sum(part => part.Length);
        return true;
    }

    public override SKCodec? OpenDecoder(Stream file) => OpenParts(file, m_Parts);

    // the decoder looks for it only in the other formats
    public override SKEncodedOrigin OriginBy(SKCodec decoder) => m_Origin;

    private void ReadHeader(byte[] header)
    {
        Size = new(ReadInt32BigEndian(header), ReadInt32BigEndian(header.AsSpan(4)));
        var (depth, isInterlaced) = (header[8], header[12] != 0);
        if (isInterlaced)
            DecoderBytes += Pixels * (depth > 8 ? 8 : 4);
    }

    /// <summary>A damaged note costs no picture: it stays as it is stored.</summary>
    private static SKEncodedOrigin OriginIn(byte[] exif)
    {
        // some programs keep the word that it has before it in a JPEG
        byte[] tiff = exif.AsSpan().StartsWith("Exif\0\0"u8) ? exif[6..] : exif;
        long directory = NumberAt(4, 4);
        for (long entry = directory + 2, left = NumberAt(directory, 2); left > 0; entry += 12, left--)
        {
            if (NumberAt(entry, 2) == ORIENTATION_TAG && NumberAt(entry + 8, 2) is >= 1 and <= 8 and var origin)
                return (SKEncodedOrigin)origin;
        }
        return SKEncodedOrigin.TopLeft;

        long NumberAt(long place, int bytes)
        {
            long number = 0;
            for (int i = 0; i < bytes && place + bytes <= tiff.Length; i++)
                number = number << 8 | tiff[place + (tiff[0] == 'I' ? bytes - 1 - i : i)];
            return number;
        }
    }
}
