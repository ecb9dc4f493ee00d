namespace Framework;

/// <summary>
/// A tray with the maker's other apps, which a screen enables at one of the configured locations. Asking for its instance
/// makes a new one and counts a launch, so all but its initializer ask for <see cref="SingletonComponent{T}.Current"/>.
/// </summary>
public sealed class CrossPromoDrawer : SingletonComponent<CrossPromoDrawer>
{
    public const string LAUNCH_COUNT_KEY = "CrossPromoLaunchCount";
    public const string GAME_LOOPS_COUNT_KEY = "CrossPromoGameLoopsCount";
    public const string PREFAB_PATH = "Prefabs/CrossPromoController";

    private static readonly EngineEvent<Action<CrossPromoConfiguration>> s_ConfigurationUpdated = new();

    /// <summary>None: the drawer makes and loads its own.</summary>
    [Authored] public CrossPromoConfiguration? m_Configuration;

    private CrossPromoController m_CrossPromoController = null!;
    private CrossPromoUI? m_CrossPromoUI;
    private bool m_OwnsConfiguration;

    /// <summary>A drawer has had its first answer, and can be enabled. A handler is held once, as by the other events.</summary>
    public static event Action<CrossPromoConfiguration> ConfigurationUpdated
    {
        add => s_ConfigurationUpdated.AddOnce(value);
        remove => s_ConfigurationUpdated.Remove(value);
    }

    /// <inheritdoc cref="CrossPromoController.OnCrossPromoControllerCloseAction"/>
    public event Action<List<string>> OnCrossPromoControllerCloseAction
    {
        add => m_CrossPromoController.OnCrossPromoControllerCloseAction += value;
        remove => m_CrossPromoController.OnCrossPromoControllerCloseAction -= value;
    }

    public event Action TrayOpened
    {
        add => m_CrossPromoController.Get<CrossPromoUI>()?.TrayOpened += value;
        remove => m_CrossPromoController.Get<CrossPromoUI>()?.TrayOpened -= value;
    }

    public event Action TrayClosed
    {
        add => m_CrossPromoController.Get<CrossPromoUI>()?.TrayClosed += value;
        remove => m_CrossPromoController.Get<CrossPromoUI>()?.TrayClosed -= value;
    }

    public CrossPromoConfiguration Configuration => m_Configuration!;

    /// <summary>The server has answered. Until then, enabling it disables it.</summary>
    public bool IsReady => m_CrossPromoUI != null;

    public string CurrentLocationName => m_CrossPromoController.CurrentLocationName;

    public CrossPromoLocation? CurrentLocation => m_CrossPromoController.CurrentLocation;

    public bool IsActive => m_CrossPromoController.IsActive;

    public CrossPromoController.eState CurrentState => m_CrossPromoController.CurrentState;

    public bool IsVisible => m_CrossPromoUI is { IsVisible: true };

    /// <summary>A parent has just passed the gate: taps lead to the store without it.</summary>
    public bool SuppressExitGate { get; set; }

    protected override void Initialize()
    {
        base.Initialize();
        var template = Resources.Load<Template>(PREFAB_PATH) ?? throw new InvalidOperationException($"The drawer has no look: register the template '{PREFAB_PATH}'.");
        m_CrossPromoController = template.Instantiate<CrossPromoController>(Owner);
        if (m_Configuration == null)
        {
            m_OwnsConfiguration = true;
            m_Configuration = DynamicConfiguration.Create<CrossPromoConfiguration>();
            m_Configuration.ServerResponseReceived += OnConfigurationUpdated;
            m_Configuration.Load();
        }
        IncrementAndSaveCounter(LAUNCH_COUNT_KEY);
    }

    // A phone pauses when the store opens, which ends the page. A window only loses its focus, and the next finger may be the child's.
    protected override void OnFocus(bool hasFocus) => SuppressExitGate &= hasFocus;

    protected override void Clear()
    {
        base.Clear();
        if (m_OwnsConfiguration)
            Configuration.Destroy();
    }

    public void Enable(string location)
    {
        if (!Configuration.Enabled || ShouldSkipLocation(location) || !IsReady)
            Disable();
        else
            m_CrossPromoController.Enable(location, Configuration);
    }

    /// <summary>Also destroys the drawer, unless its document says otherwise.</summary>
    public void Disable()
    {
        SuppressExitGate = false;
        m_CrossPromoController.Disable();
    }

    public bool ShouldSkipLocation(string locationName)
        => Configuration.Locations.TryGetValue(locationName, out var location) && SaveManager.Instance.Load(LAUNCH_COUNT_KEY, 1) < location.SkipUntilSessionCount;

    /// <inheritdoc cref="CrossPromoUI.SetVisible"/>
    public void SetVisible(bool visible, bool instant) => m_CrossPromoUI?.SetVisible(visible, instant);

    /// <summary>After a passed gate.</summary>
    public void ShouldSuppressExitGate() => SuppressExitGate = Configuration.SuppressExitGate;

    /// <summary>For locations that count rounds of play, not launches.</summary>
    public static void GameLoopCompleted() => IncrementAndSaveCounter(GAME_LOOPS_COUNT_KEY);

    public static void IncrementAndSaveCounter(string saveKey)
    {
        // the greatest number means "nothing saved" to the store
        int count = SaveManager.Instance.Load(saveKey, 0);
        SaveManager.Instance.Save(saveKey, count >= int.MaxValue - 1 ? 0 : count + 1);
    }

    /// <summary>The configuration under that path, else a new one; loaded.</summary>
    public static T Load<T>(string overrideResourcePath) where T : DynamicConfiguration, new()
    {
        var configuration = Resources.Load<T>(overrideResourcePath);
        configuration?.Name = Path.GetFileNameWithoutExtension(overrideResourcePath);
        configuration ??= DynamicConfiguration.Create<T>();
        configuration.Load();
        return configuration;
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        configuration.ServerResponseReceived -= OnConfigurationUpdated;
        if (!this.Exists())
            return;
        m_CrossPromoUI = m_CrossPromoController.Get<CrossPromoUI>();
        if (m_CrossPromoUI == null)
            Log.Error(CrossPromoController.DEKORVO_KEY, "[CrossPromoDrawer] CrossPromoUI not found");
        else
        {
            // the interface before the screens: they enable the tray at once, and it must have its size and speed by then
            m_CrossPromoController.Init(m_CrossPromoUI);
            m_CrossPromoUI.OnConfigurationUpdated(Configuration);
        }
        s_ConfigurationUpdated.Handlers?.Invoke(Configuration);
    }
}
