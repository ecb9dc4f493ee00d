using System.Buffers.Binary;
using System.Text;

namespace Vantor;

/// <summary>What an .mp4 or .mov file tells of itself: a tree of boxes, each with its size and a name of four letters.</summary>
internal sealed class Mp4Facts
{
    private const int MOST_BOXES = 10_000;
    private const int DEEPEST = 5;

    private static readonly string[] s_FirstBoxes = ["ftyp", "moov", "mdat", "wide", "free", "skip"];

    private readonly byte[] m_Bytes = new byte[48];
    private int m_BoxCount;
    private FilmTrack m_Track;
    private bool m_IsSound;

    public Mp4Facts(Stream file) => Read(file, file.Length, 0);

    /// <summary>0 where it was written in fragments.</summary>
    public double Seconds { get; private set; }

    public List<FilmTrack> Sounds { get; } = [];

    public static bool IsMp4(ReadOnlySpan<byte> head) => head.Length >= 8 && s_FirstBoxes.Contains(Encoding.ASCII.GetString(head[4..8]));

    private void Read(Stream file, long end, int depth)
    {
        while (end - file.Position >= 8 && ++m_BoxCount <= MOST_BOXES)
        {
            long start = file.Position;
            file.ReadExactly(m_Bytes, 0, 8);
            string name = Encoding.ASCII.GetString(m_Bytes, 4, 4);
            long size = Number(0, 4);
            if (size == 1)
            {
                file.ReadExactly(m_Bytes, 0, 8);
                size = Number(0, 8);
            }
            else if (size == 0)
                size = end - start;
            if (size < file.Position - start || size > end - start)
            {
                // some cameras append notes of their own that are no boxes
                if (name is "moov" or "moof" || (name == "mdat" && size - (end - start) is < 0 or > FilmFile.MOST_MISSING_BYTES))
                    throw new InvalidDataException("It is cut off.");
                return;
            }

            if (name is "moov" or "trak" or "mdia" or "minf" or "stbl" && depth < DEEPEST)
                Read(file, start + size, depth + 1);
            else
            {
                Array.Clear(m_Bytes);
                file.ReadExactly(m_Bytes, 0, (int)Math.Min(m_Bytes.Length, start + size - file.Position));
                Take(name);
            }
            file.Position = start + size;
        }
    }

    private void Take(string name)
    {
        // both headers: a version, two dates, ticks a second, the length in ticks. In version 1 dates and length are twice as wide.
        int width = m_Bytes[0] == 1 ? 8 : 4, ticksAt = 4 + 2 * width;
        switch (name)
        {
            case "mvhd" when Number(ticksAt, 4) is > 0 and var ticks:
                Seconds = Math.Max(0, (double)Number(ticksAt + 4, width) / ticks);
                break;
            case "mdhd":
                (m_Track, m_IsSound) = (new(LanguageOf((int)Number(ticksAt + 4 + width, 2)), (int)Number(ticksAt, 4), 0), false);
                break;
            case "hdlr":
                m_IsSound |= m_Bytes.AsSpan(8).StartsWith("soun"u8);
                break;
            case "stsd" when m_IsSound:
                Sounds.Add(m_Track with { Channels = (int)Number(32, 2) });
                break;
        }
    }

    private long Number(int at, int width) => width switch
    {
        2 => BinaryPrimitives.ReadUInt16BigEndian(m_Bytes.AsSpan(at)),
        4 => BinaryPrimitives.ReadUInt32BigEndian(m_Bytes.AsSpan(at)),
        _ => BinaryPrimitives.ReadInt64BigEndian(m_Bytes.AsSpan(at)),
    };

    // three letters of five bits each; a .mov file numbers the languages instead, and these are the game's
    private static string LanguageOf(int code) => code switch
    {
        0 => "eng",
        1 => "fre",
        2 => "ger",
        3 => "ita",
        4 => "dut",
        6 => "spa",
        8 => "por",
        11 => "jpn",
        19 or 33 => "chi",
        23 => "kor",
        25 => "pol",
        32 => "rus",
        < 0x400 or >= 0x7FFF => "und",
        _ => new([(char)(0x60 + (code >> 10)), (char)(0x60 + (code >> 5 & 31)), (char)(0x60 + (code & 31))]),
    };
}
