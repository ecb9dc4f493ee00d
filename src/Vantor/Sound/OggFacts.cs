using System.Buffers.Binary;

namespace Vantor;

/// <summary>
/// What an Ogg Vorbis file says of itself on its first and last page. Setting up a decoder for this takes
/// milliseconds, and a menu loads dozens of sounds at once.
/// </summary>
internal readonly record struct OggFacts(int Channels, int Frequency, int SampleCount)
{
    private const int FIRST_PACKET = 28;

    public static OggFacts Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < FIRST_PACKET + 30 || !file.StartsWith("OggS"u8) || !file[FIRST_PACKET..].StartsWith("\u0001vorbis"u8))
            throw new InvalidDataException("This is no Ogg Vorbis file.");
        int channels = file[FIRST_PACKET + 11];
        int frequency = BinaryPrimitives.ReadInt32LittleEndian(file[(FIRST_PACKET + 12)..]);
        int lastPage = file.LastIndexOf("OggS"u8);
        long samples = lastPage + 14 <= file.Length ? BinaryPrimitives.ReadInt64LittleEndian(file[(lastPage + 6)..]) : 0;
        if (channels == 0 || frequency <= 0 || samples <= 0 || samples * channels > Array.MaxLength)
            throw new InvalidDataException("The Ogg Vorbis file is damaged.");
        return new(channels, frequency, (int)samples);
    }
}
