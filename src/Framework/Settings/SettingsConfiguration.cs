namespace KorvoStudios.Settings.Configurations;

/// <summary>What the settings are about, and under which keys the player's switches are saved.</summary>
public sealed class SettingsConfiguration : SettingsAsset
{
    public string MobileDataPreferenceKey { get; init; } = "MobileDataEnabled";
    public string MusicPreferenceKey { get; init; } = "MusicEnabled";
    public string SoundEffectsPreferenceKey { get; init; } = "SoundEffectsEnabled";
    public string VoiceoversPreferenceKey { get; init; } = "VoiceoversEnabled";

    public void SetUserPreferenceKeys()
    {
        UserPreferences.MobileDataEnabledKey = MobileDataPreferenceKey;
        UserPreferences.MusicEnabledKey = MusicPreferenceKey;
        UserPreferences.SoundEffectsEnabledKey = SoundEffectsPreferenceKey;
        UserPreferences.VoiceoversEnabledKey = VoiceoversPreferenceKey;
    }
}
