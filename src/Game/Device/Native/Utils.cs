using KorvoStudios.SaveManagerModule.FileStorage.Android;

namespace Game;

/// <summary>What the device can tell and do for the game.</summary>
public static class Utils
{
    private const string TAG = "NativeUtilities";

    /// <summary>Free storage in bytes.</summary>
    public static long GetAvailableFreeSpace() => DeviceInfo.FreeDiskBytes;

    public static string PersistentDataPath() => AndroidFileStorage.InternalFilesPath!;

    public static bool CreateLocalFile(string folder, string fileName, string text)
    {
        string path = Path.Combine(folder, fileName);
        try
        {
            SafeFile.Write(path, text);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogError(TAG, $"Failed to create file (\"{path}\"). Check WRITE_EXTERNAL_STORAGE permission!");
            return false;
        }
    }
}
