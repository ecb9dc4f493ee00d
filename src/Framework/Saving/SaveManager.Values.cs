/*
 * Loads and saves single values by key; a bool travels as an int. A load takes a usable override
 * first, and otherwise hands the local value, the cloud's loader and Save to WithCloud. A save
 * goes to the cloud storage if IsCloudSave allows it, then to the secure side or Preferences, then
 * to ICloudSaving when there is one. The signed file changes only in memory here; WriteFile puts
 * it on the disk.
 */
using System.Globalization;

namespace Framework;

// single values: an override of the configuration first, then what is stored
public sealed partial class SaveManager
{
    /// <summary>
    /// Any number above 0 is true. Overrides pass through the int overload: true becomes 1, but the
    /// text "true" can't be converted, so the stored value counts.
    /// </summary>
    public bool Load(string key, bool defaultValue) => Load(key, defaultValue ? 1 : 0) > 0;

    public int Load(string key, int defaultValue)
        => TryOverride(key, out int value) ? value : WithCloud(key, LoadLocal(key, defaultValue), m_CloudStorage.Load, Save);

    public float Load(string key, float defaultValue)
        => TryOverride(key, out float value) ? value : WithCloud(key, LoadLocal(key, defaultValue), m_CloudStorage.Load, Save);

    public string? Load(string key, string? defaultValue)
        => TryOverride(key, out string? value) ? value : WithCloud(key, LoadLocal(key, defaultValue), m_CloudStorage.Load, (k, v, allow) => Save(k, v!, allow));

    public void Save(string key, bool value) => Save(key, value ? 1 : 0);

    /// <summary>
    /// Overrides aren't asked here: the value is stored, though Load keeps returning the forced
    /// one.
    /// </summary>
    public void Save(string key, int value, bool allowICloud = true)
    {
        if (IsCloudSave(key, allowICloud))
            m_CloudStorage.Save(key, value);
        if (!SaveSecure(key, value))
            Preferences.SetInt(key, value);
        CoreServices.Get<ICloudSaving>()?.Save(key, value, m_SecureKeys.Contains(key));
    }

    public void Save(string key, float value, bool allowICloud = true)
    {
        if (IsCloudSave(key, allowICloud))
            m_CloudStorage.Save(key, value);
        if (!SaveSecure(key, value))
            Preferences.SetFloat(key, value);
        CoreServices.Get<ICloudSaving>()?.Save(key, value, m_SecureKeys.Contains(key));
    }

    public void Save(string key, string value, bool allowICloud = true)
    {
        if (IsCloudSave(key, allowICloud))
            m_CloudStorage.Save(key, value);
        if (!SaveSecure(key, value))
            Preferences.SetText(key, value);
        CoreServices.Get<ICloudSaving>()?.Save(key, value, m_SecureKeys.Contains(key));
    }

    private bool SaveSecure(string key, object value)
    {
        if (!m_SecureKeys.Contains(key))
            return false;
        m_SecureSaveFile?.Save(key, value);
        // A stray left on the disk wins over the file at the next start, so it must follow every
        // save until WriteFile has deleted it.
        if (m_SecureSaveFile == null || m_Strays.Contains(key))
            SaveStray(key, value);
        // True even without a file: a copy in Preferences would later be taken for a newer stray.
        return true;
    }

    private int LoadLocal(string key, int defaultValue)
    {
        if (IsPlain(key))
            return Preferences.GetInt(key, defaultValue);
        if (m_SecureSaveFile != null)
            return m_SecureSaveFile.Load(key, defaultValue);
        return int.TryParse(EncryptedPlayerPrefs.GetValue(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;
    }

    private float LoadLocal(string key, float defaultValue)
    {
        if (IsPlain(key))
            return Preferences.GetFloat(key, defaultValue);
        if (m_SecureSaveFile != null)
            return m_SecureSaveFile.Load(key, defaultValue);
        return float.TryParse(EncryptedPlayerPrefs.GetValue(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : defaultValue;
    }

    private string? LoadLocal(string key, string? defaultValue)
    {
        // A number stored under the key gives the default, not its text.
        if (IsPlain(key))
            return Preferences.KindOf(key) == PreferenceKind.Text ? Preferences.GetText(key) : defaultValue;
        return m_SecureSaveFile != null ? m_SecureSaveFile.Load(key, defaultValue) : EncryptedPlayerPrefs.GetValue(key) ?? defaultValue;
    }

    /// <summary>A value that lies in the signed file is read from there before its module has registered it.</summary>
    private bool IsPlain(string key) => !m_SecureKeys.Contains(key) && m_SecureSaveFile?.ContainsKey(key) != true;

    private bool TryOverride<T>(string key, out T? value)
    {
        value = default;
        if (m_Configuration == null || key.Length == 0 || !m_Configuration.Overrides.TryGetValue(key, out object? forced))
            return false;
        // A forced null is a valid text, so Load returns null and not the default; for a number
        // the stored value counts.
        if (forced == null)
            return typeof(T) == typeof(string);
        try
        {
            // Halves go to the even number: for an int, 2.5 becomes 2 and 3.5 becomes 4.
            // 3000000000 overflows, is reported, and the stored value counts.
            value = (T)Convert.ChangeType(forced, typeof(T), CultureInfo.InvariantCulture);
            return true;
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            m_Configuration.NameInvalid(key);
            return false;
        }
    }
}
