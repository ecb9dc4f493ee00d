using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Framework;

/// <summary>
/// Keeps secure values among the preferences while there is no signed save file: under a digest for a name, and
/// enciphered with the device's identifier.
/// </summary>
public static class EncryptedPlayerPrefs
{
    private const int KEY_LENGTH = 10;

    private static string ENCRYPTION_PREFIX => SaveManagerSettings.Current.PreferenceNamePrefix;

    private static string ENCRYPTION_SUFFIX => SaveManagerSettings.Current.PreferenceNameSuffix;

    public static void SetValue(string key, string value)
        => Preferences.SetText(GetHashString(key), Encrypt(KeyLength(key) + value + DeviceInfo.Identifier));

    /// <summary>None when there is no such value, or none that can be deciphered.</summary>
    public static string? GetValue(string key)
    {
        string name = GetHashString(key);
        if (!Preferences.Has(name))
            return null;
        try
        {
            string text = Decrypt(Preferences.GetText(name));
            return text[KeyLength(key).Length..^DeviceInfo.Identifier.Length];
        }
        catch (Exception e) when (e is FormatException or CryptographicException or ArgumentException)
        {
            // a module that only asks for its value must still start
            Dekorvo.LogWarning(nameof(EncryptedPlayerPrefs), $"The value of '{key}' can't be deciphered and counts as missing: {e.Message}");
            return null;
        }
    }

    public static void RemoveKey(string key) => Preferences.Delete(GetHashString(key));

    public static string GetHashString(string text) => Convert.ToHexString(GetHash(text));

    // a name, not a secret: it only has to stay the same
    public static byte[] GetHash(string text)
        => SHA1.HashData(Encoding.UTF8.GetBytes(ENCRYPTION_PREFIX + DeviceInfo.Identifier + text + ENCRYPTION_SUFFIX));

    public static string Encrypt(string text) => Convert.ToBase64String(EncryptToByteArray(text));

    public static string Decrypt(string text) => DecryptByteArray(Convert.FromBase64String(text));

    public static byte[] EncryptToByteArray(string text) => Cipher().Encrypt(Encoding.UTF8.GetBytes(text));

    public static string DecryptByteArray(byte[] bytes) => Encoding.UTF8.GetString(Cipher().Decrypt(bytes));

    private static RC2Cipher Cipher()
    {
        string device = DeviceInfo.Identifier;
        return new(Encoding.UTF8.GetBytes(device[..KEY_LENGTH]), Encoding.UTF8.GetBytes(device[^KEY_LENGTH..]));
    }

    private static string KeyLength(string key) => key.Length.ToString(CultureInfo.InvariantCulture);
}
