using Korvo.Advertisements.Services;
using Korvo.Advertisements.Utilities;
using KorvoStudios.Settings.Configurations;
using static Korvo.Advertisements.AdConfig;
using static Korvo.Advertisements.AdWrapper.eShowInterstitialResult;

namespace Korvo.Advertisements;

// whether something may be shown at a place now
public abstract partial class AdWrapper
{
    public const double SECONDS_IN_A_HOUR = 3600.0;

    /// <summary>In hours.</summary>
    public const int FULL_DAY = 24;
    public const string FIRST_SHOWN_DAILY_AD = "FirstShownDailyAd";
    public const string ADS_SHOWN_TODAY_COUNT = "AdsShownTodayCount";

    public const string ADVERTISEMENT_SECTION = SettingsConfiguration.SectionIds.ADVERTISEMENTS;

    private const int ALWAYS = -1;

    /// <summary>When a show last began at a place, in seconds since 1970.</summary>
    private readonly Dictionary<string, double> m_LocationTimer = [];
    private double m_InitializationTime;
    private bool m_IsFirstLaunch = true;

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

    /// <summary>A parent's No holds as well while the settings don't offer the switch, as to a child who has typed her age.</summary>
    private static bool HasPlayerSwitchedOff => AdvertisementHelper.Configuration.CanToggleAdvertisement && !UserPreferences.AdvertisementsEnabled;

    /// <summary>A day has gone by since the first rewarded show of those that are counted.</summary>
    private static bool IsDayOver
    {
        get
        {
            float begin = SaveManager.Instance.Load(FIRST_SHOWN_DAILY_AD, AdUtils.GetValidatedUnixTimestamp());
            return AdUtils.GetValidatedSecondsSinceDisplayed(begin) / SECONDS_IN_A_HOUR >= FULL_DAY;
        }
    }

    public virtual eShowInterstitialResult CanShowInterstitial(string location, string locationPrefix, int frequency, bool ignoreTimers)
        => CanShowInterstitial(location, locationPrefix, [], frequency, ignoreTimers);

    /// <param name="entries">Gets those of the place that have passed.</param>
    /// <param name="frequency">How often a show was tried there.</param>
    public virtual eShowInterstitialResult CanShowInterstitial(string location, string locationPrefix, List<AdEntry> entries, int frequency,
        bool ignoreTimers)
    {
        entries.Clear();
        entries.AddRange(GetEntries(location));
        var result = LocationRules(ServiceRules(SUCCESS, ignoreTimers), location, locationPrefix, entries, frequency);
        if (entries is [{ Type: nameof(AdType.Reward) }, ..])
            RewardAdsTelemetry.UpdateRewardedAdsEligibility(result == SUCCESS);
        return result;
    }

    /// <summary>The first entry without a cap lifts it for all that follow.</summary>
    public bool MaxAdsPerDayShown(IReadOnlyList<AdEntry> entries)
    {
        // the count starts anew only with a preload or show, and a reached cap allows neither
        return entries.TakeWhile(entry => entry.MaxAdsPerDay != 0).Any(entry
            => entry.AdType() == AdType.Reward && entry.MaxAdsPerDay <= (IsDayOver ? 0 : SaveManager.Instance.Load(ADS_SHOWN_TODAY_COUNT, 0)));
    }

    /// <summary>Rewarded shows are counted for a day from the first one on.</summary>
    public virtual void UpdateMaxAdsTimeStamp(AdType type)
    {
        var store = SaveManager.Instance;
        if (type != AdType.Reward || (store.Load(ADS_SHOWN_TODAY_COUNT, 0) != 0 && store.ContainsKey(FIRST_SHOWN_DAILY_AD) && !IsDayOver))
            return;
        if (IsDayOver)
            store.Save(ADS_SHOWN_TODAY_COUNT, 0);
        store.Save(FIRST_SHOWN_DAILY_AD, AdUtils.GetValidatedUnixTimestamp());
    }

    /// <summary>Adds every reason that holds for all places.</summary>
    protected virtual eShowInterstitialResult ServiceRules(eShowInterstitialResult previousResult, bool ignoreTimer)
    {
        var result = previousResult;
        if (m_Configuration is not { Enabled: true })
            result |= ADVERTISEMENT_DISABLED;
        if (!IsOnline)
            result |= INTERNET_UNREACHABLE;
        if (ignoreTimer)
            return result;
        if (SaveManager.Instance.Load(PlayTimeTracker.TOTAL_PLAY_TIME, 0) < m_Configuration?.MinutesBeforeFirstAd)
            result |= SHOW_MINUTES_BEFORE_FIRST_AD_FAILED;
        if (AdUtils.GetSecondsSinceInitialization(m_InitializationTime) < m_Configuration?.SecondsBeforeFirstAdForSession)
            result |= SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED;
        if (AdUtils.GetSecondsSinceDisplayed(AdvertisementHelper.LastShownTime) < AdvertisementHelper.Configuration.SecondsBetweenInterstitials)
            result |= GLOBAL_TIMER_FAILED;
        return result;
    }

    /// <summary>Narrows the entries down, and adds the reason of the first rule that leaves none.</summary>
    protected virtual eShowInterstitialResult LocationRules(eShowInterstitialResult previousResult, string location, string locationPrefix,
        List<AdEntry> entries, int frequency)
    {
        if (entries.Count == 0)
            return previousResult | NO_ADS_IN_LOCATION_ENABLED;
        if (m_IsFirstLaunch && m_Configuration is not { InterstitialsFirstRun: true } && !Keep(entry => entry.AdType() == AdType.HubButton))
            return previousResult | FIRST_LAUNCH_CHECK_FAILED;
        if (MaxAdsPerDayShown(entries))
            return previousResult | MAX_ADS_SHOWN_TODAY;
        if (locationPrefix.Length > 0 && !Keep(entry => entry.LocationPrefix.Length == 0 || entry.LocationPrefix == locationPrefix))
            return previousResult | LOCATION_PREFIX_UNDEFINED;
        if (HasPlayerSwitchedOff && !Keep(entry => entry.IsWhiteListed))
            return previousResult | PROMO_TOGGLE_DISABLED;
        if (IsBarredByEarlierShow() && !Keep(entry => entry.IsWhiteListed))
            return previousResult | CONDITIONAL_LOCATION_SHOWN;
        if (!Keep(entry => FrequencyCheck(entry, frequency, location)))
            return previousResult | FREQUENCY_CHECK_FAILED;
        if (!Keep(TimerCheck))
            return previousResult | AD_TIMER_FAILED;
        return Keep(entry => entry.CheckRequiredKeys()) ? previousResult : previousResult | REQUIRED_KEY_CHECK_FAILED;

        bool Keep(Func<AdEntry, bool> passes)
        {
            entries.RemoveAll(entry => !passes(entry));
            return entries.Count > 0;
        }
    }

    protected virtual bool FrequencyCheck(AdEntry entry, int attemptFrequency, string location)
        => entry.PaidFrequency == ALWAYS || (entry.PaidFrequency != 0 && attemptFrequency % entry.PaidFrequency == 0);

    protected virtual bool TimerCheck(AdEntry entry) => IgnoresTime(entry) || !m_LocationTimer.TryGetValue(entry.Location, out double begin)
        || AdUtils.GetSecondsSinceDisplayed(begin) >= entry.SecondsBetweenInterstitials;

    /// <summary>Asks the rules as if no show had begun at that place: the one that asks has.</summary>
    private List<AdEntry> IgnoreWaitingTime(string location, Func<List<AdEntry>> findAllowed)
    {
        bool isWaiting = m_LocationTimer.Remove(location, out double begin);
        var allowed = findAllowed();
        if (isWaiting)
            m_LocationTimer[location] = begin;
        return allowed;
    }

    private bool IgnoresTime(AdEntry entry) => m_Configuration?.IgnoreTimeLocations.Contains(entry.Location) != false;

    private bool IsBarredByEarlierShow() => AdvertisementHelper.Configuration.ConditionalLocations.Exists(rule
        => (rule.ServicesToCheck.Count == 0 || rule.ServicesToCheck.Contains(m_ModuleKey))
            && rule.SkipDisplayForTheseLocations.Contains(AdvertisementHelper.LocationBeingShown)
            && rule.LocationsCheckedForCondition.Any(earlier => AdvertisementStatusHandler.DidShowAdAtLocation(earlier, rule.ServicesToCheck)));
}
