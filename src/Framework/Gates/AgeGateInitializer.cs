namespace KorvoStudios.AgeGates.Initialization;

/// <summary>Loads the gate's configuration once, and passes every change of it on to the gates that are open.</summary>
public static class AgeGateInitializer
{
    public const string OVERRIDE_CONFIG_PATH = "DynamicConfigs/AgeGate";

    private static readonly EngineLocal<AgeGateConfiguration?> s_Configuration = new();
    private static readonly EngineEvent<Action<AgeGateConfiguration?>> s_ConfigurationUpdated = new();

    public static event Action<AgeGateConfiguration?>? ConfigurationUpdated
    {
        add => s_ConfigurationUpdated.Add(value);
        remove => s_ConfigurationUpdated.Remove(value);
    }

    /// <summary>None until the launch.</summary>
    public static AgeGateConfiguration? Configuration => s_Configuration.Value;

    public static void OnApplicationLaunch()
    {
        s_Configuration.Value = Load<AgeGateConfiguration>(OVERRIDE_CONFIG_PATH);
        s_Configuration.Value.Updated += OnConfigurationUpdated;
    }

    /// <inheritdoc cref="KUIInitializer.Load"/>
    public static T Load<T>(string path) where T : DynamicConfiguration, new() => KUIInitializer.Load<T>(path);

    private static void OnConfigurationUpdated(DynamicConfiguration configuration)
        => s_ConfigurationUpdated.Handlers?.Invoke(configuration as AgeGateConfiguration);
}
