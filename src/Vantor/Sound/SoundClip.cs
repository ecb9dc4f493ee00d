namespace Vantor;

/// <summary>A sound that can be played by any number of sources at once.</summary>
public sealed class SoundClip : Asset
{
    private const float LONG_SECONDS = 15f;

    private readonly byte[] m_Ogg;
    private readonly OggFacts m_Facts;
    private readonly WeakReference<SoundData> m_WhilePlayed = new(null!);
    private SoundData? m_Data;

    /// <summary>Takes the content of an Ogg Vorbis file; throws <see cref="InvalidDataException"/> when it is none.</summary>
    public SoundClip(string name, byte[] ogg)
    {
        Name = name;
        m_Ogg = ogg;
        m_Facts = OggFacts.Read(ogg);
    }

    /// <summary>A sound made by code: values from -1 to 1, one a channel, sample after sample.</summary>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels, int frequency)
    {
        Name = name;
        m_Ogg = [];
        m_Facts = new(channels, frequency, samples.Length / channels);
        var data = new short[m_Facts.SampleCount * channels];
        for (int i = 0; i < data.Length; i++)
            data[i] = (short)(Math.Clamp(samples[i], -1f, 1f) * short.MaxValue);
        m_Data = SoundData.From(data, channels);
    }

    public float Seconds => (float)SampleCount / Frequency;

    /// <summary>Samples a second.</summary>
    public int Frequency => m_Facts.Frequency;

    public int Channels => m_Facts.Channels;

    /// <summary>In each channel.</summary>
    public int SampleCount => m_Facts.SampleCount;

    /// <summary>
    /// Starts decoding when it has not begun yet. A short clip keeps its samples, since it will be heard again soon;
    /// a long one, 9 MB a minute, only while somebody plays it.
    /// </summary>
    internal SoundData GetData()
    {
        if (m_Data is not null)
            return m_Data;
        if (m_WhilePlayed.TryGetTarget(out var data))
            return data;
        data = SoundData.Decode(Name, m_Ogg, m_Facts);
        if (Seconds > LONG_SECONDS)
            m_WhilePlayed.SetTarget(data);
        else
            m_Data = data;
        return data;
    }
}
