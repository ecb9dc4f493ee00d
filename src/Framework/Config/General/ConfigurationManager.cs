namespace Framework;

/// <summary>The game's general settings by name, from their document or from a copy that a tool has edited.</summary>
public sealed class ConfigurationManager
{
    private static readonly EngineLocal<ConfigurationManager?> m_Instance = new();
    private static readonly EngineLocal<OnConfigManagerInitialized?> s_OnInitialized = new();

    private ConfigurationManagerConfiguration? m_Configuration;
    private ConfigurationManagerConfiguration? m_CustomConfiguration;

    public delegate void OnConfigManagerInitialized();

    /// <summary>Called whenever the document has new content.</summary>
    public static OnConfigManagerInitialized? m_OnConfigManagerInitialized
    {
        get => s_OnInitialized.Value;
        set => s_OnInitialized.Value = value;
    }

    public static ConfigurationManager Instance => m_Instance.Value ??= new ConfigurationManager();

    public static bool IsInstanceNull => m_Instance.Value is null;

    /// <summary>What the getters read; none before <see cref="Initialize"/>.</summary>
    public ConfigurationManagerConfiguration? CurrentConfiguration { get; private set; }

    public bool IsUsingCustomFile => CurrentConfiguration != null && CurrentConfiguration == m_CustomConfiguration;

    public void Initialize()
    {
        m_CustomConfiguration ??= DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
        if (m_Configuration == null)
        {
            m_Configuration = DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
            m_Configuration.Updated += OnConfigurationUpdated;
            m_Configuration.Load();
        }
        UseCustomConfigFile(false);
        ResetCustomConfigFile();
    }

    /// <summary>The custom copy holds until the document has new content.</summary>
    public void UseCustomConfigFile(bool useCustom) => CurrentConfiguration = useCustom ? m_CustomConfiguration : m_Configuration;

    public void ResetCustomConfigFile() => m_CustomConfiguration?.FromJsonString(m_Configuration?.ToJsonString() ?? "{}");

    /// <summary>Replaces the content of the current copy, whichever that is.</summary>
    public void UpdateCustomFile(string json) => CurrentConfiguration?.FromJsonString(json);

    public T? GetValue<T>(string key, T? defaultValue) => CurrentConfiguration == null ? defaultValue : CurrentConfiguration.GetValue(key, defaultValue);

    public string? GetStringValue(string key, string? defaultValue) => GetValue(key, defaultValue);

    public int GetIntValue(string key, int defaultValue) => GetValue(key, defaultValue);

    public float GetFloatValue(string key, float defaultValue) => GetValue(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);

    public object? GetObjectValue(string key, object? defaultValue) => GetValue(key, defaultValue);

    public override string ToString() => CurrentConfiguration?.ToJsonString() ?? "";

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        UseCustomConfigFile(false);
        ResetCustomConfigFile();
        m_OnConfigManagerInitialized?.Invoke();
    }
}
