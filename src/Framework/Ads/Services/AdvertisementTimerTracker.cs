/*
 * Counts unscaled time on UpdateRunner and, when it runs out, sends the matching timeout status
 * through the listener. AdStatusListener makes a new tracker for each wait and drops it when the
 * wait ends.
 */
using Korvo.Advertisements.Services;

namespace Korvo.Advertisements.Utilities;

/// <summary>Ends the waiting for a service that doesn't answer, and says so in that service's record.</summary>
public sealed class AdvertisementTimerTracker(float seconds, AdStatusListener listener)
{
    private readonly Timer m_AdTimer = new(seconds, useUnscaledTime: true);
    private eTimerType m_TimerType;
    private bool m_ResumeTimer;

    public enum eTimerType { NONE = 0, AD_CACHING = 1, AD_DISPLAY = 2 }

    public void StartTimer(eTimerType timerType)
    {
        // A second start while running is ignored, and the first timer type stays in force.
        if (m_AdTimer.IsStarted)
            return;
        m_TimerType = timerType;
        m_AdTimer.m_OnDone = OnTimerDone;
        m_AdTimer.Start();
        UpdateRunner.UpdateCallback += Update;
    }

    public void StopTimer()
    {
        UpdateRunner.UpdateCallback -= Update;
        m_AdTimer.m_OnDone = null;
        m_AdTimer.Stop();
    }

    /// <summary>The next frame doesn't count.</summary>
    public void Resume() => m_ResumeTimer = true;

    /// <summary>
    /// After Resume one update is left out, then counting goes on where it stood.
    /// </summary>
    private void Update()
    {
        if (!m_ResumeTimer)
            m_AdTimer.Update();
        m_ResumeTimer = false;
    }

    private void OnTimerDone()
    {
        // SendServiceStatus itself stops the tracker only for AD_DISPLAYED, so a timeout has to
        // unhook from UpdateRunner here.
        StopTimer();
        listener.SendServiceStatus(m_TimerType switch
        {
            eTimerType.AD_CACHING => AdStatusListener.eAdvertisementServiceStatus.AD_CACHE_TIME_OUT,
            eTimerType.AD_DISPLAY => AdStatusListener.eAdvertisementServiceStatus.AD_DISPLAY_TIME_OUT,
            _ => AdStatusListener.eAdvertisementServiceStatus.UNKNOWN,
        });
    }
}
