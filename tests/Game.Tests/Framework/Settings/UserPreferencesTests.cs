using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;

namespace Game;

public class UserPreferencesTests
{
    [Fact]
    public void Switches_are_saved_under_their_keys_and_the_sound_follows()
    {
        using var engine = new TestEngine();
        SettingsInitializer.OnApplicationLaunch();
        Assert.Equal((true, true, true, false, true), (UserPreferences.MusicEnabled, UserPreferences.SoundEffectsEnabled,
            UserPreferences.VoiceoversEnabled, UserPreferences.MobileDataEnabled, UserPreferences.AdvertisementsEnabled));

        UserPreferences.MusicEnabled = false;
        UserPreferences.SoundEffectsEnabled = false;
        UserPreferences.VoiceoversEnabled = false;
        var manager = AudioManager.Instance!;
        Assert.Equal((true, true, false), (manager.IsMusicMuted, manager.IsSFXMuted, manager.IsVOEnabled));
        Assert.Equal((0, 0, 0), (Preferences.GetInt("MusicEnabled", 9), Preferences.GetInt("SoundEffectsEnabled", 9), Preferences.GetInt("VoiceoversEnabled", 9)));

        // a pause from elsewhere holds until the player's own choice is applied again
        UserPreferences.SetMusicEnabled(true, saveState: false);
        Assert.False(manager.IsMusicMuted);
        UserPreferences.Load();
        Assert.True(manager.IsMusicMuted);
    }

    [Fact]
    public void The_switches_of_earlier_versions_move_once()
    {
        using var engine = new TestEngine();
        Preferences.SetInt("isMusicOn", 0);
        Preferences.SetInt("MusicEnabled", 1);
        SettingsInitializer.OnApplicationLaunch();
        Assert.False(UserPreferences.MusicEnabled);
        Assert.True(AudioManager.Instance!.IsMusicMuted);
        Assert.False(Preferences.Has("isMusicOn"));
    }

    [Fact]
    public void A_text_is_read_without_a_default()
    {
        using var engine = new TestEngine();
        UserPreferences.Save("Name", "Zoë");
        Assert.Equal(("Zoë", null), (UserPreferences.Load<string?>("Name", null), UserPreferences.Load<string?>("Other", null)));
    }

    [Fact]
    public void Values_of_four_kinds_are_kept_and_others_refused()
    {
        using var engine = new TestEngine();
        var saved = new List<string>();
        UserPreferences.PreferenceSaved += (key, _) => saved.Add(key);
        UserPreferences.Save("text", "a");
        UserPreferences.Save("float", 1.5f);
        UserPreferences.Save("double", 1.5);
        UserPreferences.Save("", 1);
        UserPreferences.Save("none", null);
        Assert.Equal(["text", "float", "double"], saved);
        Assert.Equal(("a", 1.5f), (UserPreferences.Load("text", ""), UserPreferences.Load("float", 0f)));
        Assert.False(Preferences.Has("double"));
        Assert.Equal(["Unable to save object of type \"Double\".", "Key is null or empty.", "Value for key \"none\" is null."],
            engine.Errors.Select(line => line[(line.IndexOf(']') + 2)..]));
    }
}
