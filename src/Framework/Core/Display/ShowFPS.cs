using System.Globalization;

namespace Framework;

/// <summary>Writes the frames per second, of late and on the whole, on the text beside it. In slowed game time they count for less.</summary>
public sealed class ShowFPS : Component
{
    public const float UPDATE_INTERVAL = 0.5f;

    [Authored] public bool m_ShowFPS = true;

    private float m_TimeLeft = UPDATE_INTERVAL;
    private float m_AccumulatedTime;
    private float m_TotalAccumulated;
    private int m_Frames;
    private int m_TotalFrames;

    protected override void OnUpdate()
    {
        float rate = Time.UnscaledDelta > 0f ? Time.Scale / Time.UnscaledDelta : 0f;
        m_TimeLeft -= Time.UnscaledDelta;
        m_AccumulatedTime += rate;
        m_TotalAccumulated += rate;
        m_Frames++;
        m_TotalFrames++;
        if (m_TimeLeft > 0f)
            return;

        if (m_ShowFPS && Get<TextMesh>() is { } text)
            text.Text = string.Create(CultureInfo.CurrentCulture, $"{m_AccumulatedTime / m_Frames:F2} fps {m_TotalAccumulated / m_TotalFrames:F2} avg fps");
        m_AccumulatedTime = 0f;
        m_Frames = 0;
        m_TimeLeft = UPDATE_INTERVAL;
    }
}
