using Korvo.Advertisements.Configurations;
using Korvo.Advertisements.Services;
using Korvo.Advertisements.Telemetry;
using Korvo.Advertisements.Utilities;
using static Korvo.Advertisements.AdWrapper.eShowInterstitialResult;

namespace Korvo.Advertisements;

// the start, and the services that show things
public static partial class AdvertisementHelper
{
    private static readonly EngineEvent<Action> s_AdvertisementsReady = new();
    private static readonly EngineEvent<Action> s_OnServerResponseReceived = new();

    /// <summary>All configured services are up. Whoever comes later is told at once.</summary>
    public static event Action AdvertisementsReady
    {
        add
        {
            s_AdvertisementsReady.AddOnce(value);
            if (s_State.Value.IsReady)
                value();
        }
        remove => s_AdvertisementsReady.Remove(value);
    }

    /// <summary>The configuration has come, or come anew.</summary>
    public static event Action OnServerResponseReceivedCallback
    {
        add => s_OnServerResponseReceived.AddOnce(value);
        remove => s_OnServerResponseReceived.Remove(value);
    }

    /// <summary>The first configuration has come.</summary>
    public static bool Initialized => s_State.Value.IsStarted && s_State.Value.IsAnswered;

    public static AdvertisementHelperConfiguration Configuration
    {
        get
        {
            if (s_State.Value.Configuration is not { } configuration)
            {
                // it stands before it loads: loading reports events, and every event asks for it
                s_State.Value.Configuration = configuration = DynamicConfiguration.Create<AdvertisementHelperConfiguration>();
                configuration.ServerResponseReceived += OnServerResponse;
                configuration.Load();
            }
            return configuration;
        }
    }

    public static bool IsAdvertisementEnabled => Configuration.Enabled;

    /// <summary>In the order in which they came.</summary>
    public static IReadOnlyCollection<AdService> RegisteredServices => s_State.Value.Services.Values;

    public static bool HasAdServicesInRegistry => s_State.Value.Services.Count > 0;

    public static AdService? CurrentProcessingAdService => s_State.Value.CurrentService;

    public static AdService? LastSuccessfullAdService => RegisteredServices.FirstOrDefault(service => service.Listener.DidSucceedLastAttempt);

    public static string LastServedService => s_State.Value.LastServedService;

    /// <summary>Another maker's software takes part.</summary>
    public static bool IsUsing3rdPartySDK => RegisteredServices.Any(service => service.Advertisement.IsAdsSDK());

    public static bool IsUsingAdsSDKs(bool includeEnabled) => IsUsing3rdPartySDK;

    /// <summary>Nobody keeps account of what lies ready: these three are always false, false and 0.</summary>
    public static bool IsRewardPreloaded => false;

    /// <inheritdoc cref="IsRewardPreloaded"/>
    public static bool HasSuccessfullyCachedAnAd => false;

    /// <inheritdoc cref="IsRewardPreloaded"/>
    public static double LastCacheStatusCheck => 0;

    public static bool IsCacheRefreshing => EnabledServices.Any(service => service.Listener.RefreshRequested);

    private static IEnumerable<AdService> ConfiguredServices => RegisteredServices.Where(service => Configuration.AdServices.Contains(service.ServiceName));

    private static IEnumerable<AdService> EnabledServices => ConfiguredServices.Where(service => service.Advertisement.Configuration is { Enabled: true });

    /// <summary>Recalls what earlier runs have left, and asks for the configuration. Once.</summary>
    public static void Initialize()
    {
        var state = s_State.Value;
        if (state.IsStarted)
            return;
        state.IsStarted = true;
        state.AdServiceIndex = SaveManager.Instance.Load(ADVERTISEMENT_INDEX_SAVE_KEY, state.AdServiceIndex);
        state.LastServedService = SaveManager.Instance.Load(LAST_SUCCESSFUL_SERVICE_KEY, state.LastServedService) ?? "";
        AdvertisementTelemetry.LoadAdWatchedCount();
        AdvertisementConsole.Load();
        UpdateConfiguration();
        (state.PlayTimeTracker ??= new PlayTimeTracker(DEFAULT_TOTAL_PLAY_TIME_TIMER_VALUE)).StartTimer();
    }

    public static void UpdateConfiguration()
    {
        if (s_State.Value.Configuration is { } configuration)
            configuration.Load();
        else
            _ = Configuration;
    }

    /// <summary>As before the start, except for the services. What is going on ends, what waits is served, and the configuration is loaded anew.</summary>
    public static void ResetAll()
    {
        var state = s_State.Value;
        state.IsStarted = state.IsAnswered = state.IsReady = false;
        ShowAdvertisementFinished();
        state.LocationPrefix = state.SecondaryAdService = "";
        s_AdvertisementsReady.Clear();
        state.Configuration?.Destroy();
        state.Configuration = null;
    }

    /// <summary>Configurations name services in capitals, so a service comes under such a name.</summary>
    public static void RegisterAdvertisement(AdWrapper advertisement, string serviceName)
        => s_State.Value.Services[serviceName] = new AdService(serviceName, advertisement, new AdStatusListener(serviceName));

    public static bool CanRegisterService(string serviceName) => !s_State.Value.Services.ContainsKey(serviceName);

    public static AdService? GetAdServiceFromName(string serviceName) => s_State.Value.Services.GetValueOrDefault(serviceName);

    public static T? GetAdWrapper<T>() where T : AdWrapper
        => RegisteredServices.Select(service => service.Advertisement).OfType<T>().FirstOrDefault();

    /// <summary>Brings up the configured services that aren't yet. They ask for it when their own configurations come.</summary>
    public static void InitializeServices()
    {
        if (!s_State.Value.IsAnswered)
            return;
        foreach (string name in Configuration.AdServices)
            if (GetAdServiceFromName(name) is { Advertisement.Initialized: false } service)
                service.Advertisement.Initialize();
    }

    /// <summary>A service says that it is up.</summary>
    public static void UpdateReadyStatus()
    {
        if (ConfiguredServices.Any(service => !service.Advertisement.Initialized))
            return;
        s_State.Value.IsReady = true;
        s_AdvertisementsReady.Handlers?.Invoke();
        TimedAdService.Init();
    }

    /// <summary>Whether a service would show something there now.</summary>
    public static bool CanShowAdvertisement(string location, bool ignoreTimer)
    {
        if (!IsAdvertisementEnabled || IsWarningAwaited || Configuration.ListOfDisabledLocations.Contains(location) || CurrentProcessingAdService != null)
            return false;
        return ConfiguredServices.Any(service =>
        {
            bool isAllowed = false;
            Ask(answer => isAllowed = answer,
                answer => answer(service.Advertisement.CanShowInterstitial(location, LocationPrefix, GetNextAttempt(location), ignoreTimer) == SUCCESS));
            return isAllowed;
        });
    }

    /// <summary>Has the service make something ready for whichever of its places, beside the queue.</summary>
    public static void PreloadService(AdService service, Action<bool>? callback = null)
        => Ask(isReady => callback?.Invoke(isReady), service.Advertisement.PreloadService);

    /// <inheritdoc cref="PreloadService(AdService, Action{bool})"/>
    public static void PreloadService(string serviceName, Action<bool>? callback = null)
    {
        if (GetAdServiceFromName(serviceName.ToUpperInvariant()) is { } service)
            PreloadService(service, callback);
    }

    public static void PreloadAllServices()
    {
        foreach (var service in RegisteredServices)
            PreloadService(service);
    }

    /// <summary>Has all services renew what they keep ready, unless a request is being served.</summary>
    public static void RefreshCache()
    {
        if (CurrentProcessingAdService is not null)
            return;
        foreach (var service in EnabledServices.Where(service => !service.Listener.RefreshRequested))
        {
            service.Listener.RefreshRequested = true;
            Ask(_ => service.Listener.RefreshRequested = false, _ => service.Advertisement.RefreshCache());
        }
    }

    /// <summary>What watching brings there: by what was made ready, else by the configurations.</summary>
    public static int GetRewardCurrencyValue(string location) => FindReward(location, entry => entry.CurrencyValue > 0).CurrencyValue;

    /// <inheritdoc cref="GetRewardCurrencyValue"/>
    public static string GetRewardCurrencyType(string location)
        => FindReward(location, entry => entry.CurrencyType != nameof(AdConfig.eCurrencyType.None)).CurrencyType;

    /// <summary>Where they take turns, so many services are passed over at first.</summary>
    public static int GetAdServiceIndex() => s_State.Value.AdServiceIndex;

    /// <summary>A service has begun to show something: where they take turns, the next request begins with the next one.</summary>
    public static void MoveToNextService()
    {
        if (Configuration.AdPriorityType != AdvertisementHelperConfiguration.PriorityType.CYCLE)
            return;
        var state = s_State.Value;
        state.AdServiceIndex = (state.AdServiceIndex + 1) % Math.Max(1, Configuration.AdServices.Count);
        SaveManager.Instance.Save(ADVERTISEMENT_INDEX_SAVE_KEY, state.AdServiceIndex);
    }

    /// <summary>Counts a show at the place that is being shown; 0 when there is none.</summary>
    public static int IncreaseAttempt()
    {
        string location = LocationBeingShown;
        if (location.Length == 0)
            return 0;
        int count = GetNextAttempt(location);
        SaveManager.Instance.Save(location, count);
        return s_State.Value.LocationAttemptCount[location] = count;
    }

    /// <summary>Forgets the counts of all places that were shown in this run.</summary>
    public static void ResetAttemptCount()
    {
        foreach (string location in s_State.Value.LocationAttemptCount.Keys)
            SaveManager.Instance.Remove(location);
        s_State.Value.LocationAttemptCount.Clear();
    }

    private static AdConfig.AdEntry FindReward(string location, Func<AdConfig.AdEntry, bool> namesReward)
    {
        var cached = s_State.Value.LastCachedRewardAd;
        return cached.Location == location && namesReward(cached)
            ? cached
            : RegisteredServices.SelectMany(service => service.Advertisement.Configuration?.Locations ?? [])
                .FirstOrDefault(entry => entry.Location == location, AdConfig.AdEntry.Empty);
    }

    private static int GetAttempts(string location) => s_State.Value.LocationAttemptCount.GetValueOrDefault(location);

    /// <summary>The number that the next show at the place will have, counted over all runs: what is made ready for it must ask with the same.</summary>
    private static int GetNextAttempt(string location) => SaveManager.Instance.Load(location, GetAttempts(location)) + 1;

    /// <summary>In the order in which they are to be tried; false when there are none.</summary>
    private static bool QueueServices()
    {
        var queue = s_State.Value.ServicesToTry;
        queue.Clear();
        Configuration.AdServices.ForEach(queue.Enqueue);
        if (queue.Count > 0 && Configuration.AdPriorityType == AdvertisementHelperConfiguration.PriorityType.CYCLE)
        {
            for (int i = 0; i < s_State.Value.AdServiceIndex; i++)
                queue.Enqueue(queue.Dequeue());
            if (GetAdServiceFromName(queue.Peek())?.Listener.DidSucceedLastAttempt == true)
                queue.Enqueue(queue.Dequeue());
        }
        return queue.Count > 0;
    }

    private static void OnServerResponse(DynamicConfiguration configuration)
    {
        s_State.Value.IsAnswered = true;
        CheckCountryChange(DataServerClient.ClientCountryCode);
        KorvoTelemetry.SetUserProperty("AD_PRIORITY_TYPE", Configuration.AdPriorityType.ToString());
        UpdateUnderageStatus();
        s_OnServerResponseReceived.Handlers?.Invoke();
    }
}
