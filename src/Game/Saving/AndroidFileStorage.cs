namespace KorvoStudios.SaveManagerModule.FileStorage.Android;

/// <summary>Where the device keeps the game's files. A desktop has no storage besides the game's own folder.</summary>
public static class AndroidFileStorage
{
    public static bool IsExternalStorageWritable => ExternalFilesPath != null;

    public static string? InternalFilesPath => GetInternalFilesPath();

    public static string? ExternalFilesPath => GetExternalFilesPath();

    public static string? PreferredFilesPath => GetPreferredFilesPath();

    public static string? GetInternalFilesPath() => GetDataDirectoryPath() is { } folder ? Path.Combine(folder, "files") : null;

    public static string? GetDataDirectoryPath() => Folders.Data;

    public static string? GetExternalFilesPath() => null;

    public static string? GetPreferredFilesPath() => GetInternalFilesPath();

    public static bool FileExists(string path) => File.Exists(path);
}
