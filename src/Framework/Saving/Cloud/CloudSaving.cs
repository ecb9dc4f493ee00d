/*
 * Sets up the mirroring of saved values and connects it to the events that drive it. Initialize
 * copies the declared key tables, fills them from the store and starts the batch timer. After
 * that, the arrival of the configuration or the persistent data leads to validation, and the
 * return of the internet to validation, a read or a send. TimerUpdate advances the batch and retry
 * timers, while the Save overloads hand new values to DetectCloudKey. Validation and reading share
 * the retry timer logic and the HTTP error report below.
 */
namespace com.korvo.saving.cloud;

/// <summary>
/// Mirrors the saved values that <see cref="CloudKeys"/> declares to the player's account, and brings the account's values to a
/// device that has never read them. Until the data server switches it on, it only remembers what has changed.
/// </summary>
public sealed partial class CloudSaving : ICloudSaving, IDisposable
{
    public const string CLOUD_SAVING_ACTIVE_SAVE_KEY = "com.korvo.saving.cloud.CloudSavingActive";
    public const string WILDCARD_KEYS_SAVE_KEY = "com.korvo.saving.cloud.WildcardKeys";
    public const string SAVE_KEYS_PATH = "CloudSaving/CloudSaveKeys";
    public const string SEND_LOCAL_DATA_ON_LAUNCH_KEY = "SendLocalCloudDataOnLaunch";
    public const string READ_HAS_OCCURRED_SAVE_KEY = "CloudSaveReadHasOccurred";
    public const string FORCE_SYNC_REQUESTED_SAVE_KEY = "CloudSavingForceSyncRequested";
    public const string IS_SENT_KEY_SUFFIX = "IsSent";
    public const string TELEMETRY_HTTP_ERROR = "CloudSavingHttpError";
    public const string TELEMETRY_READ_CANCELLED = "CloudSavingReadCancelled";
    public const string DEKORVO_TAG = "CloudSaving";
    public const float TIME_BETWEEN_REQUEST_ATTEMPTS = 5f;
    public const float MAX_REQUEST_ATTEMPT_TIME = 60f;

    /// <summary>
    /// Static like the event it backs, so handlers can be added before a CloudSaving exists.
    /// RaiseReadComplete empties it before calling them, which keeps each to one call.
    /// </summary>
    private static readonly EngineEvent<Action> m_ReadComplete = new();

    /// <summary>An answer that arrives while the device reports no internet is not trusted.</summary>
    private static readonly CloudRequestError s_Unreachable = new("Unreachable Internet", IsNetworkError: true, ResponseCode: 200);

    private readonly CloudConfiguration m_Configuration = DynamicConfiguration.Create<CloudConfiguration>();
    private bool m_Initialized;
    private bool m_ConfigurationFileReceived;
    private bool m_PersistentDataLoaded;
    private bool m_IsInternetReachable;
    /// <summary>
    /// Set by a server fault and kept in the store, so it outlasts the run. The next ReadCloudData
    /// clears it and sends the device's differing values instead of overwriting them.
    /// </summary>
    private bool m_SendLocalDataOnLaunch;
    private bool m_ValidateUserOnInternetReturn;
    private bool m_ReadUserDataOnInternetReturn;
    private Timer? m_BatchTimer;

    public CloudSaving() => UpdateRunner.UpdateCallback += TimerUpdate;

    /// <summary>Once, when the account's values have come to this device; at once when that is past.</summary>
    public static event Action ReadComplete
    {
        add
        {
            if (IsReadComplete)
                value();
            else
                m_ReadComplete.Add(value);
        }
        remove => m_ReadComplete.Remove(value);
    }

    /// <summary>The read has happened on this device, or never will.</summary>
    public static bool IsReadComplete => SaveManager.Current?.Load(READ_HAS_OCCURRED_SAVE_KEY, false) == true;

    public CloudSavingLogger Logger { get; } = new();

    private static SaveManager Store => SaveManager.Instance;

    public void Initialize(Action? OnInitialized, Action? InitializationFailed)
    {
        if (m_Initialized)
        {
            OnInitialized?.Invoke();
            return;
        }
        // Checked before anything is registered, so a failed call leaves no callbacks behind and
        // Initialize can be called again.
        if (Resources.Load<CloudKeys>(SAVE_KEYS_PATH) is not { } declared)
        {
            Dekorvo.LogError(DEKORVO_TAG, $"Unable to locate the CloudKeys which should be in the resources folder: {SAVE_KEYS_PATH}");
            InitializationFailed?.Invoke();
            return;
        }

        // The field starts as false, and answers are discarded while it is, so the present state
        // is taken without waiting for a change.
        m_IsInternetReachable = KorvoInternetReachability.Instance.IsInternetReachable;
        KorvoInternetReachability.Instance.RegisterCallback(OnInternetReachabilityChanged);
        m_SendLocalDataOnLaunch = Store.Load(SEND_LOCAL_DATA_ON_LAUNCH_KEY, false);
        m_Configuration.ServerResponseReceived += OnConfigurationUpdated;
        m_Configuration.Load();
        PersistentData.LoadData(OnPersistentDataLoaded);

        // Entries change at run time, so the tables are copied rather than altering the asset that
        // Resources.Load shares.
        m_CloudKeys = new CloudKeys { Keys = [.. declared.Keys.Select(table => table.Copy())], ICloudKeys = declared.ICloudKeys };
        foreach (var key in m_CloudKeys.ICloudKeys)
            Store.AddCloudKey(key.KeyName, key.IsEncrypted);
        // Keys that matched a pattern in earlier runs must be back in the tables before
        // UpdateLocalTable, which fills in values only for entries it finds there.
        LoadWildcardKeys();
        UpdateLocalTable();
        SendLastSessionChangedValues();

        m_BatchTimer = new Timer(m_Configuration.BatchTime) { m_OnDone = BatchTimerComplete };
        m_BatchTimer.Start();
        m_Initialized = true;
        OnInitialized?.Invoke();
    }

    /// <summary>
    /// Neither this overload nor the two below pass isEncrypted on; the entries in the tables carry
    /// a flag of their own.
    /// </summary>
    public void Save(string key, int value, bool isEncrypted) => DetectCloudKey(key, value);

    public void Save(string key, float value, bool isEncrypted) => DetectCloudKey(key, value);

    public void Save(string key, string value, bool isEncrypted) => DetectCloudKey(key, value);

    public void Dispose()
    {
        UpdateRunner.UpdateCallback -= TimerUpdate;
        // Current may be null by now, and then there is nothing to unregister from.
        KorvoInternetReachability.Current?.UnRegisterCallback(OnInternetReachabilityChanged);
        m_Configuration.ServerResponseReceived -= OnConfigurationUpdated;
        m_Configuration.DestroyNow();
    }

    private void TimerUpdate()
    {
        m_BatchTimer?.Update();
        m_ValidationAttemptTimer?.Update();
        m_ReadAttemptTimer?.Update();
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        // Only the first response counts, so later ones do not start validation again.
        m_Configuration.ServerResponseReceived -= OnConfigurationUpdated;
        m_ConfigurationFileReceived = true;
        ValidateUser(null, null);
    }

    private void OnPersistentDataLoaded()
    {
        m_PersistentDataLoaded = true;
        ValidateUser(null, null);
    }

    private void OnInternetReachabilityChanged(bool isReachable)
    {
        m_IsInternetReachable = isReachable;
        if (!isReachable)
            return;
        // One step is taken for each return. Validation goes first, because its success starts a
        // read that is still due.
        if (m_ValidateUserOnInternetReturn)
        {
            m_ValidateUserOnInternetReturn = false;
            ValidateUser(null, null);
        }
        else if (m_ReadUserDataOnInternetReturn)
        {
            m_ReadUserDataOnInternetReturn = false;
            ReadCloudData();
        }
        else
        {
            SendChangedValues();
        }
    }

    /// <summary>Each wait is five seconds longer than the one before. False when the longest has been tried in this run.</summary>
    private static bool StartRequestAttemptTimer(ref Timer? attemptTimer, ref float attemptTime, Timer.OnDone timerCompleteCallback)
    {
        // The waits run 5, 10, 15 and so on up to 60 seconds. At 60 the next failure gets false,
        // after twelve waits or 390 seconds in all.
        if (attemptTime >= MAX_REQUEST_ATTEMPT_TIME)
            return false;
        // Several tables can fail in one read, and a single timer serves them all, since
        // ReadCloudData asks for every table again. Whoever retries must first set the timer to
        // null, or no new wait begins.
        if (attemptTimer == null)
        {
            attemptTime = Math.Min(attemptTime + TIME_BETWEEN_REQUEST_ATTEMPTS, MAX_REQUEST_ATTEMPT_TIME);
            attemptTimer = new Timer(attemptTime) { m_OnDone = timerCompleteCallback };
            attemptTimer.Start();
        }
        return true;
    }

    /// <summary>What every request does about a service that is out of order, or that finds it too large.</summary>
    private void ReportHttpError(CloudRequestError error, string location, string tooLargeMessage)
    {
        // Network errors are left to the callers, which wait for the internet or retry. Client
        // faults other than an oversized request go unreported too.
        if (error.IsNetworkError || !(error.IsServerFault || error.IsTooLarge))
            return;
        // Size is tested first: an oversized request does not show that the service is out of
        // order, so it must not make the device's values win at the next read.
        if (error.IsTooLarge)
            Dekorvo.LogError(DEKORVO_TAG, "-CloudSaving- " + tooLargeMessage);
        else
            SetSendLocalDataOnLaunch(true);
        KorvoTelemetry.LogEvent(TELEMETRY_HTTP_ERROR, new() { ["http_error_code"] = $"{error.ResponseCode}", ["location"] = location });
    }

    private void SetSendLocalDataOnLaunch(bool keepsLocalData)
    {
        // Field and store change together: this run reads the field, and the next one loads it in
        // Initialize.
        m_SendLocalDataOnLaunch = keepsLocalData;
        Store.Save(SEND_LOCAL_DATA_ON_LAUNCH_KEY, keepsLocalData);
    }

    private static void Log(string message) => Dekorvo.Log(DEKORVO_TAG, "-CloudSaving- " + message);
}
