using System.Buffers.Binary;
using System.Text;
using NEbml.Core;

namespace Vantor;

/// <summary>
/// Where the pictures and sounds of a Matroska file lie. Nothing that the file says is believed before it is compared with the file's
/// length, and what it says of other files is never read.
/// </summary>
internal sealed class FilmFile
{
    public const int LONGEST_SIDE = 4096;

    /// <summary>Larger pictures are made smaller by conversion: the screen shows no more, and several of them are held at once.</summary>
    public const int LONGEST_SHOWN_SIDE = 2048;

    /// <summary>A file that lacks no more at its end is played: that is some of its index, or one packet of sound.</summary>
    public const int MOST_MISSING_BYTES = 1024;

    /// <summary>What an element is, and its size.</summary>
    private const int LONGEST_HEAD = 12;

    private const int LARGEST_BLOCK = 32 << 20;
    private const int LARGEST_SOUND_BLOCK = 1 << 20;
    private const int LONGEST_TEXT = 256;
    private const int MOST_ELEMENTS = 500_000;
    private const int MOST_TRACKS = 64;
    private const int DEEPEST = 4;
    private const long MILLISECOND = 1_000_000;

    /// <summary>How long the last picture may stand where no sound is left, whatever it says of itself.</summary>
    private const double LONGEST_LAST_PICTURE = 10;

    /// <summary>The most samples that a packet of Vorbis holds.</summary>
    private const double LONGEST_PACKET = 4096;

    private const ulong SEGMENT = 0x18538067, INFO = 0x1549A966, TIME_SCALE = 0x2AD7B1, DURATION = 0x4489;
    private const ulong TRACKS = 0x1654AE6B, TRACK = 0xAE, NUMBER = 0xD7, KIND = 0x83, CODEC = 0x86, CODEC_DATA = 0x63A2, LANGUAGE = 0x22B59C;
    private const ulong VIDEO = 0xE0, WIDTH = 0xB0, HEIGHT = 0xBA, SHOWN_WIDTH = 0x54B0, SHOWN_HEIGHT = 0x54BA, USUAL_DURATION = 0x23E383;
    private const ulong AUDIO = 0xE1, FREQUENCY = 0xB5, CHANNELS = 0x9F;
    private const ulong CLUSTER = 0x1F43B675, CLUSTER_TIME = 0xE7, BLOCK_GROUP = 0xA0, BLOCK = 0xA1, BLOCK_DURATION = 0x9B, SIMPLE_BLOCK = 0xA3;

    private readonly List<Track> m_Tracks = [];
    private readonly byte[] m_Bytes = new byte[LONGEST_TEXT];
    private double m_Duration;
    private long m_ClusterTime;
    private Track? m_BlocksTrack;
    private int m_ElementCount;
    private bool m_IsUnusual;
    private bool m_LacksLittle;

    public FilmFile(Stream file)
    {
        Read(file, file.Length, 0);
        Picture = m_Tracks.Find(track => track.Kind == Track.PICTURE) ?? throw new InvalidDataException("It has no picture.");
        Sounds = m_Tracks.FindAll(track => track.Kind == Track.SOUND);
        if (Picture.Width is < 1 or > LONGEST_SIDE || Picture.Height is < 1 or > LONGEST_SIDE)
            throw new InvalidDataException($"Its picture has {Picture.Width} × {Picture.Height} pixels, and a side may have {LONGEST_SIDE} at most.");
        if (Picture.Blocks.Count == 0)
            throw new InvalidDataException("It has no frames.");

        // a stream claims no length, and no claim makes a film longer than what it holds
        bool claimsLength = m_Duration > 0;
        Seconds = Math.Min(claimsLength ? m_Duration : double.MaxValue, EndOfContent()) - Start;
        IsPlayable = !m_IsUnusual && claimsLength && Seconds >= 0.001
            && Picture is { Codec: "V_MJPEG", Width: <= LONGEST_SHOWN_SIDE, Height: <= LONGEST_SHOWN_SIDE, HasSquarePixels: true }
            && Sounds.TrueForAll(track => track is { Codec: "A_VORBIS", Channels: <= 2 });
        if (IsPlayable)
            CheckBlocks();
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

    private double EndOfContent()
    {
        double last = Picture.Blocks[^1].Seconds;
        double stands = Picture.LastSeconds ?? Picture.UsualSeconds ?? (FrameCount > 1 ? (last - Start) / (FrameCount - 1) : LONGEST_LAST_PICTURE);
        return Sounds.Where(track => track.Blocks.Count > 0 && track.Frequency > 0).Select(track => track.Blocks[^1].Seconds + LONGEST_PACKET / track.Frequency)
            .Append(last + Math.Min(stands, LONGEST_LAST_PICTURE)).Max();
    }

    private void CheckBlocks()
    {
        // out of order they would never come due; far behind the end, a part would pass for the whole film
        var pictures = Picture.Blocks;
        if (pictures.Zip(pictures.Skip(1)).Any(pair => pair.First.Seconds > pair.Second.Seconds) || pictures[^1].Seconds - Start > m_Duration + 1)
            throw new InvalidDataException("The times of its frames are damaged.");
        if (Sounds.Exists(track => track.Blocks.Append(track.CodecData).Any(block => block.Size > LARGEST_SOUND_BLOCK)))
            throw new InvalidDataException("One of its blocks is too large.");
    }

    private void Read(Stream file, long end, int depth)
    {
        while (file.Position < end)
        {
            if (IsCut() && end - file.Position < LONGEST_HEAD)
                return;
            if (++m_ElementCount > MOST_ELEMENTS)
                throw new InvalidDataException("It has too many blocks.");
            ulong id = VInt.Read(file, 4, m_Bytes).EncodedValue;
            var size = VInt.Read(file, 8, m_Bytes);

            // who writes a stream can't go back to fill in a size: the parts simply follow
            if (size.IsReserved && id is SEGMENT or CLUSTER)
            {
                m_IsUnusual = true;
                continue;
            }
            long next = file.Position + (long)size.Value;
            m_LacksLittle |= id == SEGMENT && next > end && next - end <= MOST_MISSING_BYTES;
            if (next - end > (IsCut() ? MOST_MISSING_BYTES : 0))
                throw new InvalidDataException("It is cut off.");
            if (next > end && id is not (SEGMENT or CLUSTER or BLOCK_GROUP))
                return;
            next = Math.Min(next, end);
            if (id == TRACK)
                m_Tracks.Add(m_Tracks.Count < MOST_TRACKS ? new() : throw new InvalidDataException("It has too many tracks."));
            if (id is SEGMENT or INFO or TRACKS or TRACK or VIDEO or AUDIO or CLUSTER or BLOCK_GROUP && depth < DEEPEST)
                Read(file, next, depth + 1);
            else
                ReadValue(file, id, (long)size.Value);
            file.Position = next;
        }

        bool IsCut() => m_LacksLittle && end == file.Length;
    }

    private void ReadValue(Stream file, ulong id, long size)
    {
        switch (id)
        {
            case TIME_SCALE: m_IsUnusual |= Whole() != MILLISECOND; break;
            case DURATION: m_Duration = Real() / 1000; break;
            case NUMBER: m_Tracks[^1].Number = Whole(); break;
            case KIND: m_Tracks[^1].Kind = Whole(); break;
            case CODEC: m_Tracks[^1].Codec = Text(); break;
            case LANGUAGE: m_Tracks[^1].Language = Text(); break;
            case CODEC_DATA: m_Tracks[^1].CodecData = new(0, file.Position, BlockSize(size)); break;
            case USUAL_DURATION: m_Tracks[^1].UsualSeconds = Whole() / 1e9; break;
            case WIDTH: m_Tracks[^1].Width = checked((int)Whole()); break;
            case HEIGHT: m_Tracks[^1].Height = checked((int)Whole()); break;
            case SHOWN_WIDTH: m_Tracks[^1].ShownWidth = Whole(); break;
            case SHOWN_HEIGHT: m_Tracks[^1].ShownHeight = Whole(); break;
            case FREQUENCY: m_Tracks[^1].Frequency = (int)Real(); break;
            case CHANNELS: m_Tracks[^1].Channels = checked((int)Whole()); break;
            case CLUSTER_TIME: m_ClusterTime = checked((long)Whole()); break;
            case BLOCK or SIMPLE_BLOCK: ReadBlock(file, BlockSize(size)); break;
            case BLOCK_DURATION: m_BlocksTrack?.LastSeconds = Whole() / 1000.0; break;
        }

        Span<byte> Bytes(int most)
        {
            var bytes = size <= most ? m_Bytes.AsSpan(0, (int)size) : throw new InvalidDataException("Its headers are damaged.");
            file.ReadExactly(bytes);
            return bytes;
        }

        ulong Whole()
        {
            ulong value = 0;
            foreach (byte part in Bytes(8))
                value = value << 8 | part;
            return value;
        }

        double Real() => size == 4 ? BitConverter.UInt32BitsToSingle((uint)Whole()) : BitConverter.UInt64BitsToDouble(Whole());

        string Text() => Encoding.ASCII.GetString(Bytes(LONGEST_TEXT)).Split('\0')[0];
    }

    // its track, its time from the cluster's, and flags that tell whether several packets share it
    private void ReadBlock(Stream file, int size)
    {
        const int HEAD = 4, LACED = 0x06;
        if (size < HEAD)
            throw new InvalidDataException("Its blocks are damaged.");
        file.ReadExactly(m_Bytes, 0, HEAD);
        m_IsUnusual |= (m_Bytes[3] & LACED) != 0 || m_Bytes[0] < 0x80;
        double seconds = (m_ClusterTime + BinaryPrimitives.ReadInt16BigEndian(m_Bytes.AsSpan(1))) / 1000.0;
        m_BlocksTrack = m_Tracks.Find(track => track.Number == (m_Bytes[0] & 0x7Fu));
        m_BlocksTrack?.Blocks.Add(new(seconds, file.Position, size - HEAD));
        m_BlocksTrack?.LastSeconds = null;
    }

    private static int BlockSize(long size) => size <= LARGEST_BLOCK ? (int)size : throw new InvalidDataException("One of its blocks is too large.");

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
        public double? ShownWidth { get; set; }
        public double? ShownHeight { get; set; }
        public int Frequency { get; set; }
        public int Channels { get; set; } = 1;
        public List<Block> Blocks { get; } = [];

        /// <summary>How long a block lasts, and how long the last one does, where the file tells.</summary>
        public double? UsualSeconds { get; set; }
        public double? LastSeconds { get; set; }

        /// <summary>As far as the eye can tell.</summary>
        public bool HasSquarePixels => Math.Abs((ShownWidth ?? Width) / (ShownHeight ?? Height) * Height / Width - 1) < 0.01;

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
