using KorvoStudios.Settings.Configurations;
using static com.korvo.saving.cloud.TableKey.KeyValue;
using LanguagePreferences = Korvo.Localization.Configurations.UserPreferences;

namespace Game;

/// <summary>What an account keeps, where an operator runs one: the language and the three sound switches. Nothing about the child.</summary>
public static class MirroredValues
{
    public static CloudKeys Declare() => new()
    {
        Keys =
        [
            new TableKey("Settings",
            [
                new() { KeyName = LanguagePreferences.Keys.PREFERRED_LOCALE, Type = nameof(eType.STRING) },
                new() { KeyName = UserPreferences.MusicEnabledKey },
                new() { KeyName = UserPreferences.SoundEffectsEnabledKey },
                new() { KeyName = UserPreferences.VoiceoversEnabledKey },
            ]),
        ],
    };
}
