namespace Korvo.Advertisements.Utilities;

/// <summary>Counts the minutes of play over all runs. What is left of one at the end of a run is lost.</summary>
public sealed class PlayTimeTracker(float seconds)
{
    public const string TOTAL_PLAY_TIME = "TotalPlayTime";

    private readonly Timer m_AdTimer = new(seconds, useUnscaledTime: true);

    public void StartTimer()
    {
        if (m_AdTimer.IsStarted)
            return;
        m_AdTimer.m_OnDone = SaveTimer;
        m_AdTimer.Start();
        UpdateRunner.UpdateCallback += m_AdTimer.Update;
    }

    public void StopTimer()
    {
        UpdateRunner.UpdateCallback -= m_AdTimer.Update;
        m_AdTimer.Stop();
    }

    /// <summary>One more minute, and the next one begins.</summary>
    public void SaveTimer()
    {
        StopTimer();
        SaveManager.Instance.Save(TOTAL_PLAY_TIME, SaveManager.Instance.Load(TOTAL_PLAY_TIME, 0) + 1);
        StartTimer();
    }
}
