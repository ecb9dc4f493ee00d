namespace KorvoStudios.KorvoUI.Initialization;

/// <summary>Loads the kit's configuration once, and passes every change of it on to the button effects.</summary>
public static class KUIInitializer
{
    public const string OVERRIDE_CONFIG_PATH = "DynamicConfigs/KorvoUI";

    private static readonly EngineLocal<KorvoUIConfiguration?> m_Configuration = new();
    private static readonly EngineEvent<Action<KorvoUIConfiguration?>> m_ConfigurationUpdated = new();

    public static event Action<KorvoUIConfiguration?>? ConfigurationUpdated
    {
        add => m_ConfigurationUpdated.Add(value);
        remove => m_ConfigurationUpdated.Remove(value);
    }

    /// <summary>None until the launch.</summary>
    public static KorvoUIConfiguration? Configuration => m_Configuration.Value;

    public static void OnApplicationLaunch() => LaunchActions();

    public static void LaunchActions()
    {
        m_Configuration.Value = Load<KorvoUIConfiguration>(OVERRIDE_CONFIG_PATH);
        m_Configuration.Value.Updated += OnConfigurationUpdated;
    }

    /// <summary>The configuration registered under the path, else a new one.</summary>
    public static T Load<T>(string path) where T : DynamicConfiguration, new()
    {
        var configuration = Resources.Load<T>(path) ?? DynamicConfiguration.Create<T>();
        configuration.Load();
        return configuration;
    }

    private static void OnConfigurationUpdated(DynamicConfiguration configuration)
        => m_ConfigurationUpdated.Handlers?.Invoke(configuration as KorvoUIConfiguration);
}
