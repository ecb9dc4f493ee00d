namespace KorvoStudios.SaveManagerModule.Telemetry;

/// <summary>What the save store reports.</summary>
public static class SaveManagerTelemetry
{
    public enum eEventType
    {
        MISMATCHED_HASH,
        MISMATCHED_LEGACY_HASH,
        HASH_WRITE_EXCEPTION,
        SAVE_FILE_WRITE_EXCEPTION,
        HASH_READ_EXCEPTION,
        SAVE_FILE_READ_EXCEPTION,
        MODULE_UPDATE_SUCCESS,
        MODULE_UPDATE_FAILURE,
        LEGACY_LOADING_FAILURE,
    }

    public static void SendFirstLaunchEvent()
    {
        if (!SaveManager.IsInstanceNull && SaveManager.Instance.IsFirstLaunch && !SaveManager.Instance.ContainsKey("FirstLaunch"))
            SaveManager.Instance.Save("FirstLaunch", false);
    }

    public static void SendEvent(string tag, eEventType type) => Dekorvo.Log(tag, type.ToString());

    public static void SendException(string tag, InvalidSignatureException exception) => SendException(tag, eEventType.MISMATCHED_HASH, exception);

    public static void SendException(string tag, eEventType type, Exception exception) => Dekorvo.LogWarning(tag, $"{type}: {exception.Message}");

    public static void LogICloudTelemetry(bool isAvailable)
    {
    }
}
