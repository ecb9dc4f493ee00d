using Korvo.Advertisements.Services;
using KorvoStudios.Settings.Configurations;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonConfig;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>
/// The button to the maker's other apps. A screen asks for it by the name of its place; it comes once the hub behind it lies
/// ready, and goes with the screen. Until <see cref="Initialize(bool)"/> has run online, the place is only remembered.
/// </summary>
public partial class KorvoNetworkHubButtonManager : SingletonComponent<KorvoNetworkHubButtonManager>
{
    public const string MODULE_NAME = "KorvoNetworkHubButtonManager";
    public const string DEBUG_TAG = "KorvoNetworkHubButton";

    /// <summary>With the place and the animation's name.</summary>
    public const string DEFAULT_BUTTON_PREFAB_PATH = "Prefabs/KorvoNetworkHubButton/{0}{1}";

    /// <summary>With the animation's name alone: for places that have no template of their own.</summary>
    public const string DEFAULT_BUTTON_MODULE_PREFAB_PATH = "Prefabs/KorvoNetworkHubButton/{0}";

    /// <summary>None: the button is shown again in the frame after the hub has closed.</summary>
    public const float TAPPED_TIMEOUT = 0f;

    private static readonly EngineLocal<bool> s_Initialized = new();

    private SceneObject? m_ParentObject;
    private LocationEntry m_LocationEntry = LocationEntry.Empty;
    private string m_LocationCache = "";
    private bool m_CanShowHubButton;
    private bool m_AppWasPaused;
    private Timer? m_TappedTimeoutTimer;
    private Action? m_OnPaused;
    private Action? m_OnResumed;
    private Action<eKorvoNetworkHubButtonStatus>? m_OnHubButtonStatusChanged;

    /// <summary>Like all events here it holds a handler once, however often it is added.</summary>
    public event Action OnPaused
    {
        add => Callbacks.AddOnce(ref m_OnPaused, value);
        remove => m_OnPaused -= value;
    }

    public event Action OnResumed
    {
        add => Callbacks.AddOnce(ref m_OnResumed, value);
        remove => m_OnResumed -= value;
    }

    /// <summary>A button tells those who were there when it was made.</summary>
    public event Action<eKorvoNetworkHubButtonStatus> OnKorvoNetworkHubButtonStatusChanged
    {
        add => Callbacks.AddOnce(ref m_OnHubButtonStatusChanged, value);
        remove => m_OnHubButtonStatusChanged -= value;
    }

    public static bool Initialized => s_Initialized.Value;

    public KorvoNetworkHubButtonConfiguration? Configuration { get; private set; }

    public bool UseUnscaledTime { get; private set; }

    /// <summary>The name of the screen that has asked for the button.</summary>
    public string ViewLocation { get; set; } = "";

    public string CustomOverlayPath { get; private set; } = "";

    private static View? CurrentView => FlowManager.Current?.CurrentView;

    private static bool IsOnline => KorvoInternetReachability.Instance.IsInternetReachable;

    protected override void OnUpdate()
    {
        m_TappedTimeoutTimer?.Update();

        // she has turned to something else, and the hub would seem to open by itself
        if (FlowManager.IsScreenCovered)
            ForgetTap();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        KorvoInternetReachability.Current?.UnRegisterCallback(InternetStatusChange);
        Configuration?.ServerResponseReceived -= InitiateDownload;
        KorvoNetworkHubAdService.OnIntialized -= OnDownloadsComplete;
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdstatusReceived);
        HubConfiguration?.Updated -= ConfigurationOnUpdated;
        m_KorvoNetworkHubButton = null;
        m_OnPaused = m_OnResumed = null;
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (subject is View { State: View.eStateId.CLOSING })
            RemoveKorvoNetworkHubButton(clearCache: true);
    }

    /// <summary>Asks for the configuration, at every call. The rest happens at the first call that finds a network.</summary>
    public void Initialize(bool useUnscaledTime)
    {
        if (Configuration == null)
        {
            Configuration = DynamicConfiguration.Create<KorvoNetworkHubButtonConfiguration>();
            Configuration.ServerResponseReceived += InitiateDownload;
        }
        Configuration.Load();
        if (Initialized || !IsOnline)
            return;

        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdstatusReceived);
        KorvoNetworkContentProvider.RequiresCachedAssetCleanup();
        KorvoNetworkHubAdService.OnIntialized += OnDownloadsComplete;
        KorvoInternetReachability.Instance.RegisterCallback(InternetStatusChange);
        UseUnscaledTime = useUnscaledTime;
        m_TappedTimeoutTimer = new Timer(TAPPED_TIMEOUT, useUnscaledTime) { m_OnDone = ShowKorvoNetworkHubButtonFromCache };
        s_Initialized.Value = true;
    }

    public void SetCustomOverlayPath(string path) => CustomOverlayPath = path;

    /// <summary>Asks for the button on the current screen. It comes if that place has one, as soon as the hub lies ready.</summary>
    /// <param name="location">Empty: nothing happens.</param>
    /// <param name="parentObject">None: it stands where its template says.</param>
    public void ShowHubButton(string? location, SceneObject? parentObject = null)
    {
        if (string.IsNullOrEmpty(location))
            return;
        m_LocationCache = location;
        m_ParentObject = parentObject;
        m_CanShowHubButton = true;
        if (CurrentView is { } view)
        {
            ViewLocation = view.Name;
            view.RegisterObserver(this);
        }
        if (!Initialized || Configuration?.FindLocation(location) is not { } entry || !ShouldShow(entry))
            return;
        CheckForHubButtonAdLocation(Configuration, entry);
        PreloadAdvertisement();
    }

    /// <param name="clearCache">Forgets the place as well, so that nothing brings the button back.</param>
    public void RemoveKorvoNetworkHubButton(bool clearCache)
    {
        if (clearCache)
        {
            m_LocationCache = m_PrefabPathCache = "";
            m_CanShowHubButton = false;
            m_LocationEntry = LocationEntry.Empty;

            // or a hub that was still on its way would open on the next screen
            ForgetTap();
        }
        if (m_KorvoNetworkHubButton.Exists())
            m_KorvoNetworkHubButton.Hide();
        DestroyKorvoNetworkHubButton();
    }

    /// <summary>Stops and silences the game, or lets it go on with the sounds that the player has chosen.</summary>
    public void Pause(bool pause)
    {
        var game = PauseManager.Instance;
        if (pause)
        {
            m_AppWasPaused = game.IsPaused;
            if (!m_AppWasPaused)
                game.Pause();
        }
        else if (!m_AppWasPaused)
        {
            game.Resume();
        }
        AudioManager.Instance?.MuteMusic(pause || !UserPreferences.MusicEnabled);
        AudioManager.Instance?.MuteSFX(pause || !UserPreferences.SoundEffectsEnabled);
        if (pause || UserPreferences.VoiceoversEnabled)
            AudioManager.Instance?.EnableVO(!pause);
        Dekorvo.LogWarningFormat(DEBUG_TAG, "[{0}] VOICEOVER is undefined.", DEBUG_TAG);
        (pause ? m_OnPaused : m_OnResumed)?.Invoke();
    }

    public static string? GetActiveLanguageTag() => CoreServices.Get<ILocalizationService>()?.Locale?.Language.GetTag();

    /// <summary>What stands in for the player's locale, the game's default last.</summary>
    public static List<string> GetFallbackLocaleIdentifiers()
    {
        var service = CoreServices.Get<ILocalizationService>();
        List<Locale?> locales = [.. service?.Locale is { } own ? service.GetFallbacks(own) : [], service?.DefaultLocale];
        return [.. locales.OfType<Locale>().Select(locale => locale.ID)];
    }

    public static bool IsRunning2xResolution() => HardwareManager.Instance.IsRunning2xResolution();

    protected virtual void InternetStatusChange(bool isReachable)
    {
        if (!Initialized)
            return;
        if (isReachable)
            ShowHubButton(m_LocationCache);
        else
            RemoveKorvoNetworkHubButton(clearCache: false);
    }

    private static bool ShouldShow(LocationEntry entry) => KorvoNetworkContentProvider.TextureCount > 0 && entry.EnabledForPaidUser;

    private void InitiateDownload(DynamicConfiguration configuration)
    {
        if (configuration is not KorvoNetworkHubButtonConfiguration own)
            return;
        if (own.TextureUris.Count == 0)
            OnDownloadsComplete();
        else
            KorvoNetworkContentProvider.Download(own.TextureUris.Distinct(), OnDownloadsComplete, queueCleanup: true);
    }

    private void OnDownloadsComplete()
    {
        if (m_CanShowHubButton)
            ShowHubButton(m_LocationCache);
        KorvoNetworkHubAdService.OnIntialized -= OnDownloadsComplete;
    }
}
