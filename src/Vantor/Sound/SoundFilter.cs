namespace Vantor;

/// <summary>Changes a block of samples in place, the channels in turn. Runs on the sound's own thread.</summary>
public delegate void SoundFilter(Span<float> samples, int channels);

/// <summary>
/// Takes one source's sound through its filter. The mixer's blocks have any length and the filter's all have the same, so
/// the sound comes one such block later. Belongs to the mixer, like a voice.
/// </summary>
internal sealed class FilterLane(SoundFilter filter)
{
    public const int BLOCK_SAMPLES = 2 * 512;

    private float[] m_Input = [];
    private float[] m_Filling = new float[BLOCK_SAMPLES];
    private float[] m_Filtered = new float[BLOCK_SAMPLES];
    private int m_Position;

    public SoundFilter Filter => filter;

    /// <summary>Where the source's voices add their next samples.</summary>
    public Span<float> Input(int length)
    {
        if (m_Input.Length < length)
            m_Input = new float[length];
        return m_Input.AsSpan(0, length);
    }

    /// <summary>Answers what the filter has thrown, if anything. What it has left of such a block is heard.</summary>
    public Exception? AddTo(Span<float> stereo)
    {
        Exception? failure = null;
        var input = Input(stereo.Length);
        for (int i = 0; i < stereo.Length; i++)
        {
            stereo[i] += m_Filtered[m_Position];
            m_Filling[m_Position] = input[i];
            input[i] = 0f;
            if (++m_Position < BLOCK_SAMPLES)
                continue;
            (m_Filling, m_Filtered, m_Position) = (m_Filtered, m_Filling, 0);
            try
            {
                filter(m_Filtered, 2);
            }
            catch (Exception e)
            {
                failure = e;
            }
        }
        return failure;
    }
}
