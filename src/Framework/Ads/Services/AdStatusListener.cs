using Korvo.Advertisements.Utilities;

namespace Korvo.Advertisements.Services;

/// <summary>What a service is doing. Everybody who wants to know learns it here.</summary>
public sealed class AdStatusListener(string serviceName)
{
    private Action<AdStatusListener>? m_OnAdStatusReceived;
    private AdvertisementTimerTracker? m_AdvertisementServiceTimer;

    public enum eAdvertisementServiceStatus
    {
        UNKNOWN = 0,
        AD_CACHE_REQUESTED = 1,
        AD_DISPLAY_REQUESTED = 2,
        AD_DISPLAY_TIME_OUT = 3,
        AD_DISPLAYED = 4,
        AD_CLOSED_BY_USER = 5,
        AD_DISPLAY_FAILED = 6,
        AD_DISMISSED = 7,
        AD_CACHE_SUCCESS = 8,
        AD_CACHE_FAILED = 9,
        AD_CACHE_TIME_OUT = 10,
        AD_CLICKED_BY_USER = 11,
        AD_PAUSED = 12,
        AD_PLAYING = 13,
        AD_STOPPED = 14,
        AD_REWARD_RECEIVED = 15,
        AD_STATUS_CHECK = 16,
    }

    /// <summary>At every change, also to the same status again. A handler is held once.</summary>
    public event Action<AdStatusListener> OnAdStatusReceived
    {
        add => Callbacks.AddOnce(ref m_OnAdStatusReceived, value);
        remove => m_OnAdStatusReceived -= value;
    }

    public eAdvertisementServiceStatus Status { get; private set; }

    public AdService.Info AdInfo { get; private set; } = AdService.Info.Empty with { ServiceName = serviceName };

    /// <summary>The service is renewing what it keeps ready.</summary>
    public bool RefreshRequested { get; set; }

    /// <summary>Of all services, this one was the last to show something.</summary>
    public bool DidSucceedLastAttempt { get; set; }

    internal bool HasTimer => m_AdvertisementServiceTimer is not null;

    public void SendServiceStatus(eAdvertisementServiceStatus status)
    {
        Status = status;
        if (status == eAdvertisementServiceStatus.AD_DISPLAYED)
        {
            string location = AdvertisementHelper.LocationBeingShown;
            AdInfo.LocationsServed.Remove(location);
            AdInfo.LocationsServed.AddFirst(location);
            AdInfo = AdInfo with { LastShownLocation = location, LastShownTime = Timestamp.GetUnixTimestamp() };
            StopAdvertisementTimer();
        }
        m_OnAdStatusReceived?.Invoke(this);
    }

    /// <summary>The service has so many seconds to answer.</summary>
    public void StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType timerType, float seconds)
    {
        StopAdvertisementTimer();
        m_AdvertisementServiceTimer = new AdvertisementTimerTracker(seconds, this);
        m_AdvertisementServiceTimer.StartTimer(timerType);
    }

    public void StopAdvertisementTimer()
    {
        m_AdvertisementServiceTimer?.StopTimer();
        m_AdvertisementServiceTimer = null;
    }

    /// <summary>The player comes back: the time outside the game doesn't count.</summary>
    public void ResumeTimer() => m_AdvertisementServiceTimer?.Resume();
}
