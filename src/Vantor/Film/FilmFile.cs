using System.Buffers.Binary;
using NEbml.Core;

namespace Vantor;

/// <summary>
/// Where the pictures and sounds of a Matroska file lie. Nothing that the file says is believed before it is compared with the file's
/// length, and what it says of other files is never read.
/// </summary>
internal sealed class FilmFile
{
    public const int LONGEST_SIDE = 4096;

    private const int LARGEST_BLOCK = 32 << 20;
    private const int MOST_BLOCKS = 2_000_000;
    private const int MOST_TRACKS = 64;
    private const int DEEPEST = 4;
    private const ulong MILLISECOND = 1_000_000;

    private const ulong SEGMENT = 0x18538067, INFO = 0x1549A966, TIME_SCALE = 0x2AD7B1, DURATION = 0x4489;
    private const ulong TRACKS = 0x1654AE6B, TRACK = 0xAE, NUMBER = 0xD7, KIND = 0x83, CODEC = 0x86, CODEC_DATA = 0x63A2, LANGUAGE = 0x22B59C;
    private const ulong VIDEO = 0xE0, WIDTH = 0xB0, HEIGHT = 0xBA, AUDIO = 0xE1, FREQUENCY = 0xB5, CHANNELS = 0x9F;
    private const ulong CLUSTER = 0x1F43B675, CLUSTER_TIME = 0xE7, BLOCK_GROUP = 0xA0, BLOCK = 0xA1, SIMPLE_BLOCK = 0xA3;

    private readonly List<Track> m_Tracks = [];
    private double m_Duration;
    private long m_ClusterTime;
    private int m_BlockCount;
    private bool m_IsUnusual;

    public FilmFile(Stream file)
    {
        Read(new EbmlReader(file), file, 0);
        Picture = m_Tracks.Find(track => track.Kind == Track.PICTURE) ?? throw new InvalidDataException("It has no picture.");
        Sounds = m_Tracks.FindAll(track => track.Kind == Track.SOUND);
        if (Picture.Width is < 1 or > LONGEST_SIDE || Picture.Height is < 1 or > LONGEST_SIDE)
            throw new InvalidDataException($"Its picture has {Picture.Width} × {Picture.Height} pixels, and a side may have {LONGEST_SIDE} at most.");
        if (Picture.Blocks.Count == 0)
            throw new InvalidDataException("It has no frames.");
        Seconds = m_Duration - Start;
        IsPlayable = !m_IsUnusual && Seconds >= 0.001 && double.IsFinite(Seconds) && Picture.Codec == "V_MJPEG" && Sounds.TrueForAll(track => track.Codec == "A_VORBIS");
    }

    public Track Picture { get; }
    public List<Track> Sounds { get; }
    public double Seconds { get; }

    /// <summary>False: it must be converted first.</summary>
    public bool IsPlayable { get; }

    /// <summary>The first picture's time in the file. Encoders push it back a little, to make room for the sound's run-up.</summary>
    public double Start => Picture.Blocks[0].Seconds;

    public int FrameCount => Picture.Blocks.Count;

    public static bool IsMatroska(ReadOnlySpan<byte> head) => head is [0x1A, 0x45, 0xDF, 0xA3, ..];

    /// <summary>The frame that is seen at a time. Beyond the end both count on, as if the film were repeated.</summary>
    public long FrameAt(double seconds)
    {
        long round = (long)(seconds / Seconds);
        return round * FrameCount + Picture.IndexAt(seconds - round * Seconds + Start);
    }

    public double TimeOf(long frame) => frame / FrameCount * Seconds + Picture.Blocks[(int)(frame % FrameCount)].Seconds - Start;

    private void Read(EbmlReader reader, Stream file, int depth)
    {
        while (reader.ReadNext())
        {
            if (reader.ElementSize < 0 || reader.ElementSize > file.Length - file.Position)
                throw new InvalidDataException("It is cut off.");
            ulong id = reader.ElementId.EncodedValue;
            if (id == TRACK)
                m_Tracks.Add(m_Tracks.Count < MOST_TRACKS ? new() : throw new InvalidDataException("It has too many tracks."));
            if (id is SEGMENT or INFO or TRACKS or TRACK or VIDEO or AUDIO or CLUSTER or BLOCK_GROUP && depth < DEEPEST)
            {
                reader.EnterContainer();
                Read(reader, file, depth + 1);
                reader.LeaveContainer();
            }
            else
                ReadValue(reader, file, id);
        }
    }

    private void ReadValue(EbmlReader reader, Stream file, ulong id)
    {
        switch (id)
        {
            case TIME_SCALE: m_IsUnusual |= reader.ReadUInt() != MILLISECOND; break;
            case DURATION: m_Duration = reader.ReadFloat() / 1000; break;
            case NUMBER: m_Tracks[^1].Number = reader.ReadUInt(); break;
            case KIND: m_Tracks[^1].Kind = reader.ReadUInt(); break;
            case CODEC: m_Tracks[^1].Codec = reader.ReadAscii(); break;
            case LANGUAGE: m_Tracks[^1].Language = reader.ReadAscii(); break;
            case CODEC_DATA: m_Tracks[^1].CodecData = new(0, file.Position, SizeOf(reader)); break;
            case WIDTH: m_Tracks[^1].Width = checked((int)reader.ReadUInt()); break;
            case HEIGHT: m_Tracks[^1].Height = checked((int)reader.ReadUInt()); break;
            case FREQUENCY: m_Tracks[^1].Frequency = (int)reader.ReadFloat(); break;
            case CHANNELS: m_Tracks[^1].Channels = checked((int)reader.ReadUInt()); break;
            case CLUSTER_TIME: m_ClusterTime = checked((long)reader.ReadUInt()); break;
            case BLOCK or SIMPLE_BLOCK: ReadBlock(reader, file); break;
        }
    }

    // its track, its time from the cluster's, and flags that tell whether several packets share it
    private void ReadBlock(EbmlReader reader, Stream file)
    {
        const int HEAD = 4, LACED = 0x06;
        var head = new byte[HEAD];
        int size = SizeOf(reader) - HEAD;
        if (size < 0 || reader.ReadBinary(head, 0, HEAD) != HEAD || ++m_BlockCount > MOST_BLOCKS)
            throw new InvalidDataException("Its blocks are damaged.");
        m_IsUnusual |= (head[3] & LACED) != 0 || head[0] < 0x80;
        double seconds = (m_ClusterTime + BinaryPrimitives.ReadInt16BigEndian(head.AsSpan(1))) / 1000.0;
        m_Tracks.Find(track => track.Number == (head[0] & 0x7Fu))?.Blocks.Add(new(seconds, file.Position, size));
    }

    private static int SizeOf(EbmlReader reader)
        => reader.ElementSize <= LARGEST_BLOCK ? (int)reader.ElementSize : throw new InvalidDataException("One of its blocks is too large.");

    /// <summary>One picture, or one packet of sound.</summary>
    public readonly record struct Block(double Seconds, long Position, int Size)
    {
        /// <param name="buffer">Replaced when it is too small.</param>
        public Span<byte> Read(Stream file, ref byte[] buffer)
        {
            if (buffer.Length < Size)
                buffer = new byte[Size + Size / 2];
            file.Position = Position;
            file.ReadExactly(buffer, 0, Size);
            return buffer.AsSpan(0, Size);
        }
    }

    public sealed class Track
    {
        public const ulong PICTURE = 1, SOUND = 2;

        public ulong Number { get; set; }
        public ulong Kind { get; set; }
        public string Codec { get; set; } = "";
        public string Language { get; set; } = "eng";
        public Block CodecData { get; set; }
        public int Width { get; set; }
        public int Height { get; set; }
        public int Frequency { get; set; }
        public int Channels { get; set; } = 1;
        public List<Block> Blocks { get; } = [];

        /// <summary>The last block that has begun by then, else the first.</summary>
        public int IndexAt(double seconds)
        {
            // times are whole milliseconds, and no rounding may put one of them into the future
            seconds += 1e-6;
            int low = 0;
            for (int high = Blocks.Count - 1; low < high;)
            {
                int middle = (low + high + 1) / 2;
                (low, high) = Blocks[middle].Seconds <= seconds ? (middle, high) : (low, middle - 1);
            }
            return low;
        }
    }
}
