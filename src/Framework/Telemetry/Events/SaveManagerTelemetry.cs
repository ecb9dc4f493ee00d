using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace KorvoStudios.SaveManagerModule.Telemetry;

/// <summary>What the save store reports: first starts, and files that could not be used.</summary>
public static class SaveManagerTelemetry
{
    private const string FIRST_LAUNCH = "FirstLaunch";
    private const string NEW_INSTALL = "KorvoNewInstall";

    public enum eEventType
    {
        MISMATCHED_HASH = 0,
        MISMATCHED_LEGACY_HASH = 1,
        HASH_WRITE_EXCEPTION = 2,
        SAVE_FILE_WRITE_EXCEPTION = 3,
        HASH_READ_EXCEPTION = 4,
        SAVE_FILE_READ_EXCEPTION = 5,
        MODULE_UPDATE_SUCCESS = 6,
        MODULE_UPDATE_FAILURE = 7,
        LEGACY_LOADING_FAILURE = 8,
    }

    private static string Today => ValidatedTime.UtcTime.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);

    /// <summary>Once in the life of an installation.</summary>
    public static void SendFirstLaunchEvent()
    {
        if (SaveManager.Current is not { IsFirstLaunch: true } store || store.ContainsKey(FIRST_LAUNCH))
            return;
        KorvoTelemetry.LogEvent(FIRST_LAUNCH, new() { ["FIRST_LAUNCH_DATE"] = Today });
        store.Save(FIRST_LAUNCH, false);
    }

    /// <summary>A player whose values come from elsewhere has installed the game again.</summary>
    public static void LogNewInstall()
    {
        var store = SaveManager.Instance;
        if (store.ContainsKey(NEW_INSTALL))
            return;
        store.AddCloudKey(NEW_INSTALL, useEncryption: false);
        if (!store.Load(NEW_INSTALL, true))
        {
            KorvoTelemetry.LogEvent("ReInstall", new() { ["REINSTALL_DATE"] = Today });
            return;
        }
        store.Save(NEW_INSTALL, false);
        store.SyncCloudService();
        KorvoTelemetry.LogEvent("NewInstall", new() { ["NEW_INSTALL_DATE"] = Today });
    }

    /// <summary>Reports nothing on a platform that has no cloud storage of its own.</summary>
    public static void LogICloudTelemetry(bool isCloudAvailable)
    {
    }

    public static void SendEvent(string logType, eEventType eventType, Dictionary<string, string>? parameters = null)
    {
        parameters ??= [];
        parameters["eventType"] = eventType.ToString();
        KorvoTelemetry.LogDebug(logType, parameters);
    }

    public static void SendException(string logType, eEventType eventType, Exception exception)
    {
        Dekorvo.LogWarning(logType, $"{eventType}: {exception.Message}");
        SendEvent(logType, eventType, new() { ["EXCEPTION"] = WithoutOwnFolders(exception.ToString()) });
    }

    public static void SendException(string logType, InvalidSignatureException exception)
    {
        Dekorvo.LogWarning(logType, "The save file was not written by this game on this device, or has been changed since.");
        SendEvent(logType, eEventType.MISMATCHED_HASH, new()
        {
            ["expectedSignature"] = ToText(exception.ExpectedSignature),
            ["signature"] = ToText(exception.Signature),

            // enough to tell two cases apart; what the player has saved is nobody's business
            ["signedData"] = ToText(exception.SignedData == null ? null : SHA256.HashData(Encoding.UTF8.GetBytes(exception.SignedData))),
        });
    }

    /// <summary>Does nothing: <see cref="SendException(string, eEventType, Exception)"/> reports failures.</summary>
    public static void LogException(string logType, Exception exception)
    {
    }

    /// <summary>On a desktop these paths hold the user's name.</summary>
    private static string WithoutOwnFolders(string text)
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
        text = text.Replace(Folders.Data, "<data>", StringComparison.OrdinalIgnoreCase);
        return home.Length > 1 ? text.Replace(home, "<home>", StringComparison.OrdinalIgnoreCase) : text;
    }

    private static string ToText(byte[]? bytes) => bytes == null ? "null" : Convert.ToBase64String(bytes);
}
