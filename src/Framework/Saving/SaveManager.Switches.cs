/*
 * Passes the player's switches for music, sound effects, voiceovers and mobile data straight
 * through to UserPreferences. No copy is kept here, so a switch set through SaveManager is at once
 * the one that readers of UserPreferences see, and the other way round.
 */
using UserPreferences = KorvoStudios.Settings.Configurations.UserPreferences;

namespace Framework;

// where the player's switches were before the settings had them
public sealed partial class SaveManager
{
    /// <summary>
    /// The attribute gets only this text, so callers still compile, with a warning.
    /// </summary>
    private const string USE_PREFERENCES =
        "This functionality is deprecated. Use the appropriate analogue in KorvoStudios.Settings.Configurations.UserPreferences.";

    [Obsolete(USE_PREFERENCES)]
    public bool IsMusicOn
    {
        get => UserPreferences.MusicEnabled;
        set => UserPreferences.MusicEnabled = value;
    }

    [Obsolete(USE_PREFERENCES)]
    public bool IsSFXOn
    {
        get => UserPreferences.SoundEffectsEnabled;
        set => UserPreferences.SoundEffectsEnabled = value;
    }

    [Obsolete(USE_PREFERENCES)]
    public bool IsVOSFXOn
    {
        get => UserPreferences.VoiceoversEnabled;
        set => UserPreferences.VoiceoversEnabled = value;
    }

    [Obsolete(USE_PREFERENCES)]
    public bool IsCellDataEnabled
    {
        get => UserPreferences.MobileDataEnabled;
        set => UserPreferences.MobileDataEnabled = value;
    }
}
