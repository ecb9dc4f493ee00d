/*
 * Gives a film's sound as interleaved floats from any moment on, whether it lies in the film as a
 * Vorbis track or beside it as an MP3 or WAV file. Seek has to come before Read; SoundFeed seeks
 * at the start of each round and lays the values where the answer says. TrackSound decodes as it
 * goes, being itself the source from which NVorbis pulls packets, while SeparateSound decodes the
 * whole file when constructed and then only moves an index.
 */
using NLayer;
using NVorbis;
using NVorbis.Contracts;
using SDL;
using static SDL.SDL3;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Vantor;

/// <summary>A film's sound, to be read from any moment on. For the decoder's thread alone.</summary>
internal abstract class FilmSound
{
    /// <summary>
    /// Checked as it is set, so a file with an absurd rate fails while the sound is constructed,
    /// and SoundFeed can divide by it.
    /// </summary>
    public int Frequency { get; protected init => field = value is >= 1000 and <= 192_000 ? value : throw new InvalidDataException($"Its sound has {value} samples a second."); }

    public int Channels { get; protected init => field = value is >= 1 and <= 8 ? value : throw new InvalidDataException($"Its sound has {value} channels."); }

    /// <summary>Answers where reading really goes on: a little earlier, or later where the sound begins late.</summary>
    public abstract double Seek(double seconds);

    /// <summary>One value a channel, sample after sample. Answers how many values it wrote; 0 at the end.</summary>
    public abstract int Read(float[] values);
}

/// <summary>A Vorbis track of the film itself.</summary>
internal sealed class TrackSound : FilmSound, IPacketProvider
{
    private readonly Stream m_File;
    private readonly FilmFile.Track m_Track;
    private readonly double m_Start;
    private readonly Queue<Packet> m_Waiting = new();
    private byte[][]? m_Headers;
    private StreamDecoder? m_Decoder;
    private int m_NextBlock;

    public TrackSound(Stream file, FilmFile film, FilmFile.Track track)
    {
        (m_File, m_Track, m_Start) = (file, track, film.Start);
        (Frequency, Channels) = (track.Frequency, track.Channels);
    }

    public bool CanSeek => false;
    public int StreamSerial => 0;

    public override double Seek(double seconds)
    {
        // a packet is heard together with the one before it, which itself stays silent
        int first = Math.Max(1, m_Track.IndexAt(seconds + m_Start));
        // Past the last block there is no decoder, so Read answers 0 and SoundFeed fills the round
        // with silence.
        m_Decoder = null;
        if (first >= m_Track.Blocks.Count)
            return seconds;
        // With first at 40, the decoder gets the headers, then blocks 39 and 40. Block 39 only
        // primes the overlap, so what comes out begins at block 40, whose time is the answer.
        m_NextBlock = first - 1;
        m_Waiting.Clear();
        foreach (var header in m_Headers ??= VorbisHeaders.Unpack(BytesOf(m_Track.CodecData)))
            m_Waiting.Enqueue(new(header));
        // The constructor already pulls the headers through this object's packet methods, so they
        // must be queued before it runs.
        m_Decoder = new StreamDecoder(this);
        if (m_Decoder.Channels != Channels)
            throw new InvalidDataException("Its sound is not what its track says.");
        return m_Track.Blocks[first].Seconds - m_Start;
    }

    /// <summary>
    /// The decoder takes only whole samples: with 6 channels, 4096 values are cut to 4092.
    /// </summary>
    public override int Read(float[] values) => m_Decoder?.Read(values, 0, values.Length - values.Length % Channels) ?? 0;

    /// <summary>
    /// Reads a block from the file only when nothing waits; the packet stays queued until
    /// GetNextPacket takes it. Null ends the sound.
    /// </summary>
    public IPacket? PeekNextPacket()
    {
        if (m_Waiting.Count == 0 && m_NextBlock < m_Track.Blocks.Count)
            m_Waiting.Enqueue(new(BytesOf(m_Track.Blocks[m_NextBlock++])));
        return m_Waiting.Count > 0 ? m_Waiting.Peek() : null;
    }

    public IPacket? GetNextPacket() => PeekNextPacket() is null ? null : m_Waiting.Dequeue();

    public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount) => throw new NotSupportedException();

    public long GetGranuleCount() => throw new NotSupportedException();

    private byte[] BytesOf(FilmFile.Block block)
    {
        var bytes = new byte[block.Size];
        block.Read(m_File, ref bytes);
        return bytes;
    }

    private sealed class Packet(byte[] bytes) : DataPacket
    {
        private int m_Next;

        protected override int TotalBits => bytes.Length * 8;

        public override void Reset()
        {
            m_Next = 0;
            base.Reset();
        }

        protected override int ReadNextByte() => m_Next < bytes.Length ? bytes[m_Next++] : -1;
    }
}

/// <summary>An MP3 or WAV file beside the film, told apart by its content and held whole.</summary>
internal sealed class SeparateSound : FilmSound
{
    private readonly short[] m_Samples;
    private int m_Next;

    public SeparateSound(string file)
    {
        var content = File.ReadAllBytes(file);
        (m_Samples, Frequency, Channels) = content.AsSpan().StartsWith("RIFF"u8) ? ReadWav(content) : ReadMp3(content);
    }

    public override double Seek(double seconds)
    {
        // Cut to a whole sample before the channels come in, so reading never starts between them:
        // 1.5 seconds of stereo at 44,100 is index 132,300. From the end on, Read answers 0.
        m_Next = (int)Math.Min((long)(seconds * Frequency) * Channels, m_Samples.Length);
        return seconds;
    }

    public override int Read(float[] values)
    {
        int count = Math.Min(values.Length - values.Length % Channels, m_Samples.Length - m_Next);
        for (int i = 0; i < count; i++)
            values[i] = m_Samples[m_Next++] / (float)short.MaxValue;
        return count;
    }

    private static (short[], int, int) ReadMp3(byte[] content)
    {
        using var mp3 = new MpegFile(new MemoryStream(content));
        var samples = new List<short>();
        var block = new float[4096];
        // Clamped since a decoded value may pass 1, and 1.2 would become 39,320, more than a short
        // holds.
        while (mp3.ReadSamples(block, 0, block.Length) is > 0 and var count)
            samples.AddRange(block.Take(count).Select(value => (short)(Math.Clamp(value, -1f, 1f) * short.MaxValue)));
        return ([.. samples], mp3.SampleRate, mp3.Channels);
    }

    private static unsafe (short[], int, int) ReadWav(byte[] content)
    {
        SDL_AudioSpec found;
        byte* raw = null, converted = null;
        uint rawSize;
        int size;
        try
        {
            fixed (byte* start = content)
            {
                if (!SDL_LoadWAV_IO(SDL_IOFromConstMem((nint)start, (nuint)content.Length), true, &found, &raw, &rawSize))
                    throw new InvalidDataException($"Its sound cannot be read: {SDL_GetError()}");
            }
            // Only the format changes, so the found rate and channels hold for the converted
            // samples too.
            var wanted = found with { format = SDL_AudioFormat.SDL_AUDIO_S16LE };
            if (!SDL_ConvertAudioSamples(&found, raw, (int)rawSize, &wanted, &converted, &size))
                throw new InvalidDataException($"Its sound cannot be read: {SDL_GetError()}");
            // The size counts bytes, two a value; the copy is made before the buffers are freed
            // below.
            return (new Span<short>(converted, size / sizeof(short)).ToArray(), found.freq, found.channels);
        }
        finally
        {
            SDL_free(raw);
            SDL_free(converted);
        }
    }
}
