using Korvo.Advertisements.Services;
using Korvo.Advertisements.Telemetry;
using Korvo.Advertisements.Utilities;
using static Korvo.Advertisements.Services.AdRewardInfo;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;
using AdEntry = Korvo.Advertisements.AdConfig.AdEntry;

namespace Korvo.Advertisements;

/// <summary>
/// Carries out one request of one service: it tries the entries one after the other, at most one a frame, until one is ready or
/// was shown. Then its object goes, and the result is told from the destruction. A subclass loads and shows, and reports how it went.
/// </summary>
public class AdHandler : Component
{
    public const string HANDLER_PREFIX = "AdHandler";
    public const string AD_START = "StartAd";
    public const string AD_DISPLAY_REQUEST = "ADDISPLAYREQUEST";
    public const string AD_CACHE_REQUEST = "ADCACHEREQUEST";
    public const string AD_FAILED = "ADFAILED";
    public const string ERROR_CODE = "error_code";
    public const string CACHE_RESULT = "ADCACHERESULT";
    public const string UNKNOWN_LOCATION = "UNKNOWN";
    public const string AD_IMPRESSION = "ADIMPRESSION";
    public const string FIRST_IMPRESSION = "FIRST_IMPRESSION";
    public const string PREVIOUS_NETWORK = "previous_network";
    public const string AD_COMPLETED = "CompleteAd";
    public const string CACHE_REWARDED_AD_SUCCESS = "success";
    public const string CACHE_REWARDED_AD_FAIL = "failure";
    public const string NONE = "NONE";

    /// <summary>A source may use each restart to try something else, but one that always fails must not keep the manager busy.</summary>
    public const int MAX_RESTARTS = 10;

    private const string NOTHING_LOADS_IT = "The service has nothing of this type.";

    protected AdEntry m_AdBeingProcessed = AdEntry.Empty;

    // both are found when the handler is created
    protected AdService m_Service = null!;
    protected AdStatusListener m_Listener = null!;

    private IReadOnlyList<AdEntry> m_AdEntryList = [];
    private Action<bool>? m_Callback;
    private Action<AdEntry>? m_OnCacheSuccess;
    private Action<AdEntry, AdWrapper.eCacheStatus>? m_RefreshCacheCallback;
    private Timer? m_AdHandlerTimer;
    private AdvertisementTimerTracker.eTimerType? m_OpenCall;
    private int m_CurrentAdEntryIndex;
    private int m_Restarts;
    private int m_WaitTime;
    private double m_AdTimeAtStart;
    private double m_AdDuration;
    private bool m_IsCurrentlyProcessingAd = true;
    private bool m_IsPreloadAction;
    private bool m_PreloadSuccess;
    private bool m_AdSuccess;
    private bool m_RewardGiven;

    /// <summary>How each entry of a refresh has fared. A handler is held once.</summary>
    public event Action<AdEntry, AdWrapper.eCacheStatus> RefreshCacheCallback
    {
        add => Callbacks.AddOnce(ref m_RefreshCacheCallback, value);
        remove => m_RefreshCacheCallback -= value;
    }

    /// <summary>Of the entry that is being tried.</summary>
    public AdConfig.AdType AdType { get; private set; } = AdConfig.AdType.Interstitial;

    /// <summary>The walk has ended.</summary>
    public bool IsDestroyed { get; private set; }

    private bool IsReward => AdType == AdConfig.AdType.Reward;

    protected override void OnCreate()
    {
        m_Service = AdvertisementHelper.GetAdServiceFromName(Name.Replace(HANDLER_PREFIX, ""))
            ?? throw new InvalidOperationException($"No service belongs to '{Name}': let the wrapper make its handler.");
        m_WaitTime = m_Service.Advertisement.Configuration?.AdHandlerWaitTime ?? Configurations.AdWrapperConfiguration.Defaults.AD_HANDLER_WAIT_TIME;
        m_Listener = m_Service.Listener;
        m_Listener.OnAdStatusReceived += OnCallbackReceived;
    }

    protected override void OnUpdate()
    {
        // only the end of a change tells whether a show's screen is in front
        if (!m_IsCurrentlyProcessingAd && (m_IsPreloadAction || !FlowManager.IsScreenChanging))
            TryNextEntry();

        // a preload beside the queue shares the service's one tracker with the queue's request, and either may have stopped it
        if (m_OpenCall is { } call && !m_Listener.HasTimer)
            AwaitAnswer(call);
        m_AdHandlerTimer?.Update();
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (hasFocus)
            m_Listener.ResumeTimer();
    }

    protected override void OnDestroy()
    {
        StopListening();
        var callback = m_Callback;
        (m_Callback, m_RefreshCacheCallback, m_RewardGiven) = (null, null, false);

        // the next request begins inside this call
        if (!Engine.Current.IsQuitting)
            callback?.Invoke(m_IsPreloadAction ? m_PreloadSuccess : m_AdSuccess);
    }

    public virtual void ManageAd(IReadOnlyList<AdEntry> entries, Action<bool>? callback, bool testMode) => InitHandler(entries, callback, false, null);

    public virtual void ManagePreloadAd(IReadOnlyList<AdEntry> entries, Action<bool>? callback, Action<AdEntry>? onCacheSuccess)
        => InitHandler(entries, callback, true, onCacheSuccess);

    /// <summary>When the source hasn't said that the show is over by the configured time, it counts as watched.</summary>
    public void StartTimedCleanUp()
    {
        if (m_AdHandlerTimer is not null || m_Service.Advertisement.Configuration is not { } configuration)
            return;
        m_AdHandlerTimer = new Timer(configuration.AdHandlerCleanupTimer, useUnscaledTime: true) { m_OnDone = OnAdHanderTimerDone };
        m_AdHandlerTimer.Start();
    }

    /// <summary>Seconds since the show was asked for.</summary>
    public double GetAdDuration() => AdUtils.GetUnixTimestamp() - m_AdTimeAtStart;

    protected virtual void InitHandler(IReadOnlyList<AdEntry> entries, Action<bool>? callback, bool isPreloading, Action<AdEntry>? onCacheSuccess)
    {
        (m_AdEntryList, m_Callback, m_IsPreloadAction) = (entries, callback, isPreloading);
        m_OnCacheSuccess = isPreloading ? onCacheSuccess : null;
        m_IsCurrentlyProcessingAd = false;
    }

    protected virtual void PreLoadAdService(string id)
    {
        // in this order: every status stops the tracker
        m_Listener.SendServiceStatus(AD_CACHE_REQUESTED);
        AwaitAnswer(AdvertisementTimerTracker.eTimerType.AD_CACHING);
        switch (AdType)
        {
            case AdConfig.AdType.Interstitial: LoadInterstitialAd(id); break;
            case AdConfig.AdType.Video: LoadVideoAd(id); break;
            case AdConfig.AdType.Reward: LoadRewardedAd(id); break;
            case AdConfig.AdType.HubButton: LoadHubButtonAd(id); break;
            default: ThirdPartyCacheFailed(NOTHING_LOADS_IT); break;
        }
    }

    /// <summary>Ends, at once or later, in <see cref="CacheSuccess"/> or one of the two failures. A service without such things leaves it as it is.</summary>
    protected virtual void LoadInterstitialAd(string id) => ThirdPartyCacheFailed(NOTHING_LOADS_IT);

    /// <inheritdoc cref="LoadInterstitialAd"/>
    protected virtual void LoadVideoAd(string id) => ThirdPartyCacheFailed(NOTHING_LOADS_IT);

    /// <inheritdoc cref="LoadInterstitialAd"/>
    protected virtual void LoadRewardedAd(string id) => ThirdPartyCacheFailed(NOTHING_LOADS_IT);

    /// <inheritdoc cref="LoadInterstitialAd"/>
    protected virtual void LoadHubButtonAd(string id) => ThirdPartyCacheFailed(NOTHING_LOADS_IT);

    /// <summary>A subclass goes on to show <see cref="m_AdBeingProcessed"/>, and sends <see cref="AD_DISPLAYED"/> when that is seen.</summary>
    protected virtual void CallService()
    {
        AdvertisementTelemetry.LogEvent(Describe(AD_DISPLAY_REQUEST, hasMediationData: false));
        LogOutcome(AD_DISPLAY_REQUEST, NONE);
        m_AdTimeAtStart = AdUtils.GetUnixTimestamp();
        m_Listener.SendServiceStatus(AD_DISPLAY_REQUESTED);
        AwaitAnswer(AdvertisementTimerTracker.eTimerType.AD_DISPLAY);
        LogTelemetry(AD_START, trackPreviousService: false);
    }

    protected virtual void CacheSuccess(string info)
    {
        if (IsReward)
        {
            RewardAdsTelemetry.CacheRewardedAd(CACHE_REWARDED_AD_SUCCESS, m_Service.Advertisement.GetSDKType().ToString());
            RewardAdsTelemetry.UpdateTotalRewardedAdsCached();
        }
        if (m_IsPreloadAction)
            OnCached();
    }

    /// <summary>The walk begins again with the first entry.</summary>
    protected virtual void CacheFailed(string error)
    {
        if (m_Restarts++ < MAX_RESTARTS)
            m_CurrentAdEntryIndex = 0;
        m_Listener.SendServiceStatus(AD_CACHE_FAILED);
    }

    /// <summary>The walk goes on with the next entry.</summary>
    protected virtual void ThirdPartyCacheFailed(string error)
    {
        if (IsReward)
            RewardAdsTelemetry.CacheRewardedAd(CACHE_REWARDED_AD_FAIL, m_Service.Advertisement.GetSDKType().ToString());
        m_Listener.SendServiceStatus(AD_CACHE_FAILED);
    }

    protected virtual void AdShowFailed(eRewardResult rewardResult)
    {
        HandleRewardResult(rewardResult);
        m_Listener.SendServiceStatus(AD_DISPLAY_FAILED);
    }

    protected virtual void AdShowSuccess(eRewardResult rewardResult)
    {
        HandleRewardResult(rewardResult);
        m_AdSuccess = true;
        m_Listener.SendServiceStatus(AD_DISMISSED);
    }

    protected virtual void HandleRewardResult(eRewardResult result)
    {
        if (!IsReward)
            return;
        if (result == eRewardResult.NONE)
            result = m_RewardGiven ? eRewardResult.REWARD_SUCCESS : eRewardResult.REWARD_FAILED;
        if (result == eRewardResult.REWARD_SUCCESS)
            RewardAdsTelemetry.UpdateTotalRewardedAdsViewed();
        RewardAdsTelemetry.UpdateTotalCurrencyFromRewardedAds(m_AdBeingProcessed.CurrencyValue);
        RewardAdsTelemetry.CloseRewardedAd(result, GetAdDuration(), m_AdBeingProcessed.ShowCloseButton);
        AdvertisementHelper.AdRewardResult(result);
    }

    protected virtual void OnCallbackReceived(AdStatusListener listener)
    {
        var status = listener.Status;
        if (m_IsPreloadAction)
        {
            string location = m_AdBeingProcessed.Location.Length > 0 ? m_AdBeingProcessed.Location.ToUpperInvariant() : UNKNOWN_LOCATION;
            KorvoTelemetry.LogEvent($"{CACHE_RESULT}.{location}.{m_Service.ServiceName}.{status}", null);
        }
        listener.StopAdvertisementTimer();
        if (status is not (AD_CACHE_REQUESTED or AD_DISPLAY_REQUESTED))
            m_OpenCall = null;
        switch (status)
        {
            // a preload hears of another handler's show too, which that one counts and reports
            case AD_DISMISSED when m_IsPreloadAction:
                FinishAdCycle();
                break;
            case AD_DISPLAYED when !m_IsPreloadAction:
                m_AdDuration = 0;
                AdvertisementTelemetry.SaveAdCount(AdType);
                LogTelemetry(AD_IMPRESSION, trackPreviousService: true);
                break;
            case AD_DISPLAY_FAILED when IsReward:
                LogOutcome(AD_FAILED, status.ToString());
                CleanUpHandler();
                break;
            case AD_DISPLAY_FAILED or AD_DISPLAY_TIME_OUT:
                LogOutcome(AD_FAILED, status.ToString());
                AttemptNextAdEntry();
                break;
            case AD_DISMISSED:
                m_AdDuration = GetAdDuration();
                LogTelemetry(AD_COMPLETED, trackPreviousService: false);
                FinishAdCycle();
                break;
            case AD_CACHE_SUCCESS:
                OnCached();
                break;
            case AD_CACHE_FAILED or AD_CACHE_TIME_OUT:
                LogOutcome(AD_CACHE_REQUEST, status.ToString());
                AttemptNextAdEntry();
                break;
        }
    }

    protected virtual void CleanUpHandler()
    {
        StopListening();
        Owner.Destroy();
    }

    protected void LogTelemetry(string eventName, bool trackPreviousService)
    {
        // all three before the first is logged: building one takes the secondary service's name away
        string duration = m_AdDuration.ToInvariantText();
        var named = Describe(eventName, hasMediationData: false);
        var byService = Describe($"{eventName}.{m_Service.ServiceName}", hasMediationData: true, duration);
        var plain = Describe(eventName, hasMediationData: true, duration);
        if (trackPreviousService)
            plain.AddParameter(PREVIOUS_NETWORK, AdvertisementHelper.LastServedService is { Length: > 0 } previous ? previous : FIRST_IMPRESSION);
        AdvertisementTelemetry.LogEvent(named);
        AdvertisementTelemetry.LogEvent(byService);
        AdvertisementTelemetry.LogEvent(plain);
    }

    private void TryNextEntry()
    {
        m_IsCurrentlyProcessingAd = true;
        if (m_CurrentAdEntryIndex >= m_AdEntryList.Count || (!m_IsPreloadAction && AdvertisementHelper.IsRequestOutOfPlace))
        {
            CleanUpHandler();
            return;
        }
        m_AdBeingProcessed = m_AdEntryList[m_CurrentAdEntryIndex++];
        AdvertisementHelper.CurrentAdType = AdType = m_AdBeingProcessed.AdType();
        try
        {
            if (m_IsPreloadAction)
                PreLoadAdService(m_AdBeingProcessed.Id);
            else if (AdType is AdConfig.AdType.None or AdConfig.AdType.Banner)
                AdShowFailed(eRewardResult.NONE);
            else
                CallService();
        }
        catch (Exception e)
        {
            Dekorvo.LogException(AdvertisementHelper.MODULE_KEY, e);
            if (m_IsCurrentlyProcessingAd && !IsDestroyed)
                m_Listener.SendServiceStatus(m_IsPreloadAction ? AD_CACHE_FAILED : AD_DISPLAY_FAILED);
        }
    }

    private void AwaitAnswer(AdvertisementTimerTracker.eTimerType call)
    {
        m_OpenCall = call;
        m_Listener.StartAdvertisementTimer(call, m_WaitTime);
    }

    private void OnCached()
    {
        m_PreloadSuccess = true;
        m_OnCacheSuccess?.Invoke(m_AdBeingProcessed);
        FinishAdCycle();
    }

    /// <summary>A refresh walks through all entries, every other request ends with its first success.</summary>
    private void FinishAdCycle()
    {
        if (m_RefreshCacheCallback is not null && m_Listener.RefreshRequested)
            AttemptNextAdEntry();
        else
            CleanUpHandler();
    }

    private void AttemptNextAdEntry()
    {
        if (m_Listener.RefreshRequested)
            m_RefreshCacheCallback?.Invoke(m_AdBeingProcessed, m_PreloadSuccess ? AdWrapper.eCacheStatus.SUCCESS : AdWrapper.eCacheStatus.FAILED);
        m_PreloadSuccess = m_AdSuccess = m_IsCurrentlyProcessingAd = false;
    }

    private void OnAdHanderTimerDone()
    {
        m_RewardGiven = true;
        AdShowSuccess(eRewardResult.NONE);
        FinishAdCycle();
    }

    private void StopListening()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = m_IsCurrentlyProcessingAd = true;
        (m_AdHandlerTimer, m_OpenCall) = (null, null);

        // its own tracker only: another service may be loading at the same time
        m_Listener.StopAdvertisementTimer();
        m_Listener.OnAdStatusReceived -= OnCallbackReceived;
        m_Listener.RefreshRequested = false;
    }

    private void LogOutcome(string eventName, string code)
        => AdvertisementTelemetry.LogEvent(new(eventName, m_AdBeingProcessed, m_Service.ServiceName, true), ERROR_CODE, code);

    private TelemetryEvent Describe(string eventName, bool hasMediationData, string? duration = null)
        => AdvertisementTelemetry.GetTelemetryEvent(new(eventName, m_AdBeingProcessed, m_Service.ServiceName, hasMediationData, duration));
}
