using NVorbis;

namespace Vantor;

/// <summary>
/// The samples of a clip. They can be played while a thread is still decoding the rest, which is always far ahead.
/// </summary>
internal sealed class SoundData
{
    private const int BLOCK = 4096;

    private readonly ManualResetEventSlim m_Complete = new();
    private volatile int m_ReadyCount;

    private SoundData(short[] samples, int channels)
    {
        Samples = samples;
        Channels = channels;
    }

    /// <summary>One value a channel, sample after sample.</summary>
    public short[] Samples { get; }

    public int Channels { get; }

    /// <summary>How many samples from the beginning on may be read.</summary>
    public int ReadyCount => m_ReadyCount;

    public static SoundData From(short[] samples, int channels)
    {
        var data = new SoundData(samples, channels);
        data.Finish();
        return data;
    }

    public static SoundData Decode(string name, byte[] ogg, OggFacts facts)
    {
        var data = new SoundData(new short[facts.SampleCount * facts.Channels], facts.Channels);
        Task.Run(() => data.Decode(name, ogg));
        return data;
    }

    public void WaitUntilComplete() => m_Complete.Wait();

    private void Decode(string name, byte[] ogg)
    {
        try
        {
            using var reader = new VorbisReader(new MemoryStream(ogg, writable: false));
            var block = new float[BLOCK * Channels];
            int written = 0;
            while (written < Samples.Length)
            {
                int count = Math.Min(reader.ReadSamples(block, 0, block.Length), Samples.Length - written);
                if (count == 0)
                    break;
                for (int i = 0; i < count; i++)
                    Samples[written + i] = (short)(Math.Clamp(block[i], -1f, 1f) * short.MaxValue);
                written += count;
                m_ReadyCount = written / Channels;
            }
        }
        catch (Exception e)
        {
            // the thread has nobody above it, and the rest of the sound is simply silent
            Log.Error("Sound", $"'{name}' cannot be decoded to its end: {e.Message}");
        }
        Finish();
    }

    private void Finish()
    {
        m_ReadyCount = Samples.Length / Channels;
        m_Complete.Set();
    }
}
