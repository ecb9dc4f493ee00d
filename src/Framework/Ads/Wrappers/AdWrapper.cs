using Korvo.Advertisements.Configurations;
using Korvo.Advertisements.Security;
using Korvo.Advertisements.Services;
using Korvo.Advertisements.Telemetry;
using Korvo.Advertisements.Utilities;
using static Korvo.Advertisements.AdConfig;

namespace Korvo.Advertisements;

/// <summary>
/// A service that can show something at the places of the game. A subclass names its configuration and its
/// <see cref="AdHandler"/>, starts its source, and says what lies ready there; rules, timers and caps are kept here.
/// </summary>
public abstract partial class AdWrapper
{
    public const string MASTER_KEY_PATH = "MasterKeys/";
    public const string FILE_EXTENSION = ".json";

    private const string NO_AD_CACHED = "NO_AD_CACHED";

    protected readonly OrderedDictionary<AdEntry, eCacheStatus> m_CacheMap = [];
    protected AdHandler? m_CurrentAdHandler;
    protected AdWrapperConfiguration? m_Configuration;
    protected MasterKey? m_MasterKey;
    protected string m_ModuleKey = nameof(AdWrapper);
    protected bool m_IsUpdatedFromServer;

    private bool m_IsInitialized;

    /// <summary>What the rules allow at the place of the present show; none: it asks no rules.</summary>
    private Func<List<AdEntry>>? m_FindAllowed;

    public enum eCacheStatus { UNKNOWN = 0, SUCCESS = 1, FAILED = 2 }

    public enum eSDKType { CrossPromo = 0, ThirdParty = 1 }

    public AdWrapperConfiguration? Configuration => m_Configuration;

    public virtual bool Initialized => m_IsInitialized;

    public bool IsSDKKeyValid => IsValidSDKKey();

    /// <summary>What a preload has made ready last.</summary>
    public AdEntry CachedAd { get; private set; } = AdEntry.Empty;

    /// <summary>What the player gets for watching what is being shown.</summary>
    public AdRewardInfo AdRewardInfo { get; } = new();

    /// <summary>The handler, made when there is none.</summary>
    public AdHandler? CurrentInstance
    {
        get
        {
            CreateInstance();
            return m_CurrentAdHandler;
        }
    }

    /// <summary>The subclass has begun to start its source.</summary>
    protected bool m_IsAdFeaturesIntialized { get; set; }

    private string FIRST_LAUNCH_KEY => m_ModuleKey + "_FirstLaunch";

    private AdEntry[] Entries => m_Configuration?.Locations ?? [];

    private static bool IsOnline => KorvoInternetReachability.Instance.IsInternetReachable;

    /// <summary>Once for a name, which must be in capitals.</summary>
    public static void RegisterService<T>(string name) where T : AdWrapper, new()
    {
        if (!AdvertisementHelper.CanRegisterService(name))
            return;
        AdWrapper wrapper = new T();
        wrapper.m_ModuleKey = name;
        AdvertisementHelper.RegisterAdvertisement(wrapper, name);
        wrapper.OnWrapperLoaded();
        wrapper.CreateConfiguration();
    }

    public static bool IsInitialized<T>() where T : AdWrapper => AdvertisementHelper.GetAdWrapper<T>() is { Initialized: true };

    /// <summary>Called by the manager. A subclass then starts its source, and calls <see cref="SetInitComplete"/> when that is up.</summary>
    public virtual void Initialize()
    {
        if (m_IsInitialized || !m_IsUpdatedFromServer)
            return;
        KorvoInternetReachability.Instance.RegisterCallback(OnInternetStatusChanged);
        m_IsInitialized = true;
    }

    public void SetInitComplete()
    {
        if (m_Configuration is not { Enabled: true })
            return;

        // first: whoever hears that the services are up may ask the rules at once
        m_InitializationTime = AdUtils.GetUnixTimestamp();
        AdvertisementHelper.UpdateReadyStatus();
        LoadAdIdsForCache();
        if (m_Configuration.PreloadOnInitialize)
            PreloadService(null);
    }

    /// <summary>The service is another maker's software.</summary>
    public virtual bool IsAdsSDK() => true;

    public virtual eSDKType GetSDKType() => IsAdsSDK() ? eSDKType.ThirdParty : eSDKType.CrossPromo;

    /// <summary>Whether the source holds it ready; none: it can't tell.</summary>
    public virtual bool? IsInterstitialLoaded(AdEntry entry) => false;

    /// <inheritdoc cref="IsInterstitialLoaded(AdEntry)"/>
    public virtual bool? IsVideoAdLoaded(AdEntry entry) => false;

    /// <inheritdoc cref="IsInterstitialLoaded(AdEntry)"/>
    public virtual bool? IsRewardAdLoaded(AdEntry entry) => false;

    /// <inheritdoc cref="IsInterstitialLoaded(AdEntry)"/>
    public virtual bool? IsHubButtonAdLoaded(AdEntry entry) => false;

    /// <inheritdoc cref="IsInterstitialLoaded(AdEntry)"/>
    public virtual bool? IsInterstitialLoaded(string adUnit) => null;

    /// <inheritdoc cref="IsInterstitialLoaded(AdEntry)"/>
    public virtual bool? IsRewardAdLoaded(string adUnit) => null;

    /// <summary>False as soon as one entry isn't ready; none when the source can't tell.</summary>
    public bool? CheckAdLoadStatus(IReadOnlyList<AdEntry> entries)
    {
        bool? isLoaded = null;
        for (int i = 0; i < entries.Count && isLoaded != false; i++)
        {
            isLoaded = entries[i].AdType() switch
            {
                AdType.Interstitial => IsInterstitialLoaded(entries[i]),
                AdType.Video => IsVideoAdLoaded(entries[i]),
                AdType.Reward => IsRewardAdLoaded(entries[i]),
                AdType.HubButton => IsHubButtonAdLoaded(entries[i]),
                _ => isLoaded,
            };
        }
        return isLoaded;
    }

    /// <summary>Makes something ready for whichever place, outside the manager's queue.</summary>
    public void PreloadService(Action<bool>? callback)
    {
        var entries = Sort(Entries.Where(entry => entry.Enabled).DistinctBy(entry => (entry.Id, entry.Type)));
        if (m_Configuration is not { Enabled: true } || !IsOnline || entries.Count == 0)
            callback?.Invoke(false);
        else if (CheckAdLoadStatus(entries) == true)
            callback?.Invoke(true);
        else
            HandlePreloadAdvertisement(entries, callback);
    }

    /// <summary>The callback hears, at once or later, whether something lies ready.</summary>
    public virtual void PreloadAdvertisement(string location, string locationPrefix, int frequency, Action<bool> callback)
    {
        // one whose turn it isn't would be fetched for nothing, and take the place of the one that is due
        var entries = Sort(GetEntries(location).Where(entry => FrequencyCheck(entry, frequency, location)));
        if (m_Configuration is { Enabled: false } || !IsOnline || entries.Count == 0)
        {
            callback(false);
            return;
        }
        if (CheckAdLoadStatus(entries) == true)
        {
            callback(true);
            return;
        }
        entries.ForEach(entry => UpdateMaxAdsTimeStamp(entry.AdType()));
        if (MaxAdsPerDayShown(entries))
            callback(false);
        else
            HandlePreloadAdvertisement(entries, callback);
    }

    /// <inheritdoc cref="PreloadAdvertisement"/>
    public void PreLoadAdvertisement(string location, string locationPrefix, int frequency, Action<bool> callback)
        => PreloadAdvertisement(location, locationPrefix, frequency, callback);

    /// <summary>Shows something whatever the rules say. The callback hears, at once or later, whether it was shown.</summary>
    public virtual void ShowAd(string location, float reward, Action<bool> callback)
    {
        m_FindAllowed = null;
        Show(m_Configuration is { Enabled: true } ? GetEntries(location) : [], reward, callback);
    }

    /// <summary>Shows something if the rules allow it, also after it has been loaded for that.</summary>
    public virtual void ShowInterstitial(string location, string locationPrefix, float reward, int frequency, Action<bool> callback,
        bool ignoreTimers)
    {
        m_FindAllowed = FindAllowed;
        Show(FindAllowed(), reward, callback);

        List<AdEntry> FindAllowed()
        {
            var entries = new List<AdEntry>();
            return CanShowInterstitial(location, locationPrefix, entries, frequency, ignoreTimers) == eShowInterstitialResult.SUCCESS ? entries : [];
        }
    }

    /// <summary>Asks the source anew for everything that it has to keep ready.</summary>
    public virtual void RefreshCache()
    {
        foreach (var sameId in m_CacheMap.Keys.GroupBy(entry => entry.Id).ToList())
        {
            foreach (var repeated in sameId.Skip(1).Where(entry => entry.Type == sameId.First().Type))
                m_CacheMap.Remove(repeated);
        }
        var handler = MakeHandler();
        handler.RefreshCacheCallback += OnCacheRefreshCompleted;
        handler.ManagePreloadAd(Sort(m_CacheMap.Keys), null, null);
    }

    public void OnCacheSuccess(AdEntry entry) => CachedAd = entry;

    public void OnCacheRefreshCompleted(AdEntry entry, eCacheStatus status) => m_CacheMap[entry] = status;

    /// <summary>The request has ended. Its handler goes by itself.</summary>
    public virtual void CleanHandlerInstance() => m_CurrentAdHandler = null;

    /// <summary>For a source that may never say that it has ended.</summary>
    public void TriggerTimedCleanUp()
    {
        if (m_CurrentAdHandler.Exists())
            m_CurrentAdHandler.StartTimedCleanUp();
    }

    /// <summary>A new configuration of the subclass's own class.</summary>
    protected virtual DynamicConfiguration? GetWrapperConfiguration() => null;

    /// <summary>A subclass sets <see cref="m_CurrentAdHandler"/> to its <see cref="GetHandlerInstance{T}"/>.</summary>
    protected virtual void CreateInstance()
    {
    }

    protected AdHandler GetHandlerInstance<T>() where T : AdHandler, new()
    {
        if (m_CurrentAdHandler.Exists())
            return m_CurrentAdHandler;
        var home = new SceneObject(m_ModuleKey.ToUpperInvariant() + AdHandler.HANDLER_PREFIX);
        home.KeepAcrossScenes();
        return m_CurrentAdHandler = home.Add<T>();
    }

    protected virtual void OnWrapperLoaded()
    {
        m_IsFirstLaunch = SaveManager.Instance.Load(FIRST_LAUNCH_KEY, true);
        SaveManager.Instance.Save(FIRST_LAUNCH_KEY, false);
    }

    protected virtual void CreateConfiguration()
    {
        if (m_Configuration is not null || GetWrapperConfiguration() is not AdWrapperConfiguration configuration)
            return;
        m_Configuration = configuration;
        configuration.ServerResponseReceived += OnResponseReceivedFromServer;
        configuration.Load();
    }

    protected virtual void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        m_IsUpdatedFromServer = true;
        if (AdvertisementHelper.Initialized)
            AdvertisementHelper.InitializeServices();
    }

    protected void OnInternetStatusChanged(bool isReachable)
    {
        if (isReachable)
            CreateConfiguration();
    }

    protected virtual void LoadAdIdsForCache()
    {
        foreach (var entry in Entries)
            m_CacheMap.TryAdd(entry, eCacheStatus.UNKNOWN);
    }

    /// <summary>The key file's hash is salted with its own path.</summary>
    protected virtual void LoadMasterKey()
    {
        if (m_MasterKey is not null)
            return;
        string path = MASTER_KEY_PATH + m_ModuleKey.ToLowerInvariant();
        m_MasterKey = new MasterKey(path);
        m_MasterKey.Load(path);
    }

    protected virtual bool IsValidSDKKey() => false;

    protected virtual void HandlePreloadAdvertisement(IReadOnlyList<AdEntry> entries, Action<bool>? callback)
        => MakeHandler().ManagePreloadAd(entries, callback, OnCacheSuccess);

    protected virtual void HandleAd(IReadOnlyList<AdEntry> entries, Action<bool> callback)
    {
        var (loaded, findAllowed) = (AdEntry.Empty, m_FindAllowed);
        if (m_Configuration is { PreloadRequired: false })
            MakeHandler().ManagePreloadAd(entries, isLoaded => ShowIfReady(isLoaded && IsStillAllowed()), entry => loaded = entry);
        else
            ShowIfReady(true);
        foreach (var entry in entries.Where(entry => !IgnoresTime(entry)))
            m_LocationTimer[entry.Location] = AdUtils.GetUnixTimestamp();

        // a slow server leaves a parent the time to switch it all off
        bool IsStillAllowed()
        {
            if (findAllowed is null)
                return true;
            entries = Sort(IgnoreWaitingTime(loaded.Location, findAllowed));
            return entries.Contains(loaded);
        }

        void ShowIfReady(bool isReady)
        {
            if (isReady)
                MakeHandler().ManageAd(entries, callback, m_Configuration is { TestModeEnabled: true });
            else
                callback(false);
        }
    }

    private void Show(IEnumerable<AdEntry> candidates, float reward, Action<bool> callback)
    {
        var entries = Sort(candidates);
        if (entries.Count == 0)
        {
            callback(false);
            return;
        }
        AdRewardInfo.Amount = reward;
        AdvertisementHelper.MoveToNextService();
        if (m_Configuration is { PreloadRequired: true })
        {
            // a place may have a film and a poster, of which the preload has made one ready
            if (entries.Contains(CachedAd))
                entries = [CachedAd];
            if (CheckAdLoadStatus(entries) == false)
            {
                foreach (var entry in entries)
                    AdvertisementTelemetry.LogEvent(new(AdHandler.AD_DISPLAY_REQUEST, entry, m_ModuleKey, true), AdHandler.ERROR_CODE, NO_AD_CACHED);
                callback(false);
                return;
            }
        }
        HandleAd(entries, callback);
    }

    private AdHandler MakeHandler()
    {
        CleanHandlerInstance();
        return CurrentInstance ?? throw new InvalidOperationException($"{GetType().Name} has no handler: set one in its {nameof(CreateInstance)}.");
    }

    private IEnumerable<AdEntry> GetEntries(string location) => Entries.Where(entry => entry.Enabled && entry.Location == location);

    private static List<AdEntry> Sort(IEnumerable<AdEntry> entries) => [.. entries.OrderBy(entry => entry.Priority)];
}
