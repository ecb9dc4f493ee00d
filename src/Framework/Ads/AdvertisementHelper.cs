using Korvo.Advertisements.Configurations;
using Korvo.Advertisements.Services;
using Korvo.Advertisements.Telemetry;
using Korvo.Advertisements.Utilities;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Korvo.Advertisements;

/// <summary>
/// Decides whether there is something to be shown at a place of the game, and has a service show it. Requests are served one
/// after the other; while nothing is going on, a request is served before its call returns. Without a configuration, as the
/// game ships, every request is refused at once.
/// </summary>
public static partial class AdvertisementHelper
{
    public const string MODULE_KEY = "AdvertisementHelper";

    /// <summary>Where the player's own switch for all of this is saved.</summary>
    public const string PROMO_TOGGLE_KEY = "AdvertisementPromoKey";
    public const string LAST_SUCCESSFUL_SERVICE_KEY = "LAST_SUCCESSFUL_SERVICE";
    public const string ADVERTISEMENT_INDEX_SAVE_KEY = "ADVERTISEMENT_INDEX";

    /// <summary>Seconds of play that count as one step of <see cref="PlayTimeTracker.TOTAL_PLAY_TIME"/>.</summary>
    public const float DEFAULT_TOTAL_PLAY_TIME_TIMER_VALUE = 60f;

    private static readonly EngineLocal<State> s_State = new(() => new State());
    private static readonly EngineEvent<Action> s_OnAdSuccess = new();
    private static readonly EngineEvent<Action> s_OnAdFailure = new();
    private static readonly EngineEvent<Action> s_OnAdResult = new();
    private static readonly EngineEvent<Action<bool, string>> s_OnPreloadResult = new();
    private static readonly EngineEvent<Action<bool, string>> s_OnRewardPreloadResult = new();
    private static readonly EngineEvent<Action<AdRewardInfo.eRewardResult, AdRewardInfo>> s_OnAdRewardResult = new();

    /// <summary>Something was shown. Like the others, the event holds a handler once.</summary>
    public static event Action OnAdSuccess
    {
        add => s_OnAdSuccess.AddOnce(value);
        remove => s_OnAdSuccess.Remove(value);
    }

    /// <summary>Nothing was shown; <see cref="OnAdResult"/> follows.</summary>
    public static event Action OnAdFailure
    {
        add => s_OnAdFailure.AddOnce(value);
        remove => s_OnAdFailure.Remove(value);
    }

    /// <summary>A request to show something has ended, one way or the other.</summary>
    public static event Action OnAdResult
    {
        add => s_OnAdResult.AddOnce(value);
        remove => s_OnAdResult.Remove(value);
    }

    /// <summary>A service has made something ready for the place, or could not; then the next one may still.</summary>
    public static event Action<bool, string> OnPreloadResult
    {
        add => s_OnPreloadResult.AddOnce(value);
        remove => s_OnPreloadResult.Remove(value);
    }

    /// <inheritdoc cref="OnPreloadResult"/>
    public static event Action<bool, string> OnRewardPreloadResult
    {
        add => s_OnRewardPreloadResult.AddOnce(value);
        remove => s_OnRewardPreloadResult.Remove(value);
    }

    /// <summary>Whether the player has earned what was promised for watching.</summary>
    public static event Action<AdRewardInfo.eRewardResult, AdRewardInfo> OnAdRewardResult
    {
        add => s_OnAdRewardResult.AddOnce(value);
        remove => s_OnAdRewardResult.Remove(value);
    }

    /// <summary>Asked before each service is tried; false ends the request.</summary>
    public static Func<bool> CanShowAdvertisements
    {
        get => s_State.Value.CanShowAdvertisements;
        set => s_State.Value.CanShowAdvertisements = value;
    }

    public static bool IsAttemptingToShowAd => s_State.Value.IsAttemptingToShowAd;

    /// <summary>It is on the screen now.</summary>
    public static bool IsAdBeingDisplayed => CurrentProcessingAdService?.Listener.Status == AD_DISPLAYED;

    /// <summary>Empty while nothing is being shown.</summary>
    public static string LocationBeingShown => s_State.Value.LocationBeingShown;

    /// <summary>Of the latest show.</summary>
    public static string LocationPrefix => s_State.Value.LocationPrefix;

    /// <summary>What is being shown; services say so.</summary>
    public static AdConfig.AdType CurrentAdType
    {
        get => s_State.Value.CurrentAdType;
        set => s_State.Value.CurrentAdType = value;
    }

    /// <summary>When something was last shown, in seconds since 1970. Buttons don't count.</summary>
    public static double LastShownTime => s_State.Value.LastShownTime;

    /// <summary>A service that only passes on another one's shows names that one here, for the next event.</summary>
    public static string SecondaryAdService
    {
        get => s_State.Value.SecondaryAdService;
        set => s_State.Value.SecondaryAdService = value;
    }

    /// <summary>Of the request that is being served, also while its result is told.</summary>
    internal static string? RequestedLocation => s_State.Value.CurrentRequest?.Ad.Location;

    /// <summary>The screen on which the request that is being served was made has been left, or something lies over it.</summary>
    internal static bool IsRequestOutOfPlace
        => s_State.Value.CurrentRequest is { } request && (CurrentView != request.ViewLocation || FlowManager.IsScreenCovered);

    /// <summary>The name of the uppermost view.</summary>
    internal static string? CurrentView => FlowManager.Current?.CurrentView?.Owner.Name;

    public static void PreloadAdvertisement(string location, bool ignorePlaytimeTimer)
        => Request(AdRequest.eType.PRELOAD_AD, new Advertisement(location, 0f, "") { IgnoreTimersValue = ignorePlaytimeTimer });

    public static void PreLoadInterstitial(string location) => PreloadAdvertisement(location, false);

    public static void PreloadRewardAdvertisement(string location, bool ignorePlaytimeTimer)
        => Request(AdRequest.eType.PRELOAD_REWARD_AD, new Advertisement(location, 0f, "") { IgnoreTimersValue = ignorePlaytimeTimer });

    public static void ShowAdvertisement(string location, float reward, string locationPrefix, bool ignoreTimers)
        => Request(AdRequest.eType.SHOW_AD, new Advertisement(location, reward, locationPrefix) { IgnoreTimersValue = ignoreTimers });

    public static void ShowInterstitial(string location, float reward, string locationPrefix)
        => ShowAdvertisement(location, reward, locationPrefix, false);

    public static void ShowRewardAdvertisement(string location, bool ignoreTimers)
        => Request(AdRequest.eType.SHOW_REWARD_AD, new Advertisement(location, 0f, "") { IgnoreTimersValue = ignoreTimers });

    /// <summary>For every telemetry event: shows something where the configuration names the event as a place.</summary>
    public static void ShowTelemetryInterstitial(string eventName, string locationPrefix)
    {
        // shows log events, too: one that asked for itself would never end
        if (IsAdvertisementEnabled && eventName != AdHandler.AD_IMPRESSION && eventName != LocationBeingShown
            && Configuration.ListOfEnabledTelemetryLocations.Contains(eventName))
            ShowAdvertisement(eventName, 0f, locationPrefix, false);
    }

    /// <summary>The busy service says how a rewarded show has ended.</summary>
    public static void AdRewardResult(AdRewardInfo.eRewardResult result)
    {
        if (CurrentProcessingAdService is { } service)
            s_OnAdRewardResult.Handlers?.Invoke(result, service.Advertisement.AdRewardInfo);
    }

    /// <summary>The player was asked whether to watch something there.</summary>
    public static void OnAdPromptShown(string location)
    {
        if (location.Length == 0)
            return;
        var entry = AdConfig.AdEntry.Empty with { Type = "", Location = location };
        AdvertisementTelemetry.LogEvent(AdvertisementTelemetry.GetTelemetryEvent(new(AdvertisementTelemetry.AD_PROMPT, entry, "", false)));
    }

    /// <summary>Ends the show that is going on; the next request follows.</summary>
    public static void ShowAdvertisementFinished() => FinishShow(null);

    /// <summary>Ends the preload that is going on; the next request follows.</summary>
    public static void FinishedCaching()
    {
        EndRequest();
        ProcessQueue();
    }

    private static void Request(AdRequest.eType type, Advertisement advertisement)
    {
        AdRequestQueue.Add(new AdRequest(advertisement, type) { ViewLocation = CurrentView ?? "" });
        ProcessQueue();
    }

    private static void ProcessQueue()
    {
        var state = s_State.Value;
        if (state.CurrentRequest != null || Engine.Current.IsQuitting || AdRequestQueue.Get() is not { } request)
            return;
        state.CurrentRequest = request;
        if (request.Type is AdRequest.eType.PRELOAD_AD or AdRequest.eType.PRELOAD_REWARD_AD)
            Preload(request);
        else
            Show(request);
    }

    private static void Show(AdRequest request)
    {
        var state = s_State.Value;
        string location = request.Ad.Location;
        if (!IsAdvertisementEnabled || IsWarningAwaited || Configuration.ListOfDisabledLocations.Contains(location)
            || !KorvoInternetReachability.Instance.IsInternetReachable || IsRequestOutOfPlace || !QueueServices())
        {
            FailShow();
            return;
        }
        state.LocationBeingShown = location;
        state.LocationPrefix = request.Ad.LocationPrefix;
        state.IsAttemptingToShowAd = true;
        IncreaseAttempt();
        ShowWithNextService(request);
    }

    private static void ShowWithNextService(AdRequest request)
    {
        var state = s_State.Value;
        if (IsRequestOutOfPlace || !state.ServicesToTry.TryDequeue(out string? name) || !CanShowAdvertisements())
        {
            FailShow();
            return;
        }
        state.CurrentService = GetAdServiceFromName(name);
        if (state.CurrentService is not { } service)
        {
            OnShown(request, false);
            return;
        }
        var ad = request.Ad;
        Ask(isShown => OnShown(request, isShown), answer =>
        {
            service.Listener.SendServiceStatus(AD_DISPLAY_REQUESTED);
            if (ad.IgnoreTimersValue)
                service.Advertisement.ShowAd(ad.Location, ad.RewardValue, answer);
            else
                service.Advertisement.ShowInterstitial(ad.Location, ad.LocationPrefix, ad.RewardValue, GetAttempts(ad.Location), answer, false);
        });
    }

    /// <summary>Only a service's first answer counts, and one that throws before it has answered has failed.</summary>
    private static void Ask(Action<bool> onAnswer, Action<Action<bool>> question)
    {
        bool isAnswered = false;
        try
        {
            question(Answer);
        }
        catch (Exception e)
        {
            Dekorvo.LogException(MODULE_KEY, e);
            Answer(false);
        }

        void Answer(bool isDone)
        {
            if (isAnswered)
                return;
            isAnswered = true;
            onAnswer(isDone);
        }
    }

    private static void OnShown(AdRequest request, bool isShown)
    {
        // the request may have been ended from outside
        if (s_State.Value.CurrentRequest != request)
            return;
        if (isShown)
            SucceedShow();
        else
            ShowWithNextService(request);
    }

    private static void SucceedShow()
    {
        var state = s_State.Value;
        var service = state.CurrentService!;
        SaveManager.Instance.Save(LAST_SUCCESSFUL_SERVICE_KEY, state.LastServedService = service.ServiceName);
        foreach (var other in state.Services.Values)
            other.Listener.DidSucceedLastAttempt = other == service;
        if (CurrentAdType != AdConfig.AdType.HubButton)
            state.LastShownTime = Timestamp.GetUnixTimestamp();
        service.Advertisement.UpdateMaxAdsTimeStamp(CurrentAdType);
        if (CurrentAdType == AdConfig.AdType.Reward)
            SaveManager.Instance.Save(AdWrapper.ADS_SHOWN_TODAY_COUNT, SaveManager.Instance.Load(AdWrapper.ADS_SHOWN_TODAY_COUNT, 0) + 1);
        FinishShow(s_OnAdSuccess.Handlers);
    }

    private static void FailShow() => FinishShow(s_OnAdFailure.Handlers);

    // a handler that throws must not leave the manager busy for ever
    private static void FinishShow(Action? result)
    {
        var state = s_State.Value;
        try
        {
            result?.Invoke();
        }
        finally
        {
            state.IsAttemptingToShowAd = false;
            state.LocationBeingShown = "";
            state.CurrentAdType = AdConfig.AdType.None;
            EndRequest();
            try
            {
                s_OnAdResult.Handlers?.Invoke();
            }
            finally
            {
                ProcessQueue();
            }
        }
    }

    private static void Preload(AdRequest request)
    {
        if (CanShowAdvertisement(request.Ad.Location, request.Ad.IgnoreTimersValue) && QueueServices())
            PreloadWithNextService(request);
        else
            OnPreloaded(request, false);
    }

    private static void PreloadWithNextService(AdRequest request)
    {
        var state = s_State.Value;
        while (state.ServicesToTry.TryDequeue(out string? name))
        {
            state.CurrentService = GetAdServiceFromName(name);
            if (state.CurrentService is not { } service)
            {
                OnPreloaded(request, false);
                return;
            }
            if (request.Type == AdRequest.eType.PRELOAD_REWARD_AD && !service.Advertisement.IsAdsSDK())
                continue;
            Ask(isReady => OnPreloaded(request, isReady), answer =>
            {
                service.Listener.SendServiceStatus(AD_CACHE_REQUESTED);
                service.Advertisement.PreloadAdvertisement(request.Ad.Location, "", GetNextAttempt(request.Ad.Location), answer);
            });
            return;
        }
        FinishedCaching();
    }

    private static void OnPreloaded(AdRequest request, bool isReady)
    {
        var state = s_State.Value;
        if (state.CurrentRequest != request)
            return;
        bool isReward = request.Type == AdRequest.eType.PRELOAD_REWARD_AD;
        if (isReady && isReward)
            state.LastCachedRewardAd = state.CurrentService!.Advertisement.CachedAd;
        if (isReady)
            FinishedCaching();
        else
            PreloadWithNextService(request);
        if (isReward)
            RewardAdsTelemetry.UpdateRewardedAdsEligibility(isReady);
        (isReward ? s_OnRewardPreloadResult : s_OnPreloadResult).Handlers?.Invoke(isReady, request.Ad.Location);
    }

    private static void EndRequest()
    {
        var state = s_State.Value;
        state.ServicesToTry.Clear();
        state.CurrentService?.Advertisement.CleanHandlerInstance();
        state.CurrentService = null;
        state.CurrentRequest = null;
    }

    private sealed class State
    {
        public readonly Dictionary<string, AdService> Services = [];
        public readonly Queue<string> ServicesToTry = [];
        public readonly Dictionary<string, int> LocationAttemptCount = [];
        public Func<bool> CanShowAdvertisements = () => true;
        public AdvertisementHelperConfiguration? Configuration;
        public AdRequest? CurrentRequest;
        public AdService? CurrentService;
        public AdConfig.AdType CurrentAdType = AdConfig.AdType.Interstitial;
        public AdConfig.AdEntry LastCachedRewardAd = AdConfig.AdEntry.Empty;
        public PlayTimeTracker? PlayTimeTracker;
        public string SecondaryAdService = "";
        public string LocationBeingShown = "";
        public string LocationPrefix = "";
        public string LastServedService = "";
        public double LastShownTime;
        public int AdServiceIndex;
        public bool IsAttemptingToShowAd;
        public bool IsStarted;
        public bool IsAnswered;
        public bool IsReady;
        public bool HasPassedWarning;
    }
}
