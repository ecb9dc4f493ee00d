using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Initialization;

/// <summary>Names the player's switches and lets the game follow them, before anything is heard.</summary>
public static class SettingsInitializer
{
    private const string CONFIGURATION_PATH = "DynamicConfigs/Settings";

    private static readonly EngineLocal<SettingsConfiguration?> s_Configuration = new();

    /// <summary>None before the start.</summary>
    public static SettingsConfiguration? Configuration => s_Configuration.Value;

    public static void OnApplicationLaunch()
    {
        s_Configuration.Value = Resources.Load<SettingsConfiguration>(CONFIGURATION_PATH)
            ?? new SettingsConfiguration { Name = nameof(SettingsConfiguration) };
        s_Configuration.Value.SetUserPreferenceKeys();
        UserPreferences.Load();
    }
}
