using System.IO.Compression;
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
            Dekorvo.LogError(DEBUG_TAG, $"Failed to create file (\"{path}\"). Check WRITE_EXTERNAL_STORAGE permission!");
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
        string folder = Path.Combine(Folders.Content, path);
        return Directory.Exists(folder) ? [.. Folders.List(folder).Select(entry => Path.GetFileName(entry)).Order(StringComparer.Ordinal)] : null;
    }

    /// <summary>Copies a shipped file into a folder. Answers the copy's path; empty when there is none, which the log explains.</summary>
    /// <param name="filePath">Its folder among the shipped files.</param>
    public static string MoveFileFromApkToDisk(string fileName, string filePath, string destinationAbsolutePath)
        => CopyOut(fileName, filePath, destinationAbsolutePath, name => File.ReadAllBytes(Path.Combine(Folders.Content, name)));

    /// <summary>The same for a file in the main expansion file.</summary>
    public static string MoveFileFromObbToDisk(string fileName, string filePath, string destinationAbsolutePath)
        => CopyOut(fileName, filePath, destinationAbsolutePath, name =>
        {
            using var zip = ZipFile.OpenRead(OBBDownloader.Instance.GetMainOBBPath() ?? throw new FileNotFoundException("There is no expansion file."));
            using var entry = (zip.GetEntry(name) ?? throw new FileNotFoundException("The expansion file doesn't hold it.")).Open();
            using var content = new MemoryStream();
            entry.CopyTo(content);
            return content.ToArray();
        });

    /// <summary>On the maker's own devices only: the game ends, and its next start is like a first one. What the player has made stays.</summary>
    public static void ClearData()
    {
        if (IsInternalDevice())
            Engine.Current.QuitAndThen(DeleteWhatWasKept);
    }

    // by name, since the data folder may be any folder of the player's
    private static void DeleteWhatWasKept()
    {
        string[] folders =
            [Path.Combine(PersistentDataPath(), SaveManager.SAVE_FILE_DIRECTORY_NAME), DataServerClient.CachePath, KorvoNetworkContentProvider.CacheFolder, Folders.Caches];
        string[] files =
        [
            .. Directory.GetFiles(Folders.Data, Preferences.FILE + "*"),
            KorvoTelemetry.GetTelemetryEventsFilePath(),
            AnalyticsClient.FilePath,
            Path.Combine(Folders.Data, DesktopMailProgram.DRAFT_FILE),
        ];
        foreach (string folder in folders.Where(Directory.Exists))
            Directory.Delete(folder, recursive: true);
        foreach (string file in files.Where(File.Exists))
            File.Delete(file);
    }

    private static string CopyOut(string fileName, string filePath, string destination, Func<string, byte[]> read)
    {
        string[] steps = [.. filePath.Split('/', StringSplitOptions.RemoveEmptyEntries), fileName];
        if (Path.IsPathRooted(filePath) || !Path.IsPathFullyQualified(destination) || steps.Any(step => step is "" or ".." || step.AsSpan().ContainsAny("/\\:\0")))
        {
            Dekorvo.LogError(DEBUG_TAG, $"'{fileName}' in '{filePath}' is refused: a name stays inside its folder, and the destination is a whole path.");
            return "";
        }
        try
        {
            string copy = Path.Combine(destination, fileName);
            SafeFile.Write(copy, read(string.Join('/', steps)));
            return copy;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Dekorvo.LogError(DEBUG_TAG, $"'{fileName}' in '{filePath}' cannot be copied: {e.Message}");
            return "";
        }
    }

    private static string LocalPath(string folder, string fileName) => Path.Combine(Folders.Data, folder, fileName);
}
