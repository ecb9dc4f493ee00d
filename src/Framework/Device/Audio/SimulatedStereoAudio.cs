namespace Framework;

/// <summary>Widens the sound of its object's source: the right ear hears it one block later than the left.</summary>
public sealed class SimulatedStereoAudio : Component
{
    [Authored] private volatile bool m_IsEnabled = true;

    private SoundSource? m_Source;
    private float[]? m_Buffer;

    /// <summary>Counts from the next block on.</summary>
    public bool IsEnabled
    {
        get => m_IsEnabled;
        set => m_IsEnabled = value;
    }

    protected override void OnEnable()
    {
        m_Source = Get<SoundSource>();
        m_Source?.Filter = OnAudioFilterRead;
    }

    protected override void OnDisable() => m_Source?.Filter = null;

    internal void OnAudioFilterRead(Span<float> samples, int channels)
    {
        if (!m_IsEnabled)
            return;
        if (m_Buffer is null)
        {
            m_Buffer = samples.ToArray();
            return;
        }
        for (int i = 1; i < samples.Length; i += 2)
            (samples[i], m_Buffer[i]) = (m_Buffer[i], samples[i]);
    }
}
