/*
 * Reads and writes the player's switches through SaveManager and mutes or unmutes AudioManager to
 * match. SettingsConfiguration must first supply the keys; Load() then moves values from the old
 * keys, applies the three sound switches and raises Reloaded. The properties read the store on
 * each access and keep no copy. Setting a sound switch saves it before the sound changes, while
 * mobile data and advertisements are only stored. Events report each load, save and deletion by
 * key.
 */
namespace KorvoStudios.Settings.Configurations;

/// <summary>The player's switches. They are saved, and the sound follows them at once.</summary>
public static class UserPreferences
{
    public const string DEBUG_TAG = "KorvoSettings";

    private static readonly EngineLocal<KeyNames> s_Keys = new(() => new KeyNames());
    private static readonly EngineEvent<Action<string, object>> s_PreferenceSaved = new();
    private static readonly EngineEvent<Action<string, object?>> s_PreferenceLoaded = new();
    private static readonly EngineEvent<Action<string>> s_PreferenceDeleted = new();
    private static readonly EngineEvent<Action> s_Reloaded = new();

    public static event Action<string, object> PreferenceSaved
    {
        add => s_PreferenceSaved.Add(value);
        remove => s_PreferenceSaved.Remove(value);
    }

    /// <summary>
    /// Raised by every read, also by a plain look at MusicEnabled. A handler that reads a switch
    /// therefore raises it again and must guard against endless recursion.
    /// </summary>
    public static event Action<string, object?> PreferenceLoaded
    {
        add => s_PreferenceLoaded.Add(value);
        remove => s_PreferenceLoaded.Remove(value);
    }

    public static event Action<string> PreferenceDeleted
    {
        add => s_PreferenceDeleted.Add(value);
        remove => s_PreferenceDeleted.Remove(value);
    }

    /// <summary>All switches may stand otherwise than before.</summary>
    public static event Action Reloaded
    {
        add => s_Reloaded.Add(value);
        remove => s_Reloaded.Remove(value);
    }

    /// <summary>Empty, like the other three, until the settings configuration names it.</summary>
    public static string MusicEnabledKey
    {
        get => s_Keys.Value.Music;
        set => s_Keys.Value.Music = value;
    }

    public static string SoundEffectsEnabledKey
    {
        get => s_Keys.Value.SoundEffects;
        set => s_Keys.Value.SoundEffects = value;
    }

    public static string VoiceoversEnabledKey
    {
        get => s_Keys.Value.Voiceovers;
        set => s_Keys.Value.Voiceovers = value;
    }

    public static string MobileDataEnabledKey
    {
        get => s_Keys.Value.MobileData;
        set => s_Keys.Value.MobileData = value;
    }

    public static bool MusicEnabled
    {
        // Gives what is stored, not what is heard: after SetMusicEnabled(false, saveState: false)
        // the music is muted, yet this may still be true.
        get => Load(MusicEnabledKey, Defaults.MUSIC_ENABLED);
        set => SetMusicEnabled(value, saveState: true);
    }

    public static bool SoundEffectsEnabled
    {
        get => Load(SoundEffectsEnabledKey, Defaults.SOUND_EFFECTS_ENABLED);
        set => SetSoundEffectsEnabled(value, saveState: true);
    }

    public static bool VoiceoversEnabled
    {
        get => Load(VoiceoversEnabledKey, Defaults.VOICEOVERS_ENABLED);
        set => SetVoiceoversEnabled(value, saveState: true);
    }

    public static bool MobileDataEnabled
    {
        get => Load(MobileDataEnabledKey, Defaults.MOBILE_DATA_ENABLED);
        set => Save(MobileDataEnabledKey, value);
    }

    public static bool AdvertisementsEnabled
    {
        get => AreAdvertisementsEnabled();
        set => SetAdvertisementsEnabled(value);
    }

    /// <summary>
    /// The key is a constant of AdvertisementHelper, so this switch doesn't wait for the
    /// configuration to name one.
    /// </summary>
    public static bool AreAdvertisementsEnabled() => Load(AdvertisementHelper.PROMO_TOGGLE_KEY, Defaults.ADVERTISEMENTS_ENABLED);

    public static void SetAdvertisementsEnabled(bool areEnabled) => Save(AdvertisementHelper.PROMO_TOGGLE_KEY, areEnabled);

    /// <summary>Takes over the values of earlier versions, and lets the sound follow what is stored.</summary>
    public static void Load()
    {
        // Comes first, so that the reads below find the values that were carried over.
        TransferLegacySettings();
        // The value has just come from the store; saving it again would raise PreferenceSaved for
        // no change.
        SetMusicEnabled(MusicEnabled, saveState: false);
        SetSoundEffectsEnabled(SoundEffectsEnabled, saveState: false);
        SetVoiceoversEnabled(VoiceoversEnabled, saveState: false);
        // Last, so that handlers find all three sound switches applied.
        s_Reloaded.Handlers?.Invoke();
    }

    /// <summary>A switch, a number of 32 bits or a text; other kinds are refused.</summary>
    public static T Load<T>(string key, T defaultValue)
    {
        var store = SaveManager.Instance;
        // Boxed, because an overload of the store can't be chosen from T itself. The type must
        // match exactly: bool? isn't bool, is logged as an error and yields the default.
        object? value = defaultValue;
        if (typeof(T) == typeof(bool))
            value = store.Load(key, (bool)value!);
        else if (typeof(T) == typeof(float))
            value = store.Load(key, (float)value!);
        else if (typeof(T) == typeof(int))
            value = store.Load(key, (int)value!);
        else if (typeof(T) == typeof(string))
            value = store.Load(key, (string?)value);
        else
            Dekorvo.LogErrorFormat(DEBUG_TAG, "Unable to load object of type \"{0}\".", typeof(T).Name);
        s_PreferenceLoaded.Handlers?.Invoke(key, value);
        return (T)value!;
    }

    /// <inheritdoc cref="Load{T}"/>
    public static void Save(string? key, object? value)
    {
        if (string.IsNullOrEmpty(key))
        {
            Dekorvo.LogError(DEBUG_TAG, "Key is null or empty.");
            return;
        }
        var store = SaveManager.Instance;
        switch (value)
        {
            // Null doesn't delete: the stored value stays and, because of the return,
            // PreferenceSaved isn't raised. Use Delete to remove a key.
            case null:
                Dekorvo.LogErrorFormat(DEBUG_TAG, "Value for key \"{0}\" is null.", key);
                return;
            // The type at run time picks the overload, so a boxed 1 is stored as an int, not as a
            // switch; a long or a double matches none of the cases.
            case bool isOn: store.Save(key, isOn); break;
            case float number: store.Save(key, number); break;
            case int number: store.Save(key, number); break;
            case string text: store.Save(key, text); break;
            default:
                Dekorvo.LogErrorFormat(DEBUG_TAG, "Unable to save object of type \"{0}\".", value.GetType().Name);
                break;
        }
        s_PreferenceSaved.Handlers?.Invoke(key, value);
    }

    public static void Delete(string key)
    {
        // The sound isn't touched. A deleted music switch is heard at its default only after the
        // next Load().
        SaveManager.Instance.Remove(key);
        s_PreferenceDeleted.Handlers?.Invoke(key);
    }

    /// <summary>Without saving it holds until the next <see cref="Load()"/>.</summary>
    internal static void SetMusicEnabled(bool isEnabled, bool saveState)
    {
        // Saved first, so handlers of PreferenceSaved run while the sound is still as it was.
        if (saveState)
            Save(MusicEnabledKey, isEnabled);
        // The manager asks for the opposite: enabled true becomes mute false. Without a manager
        // only the sound step is skipped, and a later Load() can make up for it.
        AudioManager.Instance?.MuteMusic(!isEnabled);
    }

    /// <inheritdoc cref="SetMusicEnabled"/>
    internal static void SetSoundEffectsEnabled(bool isEnabled, bool saveState)
    {
        if (saveState)
            Save(SoundEffectsEnabledKey, isEnabled);
        AudioManager.Instance?.MuteSFX(!isEnabled);
    }

    /// <inheritdoc cref="SetMusicEnabled"/>
    internal static void SetVoiceoversEnabled(bool isEnabled, bool saveState)
    {
        if (saveState)
            Save(VoiceoversEnabledKey, isEnabled);
        // Takes the value as it is, where music and effects need it inverted.
        AudioManager.Instance?.EnableVO(isEnabled);
    }

    private static void TransferLegacySettings()
    {
        TransferValue(LegacyKeys.MOBILE_DATA_ENABLED, MobileDataEnabledKey, Defaults.MOBILE_DATA_ENABLED);
        TransferValue(LegacyKeys.MUSIC_ENABLED, MusicEnabledKey, Defaults.MUSIC_ENABLED);
        TransferValue(LegacyKeys.SOUND_EFFECTS_ENABLED, SoundEffectsEnabledKey, Defaults.SOUND_EFFECTS_ENABLED);
        TransferValue(LegacyKeys.VOICEOVERS_ENABLED, VoiceoversEnabledKey, Defaults.VOICEOVERS_ENABLED);
    }

    private static void TransferValue<T>(string fromKey, string toKey, T defaultValue) where T : notnull
    {
        // With no new key named yet, the old value is left alone for a later run.
        if (!Preferences.Has(fromKey) || toKey.Length == 0)
            return;
        // Overwrites what the new key holds. The old entry is deleted only afterwards, so an
        // exception in between doesn't lose the value. The two keys must differ: a
        // MusicPreferenceKey of "isMusicOn" would be saved and then deleted.
        Save(toKey, Load(fromKey, defaultValue));
        Delete(fromKey);
    }

    /// <summary>
    /// Used both for reading a switch that was never saved and for carrying over old values. Mobile
    /// data alone starts switched off.
    /// </summary>
    public static class Defaults
    {
        public const bool MUSIC_ENABLED = true;
        public const bool SOUND_EFFECTS_ENABLED = true;
        public const bool VOICEOVERS_ENABLED = true;
        public const bool MOBILE_DATA_ENABLED = false;
        public const bool ADVERTISEMENTS_ENABLED = true;
    }

    /// <summary>What earlier versions saved their switches under.</summary>
    public static class LegacyKeys
    {
        /// <summary>
        /// These must stay as they are spelled: with another spelling, the values saved under them
        /// would no longer be found.
        /// </summary>
        public const string MUSIC_ENABLED = "isMusicOn";
        public const string SOUND_EFFECTS_ENABLED = "isSFXOn";
        public const string VOICEOVERS_ENABLED = "isVOSFXOn";
        public const string MOBILE_DATA_ENABLED = "isCellDataEnabled";
    }

    /// <summary>
    /// The empty names mark keys that aren't set yet, which is what Save and TransferValue test
    /// for.
    /// </summary>
    private sealed class KeyNames
    {
        public string Music = "";
        public string SoundEffects = "";
        public string Voiceovers = "";
        public string MobileData = "";
    }
}
