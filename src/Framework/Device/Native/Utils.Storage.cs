using KorvoStudios.SaveManagerModule.FileStorage.Android;

namespace Framework;

/// <summary>Room and files on the device.</summary>
public static partial class Utils
{
    private const double BYTES_IN_A_MEGABYTE = 1 << 20;

    /// <summary>Free storage in bytes.</summary>
    public static long GetAvailableFreeSpace() => DeviceInfo.FreeDiskBytes;

    public static long GetTotalDeviceSpace() => DeviceInfo.TotalDiskBytes;

    /// <summary>In whole mebibytes.</summary>
    public static double GetPreciseDeviceFreeSpace() => Math.Truncate(ConvertBytesToMegabytes(GetAvailableFreeSpace()));

    /// <inheritdoc cref="GetPreciseDeviceFreeSpace"/>
    public static int GetDeviceFreeSpace() => (int)GetPreciseDeviceFreeSpace();

    public static double ConvertBytesToMegabytes(long bytes) => bytes / BYTES_IN_A_MEGABYTE;

    public static string PersistentDataPath() => AndroidFileStorage.InternalFilesPath!;

    /// <summary>Where <see cref="HasInternalFile"/> and the like begin.</summary>
    public static string GetExternalStorageDirectory() => Folders.Data;

    /// <summary>In a folder of the game's storage, or in any other that is given with its whole path.</summary>
    public static bool HasInternalFile(string filePath, string fileName) => File.Exists(LocalPath(filePath, fileName));

    /// <summary>The text of a file as <see cref="HasInternalFile"/> finds it; empty when there is none.</summary>
    public static string RetrieveLocalFile(string filePath, string fileName)
        => HasInternalFile(filePath, fileName) ? File.ReadAllText(LocalPath(filePath, fileName)) : "";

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

    /// <summary>Whether the game ships that file.</summary>
    /// <param name="filename">With its ending.</param>
    /// <param name="addPrefix">The name begins at the shipped files; else it is a whole path.</param>
    public static bool FileExistsInStreamingAssets(string filename, bool addPrefix)
        => File.Exists(addPrefix ? Path.Combine(Folders.Content, filename) : filename);

    /// <summary>What lies in a folder of the shipped files; none without such a folder.</summary>
    public static List<string>? GetAndroidAssets(string path)
    {
        var folder = new DirectoryInfo(Path.Combine(Folders.Content, path));
        return folder.Exists ? [.. folder.EnumerateFileSystemInfos().Select(entry => entry.Name).Order(StringComparer.Ordinal)] : null;
    }

    private static string LocalPath(string folder, string fileName) => Path.Combine(Folders.Data, folder, fileName);
}
