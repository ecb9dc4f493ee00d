namespace KorvoStudios.SaveManagerModule.FileStorage.Android;

/// <summary>Where the device keeps the game's files. A desktop has no storage besides the game's own folder.</summary>
public static class AndroidFileStorage
{
    public static bool IsExternalStorageWritable => IsPermissionGranted(Permissions.WRITE_EXTERNAL_STORAGE);

    public static string? InternalFilesPath => GetInternalFilesPath();

    public static string? ExternalFilesPath => GetExternalFilesPath();

    public static string? PreferredFilesPath => GetPreferredFilesPath();

    /// <summary>False for every name: a desktop grants nothing by name, and it has nothing that would need it.</summary>
    public static bool IsPermissionGranted(string permission) => false;

    public static string? GetInternalFilesPath() => GetDataDirectoryPath() is { } folder ? Path.Combine(folder, "files") : null;

    public static string? GetDataDirectoryPath() => Folders.Data;

    public static string? GetExternalFilesPath() => null;

    public static string? GetPreferredFilesPath() => GetInternalFilesPath();

    public static bool FileExists(string path) => File.Exists(path);

    public static class Permissions
    {
        public const string WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";
    }
}
