/*
 * Keeps at most one wait in s_TimedAd. Init hooks into the services registered by then: a show
 * ends the wait, and its closing or dismissal begins a new one. When the interval is over, TimedAd
 * asks AdvertisementHelper for a preload; OnPreloadComplete then raises TimedAdReady for a success
 * and starts the next wait.
 */
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Korvo.Advertisements.Services;

/// <summary>Some time after something was shown, has the next thing made ready.</summary>
public static class TimedAdService
{
    public const string LOCATION_NAME = AdvertisementLocationName.TIMED_AD;

    private static readonly EngineLocal<TimedAd?> s_TimedAd = new();
    private static readonly EngineEvent<Action<string>> s_TimedAdReady = new();

    public static event Action<string> TimedAdReady
    {
        add => s_TimedAdReady.Add(value);
        remove => s_TimedAdReady.Remove(value);
    }

    public static void Init() => AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);

    /// <summary>Begins to wait anew. Without an interval in the configuration nothing happens.</summary>
    public static void RequestTimedAd()
    {
        if (AdvertisementHelper.Configuration.TimedAdInterval <= 0)
            return;
        // The old wait is hooked to UpdateRunner and would go on asking for preloads if it were
        // merely replaced.
        CleanUpTimedAd();
        s_TimedAd.Value = new TimedAd(LOCATION_NAME);
    }

    public static void CleanUpTimedAd()
    {
        s_TimedAd.Value?.CleanUp();
        s_TimedAd.Value = null;
    }

    public static void PreloadAdvertisement(string location)
    {
        // Subscribed before the request, so that a result given during the call is heard too.
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        AdvertisementHelper.PreloadAdvertisement(location, false);
    }

    private static void OnPreloadComplete(bool isReady, string location)
    {
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        // A failure raises nothing and needs no new wait here: Preload has already restarted the
        // timer, so the next try comes one interval later.
        if (!isReady || location != LOCATION_NAME)
            return;
        s_TimedAdReady.Handlers?.Invoke(location);
        RequestTimedAd();
    }

    private static void OnAdStatusReceived(AdStatusListener service)
    {
        // Nothing is made ready during a show, and the interval counts from its end. A close
        // followed by a dismissal restarts the wait twice, the later one counting.
        if (service.Status == AD_DISPLAYED)
            CleanUpTimedAd();
        else if (service.Status is AD_CLOSED_BY_USER or AD_DISMISSED)
            RequestTimedAd();
    }

    private sealed class TimedAd
    {
        private readonly Timer m_AdTimer = new(AdvertisementHelper.Configuration.TimedAdInterval);
        private readonly string m_Location;

        public TimedAd(string location)
        {
            m_Location = location;
            m_AdTimer.m_OnDone = Preload;
            m_AdTimer.Start();
            UpdateRunner.UpdateCallback += m_AdTimer.Update;
        }

        public void CleanUp()
        {
            UpdateRunner.UpdateCallback -= m_AdTimer.Update;
            m_AdTimer.m_OnDone = null;
        }

        private void Preload()
        {
            // started first: what was made ready may end this wait
            m_AdTimer.Restart();
            PreloadAdvertisement(m_Location);
        }
    }
}
