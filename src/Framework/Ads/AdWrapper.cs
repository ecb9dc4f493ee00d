using Korvo.Advertisements.Services;

namespace Korvo.Advertisements;

/// <summary>A service that can show something at the places of the game.</summary>
public abstract class AdWrapper
{
    /// <summary>Why nothing may be shown now.</summary>
    [Flags]
    public enum eShowInterstitialResult
    {
        SUCCESS = 0,
        ADVERTISEMENT_DISABLED = 1,
        INTERNET_UNREACHABLE = 2,
        FIRST_LAUNCH_CHECK_FAILED = 4,
        SHOW_MINUTES_BEFORE_FIRST_AD_FAILED = 8,
        NO_ADS_IN_LOCATION_ENABLED = 16,
        LOCATION_PREFIX_UNDEFINED = 32,
        PROMO_TOGGLE_DISABLED = 64,
        GLOBAL_TIMER_FAILED = 128,
        FREQUENCY_CHECK_FAILED = 256,
        AD_TIMER_FAILED = 512,
        REQUIRED_KEY_CHECK_FAILED = 1024,
        CONDITIONAL_LOCATION_SHOWN = 2048,
        MAX_ADS_SHOWN_TODAY = 4096,
        SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED = 8192,
    }

    public abstract bool Initialized { get; }

    /// <summary>What the player gets for watching what is being shown.</summary>
    public virtual AdRewardInfo AdRewardInfo { get; } = new();

    /// <summary>The service is another maker's software.</summary>
    public virtual bool IsAdsSDK() => true;

    public abstract void Initialize();

    public abstract eShowInterstitialResult CanShowInterstitial(string location, string locationPrefix, int frequency, bool ignoreTimers);

    /// <summary>Shows something whatever the rules say. The callback hears, at once or later, whether it was shown.</summary>
    public abstract void ShowAd(string location, float reward, Action<bool> callback);

    /// <summary>Shows something if the rules allow it.</summary>
    public abstract void ShowInterstitial(string location, string locationPrefix, float reward, int frequency, Action<bool> callback,
        bool ignoreTimers);

    public abstract void PreloadAdvertisement(string location, string locationPrefix, int frequency, Action<bool> callback);

    /// <summary>Something of this kind was shown, for a limit a day.</summary>
    public abstract void UpdateMaxAdsTimeStamp(AdConfig.AdType type);

    /// <summary>The request that the service was working on has ended.</summary>
    public abstract void CleanHandlerInstance();
}
