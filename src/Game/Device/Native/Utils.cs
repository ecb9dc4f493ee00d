using KorvoStudios.SaveManagerModule.FileStorage.Android;

namespace Game;

/// <summary>What the device can tell and do for the game.</summary>
public static class Utils
{
    private const string TAG = "NativeUtilities";

    /// <summary>Free storage in bytes.</summary>
    public static long GetAvailableFreeSpace() => DeviceInfo.FreeDiskBytes;

    public static string PersistentDataPath() => AndroidFileStorage.InternalFilesPath!;

    /// <summary>In a folder of the game's storage, or in any other that is given with its whole path.</summary>
    public static bool HasInternalFile(string filePath, string fileName) => File.Exists(LocalPath(filePath, fileName));

    /// <inheritdoc cref="HasInternalFile"/>
    public static bool CreateLocalFile(string filePath, string fileName, string text)
    {
        string path = LocalPath(filePath, fileName);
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

    private static string LocalPath(string folder, string fileName) => Path.Combine(Folders.Data, folder, fileName);
}
