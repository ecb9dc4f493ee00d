namespace KorvoStudios.Settings.Configurations;

/// <summary>What the settings are about, and under which keys the player's switches are saved.</summary>
public sealed class SettingsConfiguration : SettingsAsset
{
    public readonly LocalizedUrl m_PrivacyPolicyUrl = new();

    public enum eUrlType { NONE, KORVO, FACEBOOK, MORE_APPS, MORE_FAQ, PRIVACY_POLICY, USER_AGREEMENT, YOUTUBE }

    public string MobileDataPreferenceKey { get; init; } = "MobileDataEnabled";
    public string MusicPreferenceKey { get; init; } = "MusicEnabled";
    public string SoundEffectsPreferenceKey { get; init; } = "SoundEffectsEnabled";
    public string VoiceoversPreferenceKey { get; init; } = "VoiceoversEnabled";

    /// <summary>Empty when there is no such address.</summary>
    public string GetUrl(eUrlType type) => type == eUrlType.PRIVACY_POLICY ? m_PrivacyPolicyUrl.Url : "";

    public void SetUserPreferenceKeys()
    {
        UserPreferences.MobileDataEnabledKey = MobileDataPreferenceKey;
        UserPreferences.MusicEnabledKey = MusicPreferenceKey;
        UserPreferences.SoundEffectsEnabledKey = SoundEffectsPreferenceKey;
        UserPreferences.VoiceoversEnabledKey = VoiceoversPreferenceKey;
    }
}
