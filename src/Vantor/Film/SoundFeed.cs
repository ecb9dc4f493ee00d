namespace Vantor;

/// <summary>
/// Keeps a streamed voice filled with a film's sound, round after round. Each round is cut or filled up to the film's length, so a loop
/// has no gap and never drifts from the picture.
/// </summary>
internal sealed class SoundFeed(FilmSound sound, double filmSeconds, StreamedVoice voice)
{
    private readonly float[] m_Values = new float[4096];
    private long m_Round = -1;

    /// <summary>Where the next sample of the sound belongs, counted as the voice counts.</summary>
    private long m_Place;

    public StreamedVoice Voice => voice;

    /// <summary>Adds a few hundredths of a second at most.</summary>
    public void Feed()
    {
        long written = voice.Written;
        if (m_Round < 0 || written >= EndOf(m_Round))
        {
            m_Round = m_Round < 0 ? (long)(written / (filmSeconds * sound.Frequency)) : m_Round + 1;
            long begin = EndOf(m_Round - 1);
            m_Place = begin + (long)Math.Round(sound.Seek((double)(written - begin) / sound.Frequency) * sound.Frequency);
        }

        long end = Math.Min(EndOf(m_Round), written + m_Values.Length);
        int count = m_Place > written ? 0 : sound.Read(m_Values) / sound.Channels;
        if (count == 0)
        {
            for (long until = m_Place > written ? Math.Min(m_Place, end) : end; written < until; written++)
                voice.Write(0f, 0f);
        }
        for (int i = 0, right = sound.Channels > 1 ? 1 : 0; i < count; i++, m_Place++)
        {
            if (m_Place >= written && m_Place < end)
                voice.Write(m_Values[i * sound.Channels], m_Values[i * sound.Channels + right]);
        }
    }

    private long EndOf(long round) => (long)Math.Ceiling((round + 1) * filmSeconds * sound.Frequency);
}
