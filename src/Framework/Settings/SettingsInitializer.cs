using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Initialization;

/// <summary>Loads the settings' configuration, names the player's switches and lets the game follow them, before anything is heard.</summary>
public static class SettingsInitializer
{
    public const string CONFIGURATION_PATH = "DynamicConfigs/Settings";

    private static readonly EngineLocal<SettingsConfiguration?> s_Configuration = new();
    private static readonly EngineEvent<Action<SettingsConfiguration>> s_ConfigurationUpdated = new();

    /// <summary>The document "Settings" has changed; the documents of its texts don't count.</summary>
    public static event Action<SettingsConfiguration>? ConfigurationUpdated
    {
        add => s_ConfigurationUpdated.Add(value);
        remove => s_ConfigurationUpdated.Remove(value);
    }

    /// <summary>None before the start.</summary>
    public static SettingsConfiguration? Configuration => s_Configuration.Value;

    public static void OnApplicationLaunch()
    {
        s_Configuration.Value = KUIInitializer.Load<SettingsConfiguration>(CONFIGURATION_PATH);
        s_Configuration.Value.Updated += OnConfigurationUpdated;
        UserPreferences.Load();
        CloudSaving.ReadComplete += UserPreferences.Load;
    }

    private static void OnConfigurationUpdated(DynamicConfiguration updated)
    {
        if (updated is SettingsConfiguration configuration)
            s_ConfigurationUpdated.Handlers?.Invoke(configuration);
    }
}
